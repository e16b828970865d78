import { createHash } from 'node:crypto';
import {
  closeSync,
  createReadStream,
  fsyncSync,
  mkdirSync,
  openSync,
  renameSync,
  rmSync,
  writeSync,
} from 'node:fs';
import { mkdir, open, rename, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { setImmediate as darVez, setTimeout as esperar } from 'node:timers/promises';
import { codigoDe, mensagemDe } from './resposta.ts';

/** An antivirus or an indexer holds a fresh file for a moment; Windows then answers one of these. */
const OCUPADO = new Set(['EBUSY', 'EPERM', 'EACCES']);
const ESPERAS_MS = [10, 30, 80];

export const estaOcupado = (erro: unknown): boolean => OCUPADO.has(codigoDe(erro));

/**
 * Writes a file that must survive a power cut: the old content or the new one is there, never a part.
 * Throws when it could not; the old content is then untouched.
 */
export function gravarInteiro(caminho: string, conteudo: string | Uint8Array, renomear = renameSync): void {
  mkdirSync(dirname(caminho), { recursive: true });
  const provisorio = `${caminho}.tmp`;
  const bytes = typeof conteudo === 'string' ? Buffer.from(conteudo, 'utf8') : conteudo;
  try {
    const arquivo = openSync(provisorio, 'w', 0o600);
    try {
      for (let escritos = 0; escritos < bytes.length; ) escritos += writeSync(arquivo, bytes, escritos);
      fsyncSync(arquivo);
    } finally {
      closeSync(arquivo);
    }
    insistirJa(() => renomear(provisorio, caminho));
  } catch (erro) {
    rmSync(provisorio, { force: true });
    throw erro;
  }
}

/**
 * The same for what is written all the time: the main loop goes on meanwhile. Without `firme` the write does not wait
 * for the disk, and a power cut may then leave nothing readable in the file.
 */
export async function gravarInteiroAosPoucos(
  caminho: string,
  conteudo: string | Iterable<string | Uint8Array>,
  { firme = true, provisorio = `${caminho}.tmp` } = {},
): Promise<void> {
  await mkdir(dirname(caminho), { recursive: true });
  try {
    const arquivo = await open(provisorio, 'w', 0o600);
    try {
      for (const parte of typeof conteudo === 'string' ? [conteudo] : conteudo) {
        await arquivo.appendFile(parte);
        // The disk answers faster than the main loop looks around.
        await darVez();
      }
      if (firme) await arquivo.sync();
    } finally {
      await arquivo.close();
    }
    await insistir(() => rename(provisorio, caminho));
  } catch (erro) {
    await rm(provisorio, { force: true }).catch(() => {});
    throw erro;
  }
}

export const DISCO_CHEIO = 'o disco deste computador está cheio';

/** Why something could not be written, moved or deleted, for the shopkeeper. */
export function falhaDoDisco(erro: unknown): string {
  if (codigoDe(erro) === 'ENOSPC') return DISCO_CHEIO;
  if (estaOcupado(erro)) return 'outro programa está usando os arquivos — tente de novo em instantes';
  return mensagemDe(erro);
}

/** Does again what Windows refuses only because somebody is looking at the file; the program stands still meanwhile. */
export function insistirJa<T>(trabalho: () => T, esperas = ESPERAS_MS): T {
  for (const espera of esperas) {
    try {
      return trabalho();
    } catch (erro) {
      if (!estaOcupado(erro)) throw erro;
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, espera);
    }
  }
  return trabalho();
}

/** For a program, or a folder of them, that has just arrived: an antivirus reads it for seconds. */
export const ESPERAS_POR_UM_PROGRAMA_MS = [200, 500, 1000, 2000];

/** The same while the main loop goes on. */
export async function insistir<T>(trabalho: () => Promise<T>, esperas = ESPERAS_MS): Promise<T> {
  for (const espera of esperas) {
    try {
      return await trabalho();
    } catch (erro) {
      if (!estaOcupado(erro)) throw erro;
      await esperar(espera);
    }
  }
  return trabalho();
}

/** The SHA-256 of a file, read piece by piece; empty when it cannot be read. */
export async function shaDoArquivo(caminho: string): Promise<string> {
  try {
    const soma = createHash('sha256');
    for await (const pedaco of createReadStream(caminho)) soma.update(pedaco);
    return soma.digest('hex');
  } catch {
    return '';
  }
}
