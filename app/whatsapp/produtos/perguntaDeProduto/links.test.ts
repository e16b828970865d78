/*
 * Checks the links that open the web store on products or with a cart, where an id travels as its
 * first eight characters, or whole if another catalogue id begins with them too, and a cart that
 * breaks a rule gives an empty string.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { linkDoCarrinho, linkDosProdutos } from './links.ts';

/**
 * The last two ids share their first eight characters, `cocalata`, so both stay whole in a link.
 */
const CATALOGO = ['brisa001-x1', 'gelo7kg1-x2', 'cocalata-x3', 'cocalata-x4'].map((id) => ({ id }));
const LOJA = 'https://loja.example/adega';

const linha = (produto: string, quantidade: number) => ({ produto, quantidade, nome: '', preco: 1 });
const carrinho = (...linhas: [string, number][]) =>
  linkDoCarrinho(
    LOJA,
    linhas.map(([produto, quantidade]) => linha(produto, quantidade)),
    CATALOGO,
  );

test('a link fills the cart of the web store', () => {
  assert.equal(carrinho(['brisa001-x1', 2], ['gelo7kg1-x2', 1]), `${LOJA}?c=brisa001.2,gelo7kg1.1`);
  // Lines of one product add up, 1 + 2 = 3, before the limit of 50 units applies.
  assert.equal(carrinho(['gelo7kg1-x2', 1], ['gelo7kg1-x2', 2]), `${LOJA}?c=gelo7kg1.3`);
  assert.equal(
    carrinho(['cocalata-x3', 3]),
    `${LOJA}?c=cocalata-x3.3`,
    'eight letters would fit two products',
  );
});

test('a cart that cannot travel whole does not travel', () => {
  // A dish has no `produto`, which then defaults to an empty id and empties the whole link.
  const prato = { numero: 1, codigo: '7', nome: 'Feijoada', preco: 18, quantidade: 1 };
  assert.equal(linkDoCarrinho(LOJA, [linha('brisa001-x1', 1), prato], CATALOGO), '');
  assert.equal(linkDoCarrinho('', [linha('brisa001-x1', 1)], CATALOGO), '');
  for (const [id, quantidade] of [
    ['', 1],
    ['brisa 001', 1],
    ['brisa001-x1', 0],
    ['brisa001-x1', 1.5],
    ['brisa001-x1', Number.NaN],
    ['brisa001-x1', 51],
  ] as const) {
    assert.equal(carrinho([id, quantidade]), '', `${quantidade} of "${id}"`);
  }
  // Without a check of its own, an empty cart would pass the limit and give `?c=`.
  assert.equal(carrinho(), '');
});

test('a link shows the products of a reply, and keeps what the store’s address already had', () => {
  const produtos = [{ id: 'brisa001-x1' }, { id: 'cocalata-x4' }, { id: 'brisa001-x1' }];
  assert.equal(linkDosProdutos(LOJA, produtos, CATALOGO), `${LOJA}?p=brisa001,cocalata-x4`);
  // The parameter goes before the anchor, and after `&` because a query is already there.
  assert.equal(
    linkDosProdutos(`${LOJA}?chave=k#topo`, produtos, CATALOGO),
    `${LOJA}?chave=k&p=brisa001,cocalata-x4#topo`,
  );
  // An older server gives no ids; nothing that is none may change where the link leads.
  assert.equal(linkDosProdutos(LOJA, [{ id: '' }, { id: 'x&admin=1' }, { id: 'a b#c' }], CATALOGO), '');
});
