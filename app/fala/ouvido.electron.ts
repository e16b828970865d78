/*
 * Wires the hearing service to Electron: checked model files, a hidden window, the bridge to its
 * page, and the queue that feeds it. Requests go out through `ponte.emitir`, and answers come back
 * through `ouvido.receber`. Window, bridge and ear refer to each other, so the callbacks reach
 * `ouvido` by closure and may run only once it is assigned.
 */
import { join } from 'node:path';
import { app } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { pelaRedeDoWindows } from '../base/rede.electron.ts';
import { type ContratoDoOuvido, PONTE } from '../paginas/ouvido/contrato.ts';
import { abrirArquivos } from './descarga.ts';
import { criarJanelaOculta } from './janelaOculta.electron.ts';
import { lerListas } from './listas.ts';
import { criarOuvido, type RecognitionHost } from './ouvido.ts';
import { criarPreparacao } from './preparacao.ts';

/** The program's ear. It costs nothing until somebody wants to be heard. */
export function abrirOuvido({ dirDados }: Pick<Casa, 'dirDados'>): RecognitionHost {
  const arquivos = abrirArquivos(join(dirDados, 'ouvido'), { buscar: pelaRedeDoWindows });
  const janela = criarJanelaOculta({
    nome: 'ouvido',
    pagina: 'voz',
    arquivos,
    aoMorrer: () => ouvido.fechar(),
  });
  const ponte = atenderPonte<ContratoDoOuvido>(
    PONTE,
    janela.dono,
    {},
    { pronta: janela.pronta, responder: (resposta) => ouvido.receber(resposta) },
  );
  const ouvido = criarOuvido({
    preparacao: criarPreparacao({
      // The list is read at each attempt, inside the preparation's `try`, so an unreadable one
      // counts as a failed preparation and does not stop the program's start.
      buscar: () => arquivos.buscar(lerListas(app.getAppPath()).ouvido),
      aoFalhar: (motivo) => console.error(`o ouvido não ficou pronto: ${motivo}`),
    }),
    abrirJanela: () => janela.abrir((pedido) => ponte.emitir('pedido', pedido)),
  });
  return ouvido;
}
