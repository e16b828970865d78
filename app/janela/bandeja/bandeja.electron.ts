import { app, dialog, Menu, type NativeImage, Tray } from 'electron';
import type { Configuracao } from '../../base/configuracao.ts';
import { NOME_DO_PROGRAMA } from '../../base/fabricante.ts';
import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import { type AcoesDaBandeja, type EstadoDaBandeja, menuDaBandeja } from './menu.ts';

/** A stuck spooler never answers, and never fails either. */
const LIMITE_DAS_IMPRESSORAS_MS = 3000;

/** The start-up entry goes straight to the tray: no window opens by itself in the morning. */
export const NA_BANDEJA = '--na-bandeja';

/** The installer writes the entry under this same name, so that there is never a second one. */
const ITEM_DE_ARRANQUE = { name: NOME_DO_PROGRAMA, path: process.execPath, args: [NA_BANDEJA] };

/**
 * Electron's own `openAtLogin` only looks at an entry named after the program's id. The path is asked for in both
 * forms because a blank in it ends an unquoted one: the installer writes quotes, Electron does not.
 */
const abreComWindows = (): boolean =>
  [process.execPath, `"${process.execPath}"`]
    .flatMap((path) => app.getLoginItemSettings({ path }).launchItems)
    .some(({ name, enabled }) => name === ITEM_DE_ARRANQUE.name && enabled);

interface Opcoes {
  config: Configuracao;
  icone: NativeImage;
  listarImpressoras(): Promise<EstadoDaBandeja['impressoras']>;
  lerSeToca(): Promise<boolean>;
  definirSeToca(toca: boolean): Promise<unknown>;
  ligarBolha(ligada: boolean): void;
  temPdv(): boolean;
  /** Switches the automatic attendant; absent while there is none. */
  ligarAtendente?(ligado: boolean): void;
  fazer: Pick<AcoesDaBandeja, 'mostrarJanela' | 'abrirWhatsapp' | 'imprimirTeste' | 'recarregar' | 'sair'>;
}

interface Bandeja {
  montarMenu(): Promise<void>;
}

export function criarBandeja(opcoes: Opcoes): Bandeja {
  const { config, fazer } = opcoes;
  const bandeja = new Tray(opcoes.icone);
  bandeja.setToolTip(NOME_DO_PROGRAMA);
  bandeja.on('click', fazer.mostrarJanela);
  bandeja.on('double-click', fazer.mostrarJanela);

  const acoes: AcoesDaBandeja = {
    ...fazer,
    escolherImpressora(impressora) {
      config.gravarConfig({ impressora });
      void montarMenu();
    },
    responderSozinho(atendimentoLigado) {
      config.gravarConfig({ atendimentoLigado });
      opcoes.ligarAtendente?.(atendimentoLigado);
      if (atendimentoLigado) explicarAtendimento(opcoes.temPdv());
    },
    ligarBolha(bolhaLigada) {
      config.gravarConfig({ bolhaLigada });
      opcoes.ligarBolha(bolhaLigada);
    },
    tocar(toca) {
      // A refused change must show the old tick again.
      opcoes.definirSeToca(toca).finally(montarMenu);
    },
    abrirComWindows(openAtLogin) {
      app.setLoginItemSettings({ ...ITEM_DE_ARRANQUE, openAtLogin });
    },
  };

  let pedido = 0;
  async function montarMenu(): Promise<void> {
    const este = ++pedido;
    const [impressoras, toca] = await Promise.all([
      impressorasOuNada(opcoes.listarImpressoras),
      opcoes.lerSeToca(),
    ]);
    // Of two builds that overlap, the older one knows less and may end last.
    if (este !== pedido || bandeja.isDestroyed()) return;
    const estado = {
      config: config.lerConfig(),
      impressoras,
      toca,
      abreComWindows: abreComWindows(),
      temAtendente: opcoes.ligarAtendente !== undefined,
    };
    bandeja.setContextMenu(Menu.buildFromTemplate(menuDaBandeja(estado, acoes)));
  }

  return { montarMenu };
}

async function impressorasOuNada(
  listar: Opcoes['listarImpressoras'],
): Promise<EstadoDaBandeja['impressoras']> {
  try {
    const lista = await comLimite(listar(), LIMITE_DAS_IMPRESSORAS_MS);
    return lista === PRAZO_ESTOURADO ? [] : lista;
  } catch {
    return [];
  }
}

function explicarAtendimento(temPdv: boolean): void {
  const sobreAConta = temPdv
    ? 'O NuvraPDV foi encontrado nesta máquina: o cliente pode pedir a conta dele escrevendo "conta", desde que o garçom já tenha mandado a conta para o WhatsApp dele uma vez.'
    : 'O NuvraPDV não foi encontrado nesta máquina, então a opção de ver a conta não aparece no menu.';
  void dialog.showMessageBox({
    type: 'info',
    title: 'Atendimento automático ligado',
    message: 'Quem escrever para a loja recebe o menu de opções e responde com o número.',
    detail: `Só responde a quem escreveu primeiro, um menu por conversa a cada 30 minutos, e quem pedir para falar com uma pessoa deixa de receber resposta automática.\n\n${sobreAConta}`,
  });
}
