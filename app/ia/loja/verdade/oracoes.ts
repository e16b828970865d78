/*
 * Flattens raw text, or the parts of an already split sentence, into one list of words.
 */
import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import type { Frase } from './trechos.ts';

export const palavrasDe = (texto: string): string[] => separarPalavras(texto).map(({ normal }) => normal);

export const palavrasDaFrase = (frase: Frase): string[] => frase.flatMap(({ palavras }) => palavras);
