/*
 * Pins down how the catalogue's brands are ranked in the hint, and where it is cut.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { dicaDoCatalogo, LETRAS_NA_DICA } from './marcasDoCatalogo.ts';

test('the hint names the brands, what is on offer first and then the bigger ones', () => {
  // Both spellings of Coca-Cola count as one brand with two products, ahead of Amstel's one;
  // sold-out Guaraná and the brandless "Lata 350ml" add nothing.
  assert.equal(
    dicaDoCatalogo([
      { nome: 'Coca-Cola Lata 350ml' },
      { nome: 'CERVEJA AMSTEL 269ML UN' },
      { nome: 'COCA-COLA 2L' },
      { nome: 'Guaraná Lata', esgotado: true },
      { nome: 'Heineken 600ml', em_promocao: true },
      { nome: 'Lata 350ml' },
    ]),
    'Heineken, Coca-Cola, Amstel.',
  );
  assert.equal(dicaDoCatalogo([]), '');
});

test('a long hint ends with a whole brand', () => {
  const marcas = Array.from({ length: 500 }, (_, i) => ({
    nome: `Marca${'abcdefghij'[i % 10]}${'x'.repeat(i % 50)}`,
  }));
  const dica = dicaDoCatalogo(marcas);
  // The longest brand takes 57 letters with its comma and space, so stopping before one that won't
  // fit wastes fewer than 60.
  assert.ok(dica.length < LETRAS_NA_DICA && dica.length > LETRAS_NA_DICA - 60 && dica.endsWith('.'));
});
