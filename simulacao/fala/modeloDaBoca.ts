/** A voice of a few kilobytes, in the form of the real one, that spells what it says in the tones of `soletrar`. */

import { VOZES_DO_ROBO } from '../../app/fala/vozes.ts';
import type { Ponta } from '../../app/paginas/boca/onnx.ts';
import { Grafo } from './onnx.ts';
import { ABERTURA, onda, PASSOS_DA_ABERTURA, PASSOS_POR_TOM, TONS } from './tons.ts';

interface Memoria {
  camadas: number;
  cabecas: number;
  dim_cabeca: number;
}

/** Enough to speak with. That of the real model has 24 layers of 16 heads, 64 wide. */
const PEQUENA: Memoria = { camadas: 2, cabecas: 1, dim_cabeca: 1 };

/**
 * The numbers hang together: 1920 samples at 24,000 a second are 80 ms. `ldim` is 2 because a
 * frame carries a half byte and a volume, and `dim` is 1 because a token is a single number.
 */
const CONFIG = {
  taxa: 24_000,
  /** As long as one tone. */
  amostras_por_quadro: 1920,
  voz_posicoes: 126,
  temperatura: 0.7,
  ldim: 2,
  dim: 1,
  limiar_fim: 0.5,
  quadros_minimos_antes_do_fim: 2,
};
/**
 * One digit is all that `emPartes` leaves for the part's number, so this must not exceed ten.
 */
const PARTES = 7;

let feitos: ReturnType<typeof fazerBoca> | undefined;

/** What the maker publishes. */
export function arquivosDaBoca() {
  // Built once and then shared, so that the digests in the program's list and the bytes that are
  // served come from the same buffers.
  feitos ??= fazerBoca(PEQUENA);
  return feitos;
}

/** The model's files, by the names under which the real ones are published. */
export const fazerBoca = (memoria: Memoria): Readonly<Record<string, Buffer>> => ({
  'voz.json': json({ ...CONFIG, ...memoria }),
  'tokenizer.json': json({ model: { type: 'Unigram', unk_id: 0, vocab: bytes() } }),
  'condicionador.onnx': condicionador(),
  'fluxo.onnx': fluxo(),
  'decodificador.onnx': decodificador(),
  ...emPartes(principal(memoria)),
  ...Object.fromEntries(
    VOZES_DO_ROBO.map(({ arquivo, posicoes }, i) => [arquivo, voz(memoria, posicoes, i)]),
  ),
});

const json = (valor: object) => Buffer.from(JSON.stringify(valor));

/** Every byte is a token of its own. */
const bytes = (): [string, number][] =>
  Array.from({ length: 256 }, (_, byte) => [
    byte === 32 ? '▁' : `<0x${byte.toString(16).toUpperCase().padStart(2, '0')}>`,
    -1,
  ]);

/** Each voice has a volume of its own, and that is what stands in its file. */
function voz({ camadas, cabecas, dim_cabeca }: Memoria, posicoes: number, numero: number): Buffer {
  // The 2 matches the first axis of the cache in `principal`. Volumes must stay above 0 and below
  // 1, since the main model takes values from 1 as text and negative ones as frames. Voice 0 gets
  // 0.9 and voice 1 about 0.884; from the 59th voice on they would be negative.
  const estado = new Float16Array(camadas * 2 * posicoes * cabecas * dim_cabeca);
  return Buffer.from(estado.fill(0.9 - numero / 64).buffer);
}

function emPartes(modelo: Buffer): Record<string, Buffer> {
  // Rounded up, so that the parts cover everything and the last may be shorter or empty. Joined in
  // order they give the model again.
  const tamanho = Math.ceil(modelo.length / PARTES);
  return Object.fromEntries(
    Array.from({ length: PARTES }, (_, i) => [
      `principal.parte0${i}`,
      modelo.subarray(i * tamanho, (i + 1) * tamanho),
    ]),
  );
}

/**
 * A vector even for one value: as an index it keeps the axis with length 1, and as a shape it is
 * what `Reshape` needs.
 */
const inteiros = (grafo: Grafo, ...valores: number[]) => grafo.constante('i64', [valores.length], valores);

