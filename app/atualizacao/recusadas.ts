import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro } from '../base/arquivos.ts';
import { pastaDaAtualizacao } from './pastas.ts';

const GUARDADAS = 20;

const arquivoDe = (dirDados: string) => join(pastaDaAtualizacao(dirDados), 'recusadas.txt');

/**
 * Publications, by their digest, that came whole and yet brought no newer version. Without this memory the same
 * megabytes would come again every two hours, and a silent installer would close the program at every other start.
 */
export function foiRecusada(dirDados: string, sha256: string): boolean {
  return ler(dirDados).includes(sha256);
}

export function recusar(dirDados: string, sha256: string): void {
  const outras = ler(dirDados).filter((uma) => uma !== sha256);
  try {
    gravarInteiro(arquivoDe(dirDados), [...outras, sha256].slice(-GUARDADAS).join('\n'));
  } catch {
    // It is tried once more than it need be.
  }
}

function ler(dirDados: string): string[] {
  try {
    return readFileSync(arquivoDe(dirDados), 'utf8').split('\n');
  } catch {
    return [];
  }
}
