import { parecem, simples } from '../../lingua/desfechos/medidas.ts';

/** Told by a dose, or by the form in which only medicines are sold. */
const DOSE = /\b\d+(?:[.,]\d+)?\s?(?:mg|mcg|ui)\b/;
const FORMA =
  /^(?:gotas?|gts|comp|comprimidos?|cpr|cps?|caps|capsulas?|xarope|xpe|pom|pomada|susp|suspensao|colirio|injetavel)$/;

/** They say what it is for, and not which one it is. */
const NAO_CHAMA = /^(?:remedios?|comprimid\w+|para|caixa|cartela|infantil|adulto|generico)$/;

const palavrasDe = (nome: string): string[] => simples(nome).match(/[a-z]+/g) ?? [];

/**
 * "Advil", where the shop has ibuprofen; "remédio de dor". Whether one medicine does for another is for people to say, so
 * nobody gets it unasked.
 */
export function ehOutroRemedio(termo: string, nome: string): boolean {
  const doNome = palavrasDe(nome);
  if (!DOSE.test(simples(nome)) && !doNome.some((uma) => FORMA.test(uma))) return false;
  const chamam = palavrasDe(termo).filter(
    (uma) => uma.length > 2 && !FORMA.test(uma) && !NAO_CHAMA.test(uma),
  );
  return !chamam.some((dita) => doNome.some((uma) => uma.length > 2 && parecem(uma, dita)));
}
