import type { Marcada, Marcador } from './marcador/marcador.ts';
import type { PalavrasDaLoja } from './marcador/palavrasDaLoja.ts';
import { lerQuantia, type Quantia } from './quantia.ts';

/** What a message does with goods. */
export type AtoDeCoisas = 'quer' | 'tira' | 'entra' | 'corrige' | 'pergunta' | 'fala' | 'escolhe';

/** Something that a message names, or counts without naming it. */
export interface Coisa {
  /** As it was written; empty for "manda 2". */
  dita: string;
  /** The same words in their normal form, for the search. */
  termo: string;
  quantia: Quantia | null;
  /** How it is wanted, as it was written. */
  jeitos: readonly string[];
  /** How sure the reading is, from 0 to 1. */
  certeza: number;
}

/** One thing that a message does, in its words. */
export interface Ato<Nome extends string = string> {
  ato: Nome;
  dito: string;
  /** In the normal form, one blank between two words. */
  normal: string;
  /** Only acts about goods have any. */
  coisas: readonly Coisa[];
  certeza: number;
}

/** Reads what a message does, in its order. Every word of it belongs to one act. */
export function lerAtos(
  escrito: string,
  { marcar, pergunta, loja }: { marcar: Marcador; pergunta: string; loja: PalavrasDaLoja },
): Ato[] {
  const texto = escrito.normalize('NFC');
  return agrupar(marcar(texto, { pergunta, loja }), (antes, depois) => antes.ato === depois.ato).map(
    (palavras) => ({
      ato: palavras[0]?.ato ?? '',
      dito: trecho(texto, palavras),
      normal: normalDe(palavras),
      coisas: coisasDe(texto, palavras),
      certeza: certezaDe(palavras),
    }),
  );
}

function coisasDe(texto: string, palavras: readonly Marcada[]): Coisa[] {
  const pedacos = agrupar(palavras, (antes, depois) => antes.papel === depois.papel && !depois.comeca);
  const primeiro = pedacos.find(([um]) => um?.papel === 'quantia' || um?.papel === 'coisa');
  const ultimo = pedacos.findLast(([um]) => um?.papel === 'quantia' || um?.papel === 'coisa');
  // "Coca 2, guaraná 3": the counts stand behind.
  const atras = primeiro?.[0]?.papel === 'coisa' && ultimo?.[0]?.papel === 'quantia';
  const coisas: (Coisa & { jeitos: string[] })[] = [];
  let quantia: { lida: Quantia | null; certeza: number } | null = null;
  let jeitos: string[] = [];
  const semNome = () => {
    if (!quantia) return;
    coisas.push({ dita: '', termo: '', quantia: quantia.lida, jeitos, certeza: quantia.certeza });
    quantia = null;
    jeitos = [];
  };
  for (const pedaco of pedacos) {
    const ultima = coisas.at(-1);
    switch (pedaco[0]?.papel) {
      case 'quantia': {
        const lida = lerQuantia(pedaco.map(({ normal }) => normal));
        if (atras && ultima && !ultima.quantia) ultima.quantia = lida;
        else {
          semNome();
          quantia = { lida, certeza: certezaDe(pedaco) };
        }
        break;
      }
      case 'coisa':
        coisas.push({
          dita: trecho(texto, pedaco),
          termo: normalDe(pedaco),
          quantia: quantia?.lida ?? null,
          jeitos,
          certeza: Math.min(certezaDe(pedaco), quantia?.certeza ?? 1),
        });
        quantia = null;
        jeitos = [];
        break;
      case 'jeito':
        // "Uma bem gelada": of what is only counted.
        if (ultima && !quantia) ultima.jeitos.push(trecho(texto, pedaco));
        else jeitos.push(trecho(texto, pedaco));
        break;
    }
  }
  const ultima = coisas.at(-1);
  if (quantia && ultima && !ultima.quantia) ultima.quantia = (quantia as { lida: Quantia | null }).lida;
  else semNome();
  return coisas;
}

/** Neighbours that belong together. */
function agrupar<T>(todos: readonly T[], juntos: (antes: T, depois: T) => boolean): T[][] {
  const grupos: T[][] = [];
  for (const um of todos) {
    const ultimo = grupos.at(-1);
    const antes = ultimo?.at(-1);
    if (ultimo && antes !== undefined && juntos(antes, um)) ultimo.push(um);
    else grupos.push([um]);
  }
  return grupos;
}

const trecho = (texto: string, palavras: readonly Marcada[]): string =>
  texto.slice(palavras[0]?.de, palavras.at(-1)?.ate).replace(/^[\s,.;:-]+|[\s,.;:-]+$/g, '');

const normalDe = (palavras: readonly Marcada[]): string =>
  palavras
    .map(({ normal }) => normal)
    .filter((normal) => /[a-z0-9]/.test(normal))
    .join(' ');

const certezaDe = (palavras: readonly Marcada[]): number =>
  Math.min(...palavras.map(({ certeza }) => certeza));
