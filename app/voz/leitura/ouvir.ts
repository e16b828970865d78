import { type Normal, normalizar } from '../../lingua/normal.ts';
import { palavrasDoCadastro } from '../cadastro.ts';

/** What the ear writes for words that the normal form would lose, or that no keyboard writes. */
const DO_OUVIDO: readonly (readonly [RegExp, string])[] = [
  // Without its accent "o gelo é doze" would be the ice and twelve.
  [/(?<![\p{L}\d])é(?![\p{L}\d])/giu, 'eh'],
  [/\s*%/g, ' por cento '],
];

const QUANTOS = '(?:\\d+|uma?)';
const VALOR = (dito = '1') => (/^\d/.test(dito) ? dito : '1');
/** Sizes as registers have them. */
const MEDIDAS: readonly (readonly [RegExp, (...ditos: string[]) => string])[] = [
  [/\bmeio litro\b/g, () => '500 ml'],
  [/(?<=\bde )meio quilo\b/g, () => '500 g'],
  [/(?<=^|[,.;] |\be |\bcoloca )quilo (?=e mei[oa]|de )/g, () => '1 quilo '],
  [new RegExp(`\\b(?:(${QUANTOS}) )?litros? e meio\\b`, 'g'), (_, litros) => `${VALOR(litros)},5 litros`],
  [/\b(?:3|tres) quartos de (?=quilo|kg)/g, () => '0,75 '],
  [/\b(?:um|1) quarto de (?=quilo|kg)/g, () => '0,25 '],
  [/\b(?:3|tres) quartos\b/g, () => '3/4'],
  [/\b(?:um|1) quarto\b/g, () => '1/4'],
  [/\bmeia polegada\b/g, () => '1/2'],
  [/\bmil (?=(?!folhas)[a-z]+s\b|ml\b)/g, () => '1000 '],
  [/\b(?:do )?tamanho (?=(?:pp|p|m|g|gg|xg|\d+)\b)/g, () => ''],
  [/(?<!\b(?:mesa|comanda) )\bnumero (?=\d)/g, () => 'n '],
  [/\bmeia duzia(?: de)?(?= )/g, () => '6'],
];

/** "Cano de meia", of half an inch. */
const DE_MEIA = /(?<=\bde )meia(?= ?(?:[,.;?]|$)| e )/g;

/** The one normal form of what was heard. How the shop writes its own goods is no habit of anybody. */
export function ouvir(frase: string, catalogo: readonly { nome: string }[]): Normal {
  const doCadastro = palavrasDoCadastro(catalogo);
  const escrita = DO_OUVIDO.reduce((texto, [dito, escrito]) => texto.replace(dito, escrito), frase)
    // "Caixa d'água" is written in two ways.
    .replace(/(\p{L})['’](\p{L}+)/gu, (_, antes: string, depois: string) =>
      doCadastro.has(
        `${antes}${depois}`
          .normalize('NFD')
          .replace(/[\u0300-\u036f]/g, '')
          .toLowerCase(),
      )
        ? `${antes}${depois}`
        : `${antes} ${depois}`,
    );
  const normal = normalizar(escrita, (palavra) => /^[a-z]+$/.test(palavra) && doCadastro.has(palavra));
  const semMeia = doCadastro.has('meia') ? normal.texto : normal.texto.replace(DE_MEIA, '1/2');
  const texto = MEDIDAS.reduce((dito, [dita, certa]) => dito.replace(dita, certa), semMeia);
  return { texto, original: (de, ate) => texto.slice(de, ate) };
}
