/*
 * Loads the speech model and a voice, and keeps the latest of each. A request goes through two
 * stores made by `guardarOUltimo`, one keyed by the model's parts and one by the voice's file, so
 * another voice does not load the model again. `carregar` reads the settings first, since the
 * addition to the main model is built from them.
 */
import { juntar } from '../../base/bytes.ts';
import type { SynthesisRequest } from './contrato.ts';
import { type ConfigDaVoz, criarGerador } from './geradorDaVoz.ts';
import { comLugares, type VoiceState } from './memoriaDaVoz.ts';
import type { Runtime } from './tensores.ts';
import { criarTokenizador } from './tokenizador.ts';

type Ler = (nome: string) => Promise<ArrayBuffer>;
type Pedido = Pick<SynthesisRequest, 'threads' | 'partes' | 'voz'>;

export type SynthesisModel = Awaited<ReturnType<ReturnType<typeof abrirModelo>>>;

interface Opcoes {
  runtime: Runtime;
  buscar?: (caminho: string) => Promise<Response>;
}

/** Answers the function that gives the model and a voice for it. Both are read once, by whoever asks first. */
export function abrirModelo({ runtime, buscar = (caminho) => fetch(caminho) }: Opcoes) {
  const ler: Ler = async (nome) => {
    const resposta = await buscar(`/arquivos/${nome}`);
    // `fetch` does not fail on a 404, so the status has to be looked at here.
    if (!resposta.ok) throw new Error(`faltou o arquivo ${nome}`);
    return resposta.arrayBuffer();
  };
  const modelo = guardarOUltimo<Awaited<ReturnType<typeof carregar>>>();
  const estado = guardarOUltimo<Float32Array>();

  return async ({ threads, partes, voz: { arquivo, posicoes, temperatura } }: Pedido) => {
    // The number of threads is not part of the key: it counts only when the model is really
    // loaded.
    const carregado = await modelo(partes.join(), () => carregar(runtime, ler, threads, partes));
    // The file holds 16-bit floats, two bytes a value, widened here to the 32 bits the model's
    // memory uses.
    const valores = await estado(arquivo, async () => new Float32Array(new Float16Array(await ler(arquivo))));
    const voz: VoiceState = { estado: valores, posicoes, temperatura };
    return { ...carregado, voz };
  };
}

/** What failed is not kept. */
function guardarOUltimo<T>() {
  let guardado: { nome: string; feito: Promise<T> } | undefined;
  return async (nome: string, fazer: () => Promise<T>): Promise<T> => {
    // The promise is stored, not its result, so those who ask during a load share it.
    if (guardado?.nome !== nome) guardado = { nome, feito: fazer() };
    const este = guardado;
    try {
      return await este.feito;
    } catch (erro) {
      // Another name may have taken the place while this one was failing, and that newer entry
      // must stay.
      if (guardado === este) guardado = undefined;
      throw erro;
    }
  };
}

async function carregar(runtime: Runtime, ler: Ler, threads: number, partes: string[]) {
  // Several threads need shared memory, which a page has only when isolated. It must be set before
  // the first session starts the runtime.
  runtime.env.wasm.numThreads = globalThis.crossOriginIsolated ? Math.max(1, threads) : 1;
  const lerJson = async (nome: string) => JSON.parse(new TextDecoder().decode(await ler(nome)));
  const config: ConfigDaVoz = await lerJson('voz.json');
  const codificar = criarTokenizador(await lerJson('tokenizer.json'));

  const abrir = (bytes: Uint8Array) =>
    runtime.InferenceSession.create(bytes, { executionProviders: ['wasm'], graphOptimizationLevel: 'all' });
  const abrirArquivo = async (nome: string) => abrir(new Uint8Array(await ler(nome)));
  /** Of 300 MB: the parts are gone when the library takes it. */
  async function inteiro(): Promise<Uint8Array> {
    const lidas: Uint8Array[] = [];
    for (const parte of partes) lidas.push(new Uint8Array(await ler(parte)));
    // An ONNX file is a protobuf message, and such messages merge when joined end to end: the
    // extra steps and outputs are added to the model's own graph. The parts must keep their order.
    return juntar(Uint8Array, [...lidas, comLugares(config)]);
  }
  const modelos = {
    principal: await abrir(await inteiro()),
    fluxo: await abrirArquivo('fluxo.onnx'),
    condicionador: await abrirArquivo('condicionador.onnx'),
    decodificador: await abrirArquivo('decodificador.onnx'),
  };
  return { taxa: config.taxa, codificar, falarTrecho: criarGerador({ runtime, modelos, config }) };
}
