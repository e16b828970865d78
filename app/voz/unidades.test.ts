/*
 * Checks that a product's name alone gives its unit of sale, with the by-weight flag off
 * throughout.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { unidadeDe } from './unidades.ts';

it('tells by its name in what a thing is sold that nobody has ticked', () => {
  // "FITA CETIM N 5 MT" is sold by the metre because 5 is its number; "CORDA 10 MT" is one whole
  // piece.
  for (const [nome, cada] of [
    ['TOMATE KG', 'o quilo'],
    ['FITA CETIM N 5 MT', 'o metro'],
    ['CONDUITE 3/4 M', 'o metro'],
    ['FIO FLEX 2,5 MT', 'o metro'],
    ['BRITA 1 M3', 'o metro cúbico'],
    ['AMACIANTE GRANEL LITRO', 'o litro'],
    ['CORDA 10 MT', undefined],
    ['CABO USB 1,5 MT', undefined],
    ['GELO EM PEDRA 5 KG', undefined],
    ['CAMISETA M', undefined],
  ] as const)
    assert.equal(unidadeDe({ nome, vendido_por_peso: false })?.cada, cada, nome);
});
