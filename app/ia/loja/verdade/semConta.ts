import { CALCULOS } from './calculos.ts';
import { COMO, type Entrada } from './rede/entrada.ts';

const SEM_COMO = COMO.indexOf('nada');
const SEM_CALCULO = CALCULOS.indexOf('nada') + 1;
const IGUAL = CALCULOS.indexOf('igual') + 1;

/** So much has to speak for the parts of a reckoning that alone explains the only amount of an answer. */
const BEM_FALADA = 0.75;

/**
 * Whether it names an amount that neither its words explain nor any reckoning. Where it is the only one, that it is some
 * price of the shop, or a sum of such, explains nothing: every price of something else is.
 */
export function temValorSemConta({ como, calculos, forcas }: Entrada): boolean {
  const unico = como.filter((um) => um > 0).length === 1;
  return como.some(
    (um, i) =>
      um === SEM_COMO &&
      (calculos[i] === SEM_CALCULO || (unico && (calculos[i] === IGUAL || (forcas[i] ?? 0) < BEM_FALADA))),
  );
}
