import { app } from '../app.ts';

interface Janela {
  close(): void;
  minimize(): void;
  isFullScreen(): boolean;
  setFullScreen(cheia: boolean): void;
}

interface Pagina {
  reload(): void;
  reloadIgnoringCache(): void;
  executeJavaScript(codigo: string): Promise<unknown>;
}

/** Each step makes all that the page shows a fifth larger; without one it has its own size again. */
const ampliar =
  (passo?: number): Papel['fazer'] =>
  (_, pagina) => {
    const tamanho = 'document.documentElement.style.zoom';
    pagina?.executeJavaScript(`${tamanho} = ${passo ? `(Number(${tamanho}) || 1) * ${1.2 ** passo}` : 1}`);
  };

export interface Papel {
  atalho?: string;
  fazer(janela: Janela | undefined, pagina: Pagina | undefined): void;
}

/** What Electron's ready-made menu items do on Windows, as far as a shop's computer has it. */
export const PAPEIS: Partial<Record<NonNullable<Electron.MenuItemConstructorOptions['role']>, Papel>> = {
  reload: { atalho: 'CmdOrCtrl+R', fazer: (_, pagina) => pagina?.reload() },
  forceReload: { atalho: 'Shift+CmdOrCtrl+R', fazer: (_, pagina) => pagina?.reloadIgnoringCache() },
  zoomIn: { atalho: 'CmdOrCtrl+Plus', fazer: ampliar(0.5) },
  zoomOut: { atalho: 'CmdOrCtrl+-', fazer: ampliar(-0.5) },
  resetZoom: { atalho: 'CmdOrCtrl+0', fazer: ampliar() },
  togglefullscreen: { atalho: 'F11', fazer: (janela) => janela?.setFullScreen(!janela.isFullScreen()) },
  minimize: { atalho: 'CmdOrCtrl+M', fazer: (janela) => janela?.minimize() },
  close: { atalho: 'CmdOrCtrl+W', fazer: (janela) => janela?.close() },
  quit: { fazer: () => app.quit() },
};
