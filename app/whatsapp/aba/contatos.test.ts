/*
 * Tests of how the three contact books are searched together, how the web store's book is written
 * to, and how a number's orders are read and changed. They run on a false account whose routes are
 * keyed by method and path: a test scripts the answers, calls the real functions, then checks both
 * the result and what was asked. The till and the device's contacts are plain functions passed in.
 * An account with no routes stands for a refused connection, and an empty token or store for a
 * panel without a usable account.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { contaFalsa } from '../../base/contaDeProva.ts';
import { abrirClientesDaVitrine } from './clientesDaVitrine.ts';
import { type ClientesDoPdv, procurarContatos } from './contatos.ts';
import { pedidosDoNumero, usarLocalizacaoNoPedido } from './pedidosDoNumero.ts';

const LOJA = '/api/stores/loja%201';

function montar(...comServidor: Parameters<typeof contaFalsa>) {
  const { conta, pedidos } = contaFalsa(...comServidor);
  return { conta, pedidos, vitrine: abrirClientesDaVitrine(conta) };
}

/**
 * `semTelefone` is 2 while the first test expects 1 in `incompletos.pdv`: that count comes from
 * the entries themselves, not from the till's own figure.
 */
const doPdv = (...clientes: object[]): ClientesDoPdv => ({
  ok: true,
  temConta: true,
  semTelefone: 2,
  clientes,
});
const CAIXA_FORA: ClientesDoPdv = { ok: false, motivo: 'caixa_nao_respondeu', clientes: [] };

test('three books make one list that says where each person is known from, and who is missing', async () => {
  let procurado: string | null = null;
  const { vitrine } = montar({
    // Keeps the search as the server would decode it, for the check at the end of the test.
    [`GET ${LOJA}/clientes`]: ({ url }) => {
      procurado = new URL(url).searchParams.get('busca');
      return Response.json({
        clientes: [
          { id: 81, nome: ' Ana ', telefone: '+55 (11) 98888-7777' },
          { id: 82, nome: 'Zuleica', telefone: '1133334444' },
          { id: 83, nome: 'Sem número', telefone: '' },
        ],
      });
    },
  });
  const resposta = await procurarContatos({
    busca: 'joão & maria',
    vitrine,
    pedirOsClientes: async () =>
      doPdv({ nome: 'Ana', telefone: '11988887777', divida: 37.5, id: 7 }, { nome: ' ' }),
    contatosDoAparelho: () => [
      { nome: 'Ângela', telefone: '5511955554444' },
      { nome: 'Ana', telefone: '5511988887777' },
    ],
  });
  // One person in three books stays three rows, ordered by name and then till, web store,
  // WhatsApp. "Ângela" sorts beside "Ana" and not after "Zuleica". The web store's id 81 becomes
  // text, its phone is cut to digits, and the till's id 7 is left out. A book that knows no debt
  // gives 0.
  assert.deepEqual(
    resposta.lista.map(({ nome, marca, id, telefone, divida }) => [nome, marca, id, telefone, divida]),
    [
      ['Ana', '(pdv)', undefined, '11988887777', 37.5],
      ['Ana', '(vitrine)', '81', '5511988887777', 0],
      ['Ana', '(whatsapp)', undefined, '5511988887777', 0],
      ['Ângela', '(whatsapp)', undefined, '5511955554444', 0],
      ['Zuleica', '(vitrine)', '82', '1133334444', 0],
    ],
  );
  // The till's blank entry and the web store's "Sem número" are counted here instead of being
  // listed.
  assert.deepEqual(resposta.incompletos, { pdv: 1, vitrine: 1, whatsapp: 0 });
  // Left unencoded, the "&" would end the parameter and the server would search for "joão " alone.
  assert.equal(procurado, 'joão & maria');
});

const semNada = (status: number) => () => Response.json({}, { status });

test('a book that could not be asked is never an empty one', async () => {
  const rota = `GET ${LOJA}/clientes`;
  // The last two accounts have a route that would answer 200, so their refusal can only come from
  // the empty token or store.
  for (const [motivo, { vitrine }] of [
    ['a conexão foi recusada', montar({})],
    ['a Vitrine respondeu HTTP 503', montar({ [rota]: semNada(503) })],
    ['entre na conta da loja no painel', montar({ [rota]: semNada(200) }, { token: '' })],
    ['entre na conta da loja no painel', montar({ [rota]: semNada(200) }, { loja: '' })],
  ] as const) {
    const resposta = await procurarContatos({
      busca: '',
      vitrine,
      pedirOsClientes: async () => CAIXA_FORA,
      contatosDoAparelho: () => null,
    });
    // The lists are empty in every case, so only `ok` and `conectado` tell a book that is away
    // from one with nobody in it.
    assert.partialDeepStrictEqual(resposta, {
      lista: [],
      pdv: { ok: false, motivo: 'caixa_nao_respondeu' },
      vitrine: { ok: false, motivo },
      whatsapp: { conectado: false },
    });
  }
});

