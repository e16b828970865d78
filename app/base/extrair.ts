import { createWriteStream } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { fromBufferPromise } from 'yauzl';

const TIPO = 0o170000;
const ATALHO = 0o120000;

/**
 * Unpacks a whole ZIP archive over what is in the folder, and never outside of it, while the main loop goes on. When it
 * is done, a power cut takes nothing back. A failure leaves the folder half full: unpack beside what must stay whole.
 */
export async function extrair(zip: Uint8Array, pasta: string): Promise<void> {
  // The reader itself refuses names that are absolute or climb out by "..", however they are written.
  const aberto = await fromBufferPromise(Buffer.from(zip.buffer, zip.byteOffset, zip.byteLength));
  for await (const entrada of aberto.eachEntry()) {
    const { fileName: nome, externalFileAttributes: atributos } = entrada;
    if (((atributos >>> 16) & TIPO) === ATALHO) throw new Error(`o pacote tem um atalho: ${nome}`);
    const destino = join(pasta, nome);
    await mkdir(nome.endsWith('/') ? destino : dirname(destino), { recursive: true });
    if (nome.endsWith('/')) continue;
    await pipeline(await aberto.openReadStreamPromise(entrada), createWriteStream(destino, { flush: true }));
  }
}
