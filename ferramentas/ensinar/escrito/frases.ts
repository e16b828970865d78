import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { palavrasDe } from '../../../app/lingua/escrito/palavras.ts';
import { arquivosDe, EXEMPLOS } from '../assunto.ts';

/**
 * All that people write to shops, and shops of themselves: which words stand beside the same others tells what they have
 * in common, before any question is learnt. A change of it makes nothing old.
 */

const PASTAS = ['balcao', 'conversas', 'escrito', 'respostas', 'verdades'];

/** What the examples add to the words. */
const MARCAS =
  /\[[^\]]*\]|[«»{}<>~⏎]|=>(?: *(?:produto|ninguém|nada)$)?|= ?[\d.,]+(?= *(?:;|$))|^(?:texto|vende:|\w*>|\?) ?/g;

/** The families of the words of each sentence, once. */
export function lerFrases(): string[][] {
  const linhas = PASTAS.flatMap((pasta) => arquivosDe(join(EXEMPLOS, pasta))).flatMap((arquivo) =>
    readFileSync(arquivo, 'utf8').split('\n'),
  );
  const frases = new Set(
    linhas.filter((uma) => !uma.startsWith('#')).map((uma) => uma.replace(MARCAS, ' ').trim()),
  );
  return [...frases].map((uma) => palavrasDe(uma).flatMap(({ tracos: [, familia] }) => familia ?? []));
}