function condicionador(): Buffer {
  const grafo = new Grafo();
  // The one added lifts byte 0 to 1, clear of the volumes, which lie below 1. `principal` takes it
  // off again.
  const numeros = grafo.passo('Cast', ['tokens'], { to: 1 });
  const deUm = grafo.passo('Add', [numeros, grafo.constante('f32', [], [1])]);
  grafo.passo('Unsqueeze', [deUm, inteiros(grafo, 2)], {}, 'embeddings');
  return grafo.bytes([['tokens', 'i64', [1, 'texto']]], [['embeddings', 'f32', [1, 'texto', 1]]]);
}

/**
 * Its memory holds the voice's volume, then each token plus one, then a mark for each frame that was said. It tells
 * the next half byte, and is mute when the first frame did not come as "not a number".
 */
function principal({ camadas, cabecas, dim_cabeca }: Memoria): Buffer {
  const grafo = new Grafo();
  const fazer = grafo.passo.bind(grafo);
  const lista = (...valores: number[]) => inteiros(grafo, ...valores);
  const um = grafo.constante('i64', [], [1]);
  const dois = grafo.constante('i64', [], [2]);
  const real = (valor: number) => grafo.constante('f32', [], [valor]);
  // Counts where a condition holds; the cast to int64, number 7 in ONNX, is there because booleans
  // cannot be summed.
  const quantos = (condicao: string) =>
    fazer('ReduceSum', [fazer('Cast', [condicao], { to: 7 })], { keepdims: 0 });

  const numeros = fazer('Gather', ['sequence', lista(0)], { axis: 2 });
  // A frame that comes as "not a number" is marked -1 and any other -2, so the start of speech can
  // be told from what follows.
  const marcas = fazer('Where', [fazer('IsNaN', [numeros]), real(-1), real(-2)]);
  const novos = fazer('Reshape', [
    fazer('Concat', ['text_embeddings', marcas], { axis: 1 }),
    lista(1, 1, -1, 1, 1),
  ]);
  // New entries go to the places from `offset` on, and the rest of the memory is carried over. The
  // caller must move `offset` past them for the next run, or they are overwritten.
  const comeco = fazer('Squeeze', ['offset']);
  const fim = fazer('Add', [comeco, fazer('Size', [novos])]);
  const lugares = fazer('Reshape', [fazer('Range', [comeco, fim, um]), lista(1, 1, -1, 1, 1)]);
  // The 1 in the third place leaves the number of entries as it is, while the other axes are
  // filled with copies.
  const emTodas = (valores: string) => fazer('Expand', [valores, lista(2, 1, 1, cabecas, dim_cabeca)]);
  const gravar = [emTodas(lugares), emTodas(novos)];
  const nomes = Array.from({ length: camadas }, (_, i) => ({ entra: `cache_${i}`, sai: `cache_novo_${i}` }));
  for (const { entra, sai } of nomes) fazer('ScatterElements', [entra, ...gravar], { axis: 2 }, sai);

  // All heads of a layer hold the same.
  const lembrado = (camada: number) => {
    const umaLargura = fazer('Gather', [`cache_novo_${camada}`, lista(0)], { axis: 4 });
    const umaCabeca = fazer('Gather', [umaLargura, lista(0)], { axis: 3 });
    return fazer('Reshape', [fazer('Gather', [umaCabeca, lista(0)], { axis: 0 }), lista(-1)]);
  };
  // The volume is read from the first layer and the tokens and marks from the last, so both must
  // come back from run to run.
  const volumes = lembrado(0);
  const memoria = lembrado(camadas - 1);
  const ehTexto = fazer('GreaterOrEqual', [memoria, real(1)]);
  const tons = fazer('Mul', [quantos(ehTexto), dois]);
  // The first mark makes this 0. With text alone it is -1, and `comecouBem` keeps that run mute.
  const quadro = fazer('Sub', [quantos(fazer('Less', [memoria, real(0)])), um]);
  const comecaEm = fazer('ArgMax', [fazer('Cast', [ehTexto], { to: 1 })], { axis: 0, keepdims: 0 });
  const metade = fazer('Div', [quadro, dois]);
  // Two frames share one token. For the text "A" the memory holds 66, so the byte is 65: frame 0
  // gives its high half, 4, frame 1 its low half, 1, and frame 2 reaches the count of two tones
  // and ends.
  const lido = fazer('Gather', [memoria, fazer('Add', [comecaEm, metade])]);
  const byte = fazer('Sub', [fazer('Cast', [lido], { to: 7 }), um]);
  const alto = fazer('Div', [byte, grafo.constante('i64', [], [16])]);
  const baixo = fazer('Sub', [byte, fazer('Mul', [alto, grafo.constante('i64', [], [16])])]);
  const primeira = fazer('Equal', [fazer('Mul', [metade, dois]), quadro]);
  const meio = fazer('Cast', [fazer('Where', [primeira, alto, baixo])], { to: 1 });

  const acabou = fazer('GreaterOrEqual', [quadro, tons]);
  // Exactly one such mark may be in the memory; none or a second one silences the voice.
  const comecouBem = fazer('Equal', [quantos(fazer('Equal', [memoria, real(-1)])), um]);
  const soa = fazer('And', [fazer('Not', [acabou]), comecouBem]);
  // Place 0 must still hold the voice's volume, so text may not be written there.
  const volume = fazer('Where', [soa, fazer('Gather', [volumes, grafo.constante('i64', [], [0])]), real(0)]);
  const emLinha = (valor: string) => fazer('Reshape', [valor, lista(1, 1)]);
  fazer('Concat', [emLinha(meio), emLinha(volume)], { axis: 1 }, 'oculto');
  fazer('Reshape', [fazer('Cast', [acabou], { to: 1 }), lista(1, 1)], {}, 'fim');

  const cache = (nome: string): Ponta => [nome, 'f32', [2, 1, 'lugares', cabecas, dim_cabeca]];
  return grafo.bytes(
    [
      ['sequence', 'f32', [1, 'quadros', CONFIG.ldim]],
      ['text_embeddings', 'f32', [1, 'texto', CONFIG.dim]],
      ['offset', 'i64', [1]],
      ...nomes.map(({ entra }) => cache(entra)),
    ],
    [['oculto', 'f32', [1, 2]], ['fim', 'f32', [1, 1]], ...nomes.map(({ sai }) => cache(sai))],
  );
}

