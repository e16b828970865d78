import { numeroEm } from '../../lingua/numeros.ts';

const MEIO = /^mei[oa]$/;
const INTEIRA = /^(?:hora|quilo|litro|metro|di[aá]ria|dia|arroba)s?$/;
const MENORES: Readonly<Record<string, number>> = { minuto: 60, grama: 1000, centimetro: 100, ml: 1000 };
const menorQue = (palavra = ''): number => MENORES[palavra.replace(/s$/, '')] ?? 0;

/**
 * How much of what is weighed, cut or lent by the hour: "três e meia", "hora e meia", "um e trezentos", "quarenta e cinco
 * minutos", "uma hora". A count of pieces is none of them.
 */
export function tantosDitos(normais: readonly string[]): number[] {
  const ditos: number[] = [];
  for (let i = 0; i < normais.length; i++) {
    const um = /^uma?$/.test(normais[i] ?? '') || INTEIRA.test(normais[i] ?? '');
    const lido = um ? { valor: 1, palavras: 1 } : numeroEm(normais, i);
    const meia = MEIO.test(normais[i] ?? '') && INTEIRA.test(normais[i + 1] ?? '');
    if (meia) ditos.push(0.5);
    if (!lido) continue;
    let fim = i + lido.palavras;
    const menor = menorQue(normais[fim]);
    const inteira = INTEIRA.test(normais[fim] ?? '') || INTEIRA.test(normais[i] ?? '');
    if (INTEIRA.test(normais[fim] ?? '')) fim++;
    const emHoras = /^horas?$/.test(normais[fim - 1] ?? '');
    const resto = normais[fim] === 'e' ? restoEm(normais, fim + 1, emHoras ? 60 : 100) : 0;
    if (menor) ditos.push(lido.valor / menor);
    else if (resto) ditos.push(lido.valor + resto);
    else if (inteira && fim > i + 1) ditos.push(lido.valor);
    i = fim - 1;
  }
  return ditos.map((um) => Math.round(um * 1000) / 1000);
}

/** "E meia", "e trezentos", "e quarenta": behind a whole one, of so many parts. */
function restoEm(normais: readonly string[], lugar: number, partes: number): number {
  if (MEIO.test(normais[lugar] ?? '')) return 0.5;
  const { valor = 0 } = numeroEm(normais, lugar) ?? {};
  if (valor >= 100 && valor < 1000) return valor / 1000;
  return valor >= 10 && valor < partes ? valor / partes : 0;
}
