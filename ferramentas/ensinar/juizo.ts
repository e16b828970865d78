import type { JuizoEscrito, Sabido } from '../../app/lingua/desfechos/juizo.ts';
import { escreverModelo } from '../../app/lingua/marcador/modelo.ts';
import { type Ajustes, aprenderArvores } from './arvores.ts';
import { aprenderPalavras, numerar, somar } from './palavras.ts';

/** `parado`: nothing was done that was not wanted, and not all that was. */
export type Veredito = 'certo' | 'parado' | 'errado';

/** One outcome of what somebody said, and how good it would be. */
export interface Julgado {
  /** In the order of their names. */
  medidas: Float64Array;
  tracos: readonly string[];
  loja: string;
  /** What was said: all outcomes of it stand beside each other. */
  falado: number;
  veredito: Veredito;
}

export interface Julgados {
  /** What is measured. */
  medidas: readonly string[];
  julgados: readonly Julgado[];
}

const DOBRAS = 5;

/** Learns from known outcomes which ones to trust. */
export function aprenderJuizo(
  { medidas, julgados }: Julgados,
  de: string,
  pesoDe: (julgado: Julgado) => number,
  ajustes: Ajustes,
): JuizoEscrito {
  const lojas = [...new Set(julgados.map(({ loja }) => loja))];
  const dobraDe = new Map(lojas.map((loja, i) => [loja, i % DOBRAS]));
  const vocabulario = numerar(julgados.map(({ tracos }) => tracos));
  const aprender = (qual: Veredito, quais: readonly number[], escolhe: boolean): Sabido => {
    const destes = quais.flatMap((i) => julgados[i] ?? []);
    const dobraDo = (i: number) => dobraDe.get(julgados[i]?.loja ?? '') ?? 0;
    const ehEle = (i: number) => julgados[i]?.veredito === qual;
    // What the words say of an outcome has to come from other shops, or the trees would trust them too much.
    const pesosSem = Array.from({ length: DOBRAS }, (_, dobra) =>
      aprenderPalavras(
        vocabulario,
        quais.filter((i) => dobraDo(i) !== dobra),
        ehEle,
      ),
    );
    const dasPalavras = (i: number) =>
      somar(vocabulario.ditos[i] ?? new Int32Array(), pesosSem[dobraDo(i)] ?? new Float64Array());
    const arvores = aprenderArvores(
      {
        colunas: [
          ...medidas.map((_, qual) => Float64Array.from(destes, (um) => um.medidas[qual] ?? 0)),
          Float64Array.from(quais, dasPalavras),
        ],
        sim: Uint8Array.from(quais, (i) => Number(ehEle(i))),
        peso: Float64Array.from(destes, pesoDe),
        entre: escolhe ? Int32Array.from(destes, ({ falado }) => falado) : null,
      },
      ajustes,
    );
    const pesos = aprenderPalavras(vocabulario, quais, ehEle);
    const palavras = vocabulario.nomes.flatMap((nome, i) =>
      pesos[i] ? [[nome, Float32Array.of(pesos[i])] as const] : [],
    );
    return { ...arvores, palavras: escreverModelo(de, [qual], [], new Map(palavras)) };
  };
  const todos = [...julgados.keys()];
  return {
    de,
    medidas,
    certo: aprender('certo', todos, true),
    errado: aprender(
      'errado',
      todos.filter((i) => julgados[i]?.veredito !== 'certo'),
      false,
    ),
  };
}
