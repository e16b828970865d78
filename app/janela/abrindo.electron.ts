/*
 * Shows a small frameless window during the start-up and hands back the means to close it. It goes
 * when the given window is shown or 15 seconds after fecharQuandoAparecer was called, whichever
 * comes first; the clock does not run before that call.
 */
import { type BaseWindow, BrowserWindow, type NativeImage } from 'electron';
import { NOME_DO_PROGRAMA } from '../base/fabricante.ts';
import { FUNDO, paginaLocal, preferencias, prenderPagina } from '../base/janelas.electron.ts';
import { mensagemDe } from '../base/resposta.ts';

const SEGUNDOS_DA_TELA_DE_ABRIR = 15;

/** The small window that says the program is coming. Nothing that fails here holds the start-up. */
export function mostrarAbrindo(icone: NativeImage): { fecharQuandoAparecer(janela: BaseWindow): void } {
  // Stays undefined when the window could not be created; closing then does nothing, and the
  // caller need not know.
  let tela: BrowserWindow | undefined;
  try {
    tela = criarTela(icone);
  } catch (erro) {
    console.error(`tela de abrir: ${mensagemDe(erro)}`);
  }
  return {
    fecharQuandoAparecer(janela) {
      const fechar = () => {
        // The event and the timer both end here, so the later one finds the window already
        // destroyed.
        if (tela && !tela.isDestroyed()) tela.destroy();
      };
      janela.once('show', fechar);
      setTimeout(fechar, SEGUNDOS_DA_TELA_DE_ABRIR * 1000);
    },
  };
}

function criarTela(icone: NativeImage): BrowserWindow {
  const tela = new BrowserWindow({
    width: 420,
    height: 260,
    frame: false,
    resizable: false,
    maximizable: false,
    center: true,
    skipTaskbar: true,
    show: false,
    title: NOME_DO_PROGRAMA,
    icon: icone,
    backgroundColor: FUNDO,
    webPreferences: preferencias(),
  });
  // Created hidden and shown once drawn, so that no empty frame flashes up.
  tela.once('ready-to-show', () => tela.show());
  prenderPagina(tela);
  tela.loadFile(paginaLocal('abrindo')).catch(() => {
    // The load also fails when the window was closed before its end.
    if (!tela.isDestroyed()) tela.destroy();
  });
  return tela;
}
