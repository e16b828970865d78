/*
 * Drives `criarBoca` with a fake window and a fake download, so that queueing, warming up,
 * silencing and closing are tested without a model. `abrir` builds one voice that records its
 * windows, downloads and silenced speeches, and the scenario decides how the download and the page
 * behave. Time is simulated for all the tests: a `setTimeout` fires only when `passar` moves the
 * clock, while `setImmediate` stays real and lets pending promises run.
 */
import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import { lerPaginas } from '../base/oggOpus.ts';
import type { SynthesisReply, SynthesisRequest } from '../paginas/boca/contrato.ts';
import { criarBoca, nucleosParaFalar, type SemVoz, temMemoriaParaFalar } from './boca.ts';

const MINUTO = 60_000;
mock.timers.enable({ apis: ['setTimeout'] });
/**
 * An immediate runs after the promise callbacks that are already due, and those that they queue in
 * turn.
 */
const respirar = () => new Promise<void>((pronto) => setImmediate(pronto));
/**
 * The first breath lets the code reach the `setTimeout` that the tick is meant to fire; a timer
 * set after the tick would count from the later time. The second lets the promises that it
 * released settle.
 */
async function passar(ms: number) {
  await respirar();
  mock.timers.tick(ms);
  await respirar();
}

const pacote = new Uint8Array([0xfc, 1, 2]);

/** As the page does: a piece of live speech, then its end. */
function responderBem(pedido: SynthesisRequest): object {
  if (pedido.aquecer) return { aquecida: true, ms: 1 };
  if (pedido.aoVivo) return { aoVivo: true, segundos: 1, ms: 1 };
  return { pacotes: [pacote, pacote], segundos: 2.5, ms: 1 };
}

interface Cenario {
  semVoz?: SemVoz;
  baixar?: () => Promise<void>;
  /** Null when the page hangs. */
  responder?: (pedido: SynthesisRequest) => object | null;
}

function abrir({ semVoz, baixar = async () => {}, responder = responderBem }: Cenario = {}) {
  const janelas: { pedidos: SynthesisRequest[]; fechada: boolean }[] = [];
  const baixadas: string[] = [];
  const caladas: number[] = [];
  const boca = criarBoca({
    semVoz: semVoz ?? null,
    buscar({ id }) {
      baixadas.push(id);
      return baixar();
    },
    aoFalhar() {},
    partes: ['principal.parte00'],
    abrirJanela() {
      const janela = { pedidos: [] as SynthesisRequest[], fechada: false };
      janelas.push(janela);
      return {
        pronta: Promise.resolve(),
        enviar(pedido) {
          janela.pedidos.push(pedido);
          const resposta = responder(pedido);
          // The reply carries the number of its request. With null nothing is sent, and the
          // request stays open until its time limit.
          if (resposta) boca.receber({ id: pedido.id, ...resposta } as SynthesisReply);
        },
        fechar() {
          janela.fechada = true;
        },
      };
    },
    mandarCalar: (id) => caladas.push(id),
    nucleos: 3,
    agora: () => 7,
  });
  // Plays the page that hands over live sound; the host compares only `id` with the speech that
  // may be heard.
  const pedaco = (id: number, indice: number) =>
    boca.receberPedaco({ id, indice, amostras: new Float32Array(1), taxa: 24_000 });
  return { boca, janelas, baixadas, caladas, pedaco };
}

test('the first answer is written while the voice is on its way; the next is a voice message', async () => {
  const { boca, janelas, baixadas } = abrir();
  // This call starts the download and returns without waiting for it.
  assert.equal(await boca.falar('Oi!', 'vera'), null);
  assert.deepEqual(boca.situacao().ultimaFalha, { motivo: 'ainda-baixando', quando: 7 });
  await respirar();
  const nota = await boca.falar('Oi!', 'vera');
  assert.ok(nota);
  // `Math.round(2.5)` gives 3; a note shorter than one second would count as 1.
  assert.equal(nota.segundos, 3);
  // The first two pages of an Ogg Opus stream hold its headers, so the sound starts at the third.
  assert.deepEqual(
    lerPaginas(nota.bytes)
      .slice(2)
      .flatMap(({ pacotes }) => pacotes),
    [pacote, pacote],
  );
  assert.deepEqual(janelas[0]?.pedidos, [
    {
      id: 1,
      texto: 'Oi!',
      threads: 3,
      partes: ['principal.parte00'],
      voz: { arquivo: 'vozes/vera.f16', posicoes: 137, temperatura: 0.1 },
    },
  ]);
  assert.partialDeepStrictEqual(boca.situacao(), { estado: 'pronto', ultimaFala: { quando: 7 } });
  assert.deepEqual(baixadas, ['vera']);
});

