/*
 * Checks the two ways of being paid online, InfinitePay and Mercado Pago, against a real account
 * whose server is a table of routes. `montar` signs a shop in and hands back both sets of methods,
 * the requests made and the addresses given to the browser. The tests compare those lists as well
 * as the answers, so a request or a page that should not have happened shows up too.
 */
import assert from 'node:assert/strict';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { criar } from '../conta.ts';
import { API, type Rotas, servidorFalso } from '../servidorDeProva.ts';
import { criarInfinitePay } from './infinitePayDoPrograma.ts';
import { criarConexaoDoMercadoPago } from './mercadoPago.ts';

const lojas = (...ids: string[]): Rotas => ({
  'GET /api/stores/mine': () => Response.json(ids.map((id) => ({ id }))),
});

/** A shop that is signed in, and the addresses that its browser was given. */
async function montar(rotas: Rotas) {
  // The store's id holds a slash, so a path built without encoding it would miss the `s%2F1`
  // routes below.
  const {
    buscar,
    pedidos,
    rotas: servidas,
  } = servidorFalso({
    'POST /api/auth/login': () => Response.json({ access_token: 'a', refresh_token: 'r' }),
    'GET /api/auth/eu': () => Response.json({}),
    ...lojas('s/1'),
    ...rotas,
  });
  const conta = criar({ dirDados: mkdtempSync(join(tmpdir(), 'razidi-')), api: API }, { buscar });
  const abertos: string[] = [];
  const opcoes = { conta, abrirNoNavegador: (endereco: string) => void abertos.push(endereco) };
  const tudo = { ...criarInfinitePay(opcoes), ...criarConexaoDoMercadoPago(opcoes) };
  // Asked before the sign-in, so each test also proves that nothing is done without a session.
  assert.deepEqual(await tudo.infinitePay('estado'), { ok: false, erro: 'entre na sua conta' });
  await conta.entrar('ana@loja.example', 'segredo');
  // The sign-in made requests of its own; from here on the list holds what the test itself causes.
  pedidos.length = 0;
  return { ...tudo, conta, pedidos, servidas, abertos };
}

for (const [acao, corpo, rota, enviado] of [
  [
    'tag',
    { tag: 'ana', situacao: 'ativo', store_id: 'outra' },
    'POST /api/stores/s%2F1/infinitepay/tag',
    { tag: 'ana' },
  ],
  ['teste', undefined, 'POST /api/stores/s%2F1/infinitepay/teste', {}],
  ['confirmar', ['como'], 'POST /api/stores/s%2F1/infinitepay/confirmar', {}],
  ['estado', { tag: 'x' }, 'GET /api/stores/s%2F1/infinitepay', null],
] as const) {
  test(`InfinitePay: "${acao}" sends its own fields for the shop's own store, and no more`, async () => {
    let chegou: unknown;
    const { infinitePay } = await montar({
      [rota]: async (pedido) => {
        // A GET has no body, and its empty text becomes null here; a POST without fields arrives
        // as `{}`.
        chegou = JSON.parse((await pedido.text()) || 'null');
        return Response.json({ situacao: 'ativo', onde: { vitrine_agora: { mercadopago: true } } });
      },
    });
    const resposta = await infinitePay(acao, corpo);
    assert.deepEqual(resposta.ok && [resposta.dados.situacao, resposta.dados.tem_mercadopago], [
      'ativo',
      true,
    ]);
    assert.deepEqual(chegou, enviado);
  });
}

test('an action that is none reaches nobody', async () => {
  const { infinitePay, pedidos } = await montar({});
  // The first two names are found on any plain object, so a lookup without `Object.hasOwn` would
  // take them for actions.
  for (const acao of ['constructor', '__proto__', 'abrir']) {
    assert.deepEqual(await infinitePay(acao), { ok: false, erro: 'ação desconhecida' });
  }
  assert.deepEqual(pedidos, []);
});

// A new id `s2` earns a second request. The same id is not asked twice, and the server's own words
// stay. Without a store the answer tells the shop to create one.
for (const [caso, agora, pedidos, erro] of [
  ['another store', ['s2'], ['s%2F1', 's2'], ''],
  ['the same one', ['s/1'], ['s%2F1'], 'não é sua'],
  ['none', [], ['s%2F1'], 'a sua conta ainda não tem uma loja na Vitrine'],
] as const) {
  test(`the account's store is gone, and the server names ${caso}: one look and one more try`, async () => {
    const {
      infinitePay,
      servidas,
      pedidos: feitos,
    } = await montar({
      'GET /api/stores/s%2F1/infinitepay': () => Response.json({ error: 'não é sua' }, { status: 404 }),
      'GET /api/stores/s2/infinitepay': () => Response.json({}),
    });
    // Changed after the sign-in, so the account still holds `s/1` when it asks.
    Object.assign(servidas, lojas(...agora));
    const resposta = await infinitePay('estado');
    assert.equal(resposta.ok ? '' : resposta.erro.slice(0, erro.length), erro);
    const lidas = feitos.filter((pedido) => pedido.endsWith('/infinitepay'));
    assert.deepEqual(
      lidas,
      pedidos.map((loja) => `GET /api/stores/${loja}/infinitepay`),
    );
  });
}

test('only pages of the payment providers open, and only encrypted ones', async () => {
  // The route reads this variable at each request, so the loop further down changes the answer by
  // assigning to it.
  let url = 'https://auth.pagador.example/x?state=1';
  const { abrirLinkDaInfinitePay, conectarMercadoPago, abertos } = await montar({
    'GET /api/pagamentos/mercadopago/conectar': (pedido) =>
      new URL(pedido.url).searchParams.get('store_id') === 's/1'
        ? Response.json({ url })
        : Response.json({}, { status: 404 }),
  });
  const bons = ['https://infinitepay.io/a', 'https://checkout.infinitepay.io/ana/1'];
  // The third one ends in the right letters, but hosts are compared with a dot in front:
  // `.minhainfinitepay.io` does not end in `.infinitepay.io`.
  const maus = [
    'http://infinitepay.io/a',
    'https://infinitepay.io.mau.example/',
    'https://minhainfinitepay.io/',
    'file:///C:/x.exe',
    '',
  ];
  for (const link of [...bons, ...maus]) abrirLinkDaInfinitePay(link);
  // `splice` also empties the list, which leaves Mercado Pago's address alone for the last check.
  assert.deepEqual(abertos.splice(0), bons);

  assert.deepEqual(await conectarMercadoPago(), { ok: true });
  for (url of ['http://auth.pagador.example/', 'javascript:alert(1)', '']) {
    assert.equal((await conectarMercadoPago()).ok, false);
  }
  assert.deepEqual(abertos, ['https://auth.pagador.example/x?state=1']);
});
