/** The recognition library, as far as this page uses it. */
interface Biblioteca {
  env: {
    allowRemoteModels: boolean;
    allowLocalModels: boolean;
    localModelPath: string;
    useBrowserCache: boolean;
    useWasmCache: boolean;
    backends: { onnx: { wasm: object } };
  };
  Tensor: new (tipo: 'int64', dados: bigint[], medidas: number[]) => Tensor;
  AutoProcessor: Modelos<(som: Float32Array) => Promise<{ input_features: Tensor }>>;
  AutoTokenizer: Modelos<Tokenizador>;
  WhisperForConditionalGeneration: Modelos<Modelo>;
}

interface Modelos<T> {
  from_pretrained(pasta: string, opcoes?: { device: 'wasm'; dtype: 'q8' }): Promise<T>;
}

interface Tensor {
  data: Float32Array;
  dims: number[];
  tolist(): bigint[][];
}

interface Tokenizador {
  encode(texto: string, opcoes: { add_special_tokens: boolean }): number[];
  decode(tokens: bigint[], opcoes: { skip_special_tokens: boolean }): string;
}

interface Modelo {
  (entradas: {
    input_features: Tensor;
    encoder_outputs: Tensor;
    decoder_input_ids: Tensor;
  }): Promise<{ logits: Tensor }>;
  generate(entradas: {
    inputs: Tensor;
    encoder_outputs: Tensor;
    decoder_input_ids: number[];
    max_new_tokens: number;
  }): Promise<Tensor>;
  /** No public call runs the encoder alone. The library's version is fixed, and its bytes are checked. */
  _encode_input(
    sessao: 'model',
    entradas: { input_features: Tensor },
    saida: 'last_hidden_state',
  ): Promise<Tensor>;
  forward_params: string[];
  generation_config: {
    decoder_start_token_id: number;
    prev_sot_token_id: number;
    no_timestamps_token_id: number;
    lang_to_id: Record<'<|pt|>', number>;
    task_to_id: Record<'transcribe', number>;
  };
}

export type Carregado = Awaited<ReturnType<typeof carregar>>;

/** Library, runtime and model come over the program's own scheme, never over the internet. */
export async function carregar(threads: number) {
  const endereco = '/arquivos/transformers.min.js';
  const biblioteca: Biblioteca = await import(endereco);
  const { env, Tensor, AutoProcessor, AutoTokenizer, WhisperForConditionalGeneration } = biblioteca;
  Object.assign(env, {
    allowRemoteModels: false,
    allowLocalModels: true,
    localModelPath: '/arquivos/',
    useBrowserCache: false,
    useWasmCache: false,
  });
  Object.assign(env.backends.onnx.wasm, { wasmPaths: '/arquivos/motor/', numThreads: threads });
  const [processador, tokenizador, modelo] = await Promise.all([
    AutoProcessor.from_pretrained('modelo'),
    AutoTokenizer.from_pretrained('modelo'),
    WhisperForConditionalGeneration.from_pretrained('modelo', { device: 'wasm', dtype: 'q8' }),
  ]);
  // Without it the library drops what the encoder gave, and runs it again.
  if (!modelo.forward_params.includes('encoder_outputs')) modelo.forward_params.push('encoder_outputs');
  return { Tensor, processador, tokenizador, modelo };
}
