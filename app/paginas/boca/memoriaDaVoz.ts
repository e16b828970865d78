import type { InferenceSession, Tensor } from 'onnxruntime-web';
import { type Campo, mensagem, passo, ponta } from './onnx.ts';
import { reaisDe, type Tensores, tensorDe } from './tensores.ts';

interface Medidas {
  camadas: number;
  cabecas: number;
  dim_cabeca: number;
}

/** A voice is what stands at the beginning of the model's memory. */
export interface VoiceState {
  estado: Float32Array;
  /** How many places it fills. */
  posicoes: number;
  temperatura: number;
}

const LUGARES = 'lugares';
const nosLugares = (camada: number): string => `${LUGARES}_${camada}`;

/**
 * At every step the model hands out its whole memory, 40 MB in which one place is new, and fetching that took longer
 * than the step itself. With this behind its file it also hands out single places.
 */
export function comLugares({ camadas, cabecas, dim_cabeca }: Medidas): Uint8Array {
  const todas = [...Array(camadas).keys()];
  const grafo = mensagem(
    ...todas.map(
      (i): Campo => [1, passo('Gather', [`cache_novo_${i}`, LUGARES], { axis: 2 }, nosLugares(i))],
    ),
    [11, ponta([LUGARES, 'i64', ['novos']])],
    ...todas.map((i): Campo => [12, ponta([nosLugares(i), 'f32', [2, 1, 'novos', cabecas, dim_cabeca]])]),
  );
  return mensagem([7, grafo]);
}

/**
 * The main model while it says one stretch. It remembers the voice, then the text, then each frame: `lugares` in all.
 * Answers the function that takes it one step on.
 */
export function comecarNaVoz(
  principal: InferenceSession,
  { reais, inteiros }: Tensores,
  { camadas, cabecas, dim_cabeca }: Medidas,
  { estado, posicoes }: VoiceState,
  lugares: number,
) {
  const porLugar = cabecas * dim_cabeca;
  const daVoz = 2 * posicoes * porLugar;
  const memoria = Array.from({ length: camadas }, (_, i) => {
    const camada = new Float32Array(2 * lugares * porLugar);
    gravar(camada, estado.subarray(i * daVoz, (i + 1) * daVoz), 0);
    return { saida: nosLugares(i), camada, tensor: reais(camada, 2, 1, lugares, cabecas, dim_cabeca) };
  });
  const entradas = Object.fromEntries(memoria.map(({ tensor }, i) => [`cache_${i}`, tensor]));
  const saidas = ['oculto', 'fim', ...memoria.map(({ saida }) => saida)];
  let lugar = posicoes;

  /** Keys stand in the first half of a layer and values in the second, in what is new as well. */
  function gravar(camada: Float32Array, novos: Float32Array, onde: number): void {
    const metade = novos.length / 2;
    camada.set(novos.subarray(0, metade), onde * porLugar);
    camada.set(novos.subarray(metade), (lugares + onde) * porLugar);
  }

  return async (sequence: Tensor, text_embeddings: Tensor) => {
    const novos = Number(sequence.dims[1]) + Number(text_embeddings.dims[1]);
    const feito = await principal.run(
      {
        sequence,
        text_embeddings,
        offset: inteiros([lugar], 1),
        [LUGARES]: inteiros(
          Array.from({ length: novos }, (_, i) => lugar + i),
          novos,
        ),
        ...entradas,
      },
      saidas,
    );
    for (const { camada, saida } of memoria) gravar(camada, reaisDe(feito, saida), lugar);
    lugar += novos;
    return { oculto: tensorDe(feito, 'oculto'), fim: reaisDe(feito, 'fim')[0] ?? 0 };
  };
}
