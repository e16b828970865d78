import { semAcentos } from '../../../lingua/frases.ts';
import { numeroEm, POR_EXTENSO } from '../../../lingua/numeros.ts';

const MILHARES = /(?<![\d.,])[1-9]\d{0,2}(?:\.\d{3})+(?!\.?\d)/g;

/** An utterance as the checks read it: lower case without accents, and its numbers in digits. */
export function comAlgarismos(texto: string): string {
  const palavras = semAcentos(texto)
    .replace(MILHARES, (escrito) => escrito.replaceAll('.', ''))
    .replace(/[^a-z0-9,.$]+/g, ' ')
    .split(' ')
    .map((palavra) => palavra.replace(/^[.,]+|[.,]+$/g, ''))
    .filter(Boolean);
  const lidas: string[] = [];
  for (let i = 0; i < palavras.length; ) {
    const palavra = palavras[i] ?? '';
    const numero = numeroEm(palavras, i);
    // Digits without "mil" stay as they came: a code may begin with zeros.
    lidas.push(String(numero?.valor ?? POR_EXTENSO.get(palavra) ?? palavra));
    i += numero?.palavras ?? 1;
  }
  return lidas.join(' ');
}

/** Every way to hear a number counts: the AI may only not make one up. */
const LEITURAS: readonly (readonly [RegExp, (...partes: string[]) => number[]])[] = [
  [/\d+/g, (inteiro) => [Number(inteiro)]],
  [/(?<![\d.,])\d+(?:,\d{1,3}|\.\d{1,2})(?!\d)/g, (decimal) => [Number(decimal.replace(',', '.'))]],
  // "13 e 5" is 13,05 to some and 13,50 to others. What follows may begin the next amount.
  [
    /(?<![\d.,])(\d+)(?=(?: rea(?:l|is))? (?:e|com) (\d{1,2})(?![\d.,]))/g,
    (_, reais, centavos = '') => [
      Number(reais) + Number(centavos) / 100,
      Number(`${reais}.${centavos.padEnd(2, '0')}`),
    ],
  ],
  // "Doze noventa e nove."
  [
    /(?<![\d.,])(\d+)(?=(?: rea(?:l|is))? (\d{2})(?![\d.,]))/g,
    (_, reais, centavos) => [Number(`${reais}.${centavos}`)],
  ],
  [/(?<![\d.,])(\d{1,2}) centavos?\b/g, (_, centavos) => [Number(centavos) / 100]],
  [/\bmei[oa]\b/g, () => [0.5]],
  [/(?<![\d.,])(\d+)(?: [a-z]+)? e mei[oa]\b/g, (_, inteiro) => [Number(inteiro) + 0.5]],
  [/(?<![\d.,])(\d+) ?(?:g|gramas?)\b/g, (_, gramas) => [Number(gramas) / 1000]],
  [
    /(?<![\d.,])(\d+) ?(?:kg|quilos?) e (\d{1,3})\b/g,
    (_, quilos, gramas) => [Number(quilos) + Number(gramas) / 1000],
  ],
  [/(?<![\d.,])(\d+) duzias?\b/g, (_, duzias) => [Number(duzias) * 12]],
  [/\bmeia duzia\b/g, () => [6]],
  // "Três fardos de doze", "duas notas de cinquenta".
  [
    /(?<![\d.,])(\d+) (?:caixas?|fardos?|pacotes?|packs?|engradados?|cartelas?|notas?) (?:de|com) (\d+)/g,
    (_, quantos, cada) => [Number(quantos) * Number(cada)],
  ],
  [/\b(?:zer[ao]\w*|acabou|acabaram)\b/g, () => [0]],
];

/** All numbers that may have been said. */
export function numerosDitos(textos: readonly string[]): Set<number> {
  const lidos = textos.map(comAlgarismos);
  return new Set(
    lidos.flatMap((texto) =>
      LEITURAS.flatMap(([forma, ler]) => [...texto.matchAll(forma)].flatMap((achado) => ler(...achado))),
    ),
  );
}

const MEDIDA = /(\d+) ?(?:(litros?|lts?|l)|(mililitros?|ml)|(quilos?|kgs?)|(gramas?|g))(?![a-z0-9])/g;

/** The sizes in a text: "dois litros" is "2l". */
export const medidas = (texto: string): string[] =>
  [...comAlgarismos(texto).matchAll(MEDIDA)].map(
    ([, numero, litros, mililitros, quilos]) =>
      `${numero}${litros ? 'l' : mililitros ? 'ml' : quilos ? 'kg' : 'g'}`,
  );

/** What was dictated digit by digit or in groups, where "meia" is a six. Each utterance stands by itself. */
export const digitosDitos = (textos: readonly string[]): string =>
  textos
    .map((texto) =>
      comAlgarismos(texto)
        .replace(/\bmeia\b/g, '6')
        .replace(/\D/g, ''),
    )
    .join(' ');
