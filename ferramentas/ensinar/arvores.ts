import { descer, emChance, type No } from '../../app/lingua/arvores.ts';
import { sorteio } from './sorteio.ts';

interface Medido {
  medidas: ArrayLike<number>;
  /** Whether it is what the trees are to know. */
  sim: boolean;
  /** How much it counts. */
  peso: number;
  /**
   * Of those that share a number, and stand beside each other, one is to be chosen, or none. What is alone is judged by
   * itself.
   */
  entre?: number;
}

export interface Ajustes {
  arvores: number;
  folhas: number;
  passo: number;
  /** Fewer of them are no reason for another branch. */
  poucos: number;
}

/** Holds back what few speak for. */
const ENCOLHE = 3;
/** Each tree sees part of the examples, and of the measures, so that no single one decides everything. */
const DOS_MEDIDOS = 0.7;
const DAS_MEDIDAS = 0.5;
const FAIXAS = 48;

interface Ramo {
  quais: Int32Array;
  gradiente: number;
  curvatura: number;
  corte: { ganho: number; medida: number; faixa: number } | null;
  ate?: Ramo;
  acima?: Ramo;
}

/** Learns to tell one kind from the other: gradient boosting of small trees over histograms. */
export function aprenderArvores(
  medidos: readonly Medido[],
  { arvores: quantasArvores, folhas: quantasFolhas, passo, poucos }: Ajustes,
): { base: number; arvores: No[] } {
  const sortear = sorteio(99);
  const quantas = medidos[0]?.medidas.length ?? 0;
  const limites = Array.from({ length: quantas }, (_, m) =>
    limitesDe(medidos.map(({ medidas }) => medidas[m] ?? 0)),
  );
  const faixas = limites.map((destes, m) =>
    Uint8Array.from(medidos, ({ medidas }) => faixaDe(destes, medidas[m] ?? 0)),
  );
  const todos = medidos.reduce((soma, { peso }) => soma + peso, 0);
  const certos = medidos.reduce((soma, { peso, sim }) => soma + (sim ? peso : 0), 0);
  const escolhe = medidos[0]?.entre !== undefined;
  const base = escolhe ? 0 : Math.log(certos / (todos - certos));
  const pontos = new Float64Array(medidos.length).fill(base);
  const gradientes = new Float64Array(medidos.length);
  const curvaturas = new Float64Array(medidos.length);
  const [somaG, somaC, somaN] = [
    new Float64Array(FAIXAS + 1),
    new Float64Array(FAIXAS + 1),
    new Int32Array(FAIXAS + 1),
  ];

  const ramoDe = (quais: Int32Array, medidas: readonly number[]): Ramo => {
    let [gradiente, curvatura] = [0, 0];
    for (const i of quais) {
      gradiente += gradientes[i] ?? 0;
      curvatura += curvaturas[i] ?? 0;
    }
    const ramo = { quais, gradiente, curvatura };
    return { ...ramo, corte: melhorCorte(ramo, medidas) };
  };

  function melhorCorte(
    { quais, gradiente, curvatura }: Omit<Ramo, 'corte'>,
    medidas: readonly number[],
  ): Ramo['corte'] {
    if (quais.length < 2 * poucos) return null;
    const forca = (g: number, c: number) => (g * g) / (c + ENCOLHE);
    const sozinho = forca(gradiente, curvatura);
    let melhor: Ramo['corte'] = null;
    for (const medida of medidas) {
      const deCada = faixas[medida] ?? new Uint8Array();
      somaG.fill(0);
      somaC.fill(0);
      somaN.fill(0);
      for (const i of quais) {
        const faixa = deCada[i] ?? 0;
        somaG[faixa] = (somaG[faixa] ?? 0) + (gradientes[i] ?? 0);
        somaC[faixa] = (somaC[faixa] ?? 0) + (curvaturas[i] ?? 0);
        somaN[faixa] = (somaN[faixa] ?? 0) + 1;
      }
      let [g, c, n] = [0, 0, 0];
      for (let faixa = 0; faixa < (limites[medida]?.length ?? 0); faixa++) {
        g += somaG[faixa] ?? 0;
        c += somaC[faixa] ?? 0;
        n += somaN[faixa] ?? 0;
        if (n < poucos) continue;
        if (quais.length - n < poucos) break;
        const ganho = forca(g, c) + forca(gradiente - g, curvatura - c) - sozinho;
        if (ganho > (melhor?.ganho ?? 1e-3)) melhor = { ganho, medida, faixa };
      }
    }
    return melhor;
  }

  /** What those from `de` on that belong together learn from each other. */
  function escolher(de: number): void {
    let ate = de;
    let [todas, certas] = [1, 0];
    for (; ate < medidos.length && medidos[ate]?.entre === medidos[de]?.entre; ate++) {
      const forca = Math.exp(pontos[ate] ?? 0);
      todas += forca;
      if (medidos[ate]?.sim) certas += forca;
    }
    for (let i = de; i < ate; i++) {
      const { sim = false, peso = 0 } = medidos[i] ?? {};
      const forca = Math.exp(pontos[i] ?? 0);
      const chance = forca / todas;
      gradientes[i] = peso * (chance - (sim ? forca / certas : 0));
      curvaturas[i] = peso * Math.max(1e-3, chance * (1 - chance));
    }
  }

  const escrever = ({ corte, ate, acima, gradiente, curvatura }: Ramo): No =>
    corte && ate && acima
      ? [corte.medida, limites[corte.medida]?.[corte.faixa] ?? 0, escrever(ate), escrever(acima)]
      : Number(((-gradiente / (curvatura + ENCOLHE)) * passo).toFixed(4));

  const arvores: No[] = [];
  for (let vez = 0; vez < quantasArvores; vez++) {
    let vista = false;
    const vistos: number[] = [];
    for (const [i, { sim, peso, entre }] of medidos.entries()) {
      const comeca = entre === undefined || entre !== medidos[i - 1]?.entre;
      if (comeca) vista = sortear() < DOS_MEDIDOS;
      if (vista) vistos.push(i);
      if (!escolhe) {
        const chance = emChance(pontos[i] ?? 0);
        gradientes[i] = peso * (chance - Number(sim));
        curvaturas[i] = Math.max(1e-6, peso * chance * (1 - chance));
      } else if (comeca) escolher(i);
    }
    const quais = Int32Array.from(vistos);
    const medidas = [...limites.keys()].filter(() => sortear() < DAS_MEDIDAS);
    const raiz = ramoDe(quais, medidas);
    const abertos = [raiz];
    for (let folhas = 1; folhas < quantasFolhas; folhas++) {
      abertos.sort((um, outro) => (outro.corte?.ganho ?? 0) - (um.corte?.ganho ?? 0));
      const ramo = abertos.shift();
      if (!ramo?.corte) break;
      const { medida, faixa } = ramo.corte;
      const deCada = faixas[medida] ?? new Uint8Array();
      ramo.ate = ramoDe(
        ramo.quais.filter((i) => (deCada[i] ?? 0) <= faixa),
        medidas,
      );
      ramo.acima = ramoDe(
        ramo.quais.filter((i) => (deCada[i] ?? 0) > faixa),
        medidas,
      );
      abertos.push(ramo.ate, ramo.acima);
    }
    const arvore = escrever(raiz);
    arvores.push(arvore);
    for (const [i, { medidas: suas }] of medidos.entries())
      pontos[i] = (pontos[i] ?? 0) + descer(arvore, suas);
  }
  return { base: Number(base.toFixed(5)), arvores };
}

function faixaDe(limites: readonly number[], valor: number): number {
  let [de, ate] = [0, limites.length];
  while (de < ate) {
    const meio = (de + ate) >> 1;
    if (valor <= (limites[meio] ?? 0)) ate = meio;
    else de = meio + 1;
  }
  return de;
}

/** Between which values a branch may part: all of them, or as many as there are columns. */
function limitesDe(valores: readonly number[]): number[] {
  const emOrdem = Float64Array.from(valores).sort();
  const unicos = [...new Set(emOrdem)];
  const limites =
    unicos.length <= FAIXAS
      ? unicos.slice(1).map((valor, i) => (valor + (unicos[i] ?? valor)) / 2)
      : Array.from(
          { length: FAIXAS - 1 },
          (_, i) => emOrdem[Math.floor(((i + 1) * emOrdem.length) / FAIXAS)] ?? 0,
        );
  return [...new Set(limites.map((limite) => Number(limite.toFixed(4))))].sort((a, b) => a - b);
}
