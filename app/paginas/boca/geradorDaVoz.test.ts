/*
 * Runs the loader and the generator in Node on a small made-up model whose sound spells its text
 * in tones. `abrir` stands in for the network and notes what was read, and single files can be
 * swapped or taken away. The lengths are checked in whole frames, which shows exactly where the
 * generator stopped.
 */
import { equal, ok, rejects } from 'node:assert/strict';
import { test } from 'node:test';
import * as runtime from 'onnxruntime-web';
import { arquivosDaBoca } from '../../../simulacao/fala/modeloDaBoca.ts';
import { Grafo } from '../../../simulacao/fala/onnx.ts';
import { lerTons } from '../../../simulacao/fala/tons.ts';
import { abrirModelo } from './modelo.ts';
import type { Ponta } from './onnx.ts';

const ARQUIVOS = arquivosDaBoca();
const RAFAEL = { arquivo: 'voz_rafael.f16', posicoes: 126, temperatura: 0.1 };
const PEDIDO = {
  threads: 1,
  partes: Object.keys(ARQUIVOS).filter((nome) => nome.startsWith('principal.')),
  voz: RAFAEL,
};
/**
 * Samples in a frame: at 24,000 a second that is 80 ms, or 12.5 frames a second.
 */
const QUADRO = 1920;
/**
 * Samples that this model puts before the first frame; their loudness tells one voice from
 * another.
 */
const ABERTURA = 4800;

/** What the page reads, with some files changed or, when undefined, missing. */
function abrir(trocados: Record<string, Buffer | undefined> = {}) {
  const lidos: string[] = [];
  const buscar = async (caminho: string) => {
    const nome = caminho.replace('/arquivos/', '');
    lidos.push(nome);
    // Looked up anew at each read, so a test may change `trocados` after opening.
    const bytes = { ...ARQUIVOS, ...trocados }[nome];
    return bytes ? new Response(new Uint8Array(bytes)) : new Response(null, { status: 404 });
  };
  return { lidos, modelo: abrirModelo({ runtime, buscar }) };
}

const comConfig = (mudado: object) => ({
  'voz.json': Buffer.from(JSON.stringify({ ...JSON.parse(String(ARQUIVOS['voz.json'])), ...mudado })),
});

test('each stretch is said to its end, in its own voice', async () => {
  const { modelo, lidos } = abrir();
  const { falarTrecho, codificar, voz, taxa } = await modelo(PEDIDO);
  const { voz: vera } = await modelo({
    ...PEDIDO,
    voz: { ...RAFAEL, arquivo: 'vozes/vera.f16', posicoes: 137 },
  });
  const volumes: string[] = [];
  for (const [texto, quem] of [
    ['Olá, água!', voz],
    ['Sim.', vera],
    ['Não.', voz],
  ] as const) {
    const tokens = codificar(texto);
    const som = await falarTrecho(tokens, quem, 5);
    equal(lerTons(som, taxa), ` ${texto}`);
    // This model ends after two frames for each token, and 5 more are asked for. Four tokens would
    // give 4800 + 13 * 1920 = 29,760 samples.
    equal(som.length, ABERTURA + (2 * tokens.length + 5) * QUADRO);
    volumes.push(Math.max(...som.subarray(0, ABERTURA)).toFixed(3));
  }
  // The first voice sounds the same after another has spoken, so nothing of one stretch stays in
  // the memory of the next.
  ok(volumes[0] === volumes[2] && volumes[0] !== volumes[1]);
  // No file was read twice, though two voices were asked for: the second shared the loaded model.
  equal(new Set(lidos).size, lidos.length);
});

