import { semAcentos } from '../lingua/frases.ts';

/** How Brazilians say a word, however a register or the ear writes it: "Heineken" is "raineken", and "tape" is "teipe". */
export interface Pronuncia {
  consoantes: string;
  /** Those that are alike as one. */
  ossos: string;
  /** What sounds before each of them, and behind the last. */
  vogais: readonly string[];
}

type Regras = readonly (readonly [RegExp, string])[];

const DE_TODOS: Regras = [
  [/ao$/, 'an'],
  [/ch(?=r)/g, 'k'],
  [/te?(?=ch)/g, ''],
  [/(?<=[aeo])w(?![aeiou])/g, 'u'],
  [/ph/g, 'f'],
  [/ck|kh/g, 'k'],
  [/th/g, 't'],
  [/lh/g, 'li'],
  [/nh/g, 'ni'],
  [/c(?=t[aeiou])|p(?=t[aeiou])/g, ''],
  [/x(?![aeiouy])/g, 'ks'],
  [/s?ch|sh/g, 'x'],
  [/qu?(?=[ei])|q/g, 'k'],
  [/g(?:u(?=[ei])|g)/g, 'G'],
  [/g(?=[eiy])/g, 'j'],
  [/s?c(?=[eiy])|z/g, 's'],
  [/c/g, 'k'],
  [/G/g, 'g'],
  [/w/g, 'v'],
  [/y/g, 'i'],
  [/h/g, ''],
  [/(?<=[aeiou])l+(?![aeiou])/g, 'u'],
  [/^[ei](?=s[kptbdgvfmnl])/g, ''],
  [/([^aeiou])\1+/g, '$1'],
];

/** How English and German are said, before all else. */
const DE_FORA: Regras = [
  [/^sch/, 'ch'],
  [/^h/, 'rr'],
  [/^wh?/, 'u'],
  [/c(?=[aou])/g, 'k'],
  [/tech/, 'tek'],
  [/ch(?=e)/, 'ti'],
  [/(?!^)x/g, 'ks'],
  [/(?<=[bcdfghjklmnpqrstvz])w/g, 'u'],
  [/cc(?=[ei])/g, 'ch'],
  [/igh/g, 'ai'],
  [/ow(?=e)/g, 'au'],
  [/ing$/, 'in'],
  [/(?<=[bdfgkptz])les?$/, 'ou'],
  [/ee|ea/g, 'i'],
  [/oo/g, 'u'],
  [/u(?=[bcdfgkmnpt](?:[bcdfgkmnpt]|$))/g, 'a'],
  [/a(?=[bcdfgklmnpstvz]e[rs]?$)/, 'ei'],
  [/i(?=[bcdfgklmnpstv]es?$)/, 'ai'],
  [/ue$/, 'iu'],
  [/(?<=n)t$/, ''],
  [/oi(?=ss|s$)/, 'ua'],
  [/(?<=[^aeiou])er$/, 'a'],
];

const aplicar = (regras: Regras, palavra: string): string =>
  regras.reduce((som, [forma, outra]) => som.replace(forma, outra), palavra);

/** Consonants that an ear takes for each other. */
const PARECIDAS: Regras = [
  [/[pb]/g, 'P'],
  [/[td]/g, 'T'],
  [/[kg]/g, 'K'],
  [/[fv]/g, 'F'],
  [/[sxj]/g, 'S'],
  [/[mn]/g, 'N'],
];

const CONSOANTE = /[b-df-hj-np-tv-z]/;

/** Nobody hears whether one thing was named or several, and few an R at the end. */
function separar(som: string): Pronuncia {
  const [, inteiro = '', final = ''] = /^(.*?)([ei]*)$/.exec(som.replace(/(?<=[^aeiou].*)[sr]$/, '')) ?? [];
  const dito = inteiro.replace(/(?<=[^aeiou].*)[sr]$/, '') + final;
  const consoantes = dito.replace(/[aeiou]/g, '');
  return { consoantes, ossos: aplicar(PARECIDAS, consoantes), vogais: dito.split(CONSOANTE) };
}

/** As it is read in Portuguese: so is all that the ear writes. */
export const comoSeLe = (palavra: string): Pronuncia =>
  separar(aplicar(DE_TODOS, semAcentos(palavra.replace(/ã(?!o)/g, 'an'))));

/** All ways in which a name may be said. */
export function comoSeFala(nome: string): Pronuncia[] {
  const palavras = nome.split(' ');
  const [inteiro, deFora] = [palavras, palavras.map((uma) => aplicar(DE_FORA, uma))].map((ditas) =>
    ditas.join(''),
  );
  return [...new Set([inteiro, deFora])].map((dita = '') => comoSeLe(dita));
}

/** How unlike two vowels, or several, sound between the same consonants. */
function custoDasVogais(uma: string, outra: string): number {
  if (uma === outra) return 0;
  // Between consonants a Brazilian says an "i" that nobody writes: "néquis gard".
  if (uma === '' || outra === '') return /^[ei]$/.test(uma + outra) ? 0.15 : 0.6;
  if ([...uma].some((vogal) => outra.includes(vogal)))
    return 0.15 * Math.max(1, Math.abs(uma.length - outra.length));
  return /^(?:[ei]+|[ou]+)$/.test(uma + outra) ? 0.2 : 0.5;
}

const OUTRA_CONSOANTE = 0.15;

/** From 0 to 1: how alike two sound. */
export function soamIguais(uma: Pronuncia, outra: Pronuncia): number {
  if (uma.ossos !== outra.ossos) return 0;
  const custo = uma.vogais.reduce((soma, vogal, i) => {
    const dela = custoDasVogais(vogal, outra.vogais[i] ?? '');
    // Who speaks fast swallows the last one.
    const noFim = i === uma.ossos.length && vogal.length < 2 && dela < 0.6;
    return (
      soma + (noFim ? dela / 2 : dela) + (uma.consoantes[i] === outra.consoantes[i] ? 0 : OUTRA_CONSOANTE)
    );
  }, 0);
  return Math.max(0, 1 - custo / Math.max(1, uma.ossos.length));
}
