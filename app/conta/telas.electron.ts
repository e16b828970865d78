import { EventEmitter } from 'node:events';
import { type BaseWindow, WebContentsView } from 'electron';
import { abrirNoNavegador, aoMudarDeTamanho, paginaLocal, preferencias } from '../base/janelas.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import {
  type ContratoDaConta,
  type ContratoDoCaixa,
  PONTE_DA_CONTA,
  PONTE_DO_CAIXA,
} from '../paginas/entrar/contrato.ts';
import type { CaixaDaConta } from './caixa.ts';
import type { PanelAccount } from './conta.ts';
import { criarPerguntas } from './perguntas.ts';

interface Opcoes {
  janela: BaseWindow;
  conta: PanelAccount;
  abas: Abas;
  caixa: CaixaDaConta;
}

export type TelasDeConta = ReturnType<typeof criarTelasDeConta>;

/** The account's screens, over the whole window, and the change of account that they bring. */
export function criarTelasDeConta({ janela, conta, abas, caixa }: Opcoes) {
  const eventos = new EventEmitter<{ fechou: [] }>();
  let vista: WebContentsView | null = null;
  const dono = { pagina: () => vista?.webContents };

  const { daConta, doCaixa } = criarPerguntas({
    conta,
    caixa,
    aoMudarConta: abas.mudouAConta,
    avisarOAndamento: (passo) => ponteDoCaixa.emitir('andar', passo),
  });
  atenderPonte<ContratoDaConta>(PONTE_DA_CONTA, dono, daConta, {
    abrirLogin: (tela) => abrirTelaDeConta(typeof tela === 'string' ? tela : ''),
    fecharLogin: fecharTelaDeConta,
  });
  const ponteDoCaixa = atenderPonte<ContratoDoCaixa>(PONTE_DO_CAIXA, dono, doCaixa, {});

  function abrirTelaDeConta(tela = ''): void {
    if (janela.isDestroyed()) return;
    if (vista) {
      if (tela) ponteDoCaixa.emitir('mostrar', tela);
      return;
    }
    vista = new WebContentsView({ webPreferences: preferencias({ ponte: 'entrar' }) });
    vista.setBackgroundColor('#0b0b0f');
    const { webContents } = vista;
    // The terms open outside, so that a half-filled form stays as it is.
    webContents.setWindowOpenHandler(({ url }) => {
      if (/^https?:\/\//i.test(url)) abrirNoNavegador(url);
      return { action: 'deny' };
    });
    webContents.on('will-navigate', (evento) => {
      evento.preventDefault();
      if (evento.url.endsWith('/acao-fechar-conta')) fecharTelaDeConta();
    });
    // It covers the whole window: a page that died must not lock the shop out of its tabs.
    webContents.on('render-process-gone', () => {
      if (vista?.webContents === webContents) fecharTelaDeConta();
    });
    janela.contentView.addChildView(vista);
    ajustarTelaDeConta();
    webContents.focus();
    webContents.loadFile(paginaLocal('entrar'), tela ? { query: { tela } } : {}).catch(() => {});
  }

  function ajustarTelaDeConta(): void {
    if (!vista || janela.isDestroyed()) return;
    const [width = 0, height = 0] = janela.getContentSize();
    vista.setBounds({ x: 0, y: 0, width, height });
  }

  function fecharTelaDeConta(): void {
    if (!vista || janela.isDestroyed()) return;
    const { webContents } = vista;
    janela.contentView.removeChildView(vista);
    vista = null;
    webContents.close();
    abas.daFrente()?.focus();
    eventos.emit('fechou');
  }

  aoMudarDeTamanho(janela, ajustarTelaDeConta);
  // After the tabs, which give the keyboard to the page below.
  janela.on('focus', () => vista?.webContents.focus());
  abas.eventos.on('abrirConta', abrirTelaDeConta);
  // They ask for a sign-in that nobody has to make any more.
  conta.eventos.on('voltou', fecharTelaDeConta);

  return {
    eventos,
    /** Whether they lie over the tabs now. */
    abertas: () => vista !== null,
    /** `tela` is "pdv", "pdv-ligar" or empty for the account's own first screen. */
    abrirTelaDeConta,
    fecharTelaDeConta,
    /** Signs the whole program out. */
    sair: daConta.sair,
  };
}
