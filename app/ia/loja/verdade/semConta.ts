import { CALCULOS } from './calculos.ts';
import { COMO, type Entrada } from './rede/entrada.ts';

const SEM_COMO = COMO.indexOf('nada');
const SEM_CALCULO = CALCULOS.indexOf('nada') + 1;
const IGUAL = CALCULOS.indexOf('igual') + 1;
const SOMA = CALCULOS.indexOf('soma') + 1;

/** So much has to speak for the parts of a reckoning that alone explains the only amount of an answer. */
const BEM_FALADA = 0.75;

/** The reckonings of amounts that the words beside them do not explain. In "R$ 5,00" they stand with the number. */
const semPalavras = ({ como, calculos, forcas }: Entrada) =>
  como.flatMap((um, i) => {
    const numero = calculos[i] ? i : i + 1;
    return um === SEM_COMO ? [{ calculo: calculos[numero] || SEM_CALCULO, forca: forcas[numero] ?? 0 }] : [];
  });

const soUmValor = ({ como }: Entrada): boolean => como.filter((um) => um > 0).length === 1;

/**
 * Whether it names an amount that nothing gives. Where it is the only one, no part or difference of what was hardly spoken
 * of explains it: nearly every amount is one.
 */
export const temValorSemConta = (entrada: Entrada): boolean =>
  semPalavras(entrada).some(
    ({ calculo, forca }) =>
      calculo === SEM_CALCULO ||
      (soUmValor(entrada) && calculo !== IGUAL && calculo !== SOMA && forca < BEM_FALADA),
  );

/**
 * Whether the only amount that it names is some price of the shop, or a sum of such, and nobody knows whose: it may be that
 * of something else.
 */
export const temPrecoDeAlgo = (entrada: Entrada): boolean =>
  soUmValor(entrada) &&
  semPalavras(entrada).some(({ calculo, forca }) => calculo === IGUAL || forca < BEM_FALADA);
