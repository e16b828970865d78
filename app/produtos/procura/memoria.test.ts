/*
 * Counts computations to show that a bounded memory keeps a repeated question and forgets stale
 * ones.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { memoria } from './memoria.ts';

test('what is asked again and again is answered at once, and never more than so many answers are kept', () => {
  const lembrar = memoria<number>(4);
  let pensou = 0;
  const perguntar = (pergunta: string) => lembrar(pergunta, () => ++pensou);
  for (let i = 0; i < 20; i++) {
    perguntar('coca');
    perguntar(`outra ${i}`);
  }
  // One for "coca", copied forward from the older map before it is dropped, plus twenty others.
  assert.equal(pensou, 21);
  perguntar('outra 0');
  assert.equal(pensou, 22);
});