test('whatever keeps an answer from being spoken has its name', async () => {
  const mudo = { responder: () => null };
  // Each row holds the expected reason, the scenario, the chosen voice and how much time must
  // pass. Only the page that hangs needs time: 1.5 minutes are the 90 seconds that one speech may
  // take.
  for (const [motivo, cenario, escolha, depois] of [
    ['voz-desligada', {}, '', 0],
    ['sem-memoria', { semVoz: 'sem-memoria' }, 'vera', 0],
    ['nao-publicada', { semVoz: 'nao-publicada' }, 'vera', 0],
    ['download-falhou', { baixar: () => Promise.reject(new Error('HTTP 404')) }, 'vera', 0],
    ['demorou', mudo, 'vera', 1.5 * MINUTO],
    ['erro', { responder: () => ({ erro: 'faltou o arquivo voz.json' }) }, 'vera', 0],
    ['erro', { responder: () => ({ pacotes: [], segundos: 0, ms: 1 }) }, 'vera', 0],
  ] as const) {
    const { boca } = abrir(cenario);
    // Lets the download end first, well or badly; otherwise the rows that get as far as the page
    // would report 'ainda-baixando'.
    await boca.preparar(escolha);
    const falando = boca.falar('Oi!', escolha);
    await passar(depois);
    assert.equal(await falando, null);
    assert.equal(boca.situacao().ultimaFalha?.motivo, motivo);
    // Blank text is turned away before a voice is even looked up.
    assert.equal(await boca.falar('  ', escolha), null);
  }
  const { boca } = abrir(mudo);
  await boca.preparar();
  // The page never replies, so these three fill the queue, the one being spoken included. The
  // fourth is refused at once instead of waiting.
  for (let vez = 0; vez < 3; vez++) void boca.falar('Oi!');
  assert.equal(await boca.falar('Oi!'), null);
  assert.equal(boca.situacao().ultimaFalha?.motivo, 'fila-cheia');
});

test('a computer that cannot speak loads nothing', async () => {
  const { boca, janelas, baixadas } = abrir({ semVoz: 'sem-memoria' });
  assert.equal(await boca.preparar(), false);
  assert.equal(await boca.aquecer('eve'), false);
  assert.equal(await boca.falarAoVivo('Oi!', 'eve', () => {}), false);
  assert.deepEqual([janelas, baixadas, boca.situacao().estado], [[], [], 'sem-memoria']);
});

test('a cold voice leaves the answer to somebody else and warms up once; the next answer is its own', async () => {
  const { boca, janelas } = abrir();
  const falar = (voz = 'eve') => boca.falarAoVivo('Oi!', voz, () => {});
  // Both calls find the voice cold. The second joins the warm-up that the first began, which is
  // why the page sees one request.
  assert.deepEqual(await Promise.all([falar(), falar()]), [false, false]);
  await respirar();
  assert.equal(janelas[0]?.pedidos.length, 1);
  // The page keeps one voice warm at a time, so 'rafael' is cold although the window is open.
  assert.deepEqual([await falar(), await falar('rafael')], [true, false]);
});

