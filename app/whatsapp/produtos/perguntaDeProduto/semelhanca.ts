import type { Vocabulario } from './vocabulario.ts';

/** The words of products that a customer's word stands for. */
export type Regra = (palavra: string, doProduto: Vocabulario) => string[];

/** The same word, its beginning ("higie"), its singular, or the number of a size: "350" is "350ml", never "3500ml". */
export const casa: Regra = (palavra, doProduto) => {
  if (/^\d+$/.test(palavra)) return mesmoNumero(palavra, doProduto);
  const comecadas = palavra.length >= 3 ? doProduto.comecadasPor(palavra) : mesmaPalavra(palavra, doProduto);
  return [...comecadas, ...singulares(palavra, doProduto)];
};

/** Also "antartica" for "antarctica". */
export const casaNaOutraGrafia: Regra = (palavra, doProduto) => [
  ...casa(palavra, doProduto),
  ...outrasGrafias(palavra, doProduto),
];

/**
 * Also "amsrel" for "amstel" and "scol" for "skol": guesses. Short words are only ever misspelt as they sound: "coca"
 * is never "coco".
 */
export const casaComErro: Regra = (palavra, doProduto) => [
  ...casa(palavra, doProduto),
  ...(palavra.length >= 4 ? doProduto.comOSomDe(palavra) : []),
  ...doProduto.parecidasCom(palavra, (letras) => {
    if (Math.min(letras, palavra.length) < 5) return -1;
    return Math.max(letras, palavra.length) >= 8 ? 2 : 1;
  }),
];

/** For a message that is nothing but a name: no beginnings, so that "vou" never finds a voucher, and no guesses. */
export const casaInteira: Regra = (palavra, doProduto) => {
  if (/^\d+$/.test(palavra)) return mesmoNumero(palavra, doProduto);
  return [
    ...mesmaPalavra(palavra, doProduto),
    ...singulares(palavra, doProduto),
    ...(palavra.length >= 3 ? mesmaPalavra(`${palavra}s`, doProduto) : []),
    ...outrasGrafias(palavra, doProduto),
  ];
};

/** "Patinho moído" in "CARNE MOIDA PATINHO", "caneta vermelha" in "CANETA VERMELHO". */
export const casaNoOutroGenero: Regra = (palavra, doProduto) => {
  const inteiras = casaInteira(palavra, doProduto);
  const [, raiz, vogal, s = ''] = /^([a-z]{4,})([oa])(s?)$/.exec(palavra) ?? [];
  if (inteiras.length > 0 || !raiz) return inteiras;
  const outra = vogal === 'a' ? 'o' : 'a';
  return [...new Set([`${raiz}${outra}${s}`, `${raiz}${outra}`])].filter(doProduto.tem);
};

/** Longer ones are two, written together. */
const LETRAS_DE_UMA_PALAVRA = 13;

/** Registers shorten words as they like: "detergente" is in "DET YPE", "mostarda" in "MOST HEINZ". */
export const casaAbreviada: Regra = (palavra, doProduto) => {
  const inteiras = casaInteira(palavra, doProduto);
  if (inteiras.length > 0 || /\d/.test(palavra) || palavra.length > LETRAS_DE_UMA_PALAVRA) return inteiras;
  // "Lata" is a word, and no short "latão": what is shortened ends in a consonant.
  return Array.from({ length: Math.max(0, palavra.length - 4) }, (_, i) => palavra.slice(0, i + 3)).filter(
    (curta) => !/[aeiou]$/.test(curta) && doProduto.tem(curta),
  );
};

const mesmaPalavra: Regra = (palavra, doProduto) => (doProduto.tem(palavra) ? [palavra] : []);

const mesmoNumero: Regra = (numero, doProduto) =>
  doProduto.comecadasPor(numero).filter((palavra) => /^[a-z]*$/.test(palavra.slice(numero.length)));

/** Two spellings of one long word. From 8 letters on: "cerveja" and "cereja" are two things. */
const outrasGrafias: Regra = (palavra, doProduto) =>
  palavra.length < 8 ? [] : doProduto.parecidasCom(palavra, (letras) => (letras < 8 ? -1 : 1));

const PLURAIS = [
  ['aes', 'ao'],
  ['oes', 'ao'],
  ['aos', 'ao'],
  ['ais', 'al'],
  ['ois', 'ol'],
  ['eis', 'el'],
  ['uis', 'ul'],
  ['ns', 'm'],
  ['res', 'r'],
  ['zes', 'z'],
  ['eses', 'es'],
  ['s', ''],
] as const;

const singulares: Regra = (palavra, doProduto) =>
  palavra.length < 4 || /\d/.test(palavra)
    ? []
    : PLURAIS.filter(([plural]) => palavra.endsWith(plural) && palavra !== plural)
        .map(([plural, singular]) => palavra.slice(0, -plural.length) + singular)
        .filter(doProduto.tem);
