/**
 * Where the program's ear comes from: the public store of libraries, which has the real ones here too, and the public
 * store of models, which has a small one that hears every sentence spelled by `soletrar`.
 *
 *     const fala = await abrirFala();
 *     fala.publicar(pastaDoPrograma);  // the program's list then names what lies here
 *     const computador = await ligarComputador({ terceiros: [fala.terceiro] });
 */
import { createHash } from 'node:crypto';
import { readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { LISTAS_DE_FALA, lerListas, type PinnedFile } from '../../app/fala/listas.ts';
import { microfoneDe } from '../computador/pastas.ts';
import type { Computador } from '../computador/tipos.ts';
import { ligarTerceiro } from '../rede/rede.ts';
import { arquivosDoModelo } from './modelo.ts';
import { soletrar } from './tons.ts';

const PACOTES = join(import.meta.dirname, '..', '..', 'node_modules');
const BIBLIOTECAS = 'cdn.jsdelivr.net';
const MODELOS = 'huggingface.co';

/** What the person at the computer says to the next page that opens the microphone. */
export const dizerAoMicrofone = ({ pasta }: Pick<Computador, 'pasta'>, frase: string): void =>
  writeFileSync(microfoneDe(pasta), soletrar(frase));

export async function abrirFala() {
  const modelo = arquivosDoModelo();
  const terceiro = await ligarTerceiro([BIBLIOTECAS, MODELOS], ({ url }) => {
    const bytes = publicado(url, modelo);
    return bytes ? new Response(new Uint8Array(bytes)) : new Response(null, { status: 404 });
  });
  return {
    terceiro,
    /** Writes size and digest of the small model's files into the list that lies beside the program. */
    publicar(pastaDoPrograma: string): void {
      const listas = lerListas(pastaDoPrograma);
      const ouvido = listas.ouvido.map((arquivo) => comoAqui(arquivo, publicado(arquivo.url, modelo)));
      const lista = join(pastaDoPrograma, LISTAS_DE_FALA);
      // The program knows the size of each of its own files.
      writeFileSync(lista, JSON.stringify({ ...listas, ouvido }).padEnd(statSync(lista).size));
    },
    desligar: terceiro.desligar,
  };
}

function publicado(endereco: string, modelo: Record<string, Buffer>): Buffer | undefined {
  const { host, pathname } = new URL(endereco);
  if (host === MODELOS) return modelo[/\/resolve\/[0-9a-f]{40}\/(.*)/.exec(pathname)?.[1] ?? ''];
  const [, pacote = '', arquivo = ''] = /^\/npm\/(@?[^@]+)@[^/]+\/(dist\/[\w.-]+)$/.exec(pathname) ?? [];
  return arquivo ? readFileSync(join(PACOTES, pacote, arquivo)) : undefined;
}

function comoAqui(arquivo: PinnedFile, bytes: Buffer = Buffer.alloc(0)): PinnedFile {
  if (new URL(arquivo.url).host !== MODELOS) return arquivo;
  return { ...arquivo, tamanho: bytes.length, sha256: createHash('sha256').update(bytes).digest('hex') };
}
