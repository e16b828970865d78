import { type BaseWindow, safeStorage, type WebContents, WebContentsView } from 'electron';
import { abrirNoNavegador, aoMudarDeTamanho, paginaLocal, preferencias } from '../base/janelas.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import {
  type ContratoDaConta,
  type ContratoDoCaixa,
  PONTE_DA_CONTA,
  PONTE_DO_CAIXA,
} from '../paginas/entrar/contrato.ts';
import { type CaixaDaConta, semCaixa } from './caixa.ts';
import type { Cofre, PanelAccount } from './conta.ts';
import { type AbasNaMudanca, criarMudanca } from './mudanca.ts';
import { criarPerguntas } from './perguntas.ts';

/** Windows' protection of the signed-in user. Works from the moment Electron is ready. */
export const cofreDoSistema: Cofre = {
  cifrar: (texto) => safeStorage.encryptString(texto).toString('base64'),
  decifrar: (cifrado) => safeStorage.decryptString(Buffer.from(cifrado, 'base64')),
};

interface Opcoes {
  janela: BaseWindow;
  conta: PanelAccount;
  abas: AbasNaMudanca & {
    daFrente(): WebContents | null;
  };
  caixa?: CaixaDaConta;
  /** The account's screens lie over the tabs, or no longer do. */
  aoCobrir(cobertas: boolean): void;
}

interface TelasDeConta {
  /** Opens the account over the whole window; `tela` is "pdv", "pdv-ligar" or empty for its own first screen. */
  abrirTelaDeConta(tela?: string): void;
  fecharTelaDeConta(): void;
  /** Signs the whole program out. */
  sair(): void;
}

export function criarTelasDeConta(opcoes: Opcoes): TelasDeConta {
  const { janela, conta, abas, caixa = semCaixa(conta), aoCobrir } = opcoes;
  let vista: WebContentsView | null = null;
  const dono = { pagina: () => vista?.webContents };

  const aoMudarConta = criarMudanca({
    logado: () => conta.estado().logado,
    abas,
    sairDoPdvJunto: () => caixa.sairDoPdvJunto(),
  });
  const { daConta, doCaixa } = criarPerguntas({
    conta,
    caixa,
    aoMudarConta,
    renovarSessaoDoPdv: () => abas.renovarSessaoDoPdv(),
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
    aoCobrir(true);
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
    aoCobrir(false);
  }

  aoMudarDeTamanho(janela, ajustarTelaDeConta);

  return {
    abrirTelaDeConta,
    fecharTelaDeConta,
    sair: daConta.sair,
  };
}
