import { createWriteStream } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { type Entry, fromBufferPromise, type ZipFile } from 'yauzl';

const TIPO = 0o170000;
const ATALHO = 0o120000;
/** A disk needs hardly more time for a few lasting files than for one. Node has four threads for files: one stays free. */
const AO_MESMO_TEMPO = 3;

/**
 * Unpacks a whole ZIP archive over what is in the folder, and never outside of it, while the main loop goes on. When it
 * is done, a power cut takes nothing back. A failure leaves the folder half full: unpack beside what must stay whole.
 */
export async function extrair(zip: Uint8Array, pasta: string): Promise<void> {
  // The reader itself refuses names that are absolute or climb out by "..", however they are written.
  const aberto = await fromBufferPromise(Buffer.from(zip.buffer, zip.byteOffset, zip.byteLength));
  const lote: Entry[] = [];
  const escreverLote = async () => {
    const fins = await Promise.allSettled(lote.splice(0).map((uma) => escrever(aberto, uma, pasta)));
    for (const fim of fins) if (fim.status === 'rejected') throw fim.reason;
  };
  for await (const entrada of aberto.eachEntry()) {
    lote.push(entrada);
    if (lote.length === AO_MESMO_TEMPO) await escreverLote();
  }
  await escreverLote();
}

async function escrever(zip: ZipFile, entrada: Entry, pasta: string): Promise<void> {
  const { fileName: nome, externalFileAttributes: atributos } = entrada;
  if (((atributos >>> 16) & TIPO) === ATALHO) throw new Error(`o pacote tem um atalho: ${nome}`);
  const destino = join(pasta, nome);
  await mkdir(nome.endsWith('/') ? destino : dirname(destino), { recursive: true });
  if (nome.endsWith('/')) return;
  await pipeline(await zip.openReadStreamPromise(entrada), createWriteStream(destino, { flush: true }));
}
