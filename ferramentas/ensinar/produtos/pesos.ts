/*
 * Learns by gradient steps how far each measure and each trait of a lesson speaks for a yes.
 * Measures are first brought to a common scale, while a trait simply counts as present. Each
 * lesson then corrects the weights that took part in its own sum, over several rounds in shuffled
 * order. What comes out holds the weights together with the scale they were learnt on.
 */
import { pesarMedidas } from '../../../app/produtos/procura/juizo.ts';
import type { Medido } from '../../../app/produtos/procura/medidas.ts';
import { embaralhar, sorteio } from '../sorteio.ts';

export interface Licao extends Medido {
  sim: boolean;
  /**
   * Scales the lesson's error: a yes and a no of equal weight pull against each other, towards a
   * chance of one half.
   */
  peso: number;
  loja: string;
}

/** What a single shop says may be its own habit. */
function tracosDeVarias(licoes: readonly Licao[]): string[] {
  const lojas = new Map<string, string>();
  const varias = new Set<string>();
  for (const { loja, tracos } of licoes)
    for (const um of [...tracos.semExplicar, ...tracos.semDizer, ...tracos.pares]) {
      const primeira = lojas.get(um);
      if (primeira === undefined) lojas.set(um, loja);
      else if (primeira !== loja) varias.add(um);
    }
  return [...lojas.keys()];
}

const VOLTAS = 10;
const PASSO = 0.15;
/** Holds back what few examples speak for. */
const ENCOLHE = 0.002;

/** Weighs words and measures together: a logistic regression. */
export function aprenderPesos(licoes: readonly Licao[]) {
  const numeros = new Map(tracosDeVarias(licoes).map((traco, i) => [traco, i]));
  const nomes = Object.keys(licoes[0]?.medidas ?? {});
  const medias = nomes.map(
    (nome) => licoes.reduce((soma, { medidas }) => soma + (medidas[nome] ?? 0), 0) / licoes.length,
  );
  // A measure that is the same everywhere has no spread; dividing by 1 instead leaves it at 0.
  const desvios = nomes.map(
    (nome, i) =>
      Math.sqrt(
        licoes.reduce((soma, { medidas }) => soma + ((medidas[nome] ?? 0) - (medias[i] ?? 0)) ** 2, 0) /
          licoes.length,
      ) || 1,
  );
  // With mean 2 and deviation 0.5, a value of 5 becomes 6 and is cut to 4, so that one outlier
  // can't rule a step.
  const prontas = licoes.map(({ medidas, tracos, sim, peso }) => ({
    medidas: Float64Array.from(nomes, (nome, i) =>
      Math.max(-4, Math.min(4, ((medidas[nome] ?? 0) - (medias[i] ?? 0)) / (desvios[i] ?? 1))),
    ),
    tracos: Int32Array.from(
      [...tracos.semExplicar, ...tracos.semDizer, ...tracos.pares].flatMap((um) => numeros.get(um) ?? []),
    ),
    sim: Number(sim),
    peso,
  }));
  const pesos = new Float64Array(numeros.size);
  const forcas = new Float64Array(numeros.size).fill(0.1);
  const dasMedidas = new Float64Array(nomes.length);
  const forcasDelas = new Float64Array(nomes.length).fill(1);
  let base = -1;
  const sortear = sorteio(7);
  for (let volta = 0; volta < VOLTAS; volta++) {
    for (const { medidas, tracos, sim, peso } of embaralhar(prontas, sortear)) {
      let z = base;
      for (let i = 0; i < medidas.length; i++) z += (medidas[i] ?? 0) * (dasMedidas[i] ?? 0);
      for (const traco of tracos) z += pesos[traco] ?? 0;
      // At the start z is -1 and the chance about 0.27, so a yes of weight 1 has the error -0.73
      // and lifts the base by 0.0073.
      const erro = peso * (1 / (1 + Math.exp(-z)) - sim);
      base -= 0.01 * erro;
      for (let i = 0; i < medidas.length; i++) {
        const g = erro * (medidas[i] ?? 0);
        // The square is added before dividing, so steps shrink for a measure that has already been
        // corrected much.
        forcasDelas[i] = (forcasDelas[i] ?? 0) + g * g;
        dasMedidas[i] = (dasMedidas[i] ?? 0) - (0.05 * g) / Math.sqrt(forcasDelas[i] ?? 1);
      }
      for (const traco of tracos) {
        // The pull towards zero reaches a trait only in lessons where it stands; a weight of 1
        // adds 0.02 to the slope.
        const g = erro + ENCOLHE * (pesos[traco] ?? 0) * 10;
        forcas[traco] = (forcas[traco] ?? 0) + g * g;
        pesos[traco] = (pesos[traco] ?? 0) - (PASSO * g) / Math.sqrt(forcas[traco] ?? 1);
      }
    }
  }
  const medidas = nomes.map(
    (nome, i) => [nome, [medias[i] ?? 0, desvios[i] ?? 1, dasMedidas[i] ?? 0]] as const,
  );
  return {
    base,
    medidas,
    dasMedidas: pesarMedidas(medidas, base),
    tracos: new Map([...numeros].map(([traco, numero]) => [traco, Float32Array.of(pesos[numero] ?? 0)])),
    // A trait without a number is looked up at -1, finds nothing and weighs 0.
    de: (traco: string): number => pesos[numeros.get(traco) ?? -1] ?? 0,
  };
}
