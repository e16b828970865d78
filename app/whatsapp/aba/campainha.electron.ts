import { BrowserWindow } from 'electron';
import { paginaLocal, preferencias } from '../../base/janelas.electron.ts';
import { paraAPagina } from '../../base/naPagina.ts';
import { mensagemDe } from '../../base/resposta.ts';
import { type Campainha, criarCampainha } from './campainha.ts';

/** The bell rings from a window that nobody sees, so that it is heard with the program in the tray. */
export function criarCampainhaOculta(): Campainha & { preparar(): void } {
  let janela: BrowserWindow | undefined;
  let pronta = Promise.resolve();

  function preparar(): BrowserWindow {
    if (janela && !janela.isDestroyed() && !janela.webContents.isCrashed()) return janela;
    janela?.destroy();
    janela = new BrowserWindow({
      show: false,
      skipTaskbar: true,
      webPreferences: preferencias({ semprePronta: true }),
    });
    pronta = janela.loadFile(paginaLocal('campainha')).catch(contar);
    return janela;
  }

  return {
    /** A page takes its time to come up, and the first customer of the day is not to wait for it. */
    preparar,
    ...criarCampainha({
      soar(toque) {
        const { webContents } = preparar();
        pronta.then(() => webContents.executeJavaScript(paraAPagina(tocarNaPagina, toque))).catch(contar);
      },
    }),
  };
}

const contar = (erro: unknown): void => console.error('a campainha não tocou:', mensagemDe(erro));

function tocarNaPagina(toque: string): void {
  globalThis.tocar?.(toque);
}
