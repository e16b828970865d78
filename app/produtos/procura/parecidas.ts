import { raizDe } from './plural.ts';

/** A word, made ready to be compared with thousands of others. */
export interface Forma {
  palavra: string;
  raiz: string;
  /** Without what makes a thing small or big: "cervejinha", "copão". */
  semPorte: string;
  /** It had such an ending. */
  temPorte: boolean;
  som: string;
  codigos: Uint8Array;
  temNumero: boolean;
  /** A bit for each letter of the sound. */
  letras: number;
}

/** How words sound in Portuguese, for comparing only: whoever writes as he speaks is understood. */
export const somDe = (palavra: string): string =>
  palavra
    .replace(/^h|(?<![cslnp])h/g, '')
    .replace(/^[ei]s(?=[pktmnbdgl]|c[aou])/, 's')
    .replace(/ph/g, 'f')
    .replace(/lh/g, 'li')
    .replace(/nh/g, 'ni')
    .replace(/[cs]h/g, 'x')
    .replace(/qu(?=[ei])|ck/g, 'k')
    .replace(/gu(?=[ei])/g, 'G')
    .replace(/g(?=[eiy])/g, 'j')
    .replace(/sc(?=[ei])|xc(?=[ei])|c(?=[eiy])|ss|z/g, 's')
    .replace(/c|q/g, 'k')
    .replace(/G/g, 'g')
    .replace(/w/g, 'v')
    .replace(/y/g, 'i')
    .replace(/ei(?=[rjx])/g, 'e')
    .replace(/ou/g, 'o')
    .replace(/(?<=[aeiou])l(?![aeiou])/g, 'u')
    .replace(/n(?=[pb])|n$/g, 'm')
    .replace(/(.)\1+/g, '$1');

const PORTE = /(?:z?inh[ao]|z?it[ao]|z?[ao]o|ona)$/;
/** What small and big things are called by: "coquinha" and "cocona" are a "coca". */
const semPorteDe = (palavra: string): string =>
  (palavra.length > 5 ? palavra.replace(PORTE, '') : palavra)
    .replace(/(?<=..)[aeiou]+$/, '')
    .replace(/q$/, 'c');

const letrasDe = (som: string): number => {
  let letras = 0;
  for (let i = 0; i < som.length; i++) letras |= 1 << (som.charCodeAt(i) & 31);
  return letras;
};

const formas = new Map<string, Forma>();
export function formaDe(palavra: string): Forma {
  const ja = formas.get(palavra);
  if (ja) return ja;
  const raiz = raizDe(palavra);
  const som = somDe(palavra);
  const forma = {
    palavra,
    raiz,
    semPorte: somDe(semPorteDe(palavra)),
    temPorte: palavra.length > 5 && PORTE.test(palavra),
    som,
    codigos: codigosDe(som),
    temNumero: NUMERO.test(palavra),
    letras: letrasDe(som),
  };
  if (formas.size > 40_000) formas.clear();
  formas.set(palavra, forma);
  return forma;
}

const NUMERO = /\d/;
const VOGAL = /[aeiou]/;

/** Sounds as numbers below 32. */
const codigosDe = (som: string): Uint8Array => Uint8Array.from(som, (letra) => letra.charCodeAt(0) & 31);

/** How dear it is to write one sound for another, in tenths. */
const TROCAR = new Uint8Array(32 * 32).fill(10);
/** How dear it is to leave one out, or to write one too many. */
const DEIXAR = new Uint8Array(32).fill(9);
for (let letra = 0; letra < 32; letra++) TROCAR[letra * 33] = 0;
for (const uma of 'ei3 ou3 ao6 ae6 ai7 eo7 ks4 sx3 kx6 bv5 pb5 td5 fv5 kg5 mn2 ul3 lr5 xj5 sj6 gj4 iu7 js6 rl5'.split(
  ' ',
)) {
  const [a = 0, b = 0] = codigosDe(uma);
  TROCAR[a * 32 + b] = Number(uma.slice(2));
  TROCAR[b * 32 + a] = Number(uma.slice(2));
}
for (const letra of codigosDe('aeio')) DEIXAR[letra] = 6;
for (const letra of codigosDe('hu')) DEIXAR[letra] = 5;

const MAIS_LONGA = 40;
const linhas = [0, 1, 2].map(() => new Uint16Array(MAIS_LONGA + 1));

