/*
 * Drives the delayed writes with a mocked `setTimeout`, so that time passes only by `tick`. The
 * list of waiting writes is shared by the whole module, so each test ends with nothing left in it.
 * `setImmediate` stays real and lets the promises of a write move on between two ticks.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { gravarDentroDe, gravarDepois, guardarTudoAgora } from './gravacoes.ts';

test('many changes make one write, and a way out writes what was waiting, each thing once', (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const escritas: string[] = [];
  const tamanho = gravarDepois(400, () => escritas.push('tamanho'));
  const falha = gravarDepois(400, () => {
    throw new Error('disco cheio');
  });
  const posicao = gravarDepois(400, () => escritas.push('posicao'));

  // Each change comes 20 ms after the last and starts the 400 ms anew, so a whole second passes
  // without a write.
  for (let i = 0; i < 50; i++) {
    tamanho();
    t.mock.timers.tick(20);
  }
  assert.deepEqual(escritas, []);
  t.mock.timers.tick(400);
  assert.deepEqual(escritas, ['tamanho']);

  // The failing write was marked first and so runs first: its error must not keep `posicao` from
  // the disk.
  t.mock.method(console, 'error', () => {});
  falha();
  posicao();
  guardarTudoAgora();
  t.mock.timers.tick(1000);
  guardarTudoAgora();
  assert.deepEqual(escritas, ['tamanho', 'posicao']);
});

test('what never stops changing is written all the same, and at once on a way out, a write under way included', async (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const escritas: string[] = [];
  const { promise: disco, resolve: disponivel } = Promise.withResolvers<void>();
  const conversas = gravarDentroDe(10_000, 'as conversas', (jaSaindo) => {
    escritas.push(jaSaindo ? 'de uma vez' : 'com calma');
    return disco;
  });

  // The clock of the first change is not moved by the later ones, so it fires at 10,000 ms, within
  // these eleven seconds.
  for (let i = 0; i < 11; i++) {
    conversas();
    t.mock.timers.tick(1000);
  }
  await new Promise(setImmediate);
  assert.deepEqual(escritas, ['com calma']);
  // The calm write still waits for `disco`, so it counts as not done and is made again at once.
  guardarTudoAgora();
  assert.deepEqual(escritas, ['com calma', 'de uma vez']);
  disponivel();
  await new Promise(setImmediate);
  guardarTudoAgora();
  assert.equal(escritas.length, 2);
});

test('what a full disk did not take is written as soon as there is room, without another change', async (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  t.mock.method(console, 'error', () => {});
  const escritas: string[] = [];
  let cheio = true;
  const conversas = gravarDentroDe(10_000, 'as conversas', () => {
    if (cheio) throw new Error('ENOSPC');
    escritas.push('conversas');
  });
  conversas();
  // The loop sets `cheio` itself. Two writes fail and each sets the next clock, the third
  // succeeds, and the fourth round shows that nothing follows a success.
  for (cheio of [true, true, false, false]) {
    t.mock.timers.tick(10_000);
    await new Promise(setImmediate);
  }
  assert.deepEqual(escritas, ['conversas']);
});
