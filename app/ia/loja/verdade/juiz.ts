import { aprendido } from '../../../lingua/aprendido.ts';
import { abrirModelo, type ModeloEscrito } from '../../../lingua/marcador/modelo.ts';
import type { Pedaco } from './medidas.ts';

/** What a tree adds, or a measure with its limit: up to it the first branch goes on, above it the second. */
export type No = number | readonly [medida: number, limite: number, ate: No, acima: No];

/** What was learnt from the marked answers, as it is kept in a file. */
export interface JuizEscrito {
  /** Tells which examples it was learnt from. */
  de: string;
  /** In the order in which the trees count them; what the words say comes behind them. */
  medidas: readonly string[];
  /** What all trees are added to. */
  base: number;
  arvores: readonly No[];
  palavras: ModeloEscrito;
}

/** Follows the measures to what a tree says of them. */
export function descer(arvore: No, medidas: ArrayLike<number>): number {
  let no = arvore;
  while (typeof no !== 'number') no = (medidas[no[0]] ?? 0) <= no[1] ? no[2] : no[3];
  return no;
}

export const emChance = (pontos: number): number => 1 / (1 + Math.exp(-pontos));

/** Tells how likely a piece of an answer is untrue, from 0 to 1. */
function abrirJuiz({ medidas, base, arvores, palavras }: JuizEscrito): (pedaco: Pedaco) => number {
  const { somar } = abrirModelo(palavras);
  return ({ medidas: suas, tracos }) => {
    const dasPalavras = new Float64Array(1);
    for (const traco of tracos) somar(traco, dasPalavras);
    const todas = [...medidas.map((qual) => suas[qual] ?? 0), dasPalavras[0] ?? 0];
    return emChance(arvores.reduce<number>((soma, arvore) => soma + descer(arvore, todas), base));
  };
}

let juiz: ReturnType<typeof abrirJuiz> | undefined;

/** Opened at the first answer: no start waits for it. */
export function duvidaDe(pedaco: Pedaco): number {
  juiz ??= abrirJuiz(aprendido<JuizEscrito>('verdades'));
  return juiz(pedaco);
}
