/*
 * Runs the queue with short real waits, then with a mocked clock, to fix what `terminar` answers
 * and when.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { criarEmCurso } from './emCurso.ts';

test('the program ends after the last receipt of the queue, and knows of one that did not come out', async () => {
  const { acompanhar, terminar } = criarEmCurso();
  const diario: string[] = [];
  const cupom = async (nome: string, sucesso: boolean) => {
    await pausa(30);
    diario.push(nome);
    return { sucesso };
  };
  // The second receipt joins only once the first has settled, so `terminar` has to look again
  // after its pause.
  void acompanhar(cupom('primeiro', false)).then(() => acompanhar(cupom('segundo', true)));
  assert.equal(await terminar(), false);
  assert.deepEqual(diario, ['primeiro', 'segundo']);
  // Each call judges anew: with nothing left in the queue, the failure told before does not count
  // again.
  assert.equal(await terminar(), true);
});

test('a stuck printer does not keep the program open for ever', async ({ mock }) => {
  mock.timers.enable({ apis: ['setTimeout'] });
  const { acompanhar, terminar } = criarEmCurso();
  void acompanhar(new Promise<never>(() => {}));
  const fim = terminar();
  mock.timers.tick(20_000);
  assert.equal(await fim, false);
});
