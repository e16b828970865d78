import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { cheias, type Ponto } from './apoio.ts';
import { emFrases } from './escrito.ts';
import type { Frase } from './trechos.ts';

export const palavrasDe = (texto: string): string[] => separarPalavras(texto).map(({ normal }) => normal);

export const palavrasDaFrase = (frase: Frase): string[] => frase.flatMap(({ palavras }) => palavras);

/** "O rasgo está coberto, não se preocupe": of the two only the first claims something. */
export const oracoesDe = (frase: Frase): string[] => {
  const dita = palavrasDaFrase(frase).join(' ');
  return dita.includes('?') ? [] : dita.split(/ [,;:()] /);
};

/** The sentences of the shop that speak of something. */
export const dizem = (textos: readonly string[], forma: RegExp): string[] =>
  emFrases(textos)
    .map((texto) => palavrasDe(texto).join(' '))
    .filter((texto) => forma.test(texto));

/** "Tela quebrada e contato com água" are two. */
export function separados(pontos: readonly Ponto[]): Ponto[][] {
  const partes: Ponto[][] = [[]];
  for (const ponto of pontos)
    if (/^(?:e|ou|nem|,)$/.test(ponto.normal)) partes.push([]);
    else partes.at(-1)?.push(ponto);
  return partes.map(cheias).filter((uma) => uma.length > 0);
}
