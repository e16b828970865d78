/** A recognition model of a few kilobytes, in the form of the real one, that reads what `soletrar` spells. */
import type { Ponta } from '../../app/paginas/boca/onnx.ts';
import { Grafo } from './onnx.ts';
import { ABERTURA, PASSOS_DA_ABERTURA, PASSOS_POR_TOM, TONS } from './tons.ts';

/** Tokens 0 to 255 are the bytes of a text. */
const TOKEN = {
  '<|endoftext|>': 256,
  '<|startoftranscript|>': 257,
  '<|pt|>': 258,
  '<|transcribe|>': 259,
  '<|startofprev|>': 260,
  '<|nospeech|>': 261,
  '<|notimestamps|>': 262,
};
/**
 * The 256 bytes and the seven marks of `TOKEN`. A new mark must raise this too, since it sets the
 * width of the logits.
 */
const TOKENS = 263;
/**
 * Also the width of the hidden states, because the encoder passes the bands on unchanged.
 */
const BANDAS = 80;
/**
 * Half of the 3000 frames that 480,000 samples give at a hop of 160.
 */
const PASSOS = 1500;

const FIM = TOKEN['<|endoftext|>'];
const COMECO = TOKEN['<|startoftranscript|>'];
const SEM_TEMPOS = TOKEN['<|notimestamps|>'];

/** Its files, by the names under which the real ones are published. */
export const arquivosDoModelo = (): Record<string, Buffer> => ({
  'config.json': json({
    model_type: 'whisper',
    is_encoder_decoder: true,
    d_model: BANDAS,
    encoder_layers: 1,
    decoder_layers: 1,
    encoder_attention_heads: 1,
    decoder_attention_heads: 1,
    vocab_size: TOKENS,
    max_target_positions: 448,
    eos_token_id: FIM,
  }),
  'generation_config.json': json({
    decoder_start_token_id: COMECO,
    prev_sot_token_id: TOKEN['<|startofprev|>'],
    no_timestamps_token_id: SEM_TEMPOS,
    lang_to_id: { '<|pt|>': TOKEN['<|pt|>'] },
    task_to_id: { transcribe: TOKEN['<|transcribe|>'] },
    is_multilingual: true,
    eos_token_id: FIM,
    max_length: 448,
  }),
  'preprocessor_config.json': json({
    feature_extractor_type: 'WhisperFeatureExtractor',
    processor_class: 'WhisperProcessor',
    chunk_length: 30,
    feature_size: BANDAS,
    hop_length: 160,
    n_fft: 400,
    n_samples: 480_000,
    nb_max_frames: 2 * PASSOS,
    sampling_rate: 16_000,
  }),
  'tokenizer.json': tokenizador(),
  'tokenizer_config.json': json({
    tokenizer_class: 'WhisperTokenizer',
    eos_token: '<|endoftext|>',
    unk_token: '<|endoftext|>',
  }),
  'onnx/encoder_model_quantized.onnx': codificador(),
  'onnx/decoder_model_merged_quantized.onnx': decodificador(),
});

const json = (valor: object) => Buffer.from(JSON.stringify(valor));

/**
 * With no merges each byte stays one token, and its id is its own value. So the byte that the
 * decoder works out is already the token to give back.
 */
function tokenizador(): Buffer {
  // Bytes that are no printable letter are written as letters from 256 on.
  let outra = 256;
  // Must be called once for each byte in rising order, because `outra` counts on from call to
  // call: byte 0 becomes character 256, and the space, byte 32, becomes 288.
  const letra = (byte: number) => {
    const imprime = (byte >= 33 && byte <= 126) || (byte >= 161 && byte <= 172) || byte >= 174;
    return String.fromCodePoint(imprime ? byte : outra++);
  };
  const porByte = { type: 'ByteLevel', add_prefix_space: false, trim_offsets: true, use_regex: true };
  return json({
    version: '1.0',
    truncation: null,
    padding: null,
    normalizer: null,
    pre_tokenizer: porByte,
    post_processor: null,
    decoder: porByte,
    added_tokens: Object.entries(TOKEN).map(([content, id]) => ({
      id,
      content,
      single_word: false,
      lstrip: false,
      rstrip: false,
      normalized: false,
      special: true,
    })),
    model: {
      type: 'BPE',
      dropout: null,
      unk_token: null,
      continuing_subword_prefix: '',
      end_of_word_suffix: '',
      fuse_unk: false,
      merges: [],
      vocab: Object.fromEntries(Array.from({ length: 256 }, (_, byte) => [letra(byte), byte])),
    },
  });
}

const OUVIDO: Ponta = ['encoder_hidden_states', 'f32', ['lote', PASSOS, BANDAS]];

/** Only joins each two steps of the sound to one. */
function codificador(): Buffer {
  // The pool halves the last axis, from 80 by 3000 to 80 by 1500, and the transpose then puts time
  // before bands, as the decoder expects.
  const grafo = new Grafo();
  const metade = grafo.passo('AveragePool', ['input_features'], { kernel_shape: [2], strides: [2] });
  grafo.passo('Transpose', [metade], { perm: [0, 2, 1] }, 'last_hidden_state');
  return grafo.bytes(
    [['input_features', 'f32', ['lote', BANDAS, 2 * PASSOS]]],
    [['last_hidden_state', 'f32', ['lote', PASSOS, BANDAS]]],
  );
}

