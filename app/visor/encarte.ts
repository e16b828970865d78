import { readFileSync, statSync } from 'node:fs';
import { rm, truncate, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import {
  ESPERAS_POR_UM_PROGRAMA_MS,
  estaOcupado,
  gravarInteiro,
  gravarInteiroAosPoucos,
  insistir,
} from '../base/arquivos.ts';
import { registroDe } from '../base/valores.ts';

/** How a video was recorded; empty when nobody knows. */
export type OrientacaoDoEncarte = 'em_pe' | 'deitado' | '';

const PEDACO = 4 * 1024 * 1024;

/** The shop's video of offers, kept on this disk: the customer's screen plays it after a restart too. */
export function criarEncarteGuardado(
  dirDados: string,
  usar: (caminho: string | null, orientacao?: OrientacaoDoEncarte) => void,
) {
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

  function lerOrientacao(): OrientacaoDoEncarte {
    try {
      return orientacaoValida(registroDe(JSON.parse(readFileSync(ficha, 'utf8'))).orientacao);
    } catch {
      return '';
    }
  }

  return {
    /** What was left here by the run before. */
    retomar(): void {
      if (statSync(video, { throwIfNoEntry: false })?.size) usar(video, lerOrientacao());
    },

    /** Fails when the video cannot be written. */
    passar: (bytes: Uint8Array, formato: unknown) =>
      emOrdem(async () => {
        const orientacao = orientacaoValida(formato);
        await gravar(bytes);
        try {
          gravarInteiro(ficha, JSON.stringify({ orientacao }));
        } catch {
          // The display then only cannot warn that the video lies on its side.
        }
        usar(video, orientacao);
      }),

    tirar: () =>
      emOrdem(async () => {
        usar(null);
        await rm(ficha, { force: true }).catch(() => {});
        // An empty file counts as none: a video that was stopped must not be back tomorrow.
        await insistir(() => rm(video, { force: true }), ESPERAS_POR_UM_PROGRAMA_MS).catch(() =>
          truncate(video).catch(() => {}),
        );
      }),
  };
}

const orientacaoValida = (valor: unknown): OrientacaoDoEncarte =>
  valor === 'em_pe' || valor === 'deitado' ? valor : '';

function* pedacosDe(bytes: Uint8Array): Iterable<Uint8Array> {
  for (let em = 0; em < bytes.length; em += PEDACO) yield bytes.subarray(em, em + PEDACO);
}

/** For the program's own page. The version makes a new video under the old name a new address. */
export function enderecoDoEncarte(caminho: string, versao: number): string {
  const barras = caminho.replaceAll('\\', '/').replace(/[%#?]/g, encodeURIComponent);
  return `file://${barras.startsWith('/') ? '' : '/'}${barras}?v=${versao}`;
}
