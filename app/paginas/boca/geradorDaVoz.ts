import type { InferenceSession, Tensor } from 'onnxruntime-web';
import { juntar } from '../../base/bytes.ts';
import { comecarNaVoz, type VoiceState } from './memoriaDaVoz.ts';
import { criarTensores, type Runtime, reaisDe, tensorDe } from './tensores.ts';

/** The model's measures, from the file beside it. */
export interface ConfigDaVoz {
  camadas: number;
  cabecas: number;
  dim_cabeca: number;
  /** Samples in a second, and in a frame. */
  taxa: number;
  amostras_por_quadro: number;
  ldim: number;
  dim: number;
  limiar_fim: number;
  quadros_minimos_antes_do_fim: number;
}

interface Opcoes {
  runtime: Pick<Runtime, 'Tensor'>;
  modelos: Record<'principal' | 'fluxo' | 'condicionador' | 'decodificador', InferenceSession>;
  config: ConfigDaVoz;
}

/** Turns the tokens of one stretch of text into sound, in any voice. */
export function criarGerador({ runtime, modelos, config }: Opcoes) {
  const { camadas, cabecas, dim_cabeca, ldim, dim, limiar_fim, quadros_minimos_antes_do_fim } = config;
  const tensores = criarTensores(runtime);
  const { reais, inteiros } = tensores;
  const quadrosPorSegundo = config.taxa / config.amostras_por_quadro;

  function conferir({ estado, posicoes }: VoiceState): void {
    const esperados = camadas * 2 * posicoes * cabecas * dim_cabeca;
    if (!Number.isInteger(posicoes) || posicoes <= 0 || estado.length !== esperados)
      throw new Error('a voz escolhida não confere com o modelo');
  }

  /** Without any, the voice is the most likely one and sounds flat. */
  function ruido(temperatura: number): Float32Array {
    const desvio = temperatura > 0 ? Math.sqrt(Math.min(1, temperatura)) : 0;
    // Never the logarithm of 0.
    const normal = () => Math.sqrt(-2 * Math.log(1 - Math.random())) * Math.cos(2 * Math.PI * Math.random());
    return Float32Array.from({ length: ldim }, () => desvio * normal());
  }

  async function proximoQuadro(oculto: Tensor, temperatura: number): Promise<Float32Array> {
    const x = ruido(temperatura);
    const feito = await modelos.fluxo.run({
      c: oculto,
      s: reais([0], 1, 1),
      t: reais([1], 1, 1),
      x: reais(x, 1, ldim),
    });
    const direcao = reaisDe(feito, 'direcao');
    return x.map((valor, i) => valor + (direcao[i] ?? 0));
  }

  /**
   * `depoisDoFim` is how many frames it goes on from where the model believes that it has ended. `continuar` is asked
   * before each frame; after a no there is no sound.
   */
  return async function falarTrecho(
    tokens: readonly number[],
    voz: VoiceState,
    depoisDoFim: number,
    continuar: () => Promise<boolean> = async () => true,
  ): Promise<Float32Array> {
    conferir(voz);
    // A third of a second for each token, and two seconds.
    let quantos = Math.ceil((tokens.length / 3 + 2) * quadrosPorSegundo);
    const lugares = voz.posicoes + tokens.length + quantos;
    const passo = comecarNaVoz(modelos.principal, tensores, config, voz, lugares);
    const lido = await modelos.condicionador.run({ tokens: inteiros(tokens, 1, tokens.length) });
    await passo(reais([], 1, 0, ldim), tensorDe(lido, 'embeddings'));

    const quadros: Float32Array[] = [];
    while (quadros.length < quantos) {
      if (!(await continuar())) return new Float32Array(0);
      // "Not a number" is how the model knows that nothing was said yet.
      const anterior = quadros.at(-1) ?? Array(ldim).fill(Number.NaN);
      const { oculto, fim } = await passo(reais(anterior, 1, 1, ldim), reais([], 1, 0, dim));
      if (fim > limiar_fim && quadros.length >= quadros_minimos_antes_do_fim)
        quantos = Math.min(quantos, quadros.length + depoisDoFim);
      quadros.push(await proximoQuadro(oculto, voz.temperatura));
    }
    const latentes = reais(juntar(Float32Array, quadros), 1, quadros.length, ldim);
    return reaisDe(await modelos.decodificador.run({ latentes }), 'audio');
  };
}
