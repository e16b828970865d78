import { app } from './app.ts';
import { computador } from './canal.ts';
import { dialog } from './dialogos.ts';
import { screen } from './tela.ts';

export { app } from './app.ts';
export { Notification } from './avisos.ts';
export { Tray } from './bandeja.ts';
export { dialog } from './dialogos.ts';
export { nativeImage } from './imagem.ts';
export { ipcMain } from './ipc.ts';
export { BaseWindow } from './janela.ts';
export { BrowserWindow } from './janelaComPagina.ts';
export { ItemVivo as MenuItem, Menu } from './menu.ts';
export { protocol, session } from './sessao.ts';
export { desktopCapturer, globalShortcut, net, powerSaveBlocker, safeStorage, shell } from './sistema.ts';
export { screen } from './tela.ts';
export { View, WebContentsView } from './vista.ts';

// Electron's programs find their own arguments right after the executable.
process.argv.splice(1, 1);

// An error that nobody caught is shown to the person, and the program goes on.
process.on('uncaughtException', (erro) => {
  if (process.listenerCount('uncaughtException') > 1) return;
  console.error(erro);
  dialog.showErrorBox('Error', `A JavaScript error occurred in the main process\n\n${erro.stack ?? erro}`);
});

void computador.pedir('ola').then(({ telas }) => {
  screen.conhecer(telas);
  app.ficarPronto();
});
