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
  const pesos = new Map<string, number>();
  for (const [traco, n] of vezes) if (n >= VEZES) pesos.set(traco, 0);
  const andaram = new Map<string, number>();
  let base = -1;
  for (let volta = 0; volta < VOLTAS; volta++)
    for (const { tracos, falsa } of embaralhar(ditos, sortear)) {
      const usados = tracos.filter((traco) => pesos.has(traco) && sortear() > CALADOS);
      const erro = emChance(base + somar(usados, pesos)) - Number(falsa);
      base -= 0.01 * erro;
      for (const traco of usados) {
        const andou = (andaram.get(traco) ?? 0.3) + erro * erro;
        const peso = pesos.get(traco) ?? 0;
        andaram.set(traco, andou);
        pesos.set(traco, peso - (PASSO * (erro + ENCOLHE * peso)) / Math.sqrt(andou));
      }
    }
  return pesos;
}

export const somar = (tracos: readonly string[], pesos: ReadonlyMap<string, number>): number =>
  tracos.reduce((soma, traco) => soma + (pesos.get(traco) ?? 0), 0);
