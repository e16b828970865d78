/*
 * Checks `umDeCadaVez` with work that stays open until the test calls its function in `portas`,
 * whose length therefore counts the runs begun.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { umDeCadaVez } from './umDeCadaVez.ts';

test('what is asked for during the work runs once more, after it, and whoever asked waits for that one', async () => {
  const portas: (() => void)[] = [];
  let aoMesmoTempo = 0;
  const pedir = umDeCadaVez(async () => {
    aoMesmoTempo++;
    assert.equal(aoMesmoTempo, 1);
    await new Promise<void>((abrir) => portas.push(abrir));
    aoMesmoTempo--;
  });

  const primeira = pedir();
  // Asks just as the first run ends, and must join the second, not begin a third.
  const naSaida = primeira.then(pedir);
  const durante = [pedir(), pedir(), naSaida];
  portas[0]?.();
  await primeira;
  await new Promise(setImmediate);
  assert.equal(portas.length, 2);
  portas[1]?.();
  await Promise.all(durante);
  assert.equal(portas.length, 2);

  pedir();
  assert.equal(portas.length, 3);
});
