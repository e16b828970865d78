import { descer, emChance, type No } from '../arvores.ts';
import { abrirModelo, type ModeloEscrito } from '../marcador/modelo.ts';
import type { Medido } from './medidas.ts';
import { abrirRede, type Ditas, type Feitas, type RedeEscrita } from './rede.ts';

/** One thing that was learnt of outcomes. */
export interface Sabido {
  base: number;
  arvores: readonly No[];
  /** What the words speak for it; the trees count their sum behind all measures. */
  palavras: ModeloEscrito;
}

/** What was learnt from sentences whose outcome is known, as it is kept in a file. */
export interface JuizoEscrito {
  /** Tells which examples it was learnt from. */
  de: string;
  /** In the order in which the trees count them. */
  medidas: readonly string[];
  /** Which one of all outcomes is wanted, if any. */
  certo: Sabido;
  /** Whether what is not wanted changes something, and does not only ask or say it. */
  errado: Sabido;
  /** Knows the same by other means. */
  rede: RedeEscrita;
}

/** How likely an outcome is what was wanted, and how likely it does what nobody said. */
export interface Juizo {
  certo: number;
  errado: number;
}

/** An outcome with all that speaks for it and against it. */
export type Comparado = Medido & Omit<Feitas, 'medidas'>;

/** How much the network counts beside the trees, and how much surer both are together than each by itself. */
const DA_REDE = 0.45;
const JUNTOS = 1.15;

/** Judges all outcomes of what was said beside each other. */
export function abrirJuizo({
  medidas,
  certo,
  errado,
  rede,
}: JuizoEscrito): (ditas: Ditas, comparados: readonly Comparado[]) => Juizo[] {
  const abrir = ({ base, arvores, palavras }: Sabido) => {
    const { somar } = abrirModelo(palavras);
    return ({ medidas: suas, tracos }: Medido) => {
      const dasPalavras = new Float64Array(1);
      for (const traco of tracos) somar(traco, dasPalavras);
      const todas = [...medidas.map((qual) => suas[qual] ?? 0), dasPalavras[0] ?? 0];
      return arvores.reduce<number>((soma, arvore) => soma + descer(arvore, todas), base);
    };
  };
  const [ehCerto, ehErrado, pontuar] = [abrir(certo), abrir(errado), abrirRede(rede)];
  const juntar = (daRede: number, dasArvores: number) =>
    JUNTOS * (DA_REDE * daRede + (1 - DA_REDE) * dasArvores);
  return (ditas, comparados) => {
    const pontos = pontuar(ditas, comparados).map((daRede, i) => {
      const comparado = comparados[i] as Comparado;
      return {
        certo: juntar(daRede.certo, ehCerto(comparado)),
        errado: juntar(daRede.errado, ehErrado(comparado)),
      };
    });
    const forcas = pontos.map(({ certo }) => Math.exp(certo));
    const todas = forcas.reduce((soma, forca) => soma + forca, 1);
    return pontos.map(({ errado }, i) => {
      const chance = (forcas[i] ?? 0) / todas;
      return { certo: chance, errado: (1 - chance) * emChance(errado) };
    });
  };
}
