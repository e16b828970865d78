import { closeSync, fsyncSync, mkdirSync, openSync, renameSync, rmSync, writeSync } from 'node:fs';
import { dirname } from 'node:path';
import { codigoDe } from './resposta.ts';

/** An antivirus or an indexer holds a fresh file for a moment; Windows then answers one of these. */
const OCUPADO = new Set(['EBUSY', 'EPERM', 'EACCES']);
const ESPERAS_MS = [10, 30, 80];

/**
 * Writes a file that must survive a power cut: the old content or the new one is there, never a part.
 * Throws when it could not; the old content is then untouched.
 */
export function gravarInteiro(caminho: string, conteudo: string | Uint8Array, renomear = renameSync): void {
  mkdirSync(dirname(caminho), { recursive: true });
  const provisorio = `${caminho}.tmp`;
  const bytes = typeof conteudo === 'string' ? Buffer.from(conteudo, 'utf8') : conteudo;
  const arquivo = openSync(provisorio, 'w', 0o600);
  try {
    for (let escritos = 0; escritos < bytes.length; ) escritos += writeSync(arquivo, bytes, escritos);
    fsyncSync(arquivo);
  } finally {
    closeSync(arquivo);
  }
  for (let tentativa = 0; ; tentativa++) {
    try {
      renomear(provisorio, caminho);
      return;
    } catch (erro) {
      const espera = ESPERAS_MS[tentativa];
      if (espera === undefined || !OCUPADO.has(codigoDe(erro))) {
        rmSync(provisorio, { force: true });
        throw erro;
      }
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, espera);
    }
  }
}
