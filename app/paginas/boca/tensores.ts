import type * as onnxruntime from 'onnxruntime-web';
import type { InferenceSession, Tensor } from 'onnxruntime-web';

/** The library in which the models run, as far as it is needed here. It is fetched, and no part of the program. */
export type Runtime = Pick<typeof onnxruntime, 'env' | 'InferenceSession' | 'Tensor'>;

export type Tensores = ReturnType<typeof criarTensores>;

/** Numbers as models take them: in one row, and how it is to be folded. */
export const criarTensores = ({ Tensor }: Pick<Runtime, 'Tensor'>) => ({
  reais: (dados: Float32Array | readonly number[], ...medidas: number[]) =>
    new Tensor('float32', dados instanceof Float32Array ? dados : Float32Array.from(dados), medidas),
  inteiros: (dados: readonly number[], ...medidas: number[]) =>
    new Tensor('int64', BigInt64Array.from(dados, BigInt), medidas),
});

export function tensorDe(saidas: InferenceSession.ReturnType, nome: string): Tensor {
  const tensor = saidas[nome];
  if (!tensor) throw new Error(`o modelo da voz não deu "${nome}"`);
  return tensor;
}

export function reaisDe(saidas: InferenceSession.ReturnType, nome: string): Float32Array {
  const { data } = tensorDe(saidas, nome);
  if (!(data instanceof Float32Array)) throw new Error(`o modelo da voz deu "${nome}" de outro tipo`);
  return data;
}