test('the web store’s book is written with what was typed, cleaned, and says why not', async () => {
  const escritos: unknown[] = [];
  const { vitrine, pedidos } = montar({
    [`POST ${LOJA}/clientes`]: async (pedido) => {
      escritos.push(await pedido.json());
      return Response.json({}, { status: 201 });
    },
    // The slash of the id "8/1" has to travel as %2F, or it would split the path and reach another
    // route.
    [`PUT ${LOJA}/clientes/8%2F1`]: async () =>
      Response.json({ error: 'esse telefone é de outro' }, { status: 409 }),
    [`DELETE ${LOJA}/clientes/8%2F1`]: semNada(500),
  });
  assert.deepEqual(await vitrine.adicionar(' Ana ', '(11) 98888-7777'), { ok: true, jaExistia: false });
  assert.deepEqual(escritos, [{ nome: 'Ana', telefone: '11988887777' }]);
  // A 409 on an edit is a refusal, told in the server's own words. The deletion below gets a 500
  // without any text, so its error is made from the status.
  assert.deepEqual(await vitrine.editar('8/1', 'Ana', '11988887777'), {
    ok: false,
    erro: 'esse telefone é de outro',
  });
  assert.deepEqual(await vitrine.excluir('8/1'), { ok: false, erro: 'a Vitrine respondeu HTTP 500' });
  assert.equal(pedidos.length, 3);

  // On adding, a 409 counts as success: the contact is in the book already, which is what was
  // wanted.
  const repetido = montar({ [`POST ${LOJA}/clientes`]: semNada(409) });
  assert.deepEqual(await repetido.vitrine.adicionar('Ana', '11988887777'), { ok: true, jaExistia: true });
  // The first five are refused for what was typed: a blank name, nine digits without an area code,
  // fourteen digits, and twice an empty id, which marks a contact of the till. The last three fail
  // for the account or the connection.
  for (const [resposta, erro] of [
    [vitrine.adicionar(' ', '11988887777'), /^Escreva o nome do contato\.$/],
    [vitrine.adicionar('Ana', '988887777'), /^Telefone com DDD, por favor — por exemplo 11 90000-0000\.$/],
    [vitrine.editar('8/1', 'Ana', '1'.repeat(14)), /^Telefone com DDD/],
    [vitrine.editar('', 'Ana', '11988887777'), /^Este contato é do NuvraPDV — edite pelo caixa\.$/],
    [vitrine.excluir(''), /^Este contato é do NuvraPDV — apague pelo caixa\.$/],
    [montar({}).vitrine.excluir('1'), /^não consegui apagar agora \(a conexão foi recusada\)$/],
    [montar({}, { token: '' }).vitrine.excluir('1'), /^O painel está sem conta\.$/],
    [montar({}, { loja: '' }).vitrine.excluir('1'), /^A sua conta ainda não tem uma loja na Vitrine\.$/],
  ] as const) {
    // The empty default lets `erro` be read from answers whose type has none when `ok` is true.
    const { ok, erro: motivo } = { erro: '', ...(await resposta) };
    assert.equal(ok, false);
    assert.match(motivo, erro);
  }
  // Still the three requests from before the loop. The accounts made inside it keep their own
  // lists.
  assert.equal(pedidos.length, 3, 'what is refused here is not asked');
});

test('the orders of a number, and a map pin put into one of them', async () => {
  const ANA = '5511988887777';
  const numeros: (string | null)[] = [];
  // Each route signs its orders with its own word, which shows which one was asked. The bare
  // string "lixo" has no id and must be dropped from the list.
  const responder = (numero: string) => (pedido: Request) => {
    numeros.push(new URL(pedido.url).searchParams.get('telefone'));
    return Response.json([{ id: 'p1', numero }, 'lixo']);
  };
  const { conta } = montar({
    [`GET ${LOJA}/pedidos-em-aberto-do-whatsapp`]: responder('aberto'),
    [`GET ${LOJA}/pedidos-do-numero`]: responder('antigo'),
    // Sends the body back as `recebido`. The answer's fields are passed on to the caller, so the
    // check below also sees what was sent, with `substituirEndereco` renamed to
    // `substituir_endereco`.
    [`PUT ${LOJA}/pedidos/p%2F1/localizacao-do-whatsapp`]: async (pedido) =>
      Response.json({ endereco_do_mapa: 'Rua das Palmeiras', recebido: await pedido.json() }),
  });
  assert.deepEqual(await pedidosDoNumero(conta, ANA, false), {
    ok: true,
    pedidos: [{ id: 'p1', numero: 'aberto' }],
  });
  assert.partialDeepStrictEqual(await pedidosDoNumero(conta, ANA, true), { pedidos: [{ numero: 'antigo' }] });
  assert.deepEqual(numeros, [ANA, ANA]);

  const lugar = { latitude: -23.5, longitude: -46.6, substituirEndereco: true };
  assert.deepEqual(await usarLocalizacaoNoPedido(conta, 'p/1', lugar), {
    ok: true,
    endereco_do_mapa: 'Rua das Palmeiras',
    recebido: { latitude: -23.5, longitude: -46.6, substituir_endereco: true },
  });

  const fora = montar({}).conta;
  const semConta = montar({}, { token: '' }).conta;
  // Without an account nothing is sent and the answer asks for a login, worded for the task at
  // hand. A request that was sent but got no answer gives the general failure text.
  for (const [resposta, erro] of [
    [pedidosDoNumero(fora, ANA, false), 'não consegui ler os pedidos'],
    [pedidosDoNumero(semConta, ANA, false), 'entre na sua conta da Vitrine para ver os pedidos'],
    [usarLocalizacaoNoPedido(semConta, 'p1', lugar), 'entre na sua conta da Vitrine para mexer no pedido'],
  ] as const) {
    assert.deepEqual(await resposta, { ok: false, erro });
  }
});