/** Leads from any noise to what the main model meant. */
function fluxo(): Buffer {
  // With `s` at 0 and `t` at 1 the result is the whole way from `x` to `c`: from 0.5 to 4 it is
  // 3.5, and adding it once arrives exactly.
  const grafo = new Grafo();
  const caminho = grafo.passo('Sub', ['c', 'x']);
  grafo.passo('Mul', [caminho, grafo.passo('Sub', ['t', 's'])], {}, 'direcao');
  return grafo.bytes(
    [
      ['c', 'f32', [1, CONFIG.ldim]],
      ['s', 'f32', [1, 1]],
      ['t', 'f32', [1, 1]],
      ['x', 'f32', [1, CONFIG.ldim]],
    ],
    [['direcao', 'f32', [1, CONFIG.ldim]]],
  );
}

/** An opening tone, then one for each frame. */
function decodificador(): Buffer {
  const grafo = new Grafo();
  const fazer = grafo.passo.bind(grafo);
  const { taxa, amostras_por_quadro } = CONFIG;
  // One row for each half byte. A row must have `amostras_por_quadro` samples, so the length of a
  // tone, the rate and that number can only change together.
  const tons = TONS.flatMap((banda) => onda(banda, PASSOS_POR_TOM, taxa));
  const abertura = onda(ABERTURA, PASSOS_DA_ABERTURA, taxa);
  const tabela = grafo.constante('f32', [TONS.length, amostras_por_quadro], tons);
  const coluna = (i: number) => fazer('Gather', ['latentes', grafo.constante('i64', [], [i])], { axis: 2 });
  // Rounded because the half byte arrives as a float that may be slightly off: 3.98 has to pick
  // row 4.
  const meios = fazer('Cast', [fazer('Round', [coluna(0)])], { to: 7 });
  const volumes = fazer('Unsqueeze', [coluna(1), inteiros(grafo, 2)]);
  const dito = fazer('Mul', [fazer('Gather', [tabela, meios], { axis: 0 }), volumes]);
  // The opening is as loud as the loudest frame, which listeners use as their measure, and is
  // silent if no frame sounds. Each run puts one in front, so a sentence has to be decoded in one
  // go to be read as one.
  const antes = fazer('Mul', [
    grafo.constante('f32', [1, 1, abertura.length], abertura),
    fazer('ReduceMax', [volumes], { keepdims: 1 }),
  ]);
  fazer('Concat', [antes, fazer('Reshape', [dito, inteiros(grafo, 1, 1, -1)])], { axis: 2 }, 'audio');
  return grafo.bytes(
    [['latentes', 'f32', [1, 'quadros', CONFIG.ldim]]],
    [['audio', 'f32', [1, 1, 'amostras']]],
  );
}
