import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { SHA256 } from '../base/valores.ts';

/** A file that the program fetches at first need: of a fixed version, to the byte. */
export interface PinnedFile {
  /** Below the folder of its list, with slashes on every system. */
  nome: string;
  tamanho: number;
  /** What the maker publishes himself has only a path, below his storage. */
  url: string;
  /** Empty as long as nobody knows it; nothing of such a list is fetched. */
  sha256: string;
}

interface ListasDeFala {
  ouvido: readonly PinnedFile[];
  boca: readonly PinnedFile[];
  /** One for each voice; only the chosen one is fetched. */
  vozes: readonly PinnedFile[];
}

/** They lie beside the program as a file of their own. */
export const LISTAS_DE_FALA = 'arquivosDeFala.json';

export function lerListas(pastaDoPrograma: string): ListasDeFala {
  return JSON.parse(readFileSync(join(pastaDoPrograma, LISTAS_DE_FALA), 'utf8'));
}

export const temDigito = ({ sha256 }: PinnedFile): boolean => SHA256.test(sha256);
