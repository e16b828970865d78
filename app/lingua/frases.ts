/**
 * How the program reads what customers write: one simplified form, and word lists compared against it. Runs in the
 * phone app too.
 */

/** Accents go first, so that they never split a word; then punctuation becomes a blank: "Pão-de-ló!" is "pao de lo". */
export const simplificar = (texto: string | null | undefined): string =>
  semAcentos(texto ?? '')
    .replace(/[^a-z0-9 ]/g, ' ')
    .replace(/ {2,}/g, ' ')
    .trim();

/** Lower case without accents; all else stays. */
export const semAcentos = (texto: string): string =>
  texto
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]+/g, '');

/** The words of a table, for words looked up one by one. */
export const conjunto = (palavras: string): ReadonlySet<string> => new Set(simplificar(palavras).split(' '));

/**
 * A table of words and short phrases, found only as whole words. All texts given to it are simplified ones.
 *
 * Customers may send any length of anything, so the time grows with the text and with nothing else. A regular
 * expression that repeats such a table does not keep that: where "e ai" stands beside "e" and "ai", every repeat of
 * it doubles the search.
 */
export interface Frases {
  /** The text is one of them and nothing else. */
  eh(texto: string): boolean;
  /** One of them stands somewhere in the text. */
  estaEm(texto: string): boolean;
  /** The text is made of them and nothing else: "sim, isso mesmo". */
  formam(texto: string): boolean;
  /** What follows the one at the start of the text, the longest that fits; null when none stands there. */
  depoisDeUma(texto: string): string | null;
}

/** Each text holds one phrase or several with commas between them; they may be written with accents. */
export function frases(...escritas: string[]): Frases {
  const todas = new Set(escritas.flatMap((escrita) => escrita.split(',')).map(simplificar));
  todas.delete('');
  const porPalavra = Map.groupBy(
    [...todas].sort((a, b) => b.length - a.length),
    (frase) => palavraEm(frase, 0),
  );

  /** The ends of those that begin at a place, the longest first. */
  const finsEm = (texto: string, lugar: number): number[] =>
    (porPalavra.get(palavraEm(texto, lugar)) ?? [])
      .filter((frase) => texto.startsWith(frase, lugar) && !ehLetra(texto, lugar + frase.length))
      .map((frase) => lugar + frase.length);

  /** Every place that a run of them from the start can reach. A Set also visits what is added on the way, once. */
  function alcance(texto: string): Set<number> {
    const lugares = new Set([0]);
    for (const lugar of lugares) {
      for (const fim of finsEm(texto, lugar)) lugares.add(proximaPalavra(texto, fim));
    }
    return lugares;
  }

  return {
    eh: (texto) => todas.has(texto),
    estaEm(texto) {
      for (
        let lugar = proximaPalavra(texto, 0);
        lugar < texto.length;
        lugar = depoisDaPalavra(texto, lugar)
      ) {
        if (finsEm(texto, lugar).length > 0) return true;
      }
      return false;
    },
    formam: (texto) => texto !== '' && alcance(texto).has(texto.length),
    depoisDeUma(texto) {
      const [fim] = finsEm(texto, 0);
      return fim === undefined ? null : texto.slice(proximaPalavra(texto, fim));
    },
  };
}

/** Past the end there is no letter. */
function ehLetra(texto: string, lugar: number): boolean {
  const codigo = texto.charCodeAt(lugar);
  return (codigo >= 97 && codigo <= 122) || (codigo >= 48 && codigo <= 57);
}

function palavraEm(texto: string, lugar: number): string {
  let fim = lugar;
  while (ehLetra(texto, fim)) fim++;
  return texto.slice(lugar, fim);
}

function proximaPalavra(texto: string, lugar: number): number {
  let inicio = lugar;
  while (inicio < texto.length && !ehLetra(texto, inicio)) inicio++;
  return inicio;
}

const depoisDaPalavra = (texto: string, lugar: number): number =>
  proximaPalavra(texto, lugar + palavraEm(texto, lugar).length);
