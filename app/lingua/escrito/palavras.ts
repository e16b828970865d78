import { classeDe } from '../marcador/classes.ts';
import { letrasDe, separarPalavras } from '../marcador/palavras.ts';
import { raizDe } from '../raizes.ts';
import { gruposDe, seExcluem } from '../sinonimos.ts';

/** A word as the network knows it: by itself, its family, its kind, what stands for the same, and its letters. */
export interface Palavra {
  normal: string;
  raiz: string;
  grupos: readonly number[];
  tracos: readonly string[];
  letras: readonly string[];
}

/** Nobody asks in more words, and no sentence of a shop needs more. */
const MAXIMO = 40;

export function palavrasDe(texto: string): Palavra[] {
  const normais = separarPalavras(texto)
    .map(({ normal }) => normal)
    .filter((uma) => /[a-z0-9%?]/.test(uma))
    .slice(0, MAXIMO);
  const grupos = gruposDe(normais);
  return normais.map((normal, i) => {
    const raiz = raizDe(normal);
    const seus = grupos[i] ?? [];
    const tracos = [
      `w=${semNumero(normal)}`,
      `r=${semNumero(raiz)}`,
      `k=${classeDe(normal)}`,
      ...seus.map((um) => `g=${um}`),
    ];
    return { normal, raiz, grupos: seus, tracos, letras: letrasDe(normal) };
  });
}

/** One hour is like another: "22h" is "00h", "7h30" is "0h00". */
const semNumero = (palavra: string): string => palavra.replace(/\d/g, '0').replace(/0{3,}/g, '000');

/** How a word of hers meets one of the shop's: not at all, the same, of one family, for the same thing, or instead of it. */
export const ENCONTROS = 5;
export function encontro(dela: Palavra, daLoja: Palavra): number {
  if (dela.normal === daLoja.normal) return 1;
  if (dela.raiz === daLoja.raiz) return 2;
  if (dela.grupos.some((um) => daLoja.grupos.includes(um))) return 3;
  return seExcluem(dela.raiz, daLoja.raiz) ? 4 : 0;
}
