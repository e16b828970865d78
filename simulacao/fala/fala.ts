/**
 * Where the program's ear and voice come from: the public store of libraries, which has the real ones here too, and the
 * public store of models, which has a small one that hears every sentence spelled by `soletrar`. The voice lies in the
 * maker's storage and spells what it says in the same way.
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
import { arquivosDaBoca } from './modeloDaBoca.ts';
import { soletrar } from './tons.ts';

const PACOTES = join(import.meta.dirname, '..', '..', 'node_modules');
const BIBLIOTECAS = 'cdn.jsdelivr.net';
const MODELOS = 'huggingface.co';
/** Ear and voice run in two versions of one library. */
const COM_OUTRO_NOME: Readonly<Record<string, string>> = { 'onnxruntime-web@1.30.0': 'onnxruntime-da-boca' };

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
    /** Writes size and digest of the small models' files into the list that lies beside the program. */
    publicar(pastaDoPrograma: string, { comVoz = true } = {}): void {
      const { ouvido, boca, vozes } = lerListas(pastaDoPrograma);
      const aqui = (arquivos: readonly PinnedFile[]) => arquivos.map((arquivo) => comoAqui(arquivo, modelo));
      const daVoz = comVoz ? { boca: aqui(boca), vozes: aqui(vozes) } : { boca, vozes };
      const lista = join(pastaDoPrograma, LISTAS_DE_FALA);
      // The program knows the size of each of its own files.
      writeFileSync(lista, JSON.stringify({ ouvido: aqui(ouvido), ...daVoz }).padEnd(statSync(lista).size));
    },
    desligar: terceiro.desligar,
  };
}

function publicado(endereco: string, modelo: Record<string, Buffer>): Buffer | undefined {
  const { host, pathname } = new URL(endereco);
  if (host === MODELOS) return modelo[/\/resolve\/[0-9a-f]{40}\/(.*)/.exec(pathname)?.[1] ?? ''];
  const [, pacote = '', versao = '', arquivo = ''] =
    /^\/npm\/(@?[^@]+)@([^/]+)\/(dist\/[\w.-]+)$/.exec(pathname) ?? [];
  const pasta = COM_OUTRO_NOME[`${pacote}@${versao}`] ?? pacote;
  return arquivo ? readFileSync(join(PACOTES, pasta, arquivo)) : undefined;
}

/** The libraries are the real ones, and keep their digests. */
function comoAqui(arquivo: PinnedFile, modelo: Record<string, Buffer>): PinnedFile {
  const url = URL.parse(arquivo.url);
  if (url?.host === BIBLIOTECAS) return arquivo;
  const bytes = url ? publicado(arquivo.url, modelo) : arquivosDaBoca()[arquivo.nome];
  if (!bytes) throw new Error(`nothing stands in for ${arquivo.nome}`);
  return { ...arquivo, tamanho: bytes.length, sha256: createHash('sha256').update(bytes).digest('hex') };
}
