/*
 * Checks which amounts `valoresNoTexto` finds, in cents, and that times, litres, weights, dates
 * and numbers with three decimals give none.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { valoresNoTexto } from './dinheiro.ts';

test('every amount of money in a text is found, and no other number', () => {
  for (const [texto, valores] of [
    ['leva 9,90 ou R$ 1.234,50', [123450, 990]],
    ['R$ 2,5 e R$7', [250, 700]],
    ['às 9h30, 2 litros, 1,5 kg, dia 12.10, 3,999', []],
  ] as const) {
    assert.deepEqual(valoresNoTexto(texto), valores, texto);
  }
});
