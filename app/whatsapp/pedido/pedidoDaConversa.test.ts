/*
 * Runs the order calls of the conversation against a fake account and checks both what they return
 * and what they sent. A case gives `contaFalsa` a map from method and path to a handler; the
 * requests made are collected in `pedidos` in return. Results of `mandarOPedido` go straight into
 * `comCertezaNaoEntrou`, so the decision about a second try is tested on results that the call
 * really produces. The wording of a refusal is a plain function of status and text and needs no
 * account.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { contaFalsa } from '../../base/contaDeProva.ts';
import { pagina } from '../../conta/servidorDeProva.ts';
import {
  comCertezaNaoEntrou,
  mandarOPedido,
  motivoDaRecusa,
  oQueALojaAceita,
  somarAoPedido,
} from './pedidoDaConversa.ts';
import type { ChatOrderBody } from './tipos.ts';

/**
 * The `%20` is an encoded blank: these keys also pin that the store's id is escaped in the path.
 */
const PODE = 'GET /api/stores/loja%201/pode-pedir-pelo-whatsapp';
const CRIAR = 'POST /api/stores/loja%201/pedido-do-whatsapp';
const CORPO: ChatOrderBody = {
  telefone: '5511988887777',
  nome: 'Ana',
  itens: [{ codigo: '11', quantidade: 2 }],
  delivery_type: 'pickup',
  payment_method: 'cash',
  delivery_address: '',
};

test('what the shop accepts is read field by field, and an unanswered question is no shop that accepts nothing', async () => {
  const { conta } = contaFalsa({
    // Without the right token the handler answers 401, which would turn the result below into
    // null, so this case also proves that the token is sent.
    [PODE]: (pedido) =>
      pedido.headers.get('Authorization') === 'Bearer segredo'
        ? Response.json({
            entrega: true,
            pagamento_online: 1,
            taxa_do_cliente: 0.5,
            pedido_minimo: '-3',
            x: 1,
          })
        : Response.json({}, { status: 401 }),
  });
  // `1` becomes true, the fields that the answer lacks become false, the minimum of "-3" ends at
  // 0, and `x` disappears because fields are copied by name.
  assert.deepEqual(await oQueALojaAceita(conta), {
    entrega: true,
    retirada: false,
    pagamento_online: true,
    maquininha: false,
    cardapio_publicado: false,
    taxa_do_cliente: 0.5,
    pedido_minimo: 0,
  });
  // An error status, a page where JSON was expected, and JSON that is no record: all three give
  // null, not an object full of false.
  for (const resposta of [Response.json({}, { status: 500 }), pagina(200), Response.json([])]) {
    assert.equal(await oQueALojaAceita(contaFalsa({ [PODE]: () => resposta }).conta), null);
  }
  assert.equal(await oQueALojaAceita(contaFalsa({}).conta), null);
});

test('an order is posted once, whatever comes of it, and only a sure refusal invites a second try', async () => {
  // With no `error` the key drops out of the JSON, so the body is `{}` and the result falls back
  // to "HTTP 500".
  const recusa = (status: number, error?: string) => () => Response.json({ error }, { status });
  // The last column is the answer of `comCertezaNaoEntrou`: 409 lies within 400 to 499 and is
  // sure, while a 500, an unreadable answer and a lost connection may all hide an order that went
  // in.
  for (const [caso, resposta, resultado, naoEntrou] of [
    [
      'accepted',
      () => Response.json({ numero_exibicao: '0042' }),
      { ok: true, pedido: { numero_exibicao: '0042' } },
      false,
    ],
    ['accepted without a word', () => new Response(null, { status: 204 }), { ok: true, pedido: {} }, false],
    [
      'refused by the shop',
      recusa(409, 'entrega em até 5 km'),
      { ok: false, status: 409, erro: 'entrega em até 5 km' },
      true,
    ],
    ['broken', recusa(500), { ok: false, status: 500, erro: 'HTTP 500' }, false],
    [
      'answered by a proxy',
      () => pagina(200),
      { ok: false, enviado: true, erro: 'resposta ilegível do servidor' },
      false,
    ],
    ['unanswered', undefined, { ok: false, enviado: true, erro: 'a conexão foi recusada' }, false],
  ] as const) {
    let recebido: unknown;
    // For the unanswered case `resposta` is undefined, which leaves an account without routes, and
    // the connection is refused.
    const { conta, pedidos } = contaFalsa(
      (resposta && {
        [CRIAR]: async (pedido) => {
          recebido = await pedido.json();
          return resposta();
        },
      }) ||
        {},
    );
    const obtido = await mandarOPedido(CORPO, conta);
    assert.deepEqual(obtido, resultado, caso);
    assert.equal(comCertezaNaoEntrou(obtido), naoEntrou, caso);
    // One entry, even after a 500 or a lost connection: a silent retry would show up here as a
    // second one.
    assert.deepEqual(pedidos, [CRIAR], caso);
    if (resposta) assert.deepEqual(recebido, CORPO);
  }
});

test('nothing is sent while nobody is signed in or the account has no store', async () => {
  for (const falta of [{ token: '' }, { loja: '' }]) {
    const { conta, pedidos } = contaFalsa({}, falta);
    const resultado = await mandarOPedido(CORPO, conta);
    assert.deepEqual(resultado, { ok: false, enviado: false, erro: 'sem sessão' });
    // There is no status here, so the answer rests on `enviado`: false means that nothing left,
    // and trying again cannot double the order.
    assert.ok(comCertezaNaoEntrou(resultado));
    assert.deepEqual(pedidos, []);
  }
});

test('items join the order they belong to, whatever its id holds', async () => {
  // The slashes of the id must stay escaped. Left bare, `a/../b` would be resolved as a path and
  // the call would reach another address.
  const rota = 'POST /api/stores/loja%201/pedidos/a%2F..%2Fb/somar-do-whatsapp';
  const { conta, pedidos } = contaFalsa({ [rota]: () => Response.json({ total_price: 28.5 }) });
  const { telefone, itens } = CORPO;
  assert.deepEqual(await somarAoPedido('a/../b', { telefone, itens }, conta), {
    ok: true,
    pedido: { total_price: 28.5 },
  });
  assert.deepEqual(pedidos, [rota]);
});

test('the customer reads why the shop refused, never the words of a broken system', () => {
  const minimo = 'A loja atende a partir de R$ 30,00 — faltam R$ 4,00';
  // The status is tested before the words: "a loja caiu" would pass as text written for people,
  // but with a 500 it stays hidden. Among the 409s, the English ones with a translation are
  // translated, "duplicate key value" matches nothing and gives an empty text.
  for (const [status, erro, motivo] of [
    [409, 'Store is offline', 'o delivery da loja está fechado agora'],
    [409, 'insufficient stock for product Coca 2L', 'acabou o estoque de Coca 2L'],
    [409, ` ${minimo} `, minimo],
    [409, 'retirada desligada', 'retirada desligada'],
    [409, 'duplicate key value', ''],
    [409, '', ''],
    [500, 'a loja caiu', ''],
    [undefined, 'sem conexão', ''],
  ] as const) {
    assert.equal(motivoDaRecusa(status, erro), motivo);
  }
});
