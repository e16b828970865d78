/*
 * Feeds Portuguese sentences to `valoresNoTexto` and expects the amounts in cents, in the order
 * they are said.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { valoresNoTexto } from './dinheiro.ts';

test('every amount of money in a text is found, however it is written, and no other number', () => {
  for (const [texto, valores] of [
    ['leva 9,90 ou R$ 1.234,50', [990, 123450]],
    ['R$ 2,5 e R$7', [250, 700]],
    ['Deu quinze reais e oitenta, e o gelo custa 9.', [1580, 900]],
    ['sai por cinco e quarenta', [540]],
    ['faltam cinquenta centavos', [50]],
    ['às 9h30, 2 litros, 1,5 kg, dia 12.10, só 3 latas', []],
  ] as const) {
    assert.deepEqual(valoresNoTexto(texto), valores, texto);
  }
});
