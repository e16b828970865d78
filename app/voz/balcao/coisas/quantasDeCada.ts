import { numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import type { TillProduct } from '../../tipos.ts';
import { ehPesado, unidadeDe } from '../../unidades.ts';
import { tantosDitos } from './tantoDito.ts';

/** Nobody buys so many kilos of each: "duzentos de cada", of ham and cheese, are grams. */
const EM_GRAMAS = 50;

/** "Três de cada", "de cada um dois", "trezentos gramas de cada": how much of a thing that is. */
export function quantasDeCada(normais: readonly string[]): (produto: TillProduct | undefined) => number {
  const [tanto = normais.includes('meio') ? 0.5 : undefined] = tantosDitos(normais);
  const contadas = contadasDeCada(normais);
  return (produto) => {
    if (!produto || !unidadeDe(produto)) return contadas;
    return tanto ?? (ehPesado(produto) && contadas >= EM_GRAMAS ? contadas / 1000 : contadas);
  };
}

/** Further from it a number counts something else. */
const PERTO = 3;

function contadasDeCada(normais: readonly string[]): number {
  const cada = normais.indexOf('cada');
  // "Uma meia de cada cor" is no half.
  const numeros = [...numerosDitos(normais)].filter(([, { valor }]) => Number.isInteger(valor));
  const antes = numeros.findLast(([, { ate }]) => ate <= cada && ate >= cada - PERTO);
  const depois = numeros.find(([de]) => de === cada + (/^uma?$/.test(normais[cada + 1] ?? '') ? 2 : 1));
  return (antes ?? depois)?.[1].valor ?? 1;
}
