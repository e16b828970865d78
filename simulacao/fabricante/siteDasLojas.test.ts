/*
 * Starts the whole simulated maker and checks over HTTP that a store's key guards both its page
 * and its order form.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ligarFabricante } from './fabricante.ts';
import { tornarPrivada } from './lojas.ts';

test('a private store opens only by its key, and what a customer orders there reaches the shop', async () => {
  const fabricante = await ligarFabricante();
  try {
    const { loja } = fabricante.criarConta({ email: 'a@loja.example', senha: 'segredo1', nomeDaLoja: 'Bar' });
    const endereco = `${fabricante.enderecos.loja}/stores/${loja.id}`;
    assert.equal((await fetch(endereco)).status, 200);
    // Changes the very store that the running server reads, so the same address that gave 200 now
    // gives 403.
    tornarPrivada(loja, true);
    assert.equal((await fetch(endereco)).status, 403);
    assert.equal((await fetch(`${endereco}?chave=outra`)).status, 403);

    const pedir = (campos: Record<string, string>) =>
      fetch(`${endereco}?chave=${loja.chave}`, { method: 'POST', body: new URLSearchParams(campos) });
    // Name and phone are there but no product is, so the order is refused.
    assert.equal((await pedir({ cliente: 'Zé', telefone: '11 90000-0000' })).status, 422);
    const produto = loja.produtos[0]?.id ?? '';
    // Quantity fields are named by product id. The markup in the name must reach the shop exactly
    // as typed.
    const resposta = await pedir({ cliente: '<b>Zé</b>', telefone: '11 90000-0000', [produto]: '2' });
    assert.equal(resposta.status, 200);
    assert.deepEqual(
      fabricante.pedidos(loja.id).map(({ cliente, itens }) => [cliente, itens[0]?.quantidade]),
      [['<b>Zé</b>', 2]],
    );
  } finally {
    // Also runs after a failed assertion, so that no server is left listening.
    await fabricante.desligar();
  }
});