/** Keeps the tokens so far in its memory, and reads the next byte where its two tones must be. */
function decodificador(): Buffer {
  const grafo = new Grafo();
  // `passo` returns the name of its result, which serves as input to later steps. Bound, because
  // it is called without its object.
  const fazer = grafo.passo.bind(grafo);
  // One value gives a scalar, so a `Gather` with it drops the axis. `lista` gives a vector even
  // for one value, as the shape of a `Reshape` needs.
  const inteiros = (...valores: number[]) =>
    grafo.constante('i64', valores.length === 1 ? [] : [valores.length], valores);
  const lista = (...valores: number[]) => grafo.constante('i64', [valores.length], valores);
  const real = (valor: number) => grafo.constante('f32', [], [valor]);
  const emReal = (nome: string) => fazer('Cast', [nome], { to: 1 });
  // `ArgMax` takes no booleans, hence the cast. Among equals it gives the first place, and 0 if
  // the condition holds nowhere.
  const onde = (condicao: string) => fazer('ArgMax', [emReal(condicao)], { axis: 0, keepdims: 0 });

  // The key cache of the one layer is simply the list of tokens as floats, so each run needs only
  // the new ones. The reshape allows for a single recording at a time.
  const novos = fazer('Reshape', [emReal('input_ids'), lista(1, 1, -1, 1)]);
  const memoria = fazer(
    'Concat',
    ['past_key_values.0.decoder.key', novos],
    { axis: 2 },
    'present.0.decoder.key',
  );
  const tokens = fazer('Reshape', [memoria, lista(-1)]);
  const ultimo = fazer('Gather', [tokens, inteiros(-1)]);
  const lugarDoUltimo = fazer('Sub', [fazer('Squeeze', [fazer('Shape', [tokens])]), inteiros(1)]);
  // Bytes written so far, counted from the mark that ends the prompt. For the tokens 257, 258,
  // 259, 262, 65 the last place is 4 and the mark is at 3, so one byte is written. Earlier context
  // in front shifts both places alike.
  const escritos = fazer('Sub', [lugarDoUltimo, onde(fazer('Equal', [tokens, real(SEM_TEMPOS)]))]);

  const som = fazer('Squeeze', ['encoder_hidden_states', lista(0)]);
  const pico = fazer('ReduceMax', [som], { keepdims: 0 });
  const naAbertura = fazer('Gather', [som, inteiros(ABERTURA)], { axis: 1 });
  // Whisper's features are logarithms, so a fixed distance below the peak means a fixed ratio of
  // loudness, whatever the volume of the recording.
  const abertura = onde(fazer('Greater', [naAbertura, fazer('Sub', [pico, real(0.4)])]));
  // Each byte takes two tones, so byte n starts 2n tones after the opening. The two moments in
  // `noMeioDosTons` lie one step into its high and its low tone.
  const depois = fazer('Mul', [escritos, inteiros(2 * PASSOS_POR_TOM)]);
  const noMeioDosTons = inteiros(PASSOS_DA_ABERTURA + 1, PASSOS_DA_ABERTURA + PASSOS_POR_TOM + 1);
  const quando = fazer('Add', [fazer('Add', [abertura, depois]), noMeioDosTons]);
  // `Min` holds both moments inside the sound, for `Gather` fails on a place beyond the last step.
  const tons = fazer(
    'Gather',
    [fazer('Gather', [som, fazer('Min', [quando, inteiros(PASSOS - 1)])], { axis: 0 }), inteiros(...TONS)],
    { axis: 1 },
  );
  // The loudest band of each moment is a half byte: 4 and 1 give 4 * 16 + 1 = 65, the letter A.
  const meios = fazer('ArgMax', [tons], { axis: 1, keepdims: 0 });
  const byte = fazer('ReduceSum', [fazer('Mul', [meios, inteiros(16, 1)])], { keepdims: 0 });
  // When neither tone comes near the peak, the spelling is over and the end token follows.
  const soa = fazer('Greater', [
    fazer('ReduceMax', [tons], { keepdims: 0 }),
    fazer('Sub', [pico, real(0.75)]),
  ]);
  const dito = fazer('Where', [soa, byte, inteiros(FIM)]);
  const alguemFala = fazer('Where', [
    fazer('Less', [pico, real(0.3)]),
    inteiros(TOKEN['<|nospeech|>']),
    inteiros(TOKEN['<|pt|>']),
  ]);
  // Right after the start token the answer is the language, or the mark for no speech when even
  // the peak is faint. After any other token it is the next byte or the end.
  const proximo = fazer('Where', [fazer('Equal', [ultimo, real(COMECO)]), alguemFala, dito]);
  // One token gets 50 and the others 0, which leaves practically no chance to anything else.
  const certeza = fazer('Mul', [
    emReal(fazer('Equal', [inteiros(...Array(TOKENS).keys()), proximo])),
    real(50),
  ]);
  fazer('Reshape', [certeza, lista(1, 1, TOKENS)], {}, 'logits');

  // The length bears the tensor's own name, so that past and present may differ in length within
  // one run.
  const lembrado = (nome: string): Ponta => [nome, 'f32', ['lote', 1, nome, 1]];
  return grafo.bytes(
    [['input_ids', 'i64', ['lote', 'novos']], OUVIDO, lembrado('past_key_values.0.decoder.key')],
    [['logits', 'f32', ['lote', 1, TOKENS]], lembrado('present.0.decoder.key')],
  );
}
