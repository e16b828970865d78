import { emChance, type No } from '../../app/lingua/arvores.ts';
import { sorteio } from './sorteio.ts';

/** What is told apart, measure by measure: a quarter of a million of them would not fit otherwise. */
interface Medidos {
  /** One column for each measure. */
  colunas: readonly Float64Array[];
  /** Whether it is what the trees are to know. */
  sim: Uint8Array;
  /** How much it counts. */
  peso: Float64Array;
  /**
   * Of those that share a number, and stand beside each other, one is to be chosen, or none. Null where each is judged by
   * itself.
   */
  entre: Int32Array | null;
}

export interface Ajustes {
  arvores: number;
  folhas: number;
  passo: number;
  /** Fewer of them are no reason for another branch. */
  poucos: number;
  /** Which part of the examples each tree sees, so that no single one decides everything. */
  vistos?: number;
}

/** Holds back what few speak for. */
const ENCOLHE = 3;
/** And of the measures. */
const DAS_MEDIDAS = 0.5;
const FAIXAS = 48;
/** Gradient, curvature and count of each column. */
const POR_FAIXA = 3;

interface Corte {
  ganho: number;
  medida: number;
  faixa: number;
}

interface Ramo {
  quais: Int32Array;
  /** What lies in each column of each measure that the tree looks at. */
  somas: Float64Array;
  gradiente: number;
  curvatura: number;
  corte: Corte | null;
  filhos: readonly [Ramo, Ramo] | null;
}

const forca = (gradiente: number, curvatura: number): number =>
  (gradiente * gradiente) / (curvatura + ENCOLHE);

/**
 * Learns to tell one kind from the other: gradient boosting of small trees over histograms. What lies in the larger half of
 * a branch is what lies in all of it without the smaller half, and needs no counting.
 */
