import { open } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { Readable } from 'node:stream';
import type { ArquivosDeFala } from './descarga.ts';

/** What a hidden page of speech may load: nothing but these files, each by its exact name. */
export interface Acervo {
  /** Of its addresses, `voz://host/`. */
  host: string;
  /** The program's own files for it, and the folder where they lie. */
  paginas: readonly string[];
  pastaDasPaginas: string;
  /** What was fetched, found below `ARQUIVOS`. */
  arquivos: Pick<ArquivosDeFala, 'caminhoDe'>;
}

const ARQUIVOS = 'arquivos/';

interface ServedFile {
  corpo: ReadableStream;
  tipo: string;
}

const TIPOS: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.wasm': 'application/wasm',
  '.json': 'application/json',
};

/** Where the file of this address lies; null for all that is not listed. */
function caminhoPedido(acervo: Acervo, endereco: string): string | null {
  const url = URL.parse(endereco);
  if (url?.protocol !== 'voz:' || url.host !== acervo.host) return null;
  const nome = decodificado(url.pathname)?.replace(/^\/+/, '');
  if (nome === undefined) return null;
  if (acervo.paginas.includes(nome)) return join(acervo.pastaDasPaginas, nome);
  return nome.startsWith(ARQUIVOS) ? acervo.arquivos.caminhoDe(nome.slice(ARQUIVOS.length)) : null;
}

/** Read while it is sent: the largest has 150 MB. */
export async function servir(acervo: Acervo, endereco: string): Promise<ServedFile | null> {
  const caminho = caminhoPedido(acervo, endereco);
  if (!caminho) return null;
  try {
    const arquivo = await open(caminho);
    const corpo = Readable.toWeb(arquivo.createReadStream()) as ReadableStream;
    return { corpo, tipo: TIPOS[extname(caminho)] ?? 'application/octet-stream' };
  } catch {
    return null;
  }
}

function decodificado(caminho: string): string | undefined {
  try {
    return decodeURIComponent(caminho);
  } catch {
    return undefined;
  }
}
