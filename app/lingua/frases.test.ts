/*
 * Checks how a message is reduced to plain words, and how a table of phrases is then matched
 * against such text.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { frases, simplificar } from './frases.ts';

for (const [escrito, simples] of [
  ['Pão Francês (unidade)', 'pao frances unidade'],
  ['  Coca-Cola,\n1/4 🙂 ', 'coca cola 1 4'],
  ['nº 5 ß', 'n 5'],
  [undefined, ''],
] as const) {
  test(`“${escrito}” is read as “${simples}”`, () => assert.equal(simplificar(escrito), simples));
}

const SIM = frases('sim, isso, é isso, isso mesmo, e, pode', 'pode ser');

test('phrases are found as whole words only', () => {
  assert.ok(SIM.eh('e isso') && SIM.estaEm('ta bom pode ser'));
  assert.ok(!SIM.eh('isso ai') && !SIM.estaEm('assim podemos'));
  // “pode” fits here too, and would leave “ser 2 coca”.
  assert.equal(SIM.depoisDeUma('pode ser 2 coca'), '2 coca', 'the longest one counts');
  assert.equal(SIM.depoisDeUma('podemos'), null);
});

test('an answer made of several of them is told from one that says more', () => {
  // “e isso” strands “mesmo” in the second text; only “e” and then “isso mesmo” reach its end.
  for (const texto of ['sim', 'sim, e isso mesmo', 'e isso, pode ser']) assert.ok(SIM.formam(texto), texto);
  for (const texto of ['', 'sim, mas tira a coca', 'mesmo']) assert.ok(!SIM.formam(texto), texto);
});

test('the words of the language itself are no entries of a table', () => {
  // A plain object would find an inherited “constructor”; the table looks words up in a Map.
  for (const palavra of ['constructor', '__proto__', 'tostring']) assert.ok(!SIM.estaEm(palavra), palavra);
});

test('no message holds the program up, however often it repeats itself', () => {
  const tabela = frases('e isso, e, isso, isso e');
  const inicio = performance.now();
  // “nao” at the end fails every split, so all are tried; each place is visited once, however many
  // ways lead there.
  assert.ok(!tabela.formam(`${'e isso '.repeat(10_000)}nao`));
  assert.ok(
    performance.now() - inicio < 5000,
    'takes 30 ms; a search that doubles with every repeat never ends',
  );
});
