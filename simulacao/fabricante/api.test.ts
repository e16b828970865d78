/*
 * Runs the API over real HTTP against one simulated server that all the tests share, and checks
 * statuses, sessions, till links, ownership and browser access. Accounts are put in place directly
 * through the server object, and the requests then go through fetch, mostly by way of two small
 * helpers. Since nothing is wiped between tests, each test gets an e-mail of its own, which the
 * helpers read from a shared variable. Time for the tokens comes from a clock that moves only when
 * a test moves it, so an hour passes without waiting.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, describe, test } from 'node:test';
import { type Fabricante, ligarFabricante } from './fabricante.ts';

/**
 * Equal to the life of an access token; the token test steps up to this limit and then onto it.
 */
const HORA = 3600 * 1000;
/**
 * Handed to the server as its delay in milliseconds; the slow weather is measured against it.
 */
const DEMORA = 100;

/**
 * A sign-up that is accepted as it stands, so that each refused case can spread it and spoil a
 * single field. No test registers this e-mail successfully, which lets the refusal test look for
 * it afterwards.
 */
const CADASTRO = {
  name: 'Rafael Lima',
  email: 'rafael@loja.example',
  password: 'segredo1',
  user_type: 'store_owner',
  phone: '11900000202',
  chave_mestre: 'São Bento',
  chave_mestre_pergunta: 'A minha primeira rua',
  nome_loja: 'Lanches do Rafa',
};

