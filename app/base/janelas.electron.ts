import { join } from 'node:path';
import {
  app,
  type BaseWindow,
  type BrowserWindow,
  Notification,
  type NotificationConstructorOptions,
  shell,
  type WebContents,
  type WebPreferences,
} from 'electron';
import { abreNoNavegador } from './enderecos.ts';

export const paginaLocal = (nome: string): string => join(app.getAppPath(), 'paginas', nome, 'index.html');

interface Pedido {
  /** The page whose `ponte.ts` becomes the preload; without it the page gets no bridge. */
  ponte?: string | undefined;
  /** The store of its cookies and page data; the program's common one when not given. */
  particao?: string | undefined;
  /** Rings without a gesture and keeps its clocks at full rate while hidden. */
  semprePronta?: boolean;
}

/** Every page of the program is made with these preferences: isolated, sandboxed and without Node. */
export function preferencias({ ponte, particao, semprePronta = false }: Pedido = {}): WebPreferences {
  return {
    sandbox: true,
    contextIsolation: true,
    nodeIntegration: false,
    // The hidden panel loads again by itself; what the barcode reader types belongs to the tab in front.
    focusOnNavigation: false,
    backgroundThrottling: !semprePronta,
    ...(semprePronta && { autoplayPolicy: 'no-user-gesture-required' }),
    ...(particao && { partition: particao }),
    ...(ponte && { preload: join(app.getAppPath(), 'paginas', ponte, 'ponte.js') }),
  };
}

/** What a window or a view shows until its page has painted itself: the `--fundo` of the pages. */
export const FUNDO = '#0e0e11';

/** Opens the address outside the program when that is where it belongs; anything else is dropped. */
export function abrirNoNavegador(endereco: string): void {
  if (abreNoNavegador(endereco)) shell.openExternal(endereco).catch(() => {});
}

/** A page opens no window of its own: what it wants to show in one goes to the browser. */
export function semJanelasNovas(pagina: WebContents): void {
  pagina.setWindowOpenHandler(({ url }) => {
    abrirNoNavegador(url);
    return { action: 'deny' };
  });
}

/** A window for one of the program's own pages: it goes nowhere, and no key of Electron's own menu closes or reloads it. */
export function prenderPagina(janela: BrowserWindow): void {
  janela.removeMenu();
  janela.webContents.on('will-navigate', (evento) => evento.preventDefault());
  semJanelasNovas(janela.webContents);
}

/** For whoever fills the window with views, which do not grow by themselves. */
export function aoMudarDeTamanho(janela: BaseWindow, ajustar: () => void): void {
  const quadro: NodeJS.EventEmitter = janela;
  // Windows tells some of these changes without the others.
  for (const mudanca of ['resize', 'maximize', 'unmaximize', 'enter-full-screen', 'leave-full-screen'])
    quadro.on(mudanca, ajustar);
}

/** Undefined where Windows shows none. */
export function notificar(opcoes: NotificationConstructorOptions): Notification | undefined {
  if (!Notification.isSupported()) return undefined;
  const aviso = new Notification(opcoes);
  aviso.show();
  return aviso;
}
