import { rm, truncate, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import {
  ESPERAS_POR_UM_PROGRAMA_MS,
  estaOcupado,
  gravarInteiro,
  gravarInteiroAosPoucos,
  insistir,
} from '../base/arquivos.ts';
import type { Orientacao } from '../paginas/encarte/contrato.ts';

/** What the display for the customers is to the televisions: one more screen, which keeps its video on this disk. */
export interface VisorDoCliente {
  estado(): {
    ligado: boolean;
    aberto: boolean;
    orientacao: Orientacao;
    /** The stored video was recorded for a screen that stands the other way. */
    encarteDesatualizado: boolean;
    encarteOrientacao: Orientacao | '';
  };
  usarEncarte(caminho: string | null, orientacao?: Orientacao | ''): void;
}

const PEDACO = 4 * 1024 * 1024;

/** The display finds the video here after a restart too. */
export function criarEncarteNoCabo(dirDados: string, visor: VisorDoCliente | null) {
  const video = join(dirDados, 'encarte-no-visor.mp4');
  const ficha = join(dirDados, 'encarte-no-visor.json');
  /** A deletion that has to wait must not meet the next video. */
  let antes: Promise<unknown> = Promise.resolve();
  function emOrdem(trabalho: () => Promise<void>): Promise<void> {
    const este = antes.then(trabalho);
    antes = este.catch(() => {});
    return este;
  }

  async function gravar(bytes: Uint8Array): Promise<void> {
    try {
      await gravarInteiroAosPoucos(video, pedacosDe(bytes));
    } catch (erro) {
      if (!estaOcupado(erro)) throw erro;
      // Windows does not replace a file that the display is just playing, but lets it be written over.
      await writeFile(video, bytes);
    }
  }

  return {
    /** Fails when the video cannot be written. */
    passar: (bytes: Uint8Array, formato: unknown) =>
      emOrdem(async () => {
        const orientacao = formato === 'em_pe' || formato === 'deitado' ? formato : '';
        await gravar(bytes);
        try {
          gravarInteiro(ficha, JSON.stringify({ orientacao }));
        } catch {
          // The display then only cannot warn that the video lies on its side.
        }
        visor?.usarEncarte(video, orientacao);
      }),

    tirar: () =>
      emOrdem(async () => {
        visor?.usarEncarte(null);
        await rm(ficha, { force: true }).catch(() => {});
        // An empty file counts as none: a video that was stopped must not be back tomorrow.
        await insistir(() => rm(video, { force: true }), ESPERAS_POR_UM_PROGRAMA_MS).catch(() =>
          truncate(video).catch(() => {}),
        );
      }),
  };
}

function* pedacosDe(bytes: Uint8Array): Iterable<Uint8Array> {
  for (let em = 0; em < bytes.length; em += PEDACO) yield bytes.subarray(em, em + PEDACO);
}
