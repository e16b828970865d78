import { join } from 'node:path';
import { app, BrowserWindow } from 'electron';
import { preferencias } from '../base/janelas.electron.ts';
import type { ArquivosDeFala } from './descarga.ts';
import { servirSomente } from './esquemaVoz.electron.ts';

interface Opcoes {
  /** Of its folder among the pages, of its bridge, its session and its addresses. */
  nome: string;
  /** The page's two files, without their endings. */
  pagina: string;
  arquivos: ArquivosDeFala;
  aoMorrer(): void;
}

/** The window in which speech is heard or made: nobody sees it, and it reaches nothing but its files. */
export function criarJanelaOculta({ nome, pagina, arquivos, aoMorrer }: Opcoes) {
  const origem = `voz://${nome}`;
  let aberta: { janela: BrowserWindow; pronta(): void } | undefined;
  let servida = false;

  function servir(): void {
    if (servida) return;
    servida = true;
    servirSomente(nome, {
      host: nome,
      paginas: [`${pagina}.html`, `${pagina}.js`],
      pastaDasPaginas: join(app.getAppPath(), 'paginas', nome),
      arquivos,
    });
  }

  return {
    /** Whose words count: those of the window that was opened last. */
    dono: { pagina: () => aberta?.janela.webContents, origens: () => [origem] },
    /** The page says that it can be asked. */
    pronta: () => aberta?.pronta(),

    abrir<Pedido>(enviar: (pedido: Pedido) => void) {
      servir();
      const janela = new BrowserWindow({
        show: false,
        webPreferences: preferencias({ ponte: nome, particao: nome, semprePronta: true }),
      });
      // Code that was fetched runs in it. Other pages may hand an address to the shop's browser; this one may not.
      janela.webContents.on('will-navigate', (evento) => evento.preventDefault());
      janela.webContents.setWindowOpenHandler(() => ({ action: 'deny' }));
      janela.webContents.on('render-process-gone', () => aberta?.janela === janela && aoMorrer());
      const { promise, resolve } = Promise.withResolvers<void>();
      aberta = { janela, pronta: resolve };
      janela.loadURL(`${origem}/${pagina}.html`).catch(() => {});
      return {
        pronta: promise,
        enviar,
        fechar() {
          aberta = undefined;
          janela.destroy();
        },
      };
    },
  };
}
