import { WebContentsView, type WebPreferences } from 'electron';
import { paginaLocal, semJanelasNovas } from '../../base/janelas.electron.ts';
import { paraAPagina } from '../../base/naPagina.ts';
import { renascer } from '../renascer.ts';

/** What Electron reports for a load that was given up for another one. */
const ABORTADA = -3;

interface Opcoes {
  preferencias: WebPreferences;
  carregar(): void;
  /** Whether a navigation that the page itself starts may happen. */
  podeNavegar(agora: string, alvo: string): boolean;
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
  paginaDeErro,
  indispensavel = false,
  fazFalta,
}: Opcoes): WebContentsView {
  const vista = new WebContentsView({ webPreferences: preferencias });
  const pagina = vista.webContents;

  function mostrarErro(erro: string, url: string): void {
    if (paginaDeErro) pagina.loadFile(paginaLocal(paginaDeErro), { query: { erro, url } }).catch(() => {});
  }
  pagina.on('did-fail-load', (_evento, codigo, descricao, url, noQuadroPrincipal) => {
    if (!noQuadroPrincipal || codigo === ABORTADA || url.startsWith('file:')) return;
    mostrarErro(`${descricao} (${codigo})`, url);
  });
  // Electron counts this as a page that loaded, and a panel that is not there would stay silent all day.
  pagina.on('did-navigate', (_evento, url, status) => {
    if (status >= 500 || (indispensavel && status >= 400)) mostrarErro(`HTTP ${status}`, url);
  });
  pagina.on('will-navigate', (evento) => {
    if (!podeNavegar(pagina.getURL(), evento.url)) evento.preventDefault();
  });
  semJanelasNovas(pagina);
  // Unlike in a browser, any page may close itself here, and its tab would lose its place.
  pagina.on('dom-ready', () => {
    pagina.mainFrame.executeJavaScript(paraAPagina(naoFechar)).catch(() => {});
  });
  const voltar = renascer(() => {
    if (!pagina.isDestroyed()) carregar();
  });
  pagina.on('render-process-gone', () => {
    if (fazFalta()) voltar();
  });
  return vista;
}

function naoFechar(): void {
  window.close = () => {};
}