describe('the API server', () => {
  // Read by the server through a closure. It is not set back between tests, so a test may rely
  // only on the time that passes after its own sign-in.
  let relogio = 0;
  let fabricante: Fabricante;
  let vez = 0;
  // Read at the moment of each call, so a test that assigns it anew makes the next sign-in act for
  // another account.
  let email = '';

  before(async () => {
    fabricante = await ligarFabricante({ agora: () => relogio, demora: DEMORA });
  });
  after(() => fabricante.desligar());
  beforeEach(() => {
    email = `loja${++vez}@loja.example`;
  });

  // An empty token sends no Authorization header and a missing body sends none at all. The answer
  // is always parsed as JSON, so a call that may bring back HTML has to use fetch itself.
  async function pedir(metodo: string, caminho: string, { token = '', corpo }: Pedido = {}) {
    const resposta = await fetch(`${fabricante.enderecos.api}${caminho}`, {
      method: metodo,
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
      ...(corpo && { body: JSON.stringify(corpo) }),
    });
    return { status: resposta.status, dados: await resposta.json() };
  }
  // Gives the body without its status: after a refused sign-in there is no access_token in it, and
  // that absence is what the password test looks for.
  const entrar = async (senha = 'segredo1') =>
    (await pedir('POST', '/api/auth/login', { corpo: { email, password: senha } })).dados;

  test('refuses what a server refuses, each with its status and a reason', async () => {
    fabricante.criarConta({ email, senha: 'segredo1', nomeDaLoja: 'Minha loja' });
    // Missing and malformed are told apart: without a password the answer is 400, with a number
    // for a password 422. JSON drops undefined fields, so phone: undefined arrives as a field that
    // was not sent.
    for (const [caminho, corpo, status] of [
      ['login', { email, password: 'outra senha' }, 401],
      ['login', { email: 'ninguem@loja.example', password: 'segredo1' }, 404],
      ['login', { email }, 400],
      ['login', { email, password: 123456 }, 422],
      ['sincronizar-pdv', { email, senha: 'segredo1' }, 404],
      ['register', { ...CADASTRO, email }, 409],
      ['register', { ...CADASTRO, phone: undefined }, 400],
      ['register', { ...CADASTRO, phone: '90000' }, 422],
      ['register', { ...CADASTRO, chave_mestre_pergunta: ' ' }, 400],
      ['register', { ...CADASTRO, email: 'sem arroba' }, 422],
      ['register', { ...CADASTRO, user_type: 'admin' }, 422],
      ['pergunta-da-chave', { email: 'ninguem@loja.example' }, 404],
      ['recuperar-senha', { email, chave_mestre: 'Rex', nova_senha: 'novissima' }, 403],
    ] as const) {
      const resposta = await pedir('POST', `/api/auth/${caminho}`, { corpo });
      assert.equal(resposta.status, status, `${caminho} ${JSON.stringify(corpo)}`);
      assert.ok(resposta.dados.error);
    }
    // The account must not be stored before the last check has passed. A refusal that came too
    // late would leave this e-mail taken, and the person's second try would meet a 409.
    assert.ok(
      !fabricante.contas.some((conta) => conta.email === CADASTRO.email),
      'a refused sign-up leaves nothing',
    );
  });

  test('a sign-up makes the account and its first store, and signs in', async () => {
    const { status, dados } = await pedir('POST', '/api/auth/register', { corpo: { ...CADASTRO, email } });
    assert.equal(status, 201);
    const lojas = await pedir('GET', '/api/stores/mine', { token: dados.access_token });
    // A null link shows that a new store begins open to everyone, without a key in its address.
    assert.deepEqual(
      lojas.dados.map((loja: { name: string; link_privado: unknown }) => [loja.name, loja.link_privado]),
      [['Lanches do Rafa', null]],
    );
  });

  test('an access token lives one hour, and only the refresh token buys another', async () => {
    fabricante.criarConta({ email, senha: 'segredo1', nomeDaLoja: 'Minha loja' });
    const { access_token: acesso, refresh_token: renovacao } = await entrar();
    const quemSou = async (token: string) => (await pedir('GET', '/api/auth/eu', { token })).status;

    // One millisecond before the end the token still counts. At exactly 3,600,000 ms it does not,
    // since the server refuses as soon as the clock reaches the limit.
    relogio += HORA - 1;
    assert.equal(await quemSou(acesso), 200);
    relogio += 1;
    assert.equal(await quemSou(acesso), 401);
    // The refresh token has not expired here; it is refused for its kind, which must be the one
    // that the route asks for.
    assert.equal(await quemSou(renovacao), 401);
    assert.equal(await quemSou(''), 401);

    assert.equal((await pedir('POST', '/api/auth/refresh', { token: acesso })).status, 401);
    const nova = await pedir('POST', '/api/auth/refresh', { token: renovacao });
    assert.equal(await quemSou(nova.dados.access_token), 200);
  });

  test('the answer to the security question changes the password', async () => {
    fabricante.criarConta({ email, senha: 'segredo1', nomeDaLoja: 'Minha loja', chaveMestre: 'São Bento' });
    // Differs from the stored answer in capitals, accent and a trailing space, none of which may
    // lock the owner out.
    const corpo = { email, chave_mestre: 'sao bento ', nova_senha: 'novissima' };
    assert.equal((await pedir('POST', '/api/auth/recuperar-senha', { corpo })).status, 200);
    assert.equal((await entrar('segredo1')).access_token, undefined);
    assert.ok((await entrar('novissima')).access_token);
  });

  test("a till's password opens the account it belongs to, until the link is undone", async () => {
    // Only the till exists at first; the sign-in below creates the account with the till's e-mail
    // and links the two.
    const caixa = fabricante.criarCaixa({ email, senha: 'do caixa' });
    const corpo = { email, senha: 'do caixa' };
    const { dados: entrada } = await pedir('POST', '/api/auth/sincronizar-pdv', { corpo });
    const token = entrada.access_token;
    assert.equal((await pedir('GET', '/api/auth/eu', { token })).dados.pdv_db_id, caixa.id);

    const outra = fabricante.criarConta({ email: `outra-${email}`, senha: 'segredo1', nomeDaLoja: 'Outra' });
    const { access_token: tokenDaOutra } = (
      await pedir('POST', '/api/auth/login', { corpo: { email: outra.conta.email, password: 'segredo1' } })
    ).dados;
    // A function because the same request is made twice: first while the till belongs to the first
    // account, then after that account has let go of it.
    const ligar = () => pedir('POST', '/api/auth/vincular-pdv', { token: tokenDaOutra, corpo });
    // The till's password is right, so the refusal comes from the existing link alone.
    assert.equal((await ligar()).status, 409);

    await pedir('POST', '/api/auth/desvincular-pdv', { token });
    assert.equal((await pedir('GET', '/api/auth/eu', { token })).dados.pdv_db_id, null);
    assert.equal((await ligar()).status, 404, 'the e-mail of the old till is retired');
  });

  test('a store answers its owner alone, and its payment token never comes back', async () => {
    const { loja } = fabricante.criarConta({ email, senha: 'segredo1', nomeDaLoja: 'Minha loja' });
    const { access_token: token } = await entrar();
    const caminho = `/api/stores/${loja.id}`;
    // The spaces around the token check that it is trimmed before it is stored; otherwise the last
    // four characters would be "234 ".
    const gravado = await pedir('PUT', caminho, { token, corpo: { mercadopago_token: ' token-1234 ' } });
    assert.equal(gravado.dados.mercadopago_final, '1234');
    assert.ok(!JSON.stringify(gravado.dados).includes('token-1234'));
    // Sends nothing but the flag. The token must survive, because a field that was not sent is
    // left alone, whereas the empty string two lines down erases it.
    const separado = await pedir('PUT', caminho, { token, corpo: { mercadopago_token_separado: true } });
    assert.equal(separado.dados.mercadopago_configurado, true);
    const removido = await pedir('PUT', caminho, { token, corpo: { mercadopago_token: '' } });
    assert.equal(removido.dados.mercadopago_configurado, false);

    fabricante.criarConta({ email: `outra-${email}`, senha: 'segredo1', nomeDaLoja: 'Outra' });
    // From here on the sign-in helper acts for the second owner.
    email = `outra-${email}`;
    const { access_token: alheio } = await entrar();
    // The status is 404 and not 403, so it does not confirm to another owner that the store
    // exists.
    assert.equal((await pedir('GET', caminho, { token: alheio })).status, 404);
  });

  test('a page of the panel may call from a browser, another site may not', async () => {
    // Sends the question a browser asks before a cross-site call and returns the origin that the
    // server allows, or null.
    const permitida = async (origem: string) => {
      const resposta = await fetch(`${fabricante.enderecos.api}/api/stores/mine`, {
        method: 'OPTIONS',
        headers: { Origin: origem },
      });
      return resposta.headers.get('Access-Control-Allow-Origin');
    };
    assert.equal(await permitida(fabricante.enderecos.painelReserva), fabricante.enderecos.painelReserva);
    // Begins with the panel's full address, so a check that compared only the beginning would let
    // it through.
    assert.equal(await permitida(`${fabricante.enderecos.painel}.evil.example`), null);
    assert.equal(await permitida(fabricante.enderecos.loja), null);
  });

  test('each weather looks to a client as it does in a shop', async () => {
    fabricante.criarConta({ email, senha: 'segredo1', nomeDaLoja: 'Minha loja' });
    // Calls fetch directly, since the pages of maintenance and proxy are HTML and would fail in
    // the JSON helper.
    const chamar = () =>
      fetch(`${fabricante.enderecos.api}/api/auth/login`, {
        method: 'POST',
        body: JSON.stringify({ email, password: 'segredo1' }),
      });
    // Being down means that no HTTP answer comes at all, so the promise rejects instead of giving
    // a status.
    fabricante.ficar('fora', 'api');
    await assert.rejects(chamar());
    // A proxy's page comes with status 200, so a client has to look at the content type too.
    // Normal stands last: it leaves the shared server working and makes the final visit a plain
    // 200.
    for (const [humor, status, tipo] of [
      ['manutencao', 503, /html/],
      ['proxy', 200, /html/],
      ['lento', 200, /json/],
      ['normal', 200, /json/],
    ] as const) {
      fabricante.ficar(humor, 'api');
      const inicio = performance.now();
      const resposta = await chamar();
      assert.equal(resposta.status, status, humor);
      assert.match(resposta.headers.get('Content-Type') ?? '', tipo, humor);
      // Half of the delay, 50 ms of 100, leaves room for timers that are not exact.
      if (humor === 'lento') assert.ok(performance.now() - inicio > DEMORA / 2);
    }
    // The strict comparison admits these four fields and no more, so a record of a visit cannot
    // also carry the e-mail or password that was sent.
    assert.deepEqual(fabricante.visitas.at(-1), {
      servidor: 'api',
      metodo: 'POST',
      caminho: '/api/auth/login',
      status: 200,
    });
  });
});

interface Pedido {
  token?: string;
  corpo?: object;
}
