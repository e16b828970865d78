/*
 * Makes the lessons of a group of files in a thread of its own: the main thread starts a worker on
 * this very module, which reads, varies, judges and writes, then posts a message that settles the
 * promise.
 */
import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { isMainThread, parentPort, Worker, workerData } from 'node:worker_threads';
import { julgar } from './julgar.ts';
import { escreverLicoes } from './licoes.ts';
import { lerPares } from './pares.ts';
import { variar } from './variar.ts';

/** The lessons of some files of examples, made beside those of others. */
export const fazerParte = (arquivos: readonly string[], saida: string): Promise<void> =>
  new Promise((pronto, falhou) => {
    new Worker(new URL(import.meta.url), { workerData: { arquivos, saida } })
      .on('message', pronto)
      .on('error', falhou);
  });

async function fazer(arquivos: readonly string[], saida: string): Promise<void> {
  const pares = arquivos.flatMap((um) => lerPares(readFileSync(um, 'utf8'), basename(um)).pares);
  // Answers in which no piece was found have nothing to learn from.
  const julgadas = [...pares, ...variar(pares)].map(julgar).filter(({ falsas }) => falsas.length > 0);
  await escreverLicoes(saida, julgadas);
}

// Importing the module from the main thread must start no work; only a worker given files does.
if (!isMainThread && workerData?.arquivos)
  fazer(workerData.arquivos, workerData.saida).then(() => parentPort?.postMessage(true));
