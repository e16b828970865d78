import assert from 'node:assert/strict';
import { test } from 'node:test';
import { enderecoDoPonto } from './localDoMapa.ts';

function mapa(responder: () => Response) {
  const pedidos: Request[] = [];
  const buscar: typeof fetch = async (endereco, opcoes) => {
    pedidos.push(new Request(endereco, opcoes));
    return responder();
  };
  return { pedidos, buscar };
}

test('a bare point reads as a person would say where it is', async () => {
  const address = { residential: 'Rua 10', house_number: '250', suburb: 'Centro', town: 'Curitiba' };
  const { pedidos, buscar } = mapa(() => Response.json({ address, display_name: 'Algum lugar' }));
  assert.equal(await enderecoDoPonto(-25.4284, -49.2733, { buscar }), 'Rua 10, 250 — Centro — Curitiba');
  // A few steps further it is the same house.
  assert.equal(await enderecoDoPonto(-25.42841, -49.27333, { buscar }), 'Rua 10, 250 — Centro — Curitiba');
  const [pedido] = pedidos;
  assert.equal(pedidos.length, 1);
  assert.match(pedido?.headers.get('User-Agent') ?? '', /^\S+\/\d/);

  const longe = mapa(() => Response.json({ address: {}, display_name: 'x'.repeat(300) }));
  assert.equal((await enderecoDoPonto(-10, -50, longe)).length, 200);
});

test('who could not be asked is asked again; what is no point on earth is not asked about', async () => {
  const { pedidos, buscar } = mapa(() => new Response('fora do ar', { status: 503 }));
  assert.equal(await enderecoDoPonto(-1, -40, { buscar }), '');
  assert.equal(await enderecoDoPonto(-1, -40, { buscar }), '');
  assert.equal(pedidos.length, 2);
  for (const [lat, lng] of [
    [91, 0],
    [0, -181],
    ['', null],
    [Number.NaN, 1],
  ]) {
    assert.equal(await enderecoDoPonto(lat, lng, { buscar }), '');
  }
  assert.equal(pedidos.length, 2);
});
