import assert from 'node:assert/strict';
import { test } from 'node:test';
import { pedirOCardapio } from './cardapio.ts';

const ligacao = { chave: 'k', porta: 5123 };

test("today's menu comes from the point of sale as it is, and a failure is no day without dishes", async () => {
  const pratos = [{ codigo: 11, nome: 'Feijoada', preco: '18.00', extra: true }];
  // A `success` of 1 is refused because the check wants the boolean true, and the HTML page fails
  // in the JSON parsing, which ends in null just like a rejected fetch.
  for (const [resposta, esperado] of [
    [
      () => Response.json({ success: true, loja: 'Cantina', pratos, texto: 'Hoje' }),
      { loja: 'Cantina', pratos, texto: 'Hoje' },
    ],
    [() => Response.json({ success: true }), { loja: '', pratos: [], texto: '' }],
    [() => Response.json({ success: 1, pratos }), null],
    [() => Response.json({ success: true, pratos }, { status: 500 }), null],
    [() => new Response('<h1>Erro</h1>'), null],
    [() => Promise.reject(new TypeError('fetch failed')), null],
  ] as const) {
    let pedido: Request | undefined;
    const buscar: typeof fetch = async (entrada, opcoes) => {
      pedido = new Request(entrada, opcoes);
      return resposta();
    };
    assert.deepEqual(await pedirOCardapio({ ligacao, buscar }), esperado);
    assert.equal(pedido?.url, 'http://127.0.0.1:5123/api/atendimento/cardapio');
    assert.deepEqual(await pedido?.json(), { chave: 'k' });
  }
  // Without a connection the function returns before it fetches, so no `buscar` is needed here.
  assert.equal(await pedirOCardapio({ ligacao: null }), null);
});
