import { classeDe } from '../../lingua/marcador/classes.ts';
import { ENCURTADAS } from './palavras/encurtadas.ts';
import { raizDe } from './plural.ts';

/** How surely a short word of a register stands for a whole one. */
const USUAL = 0.91;
/** Alone only a guess, and sure beside another word that fits: "COR" is a heart where "FRG" follows. */
export const MENOS_USUAL = 0.86;
const DUAS_LETRAS = 0.75;
const POR_ACASO = 0.7;

const LEITURAS: ReadonlyMap<string, readonly string[]> = new Map(
  ENCURTADAS.trim()
    .split('\n')
    .map((linha) => {
      const [curta = '', leituras = ''] = linha.split(' > ');
      return [curta, leituras.split(', ').map(raizDe)] as const;
    }),
);

/** Words of other kinds are whole: no register writes that somebody rolls, or laughs. */
const PODE_SER_CURTA = /^(?:nova|riso|v[a-z]+|passado.)$/;

/** "ANT" leaves too much out for an "amaciante". */
const POUCO = 0.4;
const VOGAL = /[aeiou]/;
const CONSOANTE = /[^aeiou]/;

/**
 * From 0 to 1: a register may write any letters of a word in their order that begin with its first, and some are usual.
 * A whole word is short for nothing: salt is no "salgadinho".
 */
export function encurta(curta: string, inteira: string): number {
  if (curta.length >= inteira.length || curta.charCodeAt(0) !== inteira.charCodeAt(0)) return 0;
  const leituras = LEITURAS.get(curta);
  const qual = leituras?.indexOf(raizDe(inteira)) ?? -1;
  if (leituras && qual >= 0) {
    if (leituras.length === 1) return USUAL;
    if (curta.length > 2) return qual === 0 ? USUAL : MENOS_USUAL;
    return qual === 0 ? MENOS_USUAL : DUAS_LETRAS;
  }
  if (curta.length < 3 || !emOrdem(curta, inteira) || !PODE_SER_CURTA.test(classeDe(curta))) return 0;
  // "CARN" and "TEST" lack but a vowel; "lata" is no short "latão".
  const soVogal = curta.length > 3 && inteira.startsWith(curta) && !VOGAL.test(curta.slice(-1));
  if (curta.length + 1 >= inteira.length && !soVogal) return 0;
  if (!ehUsual(curta, inteira)) return POR_ACASO;
  return leituras ? MENOS_USUAL : USUAL;
}

/** "REFRIG", "CERV" and "AMAC"; "LTE", "FRG" and "QJO". */
function ehUsual(curta: string, inteira: string): boolean {
  if (curta.length < 4 && curta.length < inteira.length * POUCO) return false;
  if (inteira.startsWith(curta)) return !VOGAL.test(curta.slice(-1));
  return (
    curta.length <= 5 &&
    !VOGAL.test(curta.slice(1, -1)) &&
    CONSOANTE.exec(curta)?.[0] === CONSOANTE.exec(inteira)?.[0]
  );
}

function emOrdem(curta: string, inteira: string): boolean {
  let lugar = 0;
  for (const letra of curta) {
    lugar = inteira.indexOf(letra, lugar) + 1;
    if (lugar === 0) return false;
  }
  return true;
}
