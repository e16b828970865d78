/*
 * Checks the product search against a test catalogue, from a customer's words to the names found.
 * Each result is flattened into one string of names and marks in the order returned, so a single
 * comparison covers which products come, in what order and how surely. The exact-name check is
 * tested apart, as it answers only yes or no. The last test edits a record between searches,
 * because words read from a list are kept for the next search.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CATALOGO_DE_PROVA, produtoDeProva } from '../catalogoDeProva.ts';
import type { Procuravel } from '../tipos.ts';
import { achaPeloNomeExato, procurarNoCatalogo } from './busca.ts';

/** The names found, with "?" for a guess and "≈" for what only its shelf says. */
const achar = (termo: string, lista: readonly Procuravel[] = CATALOGO_DE_PROVA) =>
  procurarNoCatalogo(termo, lista)
    .map(
      ({ nome, pela_categoria, por_aproximacao }) =>
        `${nome}${pela_categoria ? ' ≈' : ''}${por_aproximacao ? ' ?' : ''}`,
    )
    .join(', ');

// Each inner key is a search and its value the whole expected result; an empty string means that
// nothing may be found. "amstel 350" narrows two cans to one, while "amstel 35" finds none, so the
// beginning of a number is no match.
for (const [assunto, buscas] of Object.entries({
  'by name, size and the shop’s aliases': {
    amstel: 'Cerveja Amstel Lata 269ml, Cerveja Amstel Lata 350ml',
    'amstel 350': 'Cerveja Amstel Lata 350ml',
    'amstel 35': '',
    palitin: 'Cerveja Amstel Lata 269ml',
    'coca de dois litros': 'Coca-Cola 2 Litros',
    'coca 2LT': 'Coca-Cola 2 Litros',
    'coca de um litro': '',
    'pães de queijo': 'Pão de Queijo',
    'cerveja brahma': '',
    'quanto tá': '',
    constructor: '',
  },
  'what is sold out comes last': { heineken: 'Heineken Long Neck, Heineken 600ml' },
  'a brand that the shop spells in two ways': {
    antartica: 'CERVEJA ANTARTICA ORIGINAL 600ML, CERVEJA ANTARCTICA LATA 269ML',
    'antarctica 600': 'CERVEJA ANTARTICA ORIGINAL 600ML',
  },
  'by the shelf, only where no name says it': {
    energetico: 'Red Bull 250ml ≈, Monster 2L ≈',
    'energetico 2l': 'Monster 2L ≈',
    'refri coca lata': 'Coca-Cola Lata 350ml ≈',
  },
  'misspelt words are guesses, and short words have no errors': {
    amsrel: 'Cerveja Amstel Lata 269ml ?, Cerveja Amstel Lata 350ml ?',
    heinke: 'Heineken Long Neck ?, Heineken 600ml ?',
    scol: 'Skol Lata 350ml ?, Skol Lata 350ml Caixa 12un ?',
    coca: 'Coca-Cola Lata 350ml, Coca-Cola 2 Litros',
    cereja: 'Cereja em Calda',
    'amstel 250ml': '',
  },
  packages: {
    'skol latinha gelada': 'Skol Lata 350ml',
    'caixa de skol': 'Skol Lata 350ml Caixa 12un',
    'caixa de amstel': '',
    'pacote de skol': 'Skol Lata 350ml Caixa 12un',
    'pacote de amstel': 'Cerveja Amstel Lata 269ml ?, Cerveja Amstel Lata 350ml ?',
    'pacote de carvão': 'Carvão 3kg',
    'amstel palito': 'Cerveja Amstel Lata 269ml',
    palito: 'Palito Gina 100 unidades',
  },
  'ice is a product and a way of wanting a beer': {
    'quanto tá o gelo': 'Gelo 5kg',
    'amstel gelo': 'Cerveja Amstel Lata 269ml, Cerveja Amstel Lata 350ml',
    '5kg de gelo': 'Gelo 5kg',
    '3kg de gelo': '',
  },
})) {
  // One test runs per group and stops at its first mismatch; the term passed as message tells
  // which search failed.
  test(`search: ${assunto}`, () => {
    for (const [termo, nomes] of Object.entries(buscas)) assert.equal(achar(termo), nomes, termo);
  });
}

test('only whole words make a message a bare name', () => {
  for (const nome of ['Seda', 'antartica', 'skol', 'gelo', 'palitinho']) {
    assert.ok(achaPeloNomeExato(nome, CATALOGO_DE_PROVA), nome);
  }
  // A voucher, a shelf, an error, a product that is sold out.
  for (const nome of ['vou', 'utilidades', 'leda', 'amsrel', 'verdinha', '']) {
    // "Utilidades" fails because only names and aliases are looked at, never the category.
    assert.ok(!achaPeloNomeExato(nome, CATALOGO_DE_PROVA), nome);
  }
});

test('an alias that the shop has just taught serves the very next message', () => {
  // The same array must serve all three searches: kept words are found by the array itself, so a
  // new one would be read afresh and prove nothing. Here the changed alias, then the changed name,
  // must force another reading.
  const cerveja = produtoDeProva({ nome: 'Amstel Long Neck' });
  const lista = [cerveja];
  assert.equal(achar('palitinho', lista), '');
  cerveja.apelidos = 'palitinho';
  assert.equal(achar('palitinho', lista), 'Amstel Long Neck');
  cerveja.nome = 'Heineken Long Neck';
  assert.equal(achar('amstel', lista), '');
});
