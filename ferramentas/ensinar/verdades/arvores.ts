/*
 * Builds 150 small trees whose leaves add up, on top of a base in log-odds, to a score for a piece
 * being untrue. The measures are first sorted into bands; then each round turns the present scores
 * into gradients and curvatures, grows one tree on a draw of pieces and measures, and moves the
 * scores by it. The inner functions read the same gradient, curvature, band and limit arrays, so
 * the order within a round matters: gradients, tree, scores.
 */
import { descer, emChance, type No } from '../../../app/ia/loja/verdade/juiz.ts';
import { sorteio } from '../sorteio.ts';

interface Medido {
  medidas: Float64Array;
  falsa: boolean;
  /** How much it counts. */
  peso: number;
}

const ARVORES = 150;
const FOLHAS = 12;
const PASSO = 0.08;
/** Fewer pieces than that are no reason for another branch. */
const POUCOS = 15;
/** Holds back what few pieces speak for. */
const ENCOLHE = 3;
/** Each tree sees part of the pieces, and of the measures, so that no single one decides everything. */
const DOS_PEDACOS = 0.7;
const DAS_MEDIDAS = 0.5;
const FAIXAS = 32;

/**
 * A node while its tree grows, with the sums by which a split is weighed. A null corte means no
 * split is worth it; ate and acima are set only once the split is carried out.
 */
interface Ramo {
  quais: readonly number[];
  gradiente: number;
  curvatura: number;
  corte: { ganho: number; medida: number; faixa: number } | null;
  ate?: Ramo;
  acima?: Ramo;
}

