import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { ModeloEscrito } from './marcador/modelo.ts';

/** Beside this file, and beside the program's own when it is built. Read at the first use: no start waits for them. */
export const aprendido = <Escrito = ModeloEscrito>(
  assunto:
    | 'balcao'
    | 'conversas'
    | 'desfechos'
    | 'escrito'
    | 'leitor'
    | 'produtos'
    | 'respostas'
    | 'verdades',
): Escrito => JSON.parse(readFileSync(join(import.meta.dirname, 'modelos', `${assunto}.json`), 'utf8'));
