/*
 * Holds lerQuantia to a table of phrases, each with the value it should give. The third entry
 * names just the fields that differ from a plain count of pieces; the test fills in the others, so
 * a field set by mistake fails too.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { lerQuantia } from './quantia.ts';

test('how people say how many', () => {
  for (const [escrita, valor, mais = {}] of [
    ['uns 3', 3],
    ['x6', 6],
    ['vinte e cinco', 25],
    ['1.000', 1000],
    ['10 mil', 10_000],
    ['3 ou 4', 3],
    ['1 ( um )', 1],
    ['um par', 2, { pares: 1 }],
    ['meia duzia', 6, { duzias: 0.5 }],
    ['uma duzia e meia', 18, { duzias: 1.5 }],
    ['2 de cada', 2, { deCada: true }],
    ['cada uma', 1, { deCada: true }],
    ['tudo', 1, { todas: true }],
    ['metade', 0.5, { metade: true }],
    ['a segunda', 1, { lugar: 2 }],
    ['a ultima', 1, { lugar: -1 }],
    ['um quilo e meio', 1.5, { medida: 'quilos' }],
    ['hora e meia', 1.5],
    ['300 g', 0.3, { medida: 'quilos' }],
    ['um quarto', 0.25],
    ['1/2', 0.5],
    ['2 litros', 2, { medida: 'litros' }],
    ['5 reais', 5, { medida: 'reais' }],
  ] as const) {
    // Taken out here, contada is not compared. A null turns into an empty lida, so the comparison
    // fails and names the phrase, where destructuring null would throw.
    const { contada: _, ...lida } = lerQuantia(escrita.split(' ')) ?? { contada: false };
    const esperada = {
      valor,
      medida: 'unidades',
      duzias: 0,
      pares: 0,
      deCada: false,
      todas: false,
      metade: false,
      lugar: 0,
      ...mais,
    };
    assert.deepEqual(lida, esperada, escrita);
  }
  assert.equal(lerQuantia(['bastante']), null);
  // A size of hooks.
  assert.equal(lerQuantia(['2/0']), null);
});