/** Learns to tell true pieces from untrue ones: gradient boosting of small trees over histograms. */
export function aprenderArvores(medidos: readonly Medido[]): { base: number; arvores: No[] } {
  const sortear = sorteio(99);
  const quantas = medidos[0]?.medidas.length ?? 0;
  const limites = Array.from({ length: quantas }, (_, m) =>
    limitesDe(medidos.map(({ medidas }) => medidas[m] ?? 0)),
  );
  // Each value becomes the index of the first limit it doesn't exceed, or one past the last: with
  // limits 1.5 and 3, a 2 falls in band 1 and a 4 in band 2.
  const faixas = limites.map((destes, m) =>
    Uint8Array.from(medidos, ({ medidas }) => {
      const acima = destes.findIndex((limite) => (medidas[m] ?? 0) <= limite);
      return acima < 0 ? destes.length : acima;
    }),
  );
  const todos = medidos.reduce((soma, { peso }) => soma + peso, 0);
  const falsos = medidos.reduce((soma, { peso, falsa }) => soma + (falsa ? peso : 0), 0);
  // Log-odds of untrue by weight: 1 out of 4 gives ln(1/3), about -1.0986. Both kinds need some
  // weight for this to be finite.
  const base = Math.log(falsos / (todos - falsos));
  const pontos = new Float64Array(medidos.length).fill(base);
  const gradientes = new Float64Array(medidos.length);
  const curvaturas = new Float64Array(medidos.length);

  const ramoDe = (quais: readonly number[], medidas: readonly number[]): Ramo => {
    const soma = (de: Float64Array) => quais.reduce((tudo, i) => tudo + (de[i] ?? 0), 0);
    const ramo = { quais, gradiente: soma(gradientes), curvatura: soma(curvaturas) };
    return { ...ramo, corte: melhorCorte(ramo, medidas) };
  };

  function melhorCorte(
    { quais, gradiente, curvatura }: Omit<Ramo, 'corte'>,
    medidas: readonly number[],
  ): Ramo['corte'] {
    if (quais.length < 2 * POUCOS) return null;
    const forca = (g: number, c: number) => (g * g) / (c + ENCOLHE);
    const sozinho = forca(gradiente, curvatura);
    let melhor: Ramo['corte'] = null;
    for (const medida of medidas) {
      const deCada = faixas[medida] ?? new Uint8Array();
      const somas = Array.from({ length: FAIXAS + 1 }, () => ({ g: 0, c: 0, n: 0 }));
      for (const i of quais) {
        const soma = somas[deCada[i] ?? 0];
        if (!soma) continue;
        soma.g += gradientes[i] ?? 0;
        soma.c += curvaturas[i] ?? 0;
        soma.n++;
      }
      let [g, c, n] = [0, 0, 0];
      // Sums run upwards band by band, so one pass weighs every cut. The band above the last limit
      // is not visited, since a cut there would leave nothing on the other side.
      for (const faixa of (limites[medida] ?? []).keys()) {
        g += somas[faixa]?.g ?? 0;
        c += somas[faixa]?.c ?? 0;
        n += somas[faixa]?.n ?? 0;
        if (n < POUCOS) continue;
        if (quais.length - n < POUCOS) break;
        // Sides with gradients -6 and 6 and curvature 3 each gain 36/6 + 36/6 - 0 = 12.
        const ganho = forca(g, c) + forca(gradiente - g, curvatura - c) - sozinho;
        if (ganho > (melhor?.ganho ?? 1e-3)) melhor = { ganho, medida, faixa };
      }
    }
    return melhor;
  }

  // A node that could be split but wasn't before the leaves ran out has a corte and no children,
  // so it too becomes a leaf. Gradient -6 with curvature 3 gives 6/6 * 0.08 = 0.08.
  const escrever = ({ corte, ate, acima, gradiente, curvatura }: Ramo): No =>
    corte && ate && acima
      ? [corte.medida, limites[corte.medida]?.[corte.faixa] ?? 0, escrever(ate), escrever(acima)]
      : Number(((-gradiente / (curvatura + ENCOLHE)) * PASSO).toFixed(5));

  const arvores: No[] = [];
  for (let vez = 0; vez < ARVORES; vez++) {
    for (const [i, { falsa, peso }] of medidos.entries()) {
      const chance = emChance(pontos[i] ?? 0);
      // At weight 1 and chance 0.25 an untrue piece gets -0.75 and a true one 0.25, both with
      // curvature 0.1875.
      gradientes[i] = peso * (chance - Number(falsa));
      curvaturas[i] = Math.max(1e-6, peso * chance * (1 - chance));
    }
    const quais = [...medidos.keys()].filter(() => sortear() < DOS_PEDACOS);
    const medidas = [...limites.keys()].filter(() => sortear() < DAS_MEDIDAS);
    const raiz = ramoDe(quais, medidas);
    const abertos = [raiz];
    for (let folhas = 1; folhas < FOLHAS; folhas++) {
      // The best gain is split first, wherever it lies in the tree. Nodes without a cut count as 0
      // and sink to the end, so if the first has none, none has.
      abertos.sort((um, outro) => (outro.corte?.ganho ?? 0) - (um.corte?.ganho ?? 0));
      const ramo = abertos.shift();
      if (!ramo?.corte) break;
      const { medida, faixa } = ramo.corte;
      const ate = (i: number) => (faixas[medida]?.[i] ?? 0) <= faixa;
      ramo.ate = ramoDe(ramo.quais.filter(ate), medidas);
      ramo.acima = ramoDe(
        ramo.quais.filter((i) => !ate(i)),
        medidas,
      );
      abertos.push(ramo.ate, ramo.acima);
    }
    const arvore = escrever(raiz);
    arvores.push(arvore);
    // Pieces left out of the draw are scored too, and with the rounded tree, so the next gradients
    // answer to what is really returned.
    for (const [i, { medidas: suas }] of medidos.entries())
      pontos[i] = (pontos[i] ?? 0) + descer(arvore, suas);
  }
  return { base: Number(base.toFixed(5)), arvores };
}

/** Between which values a branch may part: all of them, or as many as there are columns. */
function limitesDe(valores: readonly number[]): number[] {
  // Values 1, 2 and 4 give the limits 1.5 and 3; a measure with a single value gives none and so
  // never splits. Beyond 32 distinct values, 31 evenly spaced ranks are taken instead.
  const emOrdem = [...valores].sort((a, b) => a - b);
  const unicos = [...new Set(emOrdem)];
  const limites =
    unicos.length <= FAIXAS
      ? unicos.slice(1).map((valor, i) => (valor + (unicos[i] ?? valor)) / 2)
      : Array.from(
          { length: FAIXAS - 1 },
          (_, i) => emOrdem[Math.floor(((i + 1) * emOrdem.length) / FAIXAS)] ?? 0,
        );
  return [...new Set(limites.map((limite) => Number(limite.toFixed(4))))];
}
