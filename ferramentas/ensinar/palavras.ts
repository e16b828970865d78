import { emChance } from '../../app/lingua/arvores.ts';
import { embaralhar, sorteio } from './sorteio.ts';

interface Dito {
  tracos: readonly string[];
  falsa: boolean;
}

const VOLTAS = 12;
const PASSO = 0.15;
const ENCOLHE = 2e-3;
/** What stands in fewer pieces teaches nothing about others. */
const VEZES = 3;
/** Left out each time, so that the others learn to speak for themselves. */
const CALADOS = 0.3;

/** What the words of a piece say for and against it, whatever the shop's data say: logistic regression. */
export function aprenderPalavras(ditos: readonly Dito[]): Map<string, number> {
  const sortear = sorteio(7);
  const vezes = new Map<string, number>();
  for (const { tracos } of ditos) for (const traco of tracos) vezes.set(traco, (vezes.get(traco) ?? 0) + 1);
  const nomes = [...vezes].filter(([, quantas]) => quantas >= VEZES).map(([traco]) => traco);
  const numeroDo = new Map(nomes.map((traco, i) => [traco, i]));
  const licoes = ditos.map(({ tracos, falsa }) => ({
    tracos: Int32Array.from(tracos.flatMap((traco) => numeroDo.get(traco) ?? [])),
    falsa: Number(falsa),
  }));
  const pesos = new Float64Array(nomes.length);
  const andaram = new Float64Array(nomes.length).fill(0.3);
  let base = -1;
  for (let volta = 0; volta < VOLTAS; volta++)
    for (const { tracos, falsa } of embaralhar(licoes, sortear)) {
      const usados = tracos.filter(() => sortear() > CALADOS);
      let soma = base;
      for (const traco of usados) soma += pesos[traco] ?? 0;
      const erro = emChance(soma) - falsa;
      base -= 0.01 * erro;
      for (const traco of usados) {
        const andou = (andaram[traco] ?? 0) + erro * erro;
        const peso = pesos[traco] ?? 0;
        andaram[traco] = andou;
        pesos[traco] = peso - (PASSO * (erro + ENCOLHE * peso)) / Math.sqrt(andou);
      }
    }
  return new Map(nomes.map((traco, i) => [traco, pesos[i] ?? 0]));
}

export const somar = (tracos: readonly string[], pesos: ReadonlyMap<string, number>): number =>
  tracos.reduce((soma, traco) => soma + (pesos.get(traco) ?? 0), 0);
