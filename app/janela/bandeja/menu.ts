/*
 * Turns the present state into a template for the tray's menu and ties its entries to the actions
 * it receives. Nothing is kept between calls: ticks are worked out while building, so a setting
 * changed elsewhere shows only in a menu built anew. A click does no more than call an action;
 * keeping the choice is up to whoever supplies it.
 */
import type { ProgramConfig } from '../../base/configuracao.ts';

type Item = Electron.MenuItemConstructorOptions;

export interface EstadoDaBandeja {
  config: ProgramConfig;
  /** Null while Windows does not tell. */
  impressoras: readonly { nome: string; padrao: boolean }[] | null;
  toca: boolean;
  abreComWindows: boolean;
  /** Without somebody to answer the customers, the shopkeeper must not be told that they are answered. */
  temAtendente: boolean;
}

/**
 * Some of these go to `click` as bare functions, so they must work without `this` and put up with
 * the arguments Electron passes.
 */
export interface AcoesDaBandeja {
  mostrarJanela(): void;
  abrirWhatsapp(): void;
  escolherImpressora(nome: string | null): void;
  imprimirTeste(): void;
  responderSozinho(sim: boolean): void;
  ligarBolha(sim: boolean): void;
  tocar(sim: boolean): void;
  abrirComWindows(sim: boolean): void;
  recarregar(): void;
  sair(): unknown;
}

const SEPARADOR: Item = { type: 'separator' };

export function menuDaBandeja(estado: EstadoDaBandeja, fazer: AcoesDaBandeja): Item[] {
  // Missing settings count differently: answering needs an explicit true, while the bubble is on
  // unless the setting is false.
  const { config } = estado;
  return [
    { label: 'Abrir painel', click: fazer.mostrarJanela },
    { label: 'Abrir WhatsApp', click: fazer.abrirWhatsapp },
    SEPARADOR,
    { label: 'Impressora do cupom', submenu: impressoras(estado, fazer) },
    { label: 'Imprimir um teste', click: fazer.imprimirTeste },
    SEPARADOR,
    {
      ...marcavel(
        'Responder cliente sozinho (WhatsApp)',
        estado.temAtendente && config.atendimentoLigado === true,
        fazer.responderSozinho,
      ),
      enabled: estado.temAtendente,
    },
    marcavel('Bolha flutuante', config.bolhaLigada !== false, fazer.ligarBolha),
    marcavel('Não tocar neste computador', !estado.toca, (calado) => fazer.tocar(!calado)),
    SEPARADOR,
    marcavel('Abrir junto com o Windows', estado.abreComWindows, fazer.abrirComWindows),
    { label: 'Recarregar', click: fazer.recarregar },
    SEPARADOR,
    { label: 'Sair', click: fazer.sair },
  ];
}

/**
 * The map goes by name, so a chosen printer that is installed gets no second row. With POS-80 and
 * Laser installed and Antiga chosen, the rows are Windows, POS-80, Laser, Antiga, and only the
 * last is ticked.
 */
function impressoras({ config, impressoras: instaladas }: EstadoDaBandeja, fazer: AcoesDaBandeja): Item[] {
  const { impressora } = config;
  const rotulos = new Map(
    instaladas?.map(({ nome, padrao }) => [nome, padrao ? `${nome}  (padrão)` : nome] as const),
  );
  // Of a group without a tick Electron ticks the first item: the Windows printer, on which no receipt comes out.
  if (impressora && !rotulos.has(impressora))
    rotulos.set(impressora, instaladas ? `${impressora}  (não está neste computador)` : impressora);
  return [
    {
      label: 'Padrão do Windows',
      type: 'radio',
      checked: !impressora,
      click: () => fazer.escolherImpressora(null),
    },
    ...Array.from(
      rotulos,
      ([nome, label]): Item => ({
        label,
        type: 'radio',
        checked: impressora === nome,
        click: () => fazer.escolherImpressora(nome),
      }),
    ),
  ];
}

/**
 * By the time `click` runs, Electron has flipped the tick, so `item.checked` is the new state, not
 * the old one.
 */
function marcavel(label: string, checked: boolean, aoMudar: (marcado: boolean) => void): Item {
  return { label, type: 'checkbox', checked, click: (item) => aoMudar(item.checked) };
}