test('a new answer silences the one before at once, and those that still wait', async () => {
  const { boca, janelas, caladas, pedaco } = abrir({
    responder: (pedido) => (pedido.aoVivo ? null : responderBem(pedido)),
  });
  await boca.aquecer('eve');
  const ouvidas: string[] = [];
  // Each call takes the place of the one before while all still wait in the queue. The first two
  // therefore end without a request, and without a number that the page could be told to silence.
  const falas = ['primeira', 'segunda', 'terceira'].map((texto) =>
    boca.falarAoVivo(texto, 'eve', () => ouvidas.push(texto)),
  );
  await respirar();
  const fim = (id: number) => boca.receber({ id, aoVivo: true, segundos: 1, ms: 1 });
  // Request 1 was the warm-up, so the third speech has number 2 and the fourth will have 3.
  const [, emCurso] = janelas[0]?.pedidos ?? [];
  assert.equal(emCurso?.texto, 'terceira');
  pedaco(2, 0);
  const outra = boca.falarAoVivo('quarta', 'eve', () => ouvidas.push('quarta'));
  assert.deepEqual(caladas, [2]);
  // A piece that was already on its way when its speech was silenced must not be heard. The end
  // that follows frees the queue for 'quarta'.
  pedaco(2, 1);
  fim(2);
  await respirar();
  pedaco(3, 0);
  boca.calar();
  pedaco(3, 1);
  fim(3);
  // Silenced speeches also answer true: false would ask somebody else to say them.
  assert.deepEqual(await Promise.all([...falas, outra]), [true, true, true, true]);
  assert.deepEqual(
    [ouvidas, caladas],
    [
      ['terceira', 'quarta'],
      [2, 3],
    ],
  );
});

test('a page that hangs is replaced, also when it hangs while it warms up', async () => {
  let travada = true;
  const { boca, janelas } = abrir({ responder: (pedido) => (travada ? null : responderBem(pedido)) });
  const aquecendo = boca.aquecer('eve');
  // Warming up may take twice as long as a speech, 180 seconds, before the page is given up.
  await passar(3 * MINUTO);
  assert.deepEqual([await aquecendo, janelas[0]?.fechada], [false, true]);
  travada = false;
  assert.equal(await boca.aquecer('eve'), true);
  travada = true;
  // The voice is warm, so this request reaches the second window and hangs there for the 90
  // seconds of a speech.
  const falando = boca.falarAoVivo('Oi!', 'eve', () => {});
  await passar(1.5 * MINUTO);
  assert.deepEqual([await falando, janelas[1]?.fechada], [false, true]);
});

test('forty minutes after its last word the page gives its memory back', async () => {
  const { boca, janelas } = abrir();
  await boca.aquecer('rafael');
  await passar(39 * MINUTO);
  // This speech starts the forty minutes anew: 78 minutes after the warm-up the window is still
  // open, and it closes one minute later, 40 after the speech.
  assert.equal(await boca.falarAoVivo('Oi!', 'rafael', () => {}), true);
  await passar(39 * MINUTO);
  assert.equal(janelas[0]?.fechada, false);
  await passar(MINUTO);
  assert.equal(janelas[0]?.fechada, true);
  // With the window gone the voice is cold again, whatever was loaded before.
  assert.equal(await boca.falarAoVivo('Oi!', 'rafael', () => {}), false);
});

test('two voices with one file are fetched once, and are two voices all the same', async () => {
  const { boca, baixadas } = abrir();
  await boca.aquecer('rafael');
  // A voice message needs only the file on the disk, which both voices share, and not a warm
  // voice.
  assert.ok(await boca.falar('Oi!', 'rafael_animado'));
  // Warmth goes by the voice's id and not by its file, so this one has to warm up by itself.
  assert.equal(await boca.falarAoVivo('Oi!', 'rafael_animado', () => {}), false);
  assert.deepEqual(baixadas, ['rafael']);
});

test('small computers stay silent, and one processor stays with the till', () => {
  const GB = 1024 ** 3;
  assert.deepEqual([3.8 * GB, 5.5 * GB - 1, 5.5 * GB, 5.8 * GB].map(temMemoriaParaFalar), [
    false,
    false,
    true,
    true,
  ]);
  // One processor is held back, but never the last one, and more than six are not used: 1 gives 1,
  // 4 gives 3 and 16 gives 6.
  assert.deepEqual([1, 2, 4, 7, 16].map(nucleosParaFalar), [1, 1, 3, 6, 6]);
});
