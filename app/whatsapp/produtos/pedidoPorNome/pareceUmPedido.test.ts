/*
 * Checks two gates: one judges the raw message without the catalogue, the other judges the reading
 * made from it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CATALOGO_DE_PROVA } from '../catalogoDeProva.ts';
import { lerPedidoPorNome } from './ler.ts';
import { entendeuAlgo, pareceUmPedido } from './pareceUmPedido.ts';

test('an order is told from a question and from talk', () => {
  for (const mensagem of [
    'quero 2 coxinha',
    'oi, boa noite, vou querer um pão de queijo',
    'pode ser uma coca',
    'duas coxinhas',
    'mais um pão de queijo',
    'boa noite, 2x coxinha',
    '1,5 kg de picanha',
    'PÕE 2 COCA E TEM BABALU?',
    'tem heineken? se tiver, manda 6',
  ]) {
    assert.ok(pareceUmPedido(mensagem), mensagem);
  }
  // With nothing to split on, the closing "?" settles "quero 2 coca?", whereas "PÕE 2 COCA E TEM
  // BABALU?" splits before "tem" and its ordering half wins first.
  for (const mensagem of [
    'quero 2 coca?',
    'tem coca?',
    'coxinha',
    'boa noite',
    'quero',
    'quanto ta a coxinha',
    '',
  ]) {
    assert.ok(!pareceUmPedido(mensagem), mensagem);
  }
  assert.ok(pareceUmPedido('coxinha', { dentroDoPedido: true }));
  // The bare-name rule needs three letters in a row, so "ok" adds no item.
  assert.ok(!pareceUmPedido('ok', { dentroDoPedido: true }));
});

test('a guess continues an order and opens none', () => {
  const palpite = lerPedidoPorNome('quero coxnha', CATALOGO_DE_PROVA);
  // The misspelt name yields no item, only a doubt marked `palpite`, which `paraAbrir` discards.
  assert.deepEqual([entendeuAlgo(palpite), entendeuAlgo(palpite, { paraAbrir: true })], [true, false]);
  assert.ok(entendeuAlgo(lerPedidoPorNome('quero 2 coca', CATALOGO_DE_PROVA), { paraAbrir: true }));
  assert.ok(!entendeuAlgo(null));
});
