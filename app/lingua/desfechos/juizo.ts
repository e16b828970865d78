import { descer, emChance, type No } from '../arvores.ts';
import { abrirModelo, type ModeloEscrito } from '../marcador/modelo.ts';
import type { Medido } from './medidas.ts';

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
}

/** How likely an outcome is what was wanted, and how likely it does what nobody said. */
export interface Juizo {
  certo: number;
  errado: number;
}

/** Judges all outcomes of what was said beside each other. */
export function abrirJuizo({
  medidas,
  certo,
  errado,
}: JuizoEscrito): (medidos: readonly Medido[]) => Juizo[] {
  const abrir = ({ base, arvores, palavras }: Sabido) => {
    const { somar } = abrirModelo(palavras);
    return ({ medidas: suas, tracos }: Medido) => {
      const dasPalavras = new Float64Array(1);
      for (const traco of tracos) somar(traco, dasPalavras);
      const todas = [...medidas.map((qual) => suas[qual] ?? 0), dasPalavras[0] ?? 0];
      return arvores.reduce<number>((soma, arvore) => soma + descer(arvore, todas), base);
    };
  };
  const [ehCerto, ehErrado] = [abrir(certo), abrir(errado)];
  return (medidos) => {
    const forcas = medidos.map((medido) => Math.exp(ehCerto(medido)));
    const todas = forcas.reduce((soma, forca) => soma + forca, 1);
    return medidos.map((medido, i) => {
      const chance = (forcas[i] ?? 0) / todas;
      return { certo: chance, errado: (1 - chance) * emChance(ehErrado(medido)) };
    });
  };
}
