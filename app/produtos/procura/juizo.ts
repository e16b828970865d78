import { emChance, type No, plantar } from '../../lingua/arvores.ts';
import { abrirModelo, type ModeloEscrito } from '../../lingua/marcador/modelo.ts';
import type { DicionarioEscrito } from './dicionario.ts';
import type { Medido } from './medidas.ts';

/** What was learnt from the marked names of goods, as it is kept in a file. */
export interface Aprendido {
  /** Tells which examples it was learnt from. */
  de: string;
  dicionario: DicionarioEscrito;
  /** What single words speak for and against a product. */
  pesos: ModeloEscrito;
  base: number;
  medidas: readonly (readonly [string, readonly [media: number, desvio: number, peso: number]])[];
  juizo: Juizo;
  /** Of an answer to "which of these?". */
  entre: Juizo;
}

/** What each word was found to be worth, and the measures of a product taken together. */
interface Pesos {
  /** What a trace speaks for the product, or against it. */
  de(traco: string): number;
  /** What all measures speak together. */
  dasMedidas(medidas: Medido['medidas']): number;
}

/** By measure: what is usual, how much it varies, and what it speaks. */
type PesosDasMedidas = Aprendido['medidas'];

export function pesarMedidas(medidas: PesosDasMedidas, base: number): Pesos['dasMedidas'] {
  const nomes = medidas.map(([nome]) => nome);
  const cada = Float64Array.from(medidas, ([, [, desvio, peso]]) => peso / desvio);
  const semNada = medidas.reduce((ate, [, [media, desvio, peso]]) => ate - (media / desvio) * peso, base);
  return (suas) => nomes.reduce((pontos, nome, i) => pontos + (suas[nome] ?? 0) * (cada[i] ?? 0), semNada);
}

export function abrirPesos({ pesos, base, medidas }: Aprendido): Pesos {
  const { somar } = abrirModelo(pesos);
  const soma = new Float64Array(1);
  return {
    dasMedidas: pesarMedidas(medidas, base),
    de(traco) {
      soma[0] = 0;
      somar(traco, soma);
      return soma[0];
    },
  };
}

/** A product as it stands among all others that were found for the same term. */
export type Comparado = Readonly<Record<string, number>>;

const somar = (tracos: readonly string[], { de }: Pesos): number =>
  tracos.reduce((soma, um) => soma + de(um), 0);