/** How many errors turn one sound into the other, near ones counted less, in tenths; stops when there are too many. */
function distancia(a: Uint8Array, b: Uint8Array, ate: number): number {
  let [antesDela = new Uint16Array(), antes = new Uint16Array(), linha = new Uint16Array()] = linhas;
  antes[0] = 0;
  for (let j = 1; j <= b.length; j++) antes[j] = (antes[j - 1] ?? 0) + (DEIXAR[b[j - 1] ?? 0] ?? 0);
  for (let i = 1; i <= a.length; i++) {
    const letra = a[i - 1] ?? 0;
    const sem = DEIXAR[letra] ?? 0;
    let menor = (antes[0] ?? 0) + sem;
    linha[0] = menor;
    for (let j = 1; j <= b.length; j++) {
      const outra = b[j - 1] ?? 0;
      let custo = (antes[j - 1] ?? 0) + (TROCAR[letra * 32 + outra] ?? 0);
      const semEla = (antes[j] ?? 0) + sem;
      const semOutra = (linha[j - 1] ?? 0) + (DEIXAR[outra] ?? 0);
      if (semEla < custo) custo = semEla;
      if (semOutra < custo) custo = semOutra;
      // Two letters exchanged.
      if (i > 1 && j > 1 && letra === b[j - 2] && outra === a[i - 2])
        custo = Math.min(custo, (antesDela[j - 2] ?? 0) + 8);
      linha[j] = custo;
      if (custo < menor) menor = custo;
    }
    if (menor > ate) return 999;
    [antesDela, antes, linha] = [antes, linha, antesDela];
  }
  return antes[b.length] ?? 999;
}

const conta = (bits: number): number => {
  let restam = bits;
  let quantos = 0;
  for (; restam !== 0; quantos++) restam &= restam - 1;
  return quantos;
};

/** From 0 to 1: whether two words are one in another gender or size, or by their sound. */
export function mesmaFala(a: Forma, b: Forma): number {
  if (a.palavra === b.palavra) return 1;
  if (a.raiz === b.raiz) return 0.98;
  if (a.temNumero || b.temNumero) return 0;
  if (a.som.length >= 3 && a.som === b.som) return 0.95;
  // "Bolo" and "bola" are two things: one of them has to be called small or big.
  return a.temPorte !== b.temPorte && a.semPorte === b.semPorte ? 0.92 : 0;
}

/** With more errors for each sound no word is another one. */
const ERROS = 0.34;
/** What each of them takes of how surely it is the same. */
const CUSTO = 1.2;

/** From 0 to 1: how surely two words are one, as people misspell and speak it; 0 where that is less than `acima`. */
export function mesma(a: Forma, b: Forma, acima = 0): number {
  const falada = mesmaFala(a, b);
  if (falada > 0 || a.temNumero || b.temNumero) return falada;
  const menor = Math.min(a.som.length, b.som.length);
  if (menor < 3) return 0;
  const ate = menor * Math.min(ERROS, (0.95 - acima) / CUSTO);
  const maior = Math.max(a.som.length, b.som.length);
  // Most pairs differ in more letters than a few errors can explain.
  if (maior - menor > ate * 2 || maior > MAIS_LONGA) return 0;
  if (conta(a.letras & ~b.letras) > ate * 2 + 1 || conta(b.letras & ~a.letras) > ate * 2 + 1) return 0;
  const erros = distancia(a.codigos, b.codigos, ate * 10) / 10;
  return erros > ate ? 0 : 0.95 - (erros / menor) * CUSTO;
}

/** From 0 to 1: how well a short word of a register may stand for a whole one, by its letters alone. */
export function encurta(curta: string, inteira: string): number {
  if (curta.length < 2 || curta.length >= inteira.length || curta.charCodeAt(0) !== inteira.charCodeAt(0))
    return 0;
  if (NUMERO.test(curta)) return 0;
  const parte = Math.min(1, curta.length / Math.min(inteira.length, 6));
  if (inteira.startsWith(curta))
    return curta.length < 3 ? 0.4 : 0.6 + 0.3 * parte - (VOGAL.test(curta.slice(-1)) ? 0.12 : 0);
  let lugar = 0;
  let seguidas = 0;
  for (const letra of curta) {
    const achada = inteira.indexOf(letra, lugar);
    if (achada < 0) return 0;
    // Consonants are not jumped over: "FRG" is "frango", and "CRN" no "churrascaria".
    for (let i = lugar; i < achada; i++) if (!VOGAL.test(inteira.charAt(i))) seguidas++;
    lugar = achada + 1;
  }
  const semVogais = !VOGAL.test(curta.slice(1, -1));
  return Math.max(0.2, (semVogais ? 0.8 : 0.65) - seguidas * 0.08) * (0.6 + 0.4 * parte);
}
