import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { RAIZ } from '../assunto.ts';

/** All that runs of a part of the program, in its folders too. */
export function codigoDe(parte: string): string[] {
  const pasta = join(RAIZ, 'app', parte);
  return readdirSync(pasta, { recursive: true, encoding: 'utf8' })
    .filter((nome) => nome.endsWith('.ts') && !nome.endsWith('.test.ts'))
    .sort()
    .map((nome) => join(pasta, nome));
}
