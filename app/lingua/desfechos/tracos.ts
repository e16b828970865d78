import { classeDe } from '../marcador/classes.ts';
import { raizDe } from '../raizes.ts';

/** What the network knows a word by: itself, its family and its kind. What its number says is compared by itself. */
export const tracosDaPalavra = (palavra: string): string[] => [
  `w=${semNumero(palavra)}`,
  `r=${semNumero(raizDe(palavra))}`,
  `k=${classeDe(palavra)}`,
];

/** One number is like another. */
const semNumero = (palavra: string): string => palavra.replace(/\d/g, '0').replace(/0{3,}/g, '000');

export const tracoDoPapel = (papel: string): string => `p=${papel}`;
export const tracoDaPergunta = (pergunta: string): string => `q=${pergunta}`;
