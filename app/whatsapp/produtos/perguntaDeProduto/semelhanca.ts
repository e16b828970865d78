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
