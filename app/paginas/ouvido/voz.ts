/*
 * Turns recordings into text with a model that is loaded at the first request and then kept. A
 * request is decoded to samples, cut into windows of half a minute, and each window goes through
 * the encoder once; that result serves both the check for speech and the writing. The window texts
 * are joined, and the reply carries the request's `id`, since requests are not queued here and may
 * overlap.
 */
import { type Carregado, carregar } from './biblioteca.ts';
import type { HearingRequest, Transcription } from './contrato.ts';

const AMOSTRAS_POR_SEGUNDO = 16_000;
/** The model hears half a minute at a time. */
const JANELA = 30 * AMOSTRAS_POR_SEGUNDO;
const JANELAS_NO_MAXIMO = 3;
const TOKENS_NA_DICA = 200;
const TOKENS_POR_JANELA = 200;

type Ouvido =
  | Omit<Extract<Transcription, { texto: string }>, 'ms'>
  | Omit<Extract<Transcription, { longo: true }>, 'ms'>
  | { estragado: true };

/**
 * The promise is kept, not its result, so requests that come during the loading share it. The
 * `threads` of the first request hold for all later ones.
 */
let carga: Promise<Carregado> | undefined;

async function ouvir({ bytes, dica, threads, semFalaAcima }: HearingRequest): Promise<Ouvido> {
  carga ??= carregar(threads);
  const carregado = await carga;
  const som = await decodificar(bytes).catch(() => null);
  if (!som) return { estragado: true };
  const segundos = som.length / AMOSTRAS_POR_SEGUNDO;
  // The limit is 3 × 30 s, so exactly 90 s still passes. A sound of 45 s gives two windows, of 30
  // s and 15 s.
  if (som.length > JANELAS_NO_MAXIMO * JANELA) return { longo: true, segundos };
  const inicio = comecoDoTexto(carregado, dica);
  const partes: string[] = [];
  // The lowest window counts, so one with speech is enough: 0.9 and 0.1 give 0.1. It has to start
  // at 1, the highest probability.
  let semFala = 1;
  for (let i = 0; i < som.length; i += JANELA) {
    const janela = await ouvirJanela(carregado, som.subarray(i, i + JANELA), inicio, semFalaAcima);
    semFala = Math.min(semFala, janela.semFala);
    partes.push(janela.texto);
  }
  return { texto: partes.filter(Boolean).join(' '), semFala, segundos };
}

/** No audio device is opened for it. */
async function decodificar(bytes: Uint8Array): Promise<Float32Array> {
  const contexto = new OfflineAudioContext(1, 1, AMOSTRAS_POR_SEGUNDO);
  // The decoder detaches the buffer it is given and reads all of it, hence a copy with exactly
  // these bytes. It also resamples to the context's rate; of several channels the first is taken.
  return (await contexto.decodeAudioData(new Uint8Array(bytes).buffer)).getChannelData(0);
}

/** The hint stands there as if it had been said before: its names are then written the same way again. */
function comecoDoTexto({ modelo, tokenizador }: Carregado, dica: string): number[] {
  // A long hint loses its beginning and keeps its last 200 tokens. Without a hint its marker is
  // left out too.
  const { generation_config: tokens } = modelo;
  const deAntes = dica
    ? tokenizador.encode(` ${dica}`, { add_special_tokens: false }).slice(-TOKENS_NA_DICA)
    : [];
  return [
    ...(deAntes.length > 0 ? [tokens.prev_sot_token_id, ...deAntes] : []),
    tokens.decoder_start_token_id,
    tokens.lang_to_id['<|pt|>'],
    tokens.task_to_id.transcribe,
    tokens.no_timestamps_token_id,
  ];
}

async function ouvirJanela(
  { Tensor, processador, tokenizador, modelo }: Carregado,
  som: Float32Array,
  inicio: number[],
  semFalaAcima: number,
): Promise<{ texto: string; semFala: number }> {
  const { decoder_start_token_id: comeco, no_timestamps_token_id: semTempos } = modelo.generation_config;
  const { input_features } = await processador(som);
  const encoder_outputs = await modelo._encode_input('model', { input_features }, 'last_hidden_state');
  // One decoder step, with the start token alone, gives the odds for what comes first.
  const { logits } = await modelo({
    input_features,
    encoder_outputs,
    decoder_input_ids: new Tensor('int64', [BigInt(comeco)], [1, 1]),
  });
  // The token for "nobody speaks" has no name in the model's files; it is the one before this.
  const semFala = probabilidade(logits.data.subarray(0, logits.dims.at(-1)), semTempos - 1);
  // Noise is worth no work of the till's processor.
  if (semFala >= semFalaAcima) return { texto: '', semFala };
  const gerado = await modelo.generate({
    inputs: input_features,
    encoder_outputs,
    decoder_input_ids: inicio,
    max_new_tokens: TOKENS_POR_JANELA,
  });
  // The output begins with the tokens of `inicio`; left in, the hint would be read as speech.
  const ditos = gerado.tolist()[0]?.slice(inicio.length) ?? [];
  return { texto: tokenizador.decode(ditos, { skip_special_tokens: true }).trim(), semFala };
}

/**
 * Softmax for one token. Taking off the largest value first keeps `Math.exp` from overflowing: 2
 * and 0 become 0 and -2, and the first gets 1 / 1.135, about 0.88. A token outside the row gets 0.
 */
function probabilidade(linha: Float32Array, token: number): number {
  const maior = linha.reduce((a, b) => Math.max(a, b), Number.NEGATIVE_INFINITY);
  const soma = linha.reduce((total, valor) => total + Math.exp(valor - maior), 0);
  return Math.exp((linha[token] ?? Number.NEGATIVE_INFINITY) - maior) / soma;
}

ouvidoDoRazidi.aoPedido(async (pedido) => {
  const { id } = pedido;
  const inicio = performance.now();
  try {
    const ouvido = await ouvir(pedido);
    ouvidoDoRazidi.responder({ id, ...ouvido, ms: Math.round(performance.now() - inicio) });
  } catch (erro) {
    ouvidoDoRazidi.responder({ id, erro: String(erro) });
  }
});
// Told last, when the listener above is in place to take a request.
ouvidoDoRazidi.pronta();
