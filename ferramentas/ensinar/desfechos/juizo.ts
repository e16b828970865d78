import { isMainThread, parentPort, workerData } from 'node:worker_threads';
import type { JuizoEscrito, Sabido } from '../../../app/lingua/desfechos/juizo.ts';
import { escreverModelo } from '../../../app/lingua/marcador/modelo.ts';
import { type Ajustes, aprenderArvores } from '../arvores.ts';
import { emOutraLinha } from '../emOutraLinha.ts';
import { aprenderPalavras, somar } from '../palavras.ts';
import type { Julgados } from './juntar.ts';

/** `parado`: nothing was done that was not wanted, and not all that was. */
export type Veredito = 'certo' | 'parado' | 'errado';
export const VEREDITOS: readonly Veredito[] = ['parado', 'certo', 'errado'];

interface Pedido extends Julgados {
  de: string;
  qual: Veredito;
  ajustes: Ajustes;
}

const DOBRAS = 5;

/** Learns from known outcomes which ones to trust, by what is measured of them. */
export async function aprenderArvoresDoJuizo(
  julgados: Julgados,
  de: string,
  ajustes: Ajustes,
): Promise<Pick<JuizoEscrito, 'medidas' | 'certo' | 'errado'>> {
  const pedir = (qual: Veredito): Promise<Sabido> =>
    emOutraLinha(import.meta.url, { ...julgados, de, qual, ajustes } satisfies Pedido);
  const [certo, errado] = await Promise.all([pedir('certo'), pedir('errado')]);
  return { medidas: julgados.medidas, certo, errado };
}

function aprender({ de, qual, pesos, ajustes, ...julgados }: Pedido): Sabido {
  const { colunas, vocabulario, falado, loja, veredito } = julgados;
  // Which one of all is wanted, if any; and whether what is not wanted changes something.
  const escolhe = qual === 'certo';
  const todos = Int32Array.from(falado.keys());
  const certo = VEREDITOS.indexOf('certo');
  const quais = escolhe ? todos : todos.filter((i) => veredito[i] !== certo);
  const sim = VEREDITOS.indexOf(qual);
  const ehEle = (i: number) => veredito[i] === sim;
  // What the words say of an outcome has to come from other shops, or the trees would trust them too much.
  const dobraDo = (i: number) => (loja[i] ?? 0) % DOBRAS;
  const pesosSem = Array.from({ length: DOBRAS }, (_, dobra) =>
    aprenderPalavras(
      vocabulario,
      quais.filter((i) => dobraDo(i) !== dobra),
      ehEle,
    ),
  );
  const arvores = aprenderArvores(
    {
      colunas: [
        ...colunas.map((coluna) => (escolhe ? coluna : Float64Array.from(quais, (i) => coluna[i] ?? 0))),
        Float64Array.from(quais, (i) => somar(vocabulario, i, pesosSem[dobraDo(i)] ?? new Float64Array())),
      ],
      sim: Uint8Array.from(quais, (i) => Number(ehEle(i))),
      peso: Float64Array.from(quais, (i) => pesos[loja[i] ?? 0] ?? 1),
      entre: escolhe ? falado : null,
    },
    ajustes,
  );
  const ditas = aprenderPalavras(vocabulario, quais, ehEle);
  const palavras = vocabulario.nomes.flatMap((nome, i) =>
    ditas[i] ? [[nome, Float32Array.of(ditas[i])] as const] : [],
  );
  return { ...arvores, palavras: escreverModelo(de, [qual], [], new Map(palavras)) };
}

if (!isMainThread && workerData?.qual) parentPort?.postMessage(aprender(workerData));
