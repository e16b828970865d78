/*
 * Feeds made-up loudness levels to the rules that end a recording and let a voice cut the program
 * off. `escutar` plays stretches of level and time in steps of 50 ms against one listening state
 * and stops at the first decision, so a case expects both the decision and its moment.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { decisaoDoSilencio, falouPorCima, novaEscuta } from './silencio.ts';

/** Levels as the microphone gives them, each for so many milliseconds; answers when it decided what. */
function escutar(...trechos: [nivel: number, ms: number][]): [string, number] | null {
  const escuta = novaEscuta(0);
  let agora = 0;
  for (const [nivel, ms] of trechos) {
    for (const fim = agora + ms; agora < fim; agora += 50) {
      const decisao = decisaoDoSilencio(escuta, nivel, agora);
      if (decisao) return [decisao, agora];
    }
  }
  return null;
}

// In the quiet shop the voice ends at 1500 ms and the sentence is sent at 2350, on the 18th quiet
// measure. The pause to think lasts 800 ms, which is 16, so nothing is decided.
test('a recording ends with the sentence, in a quiet shop and in a loud one', () => {
  for (const [caso, trechos, decisao] of [
    [
      'a quiet shop',
      [
        [0.004, 500],
        [0.02, 1000],
        [0.004, 2000],
      ],
      ['mandar', 2350],
    ],
    [
      'too soft for a voice',
      [
        [0.004, 500],
        [0.014, 9000],
      ],
      ['desistir', 7000],
    ],
    [
      'a refrigerator behind the voice',
      [
        [0.05, 500],
        [0.2, 1000],
        [0.05, 2000],
      ],
      ['mandar', 2350],
    ],
    [
      'somebody who speaks at once',
      [
        [0.2, 600],
        [0.002, 400],
        [0.2, 500],
        [0.002, 2000],
      ],
      ['mandar', 2350],
    ],
    [
      'a pause to think',
      [
        [0.004, 500],
        [0.2, 500],
        [0.004, 800],
        [0.2, 500],
      ],
      null,
    ],
  ] as const) {
    assert.deepEqual(escutar(...trechos.map(([nivel, ms]): [number, number] => [nivel, ms])), decisao, caso);
  }
});

test('the program is silenced by a voice that lasts, not by a cough', () => {
  const escuta = { ...novaEscuta(0), piso: 0.02 };
  // The lower 0.12 breaks the run, and the two before it no longer count: the answer turns true on
  // the sixth 0.2 after it, at 1400 ms.
  const niveis = [0.2, 0.2, 0.12, 0.2, 0.2, 0.2, 0.2, 0.2, 0.2];
  assert.deepEqual(
    niveis.map((nivel, i) => falouPorCima(escuta, nivel, 1000 + i * 50)),
    [false, false, false, false, false, false, false, false, true],
  );
});
