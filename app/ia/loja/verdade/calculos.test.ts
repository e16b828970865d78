/*
 * Checks which reckoning calcular picks for an amount, and from which parts, with a small made-up
 * shop.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { calcular, type Parcela } from './calculos.ts';

const parcela = (lugar: number, reais: number, falada = 1, cabem: number[] = []): Parcela => ({
  lugar,
  centavos: reais * 100,
  falada,
  cabem,
});

/** 0 a night for two, 1 the fee, 2 five hundred cards, 3 something that nobody speaks of. */
const DA_LOJA = [parcela(0, 310), parcela(1, 50), parcela(2, 95, 1, [500]), parcela(3, 260, 0.1)];

// Each row adds its own counts and fractions. For the thousand cards, 1000 itself is over the
// limit of 500 for a factor, but 1000 / 500 = 2 packs, and 2 × 95 = 190.
for (const [dito, reais, contados, fracoes, como, de] of [
  ['the fee itself', 50, [], [], 'igual', [1]],
  ['three nights', 930, [3], [], 'soma', [0]],
  ['a night and the fee', 360, [], [], 'soma', [0, 1]],
  ['a thousand cards', 190, [1000], [], 'soma', [2]],
  ['40 % of a night in advance', 124, [], [0.4], 'porCento', [0]],
  ['a night in five parts', 62, [5], [], 'parte', [0]],
  ['how much more a night costs than the cards', 215, [], [], 'diferenca', [0, 2]],
  ['what nothing gives', 333, [2], [0.1], 'nada', []],
] as const) {
  test(`R$ ${reais} is ${dito}`, () => {
    const calculo = calcular(reais * 100, DA_LOJA, { contados, fracoes });
    // Sorted, since the order of the parts follows their strength and isn't promised.
    assert.deepEqual([calculo.como, calculo.de.map(({ lugar }) => lugar).sort()], [como, de]);
  });
}

// Both 40 + 60 and 70 + 30 make 100; their strengths are 0.2 - 0.05 = 0.15 and 1 - 0.05 = 0.95.
test('of two sums that give an amount the one counts whose parts were spoken of', () => {
  const parcelas = [parcela(0, 40, 0.2), parcela(1, 60, 0.2), parcela(2, 70), parcela(3, 30)];
  const { de } = calcular(10_000, parcelas, { contados: [], fracoes: [] });
  assert.deepEqual(de.map(({ lugar }) => lugar).sort(), [2, 3]);
});
