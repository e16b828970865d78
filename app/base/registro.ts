import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Enderecos } from './fabricante.ts';

/** What the program knows about itself: written when it is packaged, never changed while it runs. */
export interface Registro {
  name: string;
  version: string;
  urlDaVersao: string;
  enderecos: Enderecos;
  /** E-mails of the accounts that see first what is not released yet, in lower case. */
  contasDeTeste: readonly string[];
}

export function lerRegistro(pastaDoPrograma: string): Registro {
  return JSON.parse(readFileSync(join(pastaDoPrograma, 'package.json'), 'utf8'));
}
