/*
 * Checks `perguntarAAjuda` against an account double that records each request. The helper
 * `perguntar` starts from a case that succeeds, and a test overrides one condition at a time, so a
 * null answer can be traced to that condition alone.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { perguntarAAjuda } from './ajuda.ts';

const corpo = { pergunta: 'Como imprimo?' };
const boa = { status: 200, dados: { resposta: 'Assim.' }, doServidor: true };

/**
 * Defaults replace only `undefined`, so `token: null` does reach the code as nobody signed in.
 */
function perguntar({
  pergunta = corpo as unknown,
  token = 'acesso' as string | null,
  chave = '',
  resposta = boa,
}) {
  const pedidos: unknown[] = [];
  const conta = {
    tokenValido: async () => token,
    chamar: async (...pedido: unknown[]) => {
      pedidos.push(pedido);
      // Status 0 is this double's sign for a broken connection: it throws, as opposed to answering
      // with an error status.
      if (resposta.status === 0) throw new Error('sem rede');
      return resposta;
    },
  };
  return perguntarAAjuda(conta, pergunta, () => chave).then((respondido) => ({ respondido, pedidos }));
}

test('the question goes as the panel wrote it, with the key of the shop only when there is one', async () => {
  // The key is trimmed first, so two blanks count as no key and send no header.
  for (const [chave, cabecalhos] of [
    ['  ', {}],
    [' minha-chave ', { 'X-Chave-Da-Loja': 'minha-chave' }],
  ] as const) {
    const { respondido, pedidos } = await perguntar({ chave });
    assert.deepEqual(respondido, boa.dados);
    assert.deepEqual(pedidos, [
      ['/api/ajuda/perguntar', { method: 'POST', token: 'acesso', corpo, cabecalhos }],
    ]);
  }
});

for (const [caso, pedido] of [
  ['nobody signed in', { token: null }],
  ['a question that is no record', { pergunta: 'oi' }],
  ['a refusal of the server', { resposta: { ...boa, status: 500 } }],
  ['a page of a proxy', { resposta: { ...boa, doServidor: false } }],
  ['no network', { resposta: { ...boa, status: 0 } }],
] as const)
  test(`with ${caso} the panel asks by its usual way`, async () => {
    assert.equal((await perguntar(pedido)).respondido, null);
  });
