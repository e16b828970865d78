import { numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import { semMigalhas } from '../../unidades.ts';

const INTEIRA = /^(?:hora|quilo|litro|metro|di[aá]ria|dia|arroba)s?$/;
const EM_MIL = /^(?:quilo|litro)s?$/;
const EM_HORAS = /^horas?$/;

/** So many of them are a whole one. */
const MENORES: readonly (readonly [RegExp, number])[] = [
  [/^minutos?$/, 60],
  [/^(?:gramas?|ml)$/, 1000],
  [/^centimetros?$/, 100],
];
const menoresEm = (palavra = ''): number => MENORES.find(([forma]) => forma.test(palavra))?.[1] ?? 0;

interface Tanto {
  /** 0 for what only counts pieces, or says no number. */
  valor: number;
  /** The place behind it. */
  ate: number;
}

/**
 * How much of what is weighed, cut or lent by the hour: "três e meia", "hora e meia", "um e trezentos", "quarenta e cinco
 * minutos", "uma hora". A count of pieces is none of them.
 */
export function tantosDitos(normais: readonly string[]): number[] {
  const numeros = numerosDitos(normais);
  const ditos: number[] = [];
  for (let i = 0; i < normais.length; ) {
    const { valor, ate } = tantoEm(normais, numeros, i);
    if (valor > 0) ditos.push(semMigalhas(valor));
    i = ate;
  }
  return ditos;
}

function tantoEm(normais: readonly string[], numeros: ReadonlyMap<number, Tanto>, lugar: number): Tanto {
  // "Hora e meia".
  const semNumero = INTEIRA.test(normais[lugar] ?? '');
  const numero = semNumero ? { valor: 1, ate: lugar } : numeros.get(lugar);
  if (!numero) return { valor: 0, ate: lugar + 1 };
  const medida = normais[numero.ate] ?? '';
  const menores = menoresEm(medida);
  if (menores) return { valor: numero.valor / menores, ate: numero.ate + 1 };
  const medido = INTEIRA.test(medida);
  const fim = numero.ate + Number(medido);
  const resto = normais[fim] === 'e' ? numeros.get(fim + 1) : undefined;
  const parte = resto ? parteDe(resto.valor, medida, normais[resto.ate]) : 0;
  if (resto && parte > 0)
    return { valor: numero.valor + parte, ate: resto.ate + Number(menoresEm(normais[resto.ate]) > 0) };
  return { valor: medido && !semNumero ? numero.valor : 0, ate: fim };
}

/** "E meia", "e trezentos", "e quarenta", "e quinze minutos": what is more than whole ones; 0 where it is something else. */
function parteDe(valor: number, medida: string, depois: string | undefined): number {
  if (valor === 0.5) return valor;
  const emHoras = EM_HORAS.test(medida) ? 60 : 100;
  const partes = menoresEm(depois) || (valor >= 100 || EM_MIL.test(medida) ? 1000 : emHoras);
  return valor >= 10 && valor < partes ? valor / partes : 0;
}
