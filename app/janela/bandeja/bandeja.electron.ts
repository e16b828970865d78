import { app, dialog, Menu, Tray } from 'electron';
import type { Casa } from '../../base/casa.electron.ts';
import { NOME_DO_PROGRAMA } from '../../base/fabricante.ts';
import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { Abas } from '../abas/abas.electron.ts';
import type { Bolha } from '../bolha/bolha.electron.ts';
import type { Quadro } from '../quadro.electron.ts';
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

type Impressoras = NonNullable<EstadoDaBandeja['impressoras']>;

interface Opcoes {
  quadro: Quadro;
  abas: Abas;
  bolha: Pick<Bolha, 'ligar'>;
  /** Where orders ring, and whether this computer is one of those places. */
  vitrine: {
    listarImpressoras(): Promise<Impressoras>;
    lerSeEsteComputadorToca(): Promise<boolean>;
    definirSeEsteComputadorToca(toca: boolean): Promise<unknown>;
    eventos: { on(evento: 'mudouQuemToca', fazer: () => void): unknown };
  };
  impressao: {
    imprimirTeste(): unknown;
    /** Answers whether every receipt came out. */
    terminar(): Promise<boolean>;
    perguntarSeSaiSemOCupom(): Promise<boolean>;
  };
  pdv: { temPdv(): boolean };
  whatsappWeb: { abrir(): unknown };
  /** Answers the customers; undefined while there is none. */
  atendente: { ligar(ligado: boolean): void; estaPareado(): boolean } | undefined;
}

/** The icon beside the clock, from which alone the program ends. */
export async function criarBandeja({ config, icone }: Casa, opcoes: Opcoes): Promise<void> {
  const { quadro, abas, bolha, vitrine, impressao, pdv, whatsappWeb, atendente } = opcoes;
  const bandeja = new Tray(icone);
  bandeja.setToolTip(NOME_DO_PROGRAMA);
  bandeja.on('click', quadro.mostrar);
  bandeja.on('double-click', quadro.mostrar);

  const acoes: AcoesDaBandeja = {
    mostrarJanela: quadro.mostrar,
    abrirWhatsapp: whatsappWeb.abrir,
    imprimirTeste: impressao.imprimirTeste,
    recarregar: () => void impressao.terminar().then(abas.recarregar),
    escolherImpressora(impressora) {
      config.gravarConfig({ impressora });
      void montarMenu();
    },
    responderSozinho(sim) {
      atendente?.ligar(sim);
      if (!sim) return;
      if (atendente?.estaPareado()) explicarAtendimento(pdv.temPdv());
      else void oferecerAConexao();
    },
    ligarBolha(bolhaLigada) {
      config.gravarConfig({ bolhaLigada });
      bolha.ligar(bolhaLigada);
    },
    tocar(toca) {
      // A refused change must show the old tick again.
      vitrine.definirSeEsteComputadorToca(toca).finally(montarMenu);
    },
    abrirComWindows(openAtLogin) {
      app.setLoginItemSettings({ ...ITEM_DE_ARRANQUE, openAtLogin });
    },
    async sair() {
      quadro.janela.hide();
      const sairam = await impressao.terminar();
      // Whoever opened the window again while the last receipt was on its way wants the program to stay.
      if (quadro.janela.isVisible()) return;
      if (sairam || (await impressao.perguntarSeSaiSemOCupom())) app.quit();
      else quadro.mostrar();
    },
  };

  async function oferecerAConexao(): Promise<void> {
    const { response } = await dialog.showMessageBox(FALTA_O_WHATSAPP);
    if (response !== 0) return;
    quadro.mostrar();
    abas.trocar('whatsapp');
  }

  let listando: Promise<Impressoras> | undefined;
  /** One question at a time: each that a stuck spooler leaves unanswered holds a thread of the program. */
  function listarImpressoras(): Promise<Impressoras> {
    listando ??= vitrine.listarImpressoras().finally(() => {
      listando = undefined;
    });
    return listando;
  }

  /** The menu on the icon, and the one before: that may be open on the screen, and Electron does not hold it. */
  let menus: Menu[] = [];
  let pedido = 0;
  async function montarMenu(): Promise<void> {
    const este = ++pedido;
    const [impressoras, toca] = await Promise.all([
      impressorasOuNada(listarImpressoras),
      vitrine.lerSeEsteComputadorToca(),
    ]);
    // Of two builds that overlap, the older one knows less and may end last.
    if (este !== pedido || bandeja.isDestroyed()) return;
    const estado = {
      config: config.lerConfig(),
      impressoras,
      toca,
      abreComWindows: abreComWindows(),
      temAtendente: atendente !== undefined,
    };
    const menu = Menu.buildFromTemplate(menuDaBandeja(estado, acoes));
    menus = [menu, ...menus.slice(0, 1)];
    bandeja.setContextMenu(menu);
  }

  vitrine.eventos.on('mudouQuemToca', montarMenu);
  // A printer may have been installed, or renamed, since the menu was last open.
  bandeja.on('mouse-enter', montarMenu);
  await montarMenu();
}

async function impressorasOuNada(listar: () => Promise<Impressoras>): Promise<Impressoras | null> {
  try {
    const lista = await comLimite(listar(), LIMITE_DAS_IMPRESSORAS_MS);
    return lista === PRAZO_ESTOURADO ? null : lista;
  } catch {
    return null;
  }
}

const FALTA_O_WHATSAPP: Electron.MessageBoxOptions = {
  type: 'warning',
  title: 'Atendimento automático ligado',
  message: 'Falta conectar o WhatsApp da loja.',
  detail:
    'Até lá, ninguém recebe resposta. Na aba WhatsApp, leia o código com o celular da loja: a partir daí, quem escrever recebe o menu de opções.',
  buttons: ['Conectar o WhatsApp', 'Depois'],
  cancelId: 1,
};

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
