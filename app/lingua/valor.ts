/*
 * Turns the words of an amount, in digits or spelt out, into reais or a percentage. Percentages
 * and counts of notes are split off first, and their sides go through the same reading as a plain
 * amount. That reading sorts out currency words and centavos, then takes the rest as digits or,
 * failing that, word by word. A null from a lower step is passed up, so a half-read sum is not
 * returned.
 */
import { separarPalavras } from './marcador/palavras.ts';
import { POR_EXTENSO } from './numeros.ts';

/** Money, or a share of it. */
export type Valor = { reais: number; porCento?: undefined } | { porCento: number; reais?: undefined };

/** Reads the words of an amount: "4,50", "dois e cinquenta", "dez por cento", "duas notas de vinte". */
export function lerValor(ditas: readonly string[]): Valor | null {
  // Punctuation that stands as a word of its own at the end goes first; in "dois reais ." the dot
  // would otherwise count as something after the currency and make the answer null.
  const palavras = ditas
    .join(' ')
    .replace(/(?: [.,;!?…])+$/, '')
    .split(' ');
  if (palavras.includes('metade')) return { porCento: 50 };
  const cento = palavras.findIndex((uma, i) => uma === '%' || (uma === 'por' && palavras[i + 1] === 'cento'));
  if (cento > 0) {
    const parte = emReais(palavras.slice(0, cento).filter((uma) => !/^[oa]s?$/.test(uma)));
    return parte === null ? null : { porCento: parte };
  }
  // "duas notas de vinte" splits at "notas" into 2 and 20, which gives 40. A leading "de" splits
  // nothing and is dropped later.
  const nota = palavras.findIndex((uma, i) => /^notas?$/.test(uma) || (i > 0 && uma === 'de'));
  if (nota > 0) {
    const quantas = emReais(palavras.slice(0, nota));
    const cada = emReais(palavras.slice(nota + 1).filter((uma) => uma !== 'de'));
    return quantas === null || cada === null ? null : { reais: quantas * cada };
  }
  const reais = emReais(palavras);
  return reais === null ? null : { reais };
}

/** An amount as somebody wrote or said it; null when it is none that can be told for sure. */
export const valorFalado = (texto: string): number | null =>
  lerValor(separarPalavras(texto).map(({ normal }) => normal))?.reais ?? null;

const MOEDA = /^(?:reais|real|contos?|pilas?|pratas?|mangos?)$/;
const EM_VOLTA = /^(?:r\$|de|troco)$/;

function emReais(ditas: readonly string[]): number | null {
  const palavras = ditas.filter((uma) => !EM_VOLTA.test(uma));
  const moeda = palavras.findIndex((uma) => MOEDA.test(uma));
  const temCentavos = /^centavos?$/.test(palavras.at(-1) ?? '');
  const numeros = temCentavos ? palavras.slice(0, -1) : palavras;
  if (moeda >= 0) {
    const inteiros = numero(numeros.slice(0, moeda));
    const resto = numeros.slice(moeda + 1);
    if (resto.length === 0 || inteiros === null) return inteiros;
    // Centavos after the currency need their "e": "dois reais e cinquenta" is 2 + 50 / 100 = 2.5.
    const centavos = resto[0] === 'e' ? numero(resto.slice(1)) : null;
    // "Cem reais e cinquenta" is 150 to some.
    const claro = temCentavos || inteiros < 100;
    return claro && centavos !== null && centavos < 100 ? inteiros + centavos / 100 : null;
  }
  if (!temCentavos) return numero(numeros);
  const tudo = numero(numeros);
  if (tudo !== null && tudo < 100) return tudo / 100;
  const ultimo = numeros.lastIndexOf('e');
  const [inteiros, centavos] = [numero(numeros.slice(0, ultimo)), numero(numeros.slice(ultimo + 1))];
  return inteiros === null || centavos === null ? null : inteiros + centavos / 100;
}

/** 50 · 50,5 · 1.500 · 1 500,00. */
const EM_ALGARISMOS = /^(?:([1-9]\d{0,2}[. ]\d{3})(?:,(\d\d?))?|(\d{1,6})(?:[.,](\d\d?))?)$/;

function numero(palavras: readonly string[]): number | null {
  // Three digits after a dot or space are thousands, one or two are centavos: "1.500" is 1500,
  // "1.50" is 1.5.
  const [inteiro, milhares, deMilhares, soltos, deSoltos] = EM_ALGARISMOS.exec(palavras.join(' ')) ?? [];
  return inteiro
    ? Number(`${(milhares ?? soltos ?? '').replace(/\D/g, '')}.${deMilhares ?? deSoltos ?? 0}`)
    : porExtenso(palavras);
}

function porExtenso(palavras: readonly string[]): number | null {
  let total = 0;
  let parte = 0;
  let leu = false;
  /** What may still be added: after "oitenta" comes a unit, so that "oitenta e cinquenta" are reais and centavos. */
  let cabe = Number.POSITIVE_INFINITY;
  for (const [i, palavra] of palavras.entries()) {
    if (palavra === 'e') continue;
    const algarismos = /^\d{1,3}$/.test(palavra);
    const valor = algarismos ? Number(palavra) : POR_EXTENSO.get(palavra);
    if (palavra === 'mil') {
      // "mil" closes the thousands read so far; with nothing before it, it counts as one thousand.
      total += (parte || 1) * 1000;
      parte = 0;
      cabe = Number.POSITIVE_INFINITY;
    } else if (valor === undefined) {
      return null;
    } else if (valor >= cabe) {
      // A number too large for its place can only be centavos, and only as the last word: "oitenta
      // e cinquenta" is 80.5.
      const centavos = i === palavras.length - 1 && valor < 100 ? valor / 100 : null;
      return centavos === null ? null : total + parte + centavos;
    } else {
      parte += valor;
      // "cento e vinte e cinco" lowers the limit to 100, 10 and 0. Digits lower it to 0 at once,
      // so "25 e 50" is 25.5.
      cabe = algarismos ? 0 : valor >= 100 ? 100 : valor >= 20 ? 10 : 0;
    }
    leu = true;
  }
  // Tells a zero that was read from no number at all, which is null.
  return leu ? total + parte : null;
}
