import { dialog, WebContentsView, type WebPreferences } from 'electron';
import { abrirNoNavegador, FUNDO, paginaLocal, semJanelasNovas } from '../../base/janelas.electron.ts';
import { paraAPagina } from '../../base/naPagina.ts';
import { renascer } from '../../base/renascer.ts';
import { lembrarDestino, perguntarAntesDeSair } from './alteracoes.ts';
import { ehLocal } from './guarda.ts';

/** What Electron reports for a load that was given up for another one. */
const ABORTADA = -3;
/** What Chromium calls a redirection that may not be followed. */
const DESVIO_RECUSADO = 'ERR_UNSAFE_REDIRECT (-311)';
/** Pages of the web that paint no ground of their own were drawn for this one. */
const BRANCO = '#ffffff';

interface Opcoes {
  preferencias: WebPreferences;
  carregar(): void;
  /** Whether a navigation that the page itself starts may happen. */
  podeNavegar(agora: string, alvo: string): boolean;
  /** Whether a server may lead the page there. */
  podeDesviar(alvo: string): boolean;
  /** The local page that takes the place of one that did not load. */
  paginaDeErro?: string;
  /** Nobody may be looking: any page but the one that was asked for counts as missing. */
  indispensavel?: boolean;
  /** A page that died comes back by itself while this holds. */
  fazFalta(): boolean;
}

/** A view that keeps its page: it opens no windows, leaves its site only when told, and comes back from a crash. */
export function criarVista({
  preferencias,
  carregar,
  podeNavegar,
  podeDesviar,
  paginaDeErro,
  indispensavel = false,
  fazFalta,
}: Opcoes): WebContentsView {
  const vista = new WebContentsView({ webPreferences: preferencias });
  const pagina = vista.webContents;
  vista.setBackgroundColor(FUNDO);

  function mostrarErro(erro: string, url: string): void {
    if (paginaDeErro) pagina.loadFile(paginaLocal(paginaDeErro), { query: { erro, url } }).catch(() => {});
  }
  pagina.on('did-fail-load', (_evento, codigo, descricao, url, noQuadroPrincipal) => {
    if (!noQuadroPrincipal || codigo === ABORTADA || url.startsWith('file:')) return;
    mostrarErro(`${descricao} (${codigo})`, url);
  });
  /** A page of the web is there, and stays when a navigation comes to nothing. */
  let noSite = false;
  pagina.on('did-navigate', (_evento, url, status) => {
    noSite = !ehLocal(url);
    if (!noSite) vista.setBackgroundColor(FUNDO);
    // Electron counts this as a page that loaded, and a panel that is not there would stay silent all day.
    if (status >= 500 || (indispensavel && status >= 400)) mostrarErro(`HTTP ${status}`, url);
  });
  pagina.on('will-navigate', (evento) => {
    if (!podeNavegar(pagina.getURL(), evento.url)) evento.preventDefault();
  });
  pagina.on('will-redirect', (evento) => {
    const { url, isMainFrame } = evento;
    if (!isMainFrame || podeDesviar(url)) return;
    evento.preventDefault();
    if (noSite) abrirNoNavegador(url);
    // Nobody clicked on anything: what would stay is a blank tab, or the notice that is trying again.
    else setImmediate(() => !pagina.isDestroyed() && mostrarErro(DESVIO_RECUSADO, url));
  });
  perguntarAntesDeSair(pagina, { podeNavegar, perguntar: perguntarSeSai });
  semJanelasNovas(pagina);
  pagina.on('dom-ready', () => {
    const rodar = (roteiro: () => unknown) => pagina.mainFrame.executeJavaScript(paraAPagina(roteiro));
    for (const roteiro of [naoFechar, lembrarDestino]) rodar(roteiro).catch(() => {});
    if (!noSite) return;
    rodar(desenhar)
      .then(() => vista.setBackgroundColor(BRANCO))
      .catch(() => {});
  });
  const voltar = renascer(() => {
    if (!pagina.isDestroyed()) carregar();
  });
  pagina.on('render-process-gone', () => {
    if (fazFalta()) voltar();
  });
  return vista;
}

/** Done when the page has drawn itself; one that nobody sees does not draw. */
function desenhar(): Promise<number> {
  return new Promise((pronta) => requestAnimationFrame(() => requestAnimationFrame(pronta)));
}

/** Unlike in a browser, any page may close itself here, and its tab would lose its place. */
function naoFechar(): void {
  window.close = () => {};
}

async function perguntarSeSai(): Promise<boolean> {
  const { response } = await dialog.showMessageBox({
    type: 'question',
    message: 'Sair desta página sem salvar?',
    detail: 'O que você mudou nela ainda não foi salvo, e se perde.',
    buttons: ['Sair sem salvar', 'Continuar na página'],
    defaultId: 1,
    cancelId: 1,
  });
  return response === 0;
}