test('where the model believes that it has ended counts from its first frames on, and speech has a limit', async () => {
  const quadros = async (mudado: object) => {
    const { falarTrecho, voz } = await abrir(comConfig(mudado)).modelo(PEDIDO);
    return ((await falarTrecho([65, 66, 67], voz, 3)).length - ABERTURA) / QUADRO;
  };
  // At two frames a token the end would come at frame 6, but it is not believed before frame 8.
  // The 3 extra frames count from there, which makes 11.
  equal(await quadros({ quadros_minimos_antes_do_fim: 8 }), 8 + 3);
  // The model's sign of the end does not reach 2, so only the limit stops it: 3 tokens give 3
  // seconds, 37.5 frames, rounded up to 38.
  equal(await quadros({ limiar_fim: 2 }), Math.ceil((3 / 3 + 2) * 12.5));
});

test('whoever is silenced stops in the middle of a word', async () => {
  const { falarTrecho, codificar, voz } = await abrir().modelo(PEDIDO);
  let quadros = 0;
  // The question comes before each frame. Seven times the answer is yes, the eighth is no, and the
  // seven frames already made are thrown away.
  const som = await falarTrecho(codificar('Coloquei duas coxinhas.'), voz, 3, async () => ++quadros < 8);
  equal(som.length, 0);
  equal(quadros, 8);
});

test('the temperature says how much is left to chance', async () => {
  // These two let the noise through as it is.
  const fluxo = new Grafo();
  // x minus itself is a direction of 0, which leaves the noise unchanged; the decoder below hands
  // it on as sound.
  fluxo.passo('Sub', ['x', 'x'], {}, 'direcao');
  const decodificador = new Grafo();
  decodificador.passo('Identity', ['latentes'], {}, 'audio');
  const dois = (nome: string): Ponta => [nome, 'f32', [1, 2]];
  const um = (nome: string): Ponta => [nome, 'f32', [1, 1]];
  const { modelo } = abrir({
    'fluxo.onnx': fluxo.bytes([dois('c'), um('s'), um('t'), dois('x')], [dois('direcao')]),
    'decodificador.onnx': decodificador.bytes(
      [['latentes', 'f32', [1, 'quadros', 2]]],
      [['audio', 'f32', [1, 'quadros', 2]]],
    ),
  });
  const { falarTrecho, voz } = await modelo(PEDIDO);
  // The deviation is the square root of the temperature, capped at 1: 0.25 gives 0.5 and 9 gives
  // 1. Zero, negative and "not a number" all mean no noise.
  for (const [temperatura, desvio] of [
    [0, 0],
    [-1, 0],
    [Number.NaN, 0],
    [0.25, 0.5],
    [1, 1],
    [9, 1],
  ] as const) {
    // Two hundred tokens yield hundreds of random values, enough for the measured deviation to
    // stay well within a fifth of the expected one.
    const ruido = await falarTrecho(Array(200).fill(65), { ...voz, temperatura }, 3);
    const medido = Math.sqrt(ruido.reduce((soma, valor) => soma + valor ** 2, 0) / ruido.length);
    ok(Math.abs(medido - desvio) <= desvio / 5, `${temperatura}: ${medido}`);
  }
});

test('a voice that does not belong to the model is refused', async () => {
  const { falarTrecho, voz } = await abrir().modelo(PEDIDO);
  // Each change breaks the agreement between the places and the number of values: 127 asks for
  // more than there are, and `subarray(1)` takes one away.
  for (const errada of [
    { posicoes: 0 },
    { posicoes: -126 },
    { posicoes: 125.5 },
    { posicoes: 127 },
    { posicoes: Number.NaN },
    { estado: voz.estado.subarray(1) },
  ]) {
    await rejects(falarTrecho([65], { ...voz, ...errada }, 3), {
      message: 'a voz escolhida não confere com o modelo',
    });
  }
});

test('after a failure the next one who asks loads anew', async () => {
  const trocados: Record<string, Buffer | undefined> = { 'voz.json': undefined };
  const { modelo } = abrir(trocados);
  await rejects(modelo(PEDIDO), { message: 'faltou o arquivo voz.json' });
  // The same `modelo` is asked again, so it passes only if the failed load was forgotten.
  delete trocados['voz.json'];
  equal((await modelo(PEDIDO)).taxa, 24_000);
});
