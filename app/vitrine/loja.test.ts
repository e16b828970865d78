/*
 * Checks which address the shop tab is sent to and when it may be moved. The two pure functions
 * run through tables of cases, while the tab itself runs on a fake account and a fake location.
 * The tests change these between calls and then compare the list of addresses that the tab was
 * sent to.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarAbaDaLoja, enderecoDaLoja, podeSairDoLugar } from './loja.ts';

const SITE = 'https://loja.exemplo.example';

test('a store address is built only from what looks like an id and a key', () => {
  // An id has 6 to 64 characters, so five are one too few and 65 one too many. A key needs eight:
  // with `1234567` the store's page still opens, but without a key.
  for (const [id, chave, caminho] of [
    [undefined, undefined, '/'],
    ['abc12', undefined, '/'],
    ['a'.repeat(65), undefined, '/'],
    ['abc/../x', undefined, '/'],
    [' abc123 ', undefined, '/stores/abc123'],
    [123456, '', '/stores/123456'],
    ['abc123', '1234567', '/stores/abc123'],
    ['abc123', '12345678&x=1', '/stores/abc123'],
    ['abc123', 'chave_do-dono', '/stores/abc123?chave=chave_do-dono'],
  ] as const)
    assert.equal(enderecoDaLoja(SITE, id, chave), SITE + caminho);
});

test('the shop tab leaves only the places where it waits for its store', () => {
  const certo = `${SITE}/stores/abc123?chave=12345678`;
  for (const [agora, sai] of [
    [SITE, true],
    [`${SITE}/`, true],
    [`${SITE}/stores/abc123`, true],
    [`${SITE}/stores/abc123?chave=antiga00`, false],
    [`${SITE}/stores/abc123/produto/9`, false],
    [`${SITE}/stores/outra1`, false],
    ['', false],
  ] as const)
    assert.equal(podeSairDoLugar(agora, certo), sai, agora);
  // Without a key in the right address there is nothing to wait for, so the store's page is no
  // place to leave.
  assert.equal(podeSairDoLugar(`${SITE}/stores/abc123`, `${SITE}/stores/abc123`), false);
});

function abrir(reler = async () => {}) {
  const conta = { store_id: '', loja_chave: '' };
  let onde: string | null = `${SITE}/`;
  const idas: string[] = [];
  const aba = criarAbaDaLoja({
    site: SITE,
    conta: { sessao: () => conta, relerAChaveDaLoja: reler },
    onde: () => onde,
    ir(endereco) {
      // A move also changes what `onde` reports, so the second step of `acertar` starts from the
      // new place.
      onde = endereco;
      idas.push(endereco);
    },
  });
  return { aba, conta, idas, passear: (lugar: string | null) => (onde = lugar) };
}

test('the tab follows the store that the panel shows, and keeps its place when the panel only repeats it', () => {
  const { aba, conta, idas, passear } = abrir();
  conta.store_id = 'minha1';
  assert.equal(aba.lojaEscolhida({ id: 'outra1', chave: null }), true);
  passear(`${SITE}/stores/outra1/produto/9`);
  assert.equal(aba.lojaEscolhida({ id: 'outra1' }), true);
  for (const torta of [null, 'outra2', {}, { id: '../x' }]) assert.equal(aba.lojaEscolhida(torta), false);
  assert.deepEqual(idas, [`${SITE}/stores/outra1`]);
  aba.lojaEscolhida({ id: 'outra1', chave: 'segredo123' });
  assert.deepEqual(idas.slice(1), [`${SITE}/stores/outra1?chave=segredo123`]);
  // With no tab nothing is opened, yet the choice is kept for the next time the address is asked
  // for.
  passear(null);
  aba.lojaEscolhida({ id: 'outra3' });
  assert.equal(idas.length, 2);
  assert.equal(aba.enderecoDaLojaAgora(), `${SITE}/stores/outra3`);
});

test('a store made private since the last look gets its key, also while its first page is on its way', async () => {
  const comChave = `${SITE}/stores/minha1?chave=segredo123`;
  for (const [onde, esperadas] of [
    [`${SITE}/`, [`${SITE}/stores/minha1`, comChave]],
    ['', [comChave]],
  ] as const) {
    const { aba, conta, idas, passear } = abrir(async () => {
      conta.loja_chave = 'segredo123';
    });
    conta.store_id = 'minha1';
    passear(onde);
    await aba.acertar();
    // From the front page the tab goes to the store, then again once the key is read. An empty
    // address counts as the store's page on its way, so only the move with the key is left.
    assert.deepEqual(idas, esperadas);
  }
});
