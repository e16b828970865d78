import type { Marcada } from '../marcador/marcador.ts';

/** Neighbouring words of a message, and what they say together. */

/** Neighbours that belong together. */
export function agrupar<T>(todos: readonly T[], juntos: (antes: T, depois: T) => boolean): T[][] {
  const grupos: T[][] = [];
  for (const um of todos) {
    const ultimo = grupos.at(-1);
    const antes = ultimo?.at(-1);
    if (ultimo && antes !== undefined && juntos(antes, um)) ultimo.push(um);
    else grupos.push([um]);
  }
  return grupos;
}

export const trecho = (texto: string, palavras: readonly Marcada[]): string =>
  texto.slice(palavras[0]?.de ?? 0, palavras.at(-1)?.ate ?? 0).replace(/^[\s,.;:-]+|[\s,.;:-]+$/g, '');

/** "S/ cebola", for those who read it in a kitchen. "S/n" is a house without a number. */
export const porExtenso = (dito: string): string =>
  dito.replace(/\b([sc])\/ ?(?=\p{L}{3})/giu, (_, letra: string) => (/s/i.test(letra) ? 'sem ' : 'com '));

export const normalDe = (palavras: readonly Marcada[]): string =>
  palavras
    .map(({ normal }) => normal)
    .filter((normal) => /[a-z0-9]/.test(normal))
    .join(' ');

export const certezaDe = (palavras: readonly Marcada[]): number =>
  Math.min(...palavras.map(({ certeza }) => certeza));

/** How far a sign sets apart what stands on its two sides. */
export const PAUSAS: ReadonlyMap<string, number> = new Map([
  ...['⏎', ';', '.', '!', '?'].map((um) => [um, 4] as const),
  [',', 3],
  ...['e', '+', '/'].map((um) => [um, 2] as const),
  ...['-', ':', '(', ')', '=', '*', '•'].map((um) => [um, 1] as const),
]);