/** Puts beside each product's own measures how it compares with the others. */
export function comparar(medidos: readonly Medido[], pesos: Pesos): Comparado[] {
  const somas = medidos.map(({ medidas, tracos }) => {
    const semExplicar = somar(tracos.semExplicar, pesos);
    const semDizer = somar(tracos.semDizer, pesos);
    const pares = somar(tracos.pares, pesos);
    const juntas = pesos.dasMedidas(medidas) + semExplicar + semDizer + pares;
    return { semExplicar, semDizer, pares, juntas };
  });
  const maior = (valores: readonly number[]) => Math.max(-99, ...valores);
  const todas = somas.map(({ juntas }) => juntas);
  const emOrdem = [...todas].sort((a, b) => b - a);
  const qual = (nome: string) => medidos.map(({ medidas }) => medidas[nome] ?? 0);
  const [cobre, primeira, iguais] = ['cobre', 'primeira', 'medidasIguais'].map((nome) => maior(qual(nome)));
  const bons = medidos.filter(({ medidas }) => (medidas.cobre ?? 0) > (cobre ?? 0) - 0.1);
  const maisPerto = Math.min(99, ...bons.map(({ medidas }) => medidas.lugarNoNome ?? 0));
  const maisInteiro = Math.max(0, ...bons.map(({ medidas }) => medidas.parteDoNome ?? 0));
  const menosCaladas = Math.min(99, ...bons.map(({ medidas }) => medidas.caladas ?? 0));
  const semExplicarMelhor = maior(somas.map(({ semExplicar }) => semExplicar));
  const semDizerMelhor = maior(
    somas.filter((_, i) => bons.includes(medidos[i] as Medido)).map(({ semDizer }) => semDizer),
  );
  const escala = escalaDe(bons);
  return medidos.map(({ medidas, lugar }, i) => {
    const { semExplicar = 0, semDizer = 0, pares = 0, juntas = 0 } = somas[i] ?? {};
    return {
      ...medidas,
      semExplicar,
      semDizer,
      pares,
      juntas,
      abaixoDoMelhor: Math.max(-9, juntas - (emOrdem[0] ?? 0)),
      comoEle: todas.filter((uma) => Math.abs(uma - juntas) < 0.7).length,
      melhoresQueEle: todas.filter((uma) => uma > juntas + 0.7).length,
      todos: medidos.length,
      cobreMenos: (cobre ?? 0) - (medidas.cobre ?? 0),
      primeiraPior: (primeira ?? 0) - (medidas.primeira ?? 0),
      menosMedidas: (iguais ?? 0) - (medidas.medidasIguais ?? 0),
      maisCaladas: (medidas.caladas ?? 0) - menosCaladas,
      menosInteiro: maisInteiro - (medidas.parteDoNome ?? 0),
      semExplicarPior: semExplicarMelhor - semExplicar,
      semDizerPior: semDizerMelhor - semDizer,
      maisLonge: (medidas.lugarNoNome ?? 0) - maisPerto,
      escala: escala.get(lugar) ?? -1,
      bons: bons.length,
    };
  });
}

const EM_ML = Math.log1p(100);
/** "AGUA 1,5", beside an "AGUA 500": both are kept as logarithms. */
function emLitros(numero: number): number {
  const litros = Math.round(Math.expm1(numero) * 100) / 100;
  return litros > 0 && (litros <= 3 || (litros < 10 && !Number.isInteger(litros)))
    ? Math.log1p(litros * 1000)
    : 0;
}

const GRANDEZAS = ['tamanho', 'comprimento', 'conta', 'numero'];

/** How far a product's size is from the one that was said, where only its measure tells: "coca grande". */
function escalaDe(medidos: readonly Medido[]): ReadonlyMap<number, number> {
  const dito = medidos[0]?.medidas.porteDito;
  if (!dito) return new Map();
  const emMl = medidos.some(({ medidas }) => (medidas.tamanho ?? 0) >= EM_ML);
  const [valores = [], emOrdem = []] =
    GRANDEZAS.map((qual) => {
      const destes = medidos.map(
        ({ medidas }) => medidas[qual] || (qual === 'tamanho' && emMl ? emLitros(medidas.numero ?? 0) : 0),
      );
      return [destes, [...new Set(destes.filter((valor) => valor > 0))].sort((a, b) => a - b)];
    }).find(([, diferentes]) => (diferentes?.length ?? 0) > 1) ?? [];
  if (emOrdem.length < 2) return new Map();
  const querido = dito < 1.5 ? 0 : dito < 2.5 ? 0.5 : 1;
  return new Map(
    medidos.flatMap(({ lugar }, i) => {
      const onde = emOrdem.indexOf(valores[i] ?? 0);
      return onde < 0 ? [] : [[lugar, Math.abs(onde / (emOrdem.length - 1) - querido)]];
    }),
  );
}

export interface Juizo {
  /** In the order in which the trees count them. */
  medidas: readonly string[];
  base: number;
  arvores: readonly No[];
}

/** That a product is meant, from 0 to 1. */
export function abrirJuizo({ medidas, base, arvores }: Juizo): (comparado: Comparado) => number {
  const somar = plantar(arvores);
  const suas = new Float64Array(medidas.length);
  return (comparado) => {
    for (const [i, qual] of medidas.entries()) suas[i] = comparado[qual] ?? 0;
    return emChance(base + somar(suas));
  };
}
