import { join } from 'node:path';
import { app, BrowserWindow } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { preferencias, prenderPagina } from '../base/janelas.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { type ContratoDoOuvido, PONTE } from '../paginas/ouvido/contrato.ts';
import { buscarArquivos } from './descarga.ts';
import { servirSomente } from './esquemaVoz.electron.ts';
import { lerListas } from './listas.ts';
import { criarOuvido, type HiddenPageHandle, type RecognitionHost } from './ouvido.ts';
import { criarPreparacao } from './preparacao.ts';

const PARTICAO = 'ouvido';
const ORIGEM = 'voz://ouvido';

/** The program's ear. It costs nothing until somebody wants to be heard. */
export function abrirOuvido({ dirDados }: Pick<Casa, 'dirDados'>): RecognitionHost {
  const raiz = app.getAppPath();
  const pasta = join(dirDados, 'ouvido');
  const { ouvido: arquivos } = lerListas(raiz);
  servirSomente(PARTICAO, {
    host: 'ouvido',
    paginas: ['voz.html', 'voz.js'],
    pastaDasPaginas: join(raiz, 'paginas', 'ouvido'),
    arquivos,
    pasta,
  });

  let aberta: { janela: BrowserWindow; pronta(): void } | undefined;
  const ponte = atenderPonte<ContratoDoOuvido>(
    PONTE,
    { pagina: () => aberta?.janela.webContents, origens: () => [ORIGEM] },
    {},
    { pronta: () => aberta?.pronta(), responder: (resposta) => ouvido.receber(resposta) },
  );

  function abrirJanela(): HiddenPageHandle {
    const janela = new BrowserWindow({
      show: false,
      webPreferences: preferencias({ ponte: 'ouvido', particao: PARTICAO, semprePronta: true }),
    });
    prenderPagina(janela);
    janela.webContents.on('render-process-gone', () => ouvido.fechar());
    const { promise, resolve } = Promise.withResolvers<void>();
    aberta = { janela, pronta: resolve };
    janela.loadURL(`${ORIGEM}/voz.html`).catch(() => {});
    return {
      pronta: promise,
      enviar: (pedido) => ponte.emitir('pedido', pedido),
      fechar() {
        aberta = undefined;
        janela.destroy();
      },
    };
  }

  const ouvido = criarOuvido({
    preparacao: criarPreparacao({
      buscar: () => buscarArquivos(arquivos, pasta),
      aoFalhar: (motivo) => console.error(`o ouvido não ficou pronto: ${motivo}`),
    }),
    abrirJanela,
  });
  return ouvido;
}
