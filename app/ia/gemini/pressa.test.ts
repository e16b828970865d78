/*
 * Runs the hedged question against three scripted models on a mocked clock. Each row of the table
 * becomes a test: `buscar` plays the models in the order they are asked, the loop moves time on
 * until the promise settles, and the outcome is compared with the row. Afterwards time runs on, to
 * show that no timer or request outlives the answer.
 */
import { deepEqual, equal, ok } from 'node:assert/strict';
import { test } from 'node:test';
import { ErroDaGemini } from './erro.ts';
import { perguntarComPressa } from './pressa.ts';

const CHAVE = 'a-chave-da-loja';

/** What one model answers, and how many seconds after it was asked. */
type Modelo = readonly [segundos: number, resposta: string | number | Error];

/**
 * A text that ends in "…" is marked as cut by the token limit, which `chamarOModelo` rejects as
 * "vazia".
 */
const escrita = (texto: string) => ({
  candidates: [
    { content: { parts: [{ text: texto }] }, finishReason: texto.endsWith('…') ? 'MAX_TOKENS' : 'STOP' },
  ],
});

const resposta = (dita: string | number): Response =>
  typeof dita === 'string' ? Response.json(escrita(dita)) : Response.json({}, { status: dita });

/**
 * It settles only when its signal is aborted.
 */
const MUDO: Modelo = [Number.POSITIVE_INFINITY, ''];

// The last part of a row holds the text or kind of failure, the second at which it ends and how
// many models were asked. With 2.5 seconds between models, a silent first one brings the second in
// at 2.5, and its answer one second later ends the race at 3.5.
for (const [caso, modelos, prazo, esperado] of [
  ['a quick model is asked alone', [[1, 'oi'], MUDO, MUDO], 14, ['oi', 1, 1]],
  ['a slow one may still win', [[3, 'a'], [4, 'b'], MUDO], 14, ['a', 3, 2]],
  ['a silent one is overtaken', [MUDO, [1, 'b'], MUDO], 14, ['b', 3.5, 2]],
  ['and so is the next', [MUDO, MUDO, [1, 'c']], 14, ['c', 6, 3]],
  ['a failure starts the next at once', [[1, 503], [1, 'b'], MUDO], 14, ['b', 2, 2]],
  ['half an answer is none', [[1, '{"fala":"oi"}…'], [1, 'b'], MUDO], 14, ['b', 2, 2]],
  ['a refused key ends the race', [[3, 403], [5, 'b'], MUDO], 14, ['chave', 3, 2]],
  [
    'the failure that says most is told',
    [
      [1, 429],
      [1, 404],
      [1, new Error('ECONNRESET')],
    ],
    14,
    ['cota', 3, 3],
  ],
  ['the time is over', [MUDO, MUDO, MUDO], 7, ['rede', 7, 3]],
  ['what failed before is the reason', [[1, 429], MUDO, MUDO], 7, ['cota', 7, 3]],
] as const satisfies (readonly [string, readonly Modelo[], number, readonly [string, number, number]])[]) {
  test(`the hedged question: ${caso}`, async (t) => {
    t.mock.timers.enable({ apis: ['setTimeout', 'Date'] });
    const sinais: (AbortSignal | null | undefined)[] = [];
    const buscar: typeof fetch = (endereco, opcoes) => {
      // `push` returns the new length, so the first call takes model 0, the second model 1.
      const [segundos, dita] = modelos[sinais.push(opcoes?.signal) - 1] ?? MUDO;
      ok(!String(endereco).includes(CHAVE));
      const { promise, resolve, reject } = Promise.withResolvers<Response>();
      opcoes?.signal?.addEventListener('abort', () => reject(opcoes.signal?.reason));
      const responder = () => (dita instanceof Error ? reject(dita) : resolve(resposta(dita)));
      if (Number.isFinite(segundos)) setTimeout(responder, segundos * 1000);
      return promise;
    };

    let fim: string | null = null;
    perguntarComPressa(
      { sistema: '', turnos: [{ daIA: false, texto: 'oi' }], temperatura: 0 },
      { chave: CHAVE, buscar, prazoMs: prazo * 1000 },
    ).then(
      (texto) => {
        fim = texto;
      },
      (erro) => {
        fim = erro instanceof ErroDaGemini ? erro.tipo : String(erro);
      },
    );
    const assentar = async () => {
      // `setImmediate` is not mocked, so these turns are real and let pending promise steps finish
      // before the clock moves again.
      for (let i = 0; i < 5; i++) await new Promise(setImmediate);
    };
    // The limit lies beyond the longest deadline of 14 seconds, so a question that never settles
    // fails the comparison instead of hanging.
    while (fim === null && Date.now() < 20_000) {
      // Steps of half a second: the expected times must be multiples of 0.5.
      t.mock.timers.tick(500);
      await assentar();
    }
    deepEqual([fim, Date.now() / 1000, sinais.length], esperado);
    t.mock.timers.tick(20_000);
    await assentar();
    equal(sinais.length, esperado[2], 'nobody is asked after the end');
    ok(sinais.every((sinal) => sinal?.aborted));
  });
}