export function aprenderArvores(
  { colunas, sim, peso, entre }: Medidos,
  { arvores: quantasArvores, folhas: quantasFolhas, passo, poucos, vistos = 0.7 }: Ajustes,
): { base: number; arvores: No[] } {
  const sortear = sorteio(99);
  const todos = sim.length;
  const limites = colunas.map(limitesDe);
  const faixas = colunas.map((valores, m) => {
    const destes = limites[m] ?? [];
    return Uint8Array.from(valores, (valor) => faixaDe(destes, valor));
  });
  const base = entre ? 0 : baseDe(sim, peso);
  const pontos = new Float64Array(todos).fill(base);
  const gradientes = new Float64Array(todos);
  const curvaturas = new Float64Array(todos);

  function somar(quais: Int32Array, medidas: readonly number[]): Float64Array {
    const somas = new Float64Array(medidas.length * FAIXAS * POR_FAIXA);
    const [g, c] = [new Float64Array(quais.length), new Float64Array(quais.length)];
    for (let k = 0; k < quais.length; k++) {
      g[k] = gradientes[quais[k] ?? 0] ?? 0;
      c[k] = curvaturas[quais[k] ?? 0] ?? 0;
    }
    for (let m = 0; m < medidas.length; m++) {
      const deCada = faixas[medidas[m] ?? 0] ?? new Uint8Array();
      const comeco = m * FAIXAS * POR_FAIXA;
      for (let k = 0; k < quais.length; k++) {
        const lugar = comeco + (deCada[quais[k] ?? 0] ?? 0) * POR_FAIXA;
        somas[lugar] = (somas[lugar] ?? 0) + (g[k] ?? 0);
        somas[lugar + 1] = (somas[lugar + 1] ?? 0) + (c[k] ?? 0);
        somas[lugar + 2] = (somas[lugar + 2] ?? 0) + 1;
      }
    }
    return somas;
  }

  function abrirRamo(quais: Int32Array, somas: Float64Array, medidas: readonly number[]): Ramo {
    let [gradiente, curvatura] = [0, 0];
    for (let faixa = 0; faixa < FAIXAS * POR_FAIXA; faixa += POR_FAIXA) {
      gradiente += somas[faixa] ?? 0;
      curvatura += somas[faixa + 1] ?? 0;
    }
    const ramo: Ramo = { quais, somas, gradiente, curvatura, corte: null, filhos: null };
    if (quais.length < 2 * poucos) return ramo;
    const sozinho = forca(gradiente, curvatura);
    for (let m = 0; m < medidas.length; m++) {
      const medida = medidas[m] ?? 0;
      const cortes = limites[medida]?.length ?? 0;
      let [g, c, n] = [0, 0, 0];
      for (let faixa = 0; faixa < cortes; faixa++) {
        const lugar = (m * FAIXAS + faixa) * POR_FAIXA;
        g += somas[lugar] ?? 0;
        c += somas[lugar + 1] ?? 0;
        n += somas[lugar + 2] ?? 0;
        if (n < poucos) continue;
        if (quais.length - n < poucos) break;
        const ganho = forca(g, c) + forca(gradiente - g, curvatura - c) - sozinho;
        if (ganho > (ramo.corte?.ganho ?? 1e-3)) ramo.corte = { ganho, medida, faixa };
      }
    }
    return ramo;
  }

  function partir(ramo: Ramo, { medida, faixa }: Corte, medidas: readonly number[]): readonly [Ramo, Ramo] {
    const deCada = faixas[medida] ?? new Uint8Array();
    const ate = ramo.quais.filter((i) => (deCada[i] ?? 0) <= faixa);
    const acima = ramo.quais.filter((i) => (deCada[i] ?? 0) > faixa);
    const menor = somar(ate.length < acima.length ? ate : acima, medidas);
    const maior = ramo.somas.map((soma, i) => soma - (menor[i] ?? 0));
    const [deAte, deAcima] = ate.length < acima.length ? [menor, maior] : [maior, menor];
    return [abrirRamo(ate, deAte, medidas), abrirRamo(acima, deAcima, medidas)];
  }

  /** What those that belong together learn from each other, or each one by itself. */
  function comparar(): void {
    if (!entre) {
      for (let i = 0; i < todos; i++) {
        const chance = emChance(pontos[i] ?? 0);
        gradientes[i] = (peso[i] ?? 0) * (chance - (sim[i] ?? 0));
        curvaturas[i] = Math.max(1e-6, (peso[i] ?? 0) * chance * (1 - chance));
      }
      return;
    }
    for (let de = 0, ate = 0; de < todos; de = ate) {
      let [todas, certas] = [1, 0];
      for (; ate < todos && entre[ate] === entre[de]; ate++) {
        const desta = Math.exp(pontos[ate] ?? 0);
        todas += desta;
        if (sim[ate]) certas += desta;
      }
      for (let i = de; i < ate; i++) {
        const desta = Math.exp(pontos[i] ?? 0);
        const chance = desta / todas;
        gradientes[i] = (peso[i] ?? 0) * (chance - (sim[i] ? desta / certas : 0));
        curvaturas[i] = (peso[i] ?? 0) * Math.max(1e-3, chance * (1 - chance));
      }
    }
  }

  const sortearQuais = (): Int32Array => {
    let vista = false;
    const sorteados: number[] = [];
    for (let i = 0; i < todos; i++) {
      if (!entre || i === 0 || entre[i] !== entre[i - 1]) vista = sortear() < vistos;
      if (vista) sorteados.push(i);
    }
    return Int32Array.from(sorteados);
  };

  const escrever = ({ corte, filhos, gradiente, curvatura }: Ramo): No =>
    corte && filhos
      ? [corte.medida, limites[corte.medida]?.[corte.faixa] ?? 0, escrever(filhos[0]), escrever(filhos[1])]
      : Number(((-gradiente / (curvatura + ENCOLHE)) * passo).toFixed(4));

  const arvores: No[] = [];
  for (let vez = 0; vez < quantasArvores; vez++) {
    comparar();
    const quais = sortearQuais();
    const medidas = [...limites.keys()].filter(() => sortear() < DAS_MEDIDAS);
    const raiz = abrirRamo(quais, somar(quais, medidas), medidas);
    const abertos = [raiz];
    for (let folhas = 1; folhas < quantasFolhas; folhas++) {
      abertos.sort((um, outro) => (outro.corte?.ganho ?? 0) - (um.corte?.ganho ?? 0));
      const ramo = abertos.shift();
      if (!ramo?.corte) break;
      ramo.filhos = partir(ramo, ramo.corte, medidas);
      ramo.somas = new Float64Array();
      abertos.push(...ramo.filhos);
    }
    const arvore = escrever(raiz);
    arvores.push(arvore);
    for (let i = 0; i < todos; i++) {
      let no = arvore;
      while (typeof no !== 'number') no = (colunas[no[0]]?.[i] ?? 0) <= no[1] ? no[2] : no[3];
      pontos[i] = (pontos[i] ?? 0) + no;
    }
  }
  return { base: Number(base.toFixed(5)), arvores };
}

function baseDe(sim: Uint8Array, peso: Float64Array): number {
  let [certos, errados] = [0, 0];
  for (let i = 0; i < sim.length; i++)
    if (sim[i]) certos += peso[i] ?? 0;
    else errados += peso[i] ?? 0;
  return Math.log(certos / errados);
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
function limitesDe(valores: Float64Array): number[] {
  const emOrdem = valores.toSorted();
  const unicos = emOrdem.filter((valor, i) => i === 0 || valor !== emOrdem[i - 1]);
  const limites =
    unicos.length <= FAIXAS
      ? Array.from(unicos.subarray(1), (valor, i) => (valor + (unicos[i] ?? valor)) / 2)
      : Array.from(
          { length: FAIXAS - 1 },
          (_, i) => emOrdem[Math.floor(((i + 1) * emOrdem.length) / FAIXAS)] ?? 0,
        );
  return [...new Set(limites.map((limite) => Number(limite.toFixed(4))))].sort((a, b) => a - b);
}
