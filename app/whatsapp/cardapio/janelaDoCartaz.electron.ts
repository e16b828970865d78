/*
 * Lends the poster's drawing an Electron window that is never shown. Each call builds a new one,
 * and `imagemDoCartaz` loads, photographs and destroys it through the functions returned here.
 */
import { BrowserWindow } from 'electron';
import { preferencias, prenderPagina } from '../../base/janelas.electron.ts';
import { LADO_DO_CARTAZ } from './cartazDoCardapio.ts';
import { type DesenharOCartaz, imagemDoCartaz, type JanelaDoCartaz } from './imagemDoCartaz.ts';

export const desenharOCartaz: DesenharOCartaz = (pratos, nomeDaLoja) =>
  imagemDoCartaz(pratos, nomeDaLoja, { criarJanela: janelaInvisivel });

function janelaInvisivel(): JanelaDoCartaz {
  const janela = new BrowserWindow({
    width: LADO_DO_CARTAZ,
    height: LADO_DO_CARTAZ,
    useContentSize: true,
    show: false,
    frame: false,
    skipTaskbar: true,
    webPreferences: { ...preferencias({ semprePronta: true }), offscreen: true },
  });
  prenderPagina(janela);
  const { webContents } = janela;
  return {
    carregar: (endereco) => janela.loadURL(endereco),
    executar: (codigo) => webContents.executeJavaScript(codigo),
    // Before the first paint the PNG has no bytes, and `desenhar` takes that as the sign to try
    // again.
    fotografar: async () => (await webContents.capturePage()).toPNG(),
    destruir() {
      if (!janela.isDestroyed()) janela.destroy();
    },
  };
}
