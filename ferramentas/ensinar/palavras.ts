import { emChance } from '../../app/lingua/arvores.ts';
import { embaralhar, sorteio } from './sorteio.ts';

/** All that was said, each word and pair of words by a number. */
export interface Vocabulario {
  nomes: readonly string[];
  /** Of each piece; what stands in fewer of them teaches nothing about others. */
  ditos: readonly Int32Array[];
}

const VEZES = 3;

export function numerar(ditos: readonly (readonly string[])[]): Vocabulario {
  const vezes = new Map<string, number>();
  for (const tracos of ditos) for (const traco of tracos) vezes.set(traco, (vezes.get(traco) ?? 0) + 1);
  const nomes = [...vezes].filter(([, quantas]) => quantas >= VEZES).map(([traco]) => traco);
  const numeroDo = new Map(nomes.map((traco, i) => [traco, i]));
  return {
    nomes,
    ditos: ditos.map((tracos) => Int32Array.from(tracos.flatMap((traco) => numeroDo.get(traco) ?? []))),
  };
}

const VOLTAS = 12;
const PASSO = 0.15;
const ENCOLHE = 2e-3;
/** Left out each time, so that the others learn to speak for themselves. */
const CALADOS = 0.3;

/**
 * What the words of these pieces say for and against them, whatever the shop's data say: logistic regression. One weight
 * for each name.
 */
export function aprenderPalavras(
  { nomes, ditos }: Vocabulario,
  quais: readonly number[],
  falsa: (qual: number) => boolean,
): Float64Array {
  const sortear = sorteio(7);
  const pesos = new Float64Array(nomes.length);
  const andaram = new Float64Array(nomes.length).fill(0.3);
  const usados = new Int32Array(quais.reduce((ate, qual) => Math.max(ate, ditos[qual]?.length ?? 0), 0));
  let base = -1;
  for (let volta = 0; volta < VOLTAS; volta++)
    for (const qual of embaralhar(quais, sortear)) {
      const tracos = ditos[qual] ?? new Int32Array();
      let quantos = 0;
      let soma = base;
      for (let i = 0; i < tracos.length; i++) {
        if (sortear() <= CALADOS) continue;
        const traco = tracos[i] ?? 0;
        usados[quantos++] = traco;
        soma += pesos[traco] ?? 0;
      }
      const erro = emChance(soma) - Number(falsa(qual));
      base -= 0.01 * erro;
      for (let i = 0; i < quantos; i++) {
        const traco = usados[i] ?? 0;
        const andou = (andaram[traco] ?? 0) + erro * erro;
        const peso = pesos[traco] ?? 0;
        andaram[traco] = andou;
        pesos[traco] = peso - (PASSO * (erro + ENCOLHE * peso)) / Math.sqrt(andou);
      }
    }
  return pesos;
}

export const somar = (tracos: Int32Array, pesos: Float64Array): number =>
  tracos.reduce((soma, traco) => soma + (pesos[traco] ?? 0), 0);
