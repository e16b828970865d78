/*
 * Exercises the account of the shop from sign-in to sign-out: its tokens, its store, its till and
 * the file that keeps them. `abrir` builds an account on a fake server, a clock that the test
 * moves and a data folder; opening a second account on the same folder stands for a restart of the
 * program. `abrirDentro` does the same and signs in first. Routes can be replaced while a test
 * runs, which is how servers that fail, recover or answer late are played. The last test alone
 * uses a real connection.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { criar, type OpcoesDaConta, type PanelAccount } from './conta.ts';
import { API, pagina, type Rotas, servidorFalso } from './servidorDeProva.ts';

const DIA_UM = Date.parse('2026-03-02T08:00:00Z');
const SERVIDOR_FORA = 'o servidor está fora do ar agora — não é a sua senha. Tente de novo daqui a pouco.';

const lojas = (...stores: object[]) => ({ 'GET /api/stores/mine': () => Response.json(stores) });

/**
 * An address beginning with `ana` is user 7 and any other is user 8. The number runs through what
 * follows: the token `acesso-7` makes `/api/auth/eu` answer with the till `caixa-7`, so a mix-up
 * of two accounts shows in the values.
 */
const ENTRA: Rotas = {
  'POST /api/auth/login': async (pedido) => {
    const { email } = await pedido.json();
    const user_id = email.startsWith('ana') ? 7 : 8;
    return Response.json({ access_token: `acesso-${user_id}`, refresh_token: `renova-${user_id}`, user_id });
  },
  'GET /api/auth/eu': (pedido) =>
    Response.json({ pdv_db_id: pedido.headers.get('Authorization')?.replace('Bearer acesso', 'caixa') }),
  ...lojas({ id: 's1', name: 'Padaria da Ana', cnpj: '', link_privado: null }),
};

/**
 * Without a `dirDados` it starts in a new empty folder; with that of an earlier call it finds what
 * that account left on the disk.
 */
function abrir(rotas: Rotas, opcoes: Partial<OpcoesDaConta> = {}) {
  // A copy, because tests assign new routes to it and `ENTRA` is shared by all of them.
  const servidor = servidorFalso({ ...rotas });
  const relogio = { agora: DIA_UM };
  const linhas: string[] = [];
  const dirDados = opcoes.dirDados ?? mkdtempSync(join(tmpdir(), 'razidi-'));
  const conta = criar(
    { dirDados, api: API, log: (linha) => linhas.push(linha), ...opcoes },
    { buscar: servidor.buscar, agora: () => relogio.agora },
  );
  // `rotas` comes from the server and is the live table: assigning to it changes the next answers.
  return { ...servidor, conta, dirDados, relogio, linhas, arquivo: join(dirDados, 'conta.json') };
}

async function abrirDentro(rotas: Rotas = {}, opcoes?: Partial<OpcoesDaConta>) {
  const tudo = abrir({ ...ENTRA, ...rotas }, opcoes);
  assert.deepEqual(await tudo.conta.entrar('ana@loja.example', 'segredo'), {
    ok: true,
    email: 'ana@loja.example',
  });
  // Drops the requests of the sign-in, so tests can compare the whole list.
  tudo.pedidos.length = 0;
  return tudo;
}

/**
 * Gives a handler that builds a new response at each call, as a body can be read only once. It
 * also serves for fixed answers with status 200.
 */
const recusa = (status: number, corpo?: object) => () =>
  corpo ? Response.json(corpo, { status }) : new Response(null, { status });
const aceita = ENTRA['POST /api/auth/login'] ?? recusa(500);

// For the till's login, undefined means that it is asked and there is no connection, while null
// means that it must not be asked at all. Only a refusal leads to it; a server out of order or out
// of reach does not. When both refuse, the words of the first one win, so `não existe conta` is
// shown and `caixa errado` is not.
for (const [caso, login, peloPdv, esperado] of [
  ['a shop known only to the point of sale', recusa(401), aceita, 'entrou'],
  [
    'both refuse with words',
    recusa(404, { error: 'não existe conta' }),
    recusa(401, { error: 'caixa errado' }),
    'não existe conta',
  ],
  ['both refuse without words', recusa(401), recusa(401), 'e-mail ou senha errados'],
  ['a refusal, then no connection', recusa(401), undefined, 'e-mail ou senha errados'],
  ['a server under repair', () => pagina(503), null, SERVIDOR_FORA],
  ['a hosting page in place of the server', () => pagina(404), null, SERVIDOR_FORA],
  ['a proxy that answers 200', () => pagina(200), null, SERVIDOR_FORA],
  ['a server that fails with words', recusa(500, { error: 'banco cheio' }), null, 'banco cheio'],
  ['no connection', undefined, null, 'sem conexão com o servidor (a conexão foi recusada)'],
] as const) {
  test(`sign-in: ${caso}`, async () => {
    const { conta, pedidos } = abrir({
      'GET /api/auth/eu': recusa(200, {}),
      ...lojas(),
      ...(login && { 'POST /api/auth/login': login }),
      ...(peloPdv && { 'POST /api/auth/sincronizar-pdv': peloPdv }),
    });
    const resposta = await conta.entrar('ana@loja.example', 'segredo');
    assert.equal(resposta.ok ? 'entrou' : resposta.erro, esperado);
    assert.equal(conta.estado().logado, esperado === 'entrou');
    // Sees to it that the password goes to the second address just in the rows that expect it.
    assert.equal(pedidos.includes('POST /api/auth/sincronizar-pdv'), peloPdv !== null);
  });
}

test('the shop stays signed in across restarts and leaves only its e-mail behind when it signs out', async () => {
  const { conta, dirDados, arquivo } = await abrirDentro();
  // No routes at all, so whatever this account knows was read from the disk.
  const depois = abrir({}, { dirDados });
  assert.deepEqual(depois.conta.sessao(), conta.sessao());
  assert.deepEqual(depois.conta.estado(), {
    logado: true,
    ultimo_email: 'ana@loja.example',
    email: 'ana@loja.example',
    pdv_vinculado: true,
    store_id: 's1',
    loja_chave: '',
    nome_loja: 'Padaria da Ana',
    cnpj: '',
  });

  depois.conta.sair();
  assert.equal(existsSync(arquivo), false);
  assert.equal(await depois.conta.tokenValido(), null);
  assert.deepEqual(abrir({}, { dirDados }).conta.estado(), {
    logado: false,
    ultimo_email: 'ana@loja.example',
    terminou: false,
  });
});

test('the panel is told of a sign-out once at each of its hosts, and again until that is on the disk', async () => {
  // Two hosts, because each has cookies of its own and telling one says nothing about the other.
  const [painel, reserva] = ['https://painel.example', 'https://reserva.example'];
  const { conta, dirDados } = await abrirDentro();
  assert.equal(conta.painelDeveEsquecer(painel), false);
  conta.sair();
  assert.equal(conta.painelDeveEsquecer(painel), true);
  // Within one run a host is told once, even though nobody has confirmed it yet.
  assert.equal(conta.painelDeveEsquecer(painel), false);

  // The program ended before `painelEsqueceu`, so the duty outlives the restart.
  const depoisDaQueda = abrir({}, { dirDados }).conta;
  assert.equal(depoisDaQueda.painelDeveEsquecer(painel), true);
  depoisDaQueda.painelEsqueceu();
  const diasDepois = abrir({}, { dirDados }).conta;
  // The method is handed to `map` bare, so it must work without its `this`. The first host has
  // confirmed and is done; the second was never asked and still has to forget.
  assert.deepEqual([painel, reserva].map(diasDepois.painelDeveEsquecer), [false, true]);
});

test('a session whose file could not be deleted has ended all the same', async () => {
  const { conta, dirDados, arquivo } = await abrirDentro();
  const preso = readFileSync(arquivo);
  conta.sair();
  // Putting the file back plays a deletion that failed. The next start must refuse it and also
  // delete it.
  writeFileSync(arquivo, preso);
  assert.equal(abrir({}, { dirDados }).conta.estado().logado, false);
  assert.equal(existsSync(arquivo), false);

  // Another sign-in is another session, even when the server gives out the same tokens.
  const { conta: deNovo } = abrir(ENTRA, { dirDados });
  // The clock reads the same as at the first sign-in too, so neither tokens nor time set the two
  // sessions apart.
  await deNovo.entrar('ana@loja.example', 'segredo');
  assert.equal(abrir({}, { dirDados }).conta.estado().logado, true);
});

test('tokens are locked away where the system can, and its failure signs nobody out', async () => {
  let funciona = true;
  // Turning the text around is its own reverse, so one function both locks and unlocks. `acesso-7`
  // lies in the file as `7-ossece` backwards would, unreadable to the pattern below.
  const virar = (texto: string) => {
    if (!funciona) throw new Error('sem proteção');
    return [...texto].reverse().join('');
  };
  const cofre = { cifrar: virar, decifrar: virar };
  const { conta, dirDados, arquivo } = await abrirDentro({}, { cofre });
  assert.doesNotMatch(readFileSync(arquivo, 'utf8'), /acesso-7|renova-7/);
  assert.deepEqual(abrir({}, { dirDados, cofre }).conta.sessao(), conta.sessao());

  // From here both directions fail, for the running account and for the next start.
  funciona = false;
  // Changes the session while it cannot be locked; the next start must still find the changed one.
  conta.esquecerALoja();
  assert.deepEqual(abrir({}, { dirDados, cofre }).conta.sessao(), conta.sessao());
});

test('a session file cut by a power loss asks for a new sign-in and shows no token in the log', async () => {
  const { dirDados, arquivo } = await abrirDentro();
  // Thirty characters are not enough for whole JSON, so reading the file fails.
  writeFileSync(arquivo, readFileSync(arquivo, 'utf8').slice(0, 30));
  const { conta, linhas } = abrir({}, { dirDados });
  assert.equal(conta.estado().logado, false);
  assert.match(linhas.join(), /não pôde ser lida \(.+\) - vai pedir login de novo/);
  // A parse error may quote the text that it stumbled on, and here that text could hold a token.
  assert.doesNotMatch(linhas.join(), /acesso/);
});

/**
 * The second token in this answer is a trap: the account must keep the `renova-7` that it has.
 */
const renovado = recusa(200, { access_token: 'novo', refresh_token: 'intruso' });
// The limit is 3300 s, still good at that very second. A negative age counts as too old, as
// nothing can be told from it. If the renewal brings no answer from the server itself, the old
// token is given rather than none.
for (const [caso, segundos, refresh, token] of [
  ['3300 s old', 3300, renovado, 'acesso-7'],
  ['3301 s old', 3301, renovado, 'novo'],
  ['from the future, after the clock was set back', -86_400, renovado, 'novo'],
  ['old, and a proxy answers', 90_000, () => pagina(200), 'acesso-7'],
  ['old, on a day without internet', 90_000, undefined, 'acesso-7'],
] as const) {
  test(`a token ${caso} gives ${token}`, async () => {
    const { conta, relogio, arquivo } = await abrirDentro(refresh && { 'POST /api/auth/refresh': refresh });
    const antes = readFileSync(arquivo, 'utf8');
    relogio.agora += segundos * 1000;
    assert.equal(await conta.tokenValido(), token);
    assert.equal(conta.sessao()?.refresh_token, 'renova-7');
    // The file is rewritten only when there is a new token to keep.
    assert.equal(readFileSync(arquivo, 'utf8') === antes, token === 'acesso-7');
  });
}

test('a session that the server has ended gives no token to anybody, also tomorrow, until the server takes it again', async () => {
  const { conta, relogio, dirDados, rotas, pedidos } = await abrirDentro({
    'POST /api/auth/refresh': recusa(401),
  });
  const avisos: string[] = [];
  for (const nome of ['terminou', 'voltou'] as const) conta.eventos.on(nome, () => avisos.push(nome));
  // 4000 s, beyond the 3300 s that a token is used for.
  relogio.agora += 4_000_000;
  assert.equal(await conta.tokenValido(), null);
  assert.equal(await conta.tokenValido(), null);
  // Two calls and one request: once the server has refused, the account does not go on asking by
  // itself.
  assert.deepEqual(pedidos, ['POST /api/auth/refresh']);

  const amanha = abrir({}, { dirDados }).conta;
  assert.deepEqual(amanha.estado(), { logado: false, ultimo_email: 'ana@loja.example', terminou: true });
  // The session stays, emptied of its token, so the shop's data can still be read.
  assert.equal(amanha.sessao()?.access_token, '');
  assert.equal(amanha.sessao()?.nome_loja, 'Padaria da Ana', 'the receipts keep the name of the shop');

  // A page from a proxy proves neither that the session is good nor that it is over, hence null
  // and no event.
  Object.assign(rotas, { 'POST /api/auth/refresh': () => pagina(502) });
  assert.equal(await conta.sessaoVale(), null);
  // `sessaoVale` asks the server even after the end, and a renewal brings the same session back to
  // life.
  Object.assign(rotas, { 'POST /api/auth/refresh': renovado });
  assert.equal(await conta.sessaoVale(), true);
  assert.equal(await conta.tokenValido(), 'novo');
  // Each change is told once, although three calls found the session ended or in doubt.
  assert.deepEqual(avisos, ['terminou', 'voltou']);
});

// The clock stands still here: by its age the token is good, and only the server's 401 says
// otherwise. The call must then renew it and try again with `novo`.
test('a token that is refused before its time is renewed on the way, or tells that the session has ended', async () => {
  const { conta, rotas } = await abrirDentro({
    'GET /api/stores/s1': (pedido) =>
      pedido.headers.get('Authorization') === 'Bearer novo'
        ? Response.json({ mercadopago_configurado: true })
        : Response.json({ error: 'token vencido' }, { status: 401 }),
    'POST /api/auth/refresh': renovado,
  });
  assert.equal((await conta.recebimentoDaLoja()).ok, true);

  // Now the renewal is refused as well, and that ends the session, where a failing store request
  // alone would not.
  Object.assign(rotas, { 'GET /api/stores/s1': recusa(401), 'POST /api/auth/refresh': recusa(401) });
  assert.equal((await conta.recebimentoDaLoja()).ok, false);
  assert.equal(conta.estado().logado, false);
});

test('a session that was opened on the panel becomes the one of the program', async () => {
  // It brings neither an access token nor an e-mail: the first comes from the renewal, the second
  // from `/api/auth/eu`.
  const aberta = { refresh_token: 'renova-do-painel', user_type: 'store_owner', user_id: 7 };
  const { conta, rotas, dirDados } = abrir({ ...ENTRA, 'POST /api/auth/refresh': recusa(401) });
  assert.equal((await conta.assumir(aberta)).ok, false);
  // A session that the server did not confirm leaves nothing behind.
  assert.equal(conta.sessao(), null);
  Object.assign(rotas, {
    'POST /api/auth/refresh': renovado,
    'GET /api/auth/eu': recusa(200, { email: 'ana@loja.example' }),
  });
  assert.deepEqual(await conta.assumir(aberta), { ok: true, email: 'ana@loja.example' });
  const depois = abrir({}, { dirDados }).conta;
  assert.equal(depois.sessao()?.refresh_token, 'renova-do-painel');
  assert.equal(depois.estado().ultimo_email, 'ana@loja.example');
});

/**
 * The keys are also the names that the loop below compares with, and their type ties them to real
 * methods.
 */
const operacoes: Partial<Record<keyof PanelAccount, (conta: PanelAccount) => Promise<unknown>>> = {
  tokenValido: (conta) => conta.tokenValido(),
  atualizarLoja: (conta) => conta.atualizarLoja(),
  relerAChaveDaLoja: (conta) => conta.relerAChaveDaLoja(),
  dadosDaLoja: (conta) => conta.dadosDaLoja(),
  atualizarPdv: (conta) => conta.atualizarPdv(),
  desvincularPdv: (conta) => conta.desvincularPdv(),
};
for (const [nome, operacao] of Object.entries(operacoes)) {
  test(`${nome}: an answer for the old shop that comes after a change of account is dropped`, async () => {
    // `atualizarLoja` starts without a store, so it still has one to find.
    const { conta, rotas, relogio } = await abrirDentro({
      'GET /api/auth/eu': recusa(200, {}),
      ...lojas(...(nome === 'atualizarLoja' ? [] : [{ id: 's1', name: 'Padaria da Ana' }])),
    });
    // A gate: the late answers wait until the test opens it, after the second shop is in.
    const { promise: liberada, resolve: liberar } = Promise.withResolvers<void>();
    const atrasada = (corpo: object) => async () => {
      await liberada;
      return Response.json(corpo);
    };
    // It has the same id as the new shop's store, so comparing ids cannot tell that this answer is
    // stale.
    const daVelha = { id: 's1', name: 'Velha', cnpj: '1', link_privado: 'https://x.example/?chave=velha' };
    Object.assign(rotas, {
      'POST /api/auth/refresh': atrasada({ access_token: 'velho' }),
      'GET /api/stores/mine': atrasada([daVelha]),
      'GET /api/auth/eu': atrasada({ pdv_db_id: 'velho' }),
      'POST /api/auth/desvincular-pdv': atrasada({}),
    });
    // A token that is still good would be given without a request, and nothing would be late.
    if (nome === 'tokenValido') relogio.agora += 4_000_000;
    const pendente = operacao(conta);

    Object.assign(rotas, ENTRA, lojas({ id: 's1', name: 'Bar do Bento' }));
    await conta.entrar('bento@bar.example', 'segredo');
    // A copy, as a stale answer written into the same object would otherwise change both sides of
    // the comparison.
    const nova = structuredClone(conta.sessao());
    liberar();
    const resposta = await pendente;
    assert.deepEqual(conta.sessao(), nova);
    // The caller gets the token of whoever is signed in now, not the `velho` that its own request
    // brought.
    if (nome === 'tokenValido') assert.equal(resposta, 'acesso-8');
  });
}

test('a second try at signing in replaces a first one that is still waiting', async () => {
  const primeira = Promise.withResolvers<Response>();
  // The first sign-in hangs on this promise, and the second one gets a route that answers.
  const { conta, rotas } = abrir({ ...ENTRA, 'POST /api/auth/login': () => primeira.promise });
  const pendente = conta.entrar('ana@loja.example', 'segredo');
  rotas['POST /api/auth/login'] = aceita;
  await conta.entrar('bento@bar.example', 'segredo');
  // The first answer is a good one and still must not win, because it comes after the second
  // sign-in.
  primeira.resolve(Response.json({ access_token: 'tarde', refresh_token: 'tarde' }));
  assert.equal((await pendente).ok, false);
  assert.equal(conta.sessao()?.access_token, 'acesso-8');
});

test('the tokens are kept at once, and are enough when the server does not tell who it is', async () => {
  let jaGuardada = false;
  const { conta, rotas, pedidos, dirDados } = abrir({
    'POST /api/auth/login': aceita,
    'GET /api/auth/eu'() {
      // Looks at the disk from inside the request, while the sign-in is still running; true means
      // that the tokens were written before this question was asked.
      jaGuardada = abrir({}, { dirDados }).conta.estado().logado;
      throw new Error('sem resposta');
    },
  });
  assert.equal((await conta.entrar('ana@loja.example', 'segredo')).ok, true);
  assert.equal(jaGuardada, true);
  // Without an answer about the user, the sign-in stops there and does not ask for stores.
  assert.equal(pedidos.includes('GET /api/stores/mine'), false);
  Object.assign(rotas, ENTRA);
  // What the sign-in could not learn is fetched later, on demand, and kept as well.
  assert.equal(await conta.atualizarLoja(), 's1');
  assert.equal(await conta.atualizarPdv(), 'caixa-7');
  assert.deepEqual(abrir({}, { dirDados }).conta.sessao(), conta.sessao());
});

test('what was typed at sign-up wins at first, later the store tells its name and never loses one', async () => {
  let enviado: unknown;
  const { conta, rotas } = abrir({
    ...ENTRA,
    'POST /api/auth/register': async (pedido) => {
      enviado = await pedido.json();
      return Response.json({ access_token: 'a', refresh_token: 'r', id: 9 }, { status: 201 });
    },
  });
  await conta.registrar({
    nome: 'Ana',
    email: 'ana@loja.example',
    senha: 'segredo',
    chaveMestre: 'Mel',
    pergunta: 'a cachorra',
    whatsapp: '(11) 98888-7777',
    nomeLoja: ' Pães da Ana ',
    cnpj: '',
  });
  // The telephone is down to its digits, the shop's name is trimmed, and the empty `cnpj` is not
  // sent at all.
  assert.deepEqual(enviado, {
    name: 'Ana',
    email: 'ana@loja.example',
    password: 'segredo',
    user_type: 'store_owner',
    phone: '11988887777',
    chave_mestre: 'Mel',
    chave_mestre_pergunta: 'a cachorra',
    nome_loja: 'Pães da Ana',
  });
  // The server already lists the store under another name, but right after the sign-up the typed
  // one stands.
  assert.equal(conta.sessao()?.nome_loja, 'Pães da Ana');
  assert.deepEqual(await conta.dadosDaLoja(), { nome_loja: 'Padaria da Ana', cnpj: '' });
  // An empty name from the server does not wipe the known one, while the number that it now has is
  // taken.
  Object.assign(rotas, lojas({ id: 's1', name: '', cnpj: '123' }));
  assert.deepEqual(await conta.dadosDaLoja(), { nome_loja: 'Padaria da Ana', cnpj: '123' });
});

// The key is decoded where it can be: `%C3%A3` becomes `ã`. `100%` is no valid encoding and stays
// as written instead of failing. `minhachave` merely ends in the right word and does not count.
for (const [link, chave] of [
  ['https://loja.example/s?a=1&chave=p%C3%A3o%20doce&b=2', 'pão doce'],
  ['https://loja.example/s?chave=100%', '100%'],
  ['https://loja.example/s?minhachave=x', ''],
  [null, ''],
] as const) {
  test(`the key of the private link ${link} is "${chave}"`, async () => {
    const { conta, rotas, dirDados } = await abrirDentro();
    // The account's own store is second in the list, so taking the first would give `outra`.
    Object.assign(rotas, lojas({ id: 's0', link_privado: '?chave=outra' }, { id: 's1', link_privado: link }));
    assert.equal(await conta.relerAChaveDaLoja(), chave);
    assert.equal(abrir({}, { dirDados }).conta.sessao()?.loja_chave, chave);
  });
}

// An empty token is a change and is sent, since it is what removes the stored one; a missing field
// is left out. With nothing to change, no request is made.
for (const [mudanca, corpo] of [
  [{ separado: true }, { mercadopago_token_separado: true }],
  [{ token: '' }, { mercadopago_token: '' }],
  [
    { token: ' t ', public_key: ' p ' },
    { mercadopago_token: 't', mercadopago_public_key: 'p' },
  ],
  [{}, null],
] as const) {
  test(`saving ${JSON.stringify(mudanca)} of the receiving settings sends only what changed`, async () => {
    let enviado: unknown = null;
    // Unencoded, this id would turn the path into `/api/stores/b`, another store's address.
    const { conta } = await abrirDentro({
      ...lojas({ id: 'a/../b' }),
      'PUT /api/stores/a%2F..%2Fb': async (pedido) => {
        enviado = await pedido.json();
        return Response.json({ mercadopago_configurado: true, mercadopago_final: '1234' });
      },
    });
    assert.deepEqual(
      await conta.salvarRecebimento(mudanca),
      corpo
        ? { ok: true, configurado: true, final: '1234', separado: false, conectado: false }
        : { ok: false, erro: 'nada para salvar' },
    );
    assert.deepEqual(enviado, corpo);
  });
}

test('a till that was unlinked stays so after a restart and after the next sign-in', async () => {
  const { conta, dirDados } = await abrirDentro({ 'POST /api/auth/desvincular-pdv': recusa(200, {}) });
  assert.equal(conta.sessao()?.pdv_db_id, 'caixa-7');
  conta.anotarCaixaDaqui('meu');
  assert.deepEqual(await conta.desvincularPdv(), { ok: true });
  // This server names no till, so whatever the sessions below say about one was kept on this
  // computer.
  const depois = abrir({ ...ENTRA, 'GET /api/auth/eu': recusa(200, {}) }, { dirDados }).conta;
  assert.equal(depois.sessao()?.pdv_db_id, '');
  // The same shop finds its till still marked as unlinked; a different shop does not inherit the
  // mark.
  for (const [email, daqui] of [
    ['ana@loja.example', 'solto'],
    ['bento@bar.example', ''],
  ] as const) {
    await depois.entrar(email, 'segredo');
    assert.equal(depois.sessao()?.caixa_daqui, daqui, email);
  }
});

test('a page in the place of the server is never read as its answer', async () => {
  const { conta } = await abrirDentro({
    'GET /api/stores/s1': () => pagina(200),
    'POST /api/auth/desvincular-pdv': () => pagina(200),
    'POST /api/auth/recuperar-senha': () => pagina(503),
  });
  assert.deepEqual(await conta.recebimentoDaLoja(), { ok: false, erro: SERVIDOR_FORA });
  assert.deepEqual(await conta.desvincularPdv(), { ok: false, erro: SERVIDOR_FORA });
  // Status 200 is not enough: the till stays linked until the server itself has confirmed.
  assert.equal(conta.sessao()?.pdv_db_id, 'caixa-7');
  assert.deepEqual(await conta.recuperarSenha('a', 'b', 'c'), { ok: false, erro: SERVIDOR_FORA });
});

test('a server that keeps silent counts as no connection after a minute', async (t) => {
  // Accepts connections and never answers; port 0 lets the system choose a free one.
  const mudo = createServer(() => {}).listen(0, '127.0.0.1');
  // The unanswered connection would otherwise hold the server open after the test.
  t.after(() => mudo.close().closeAllConnections());
  await once(mudo, 'listening');
  const { port } = mudo.address() as AddressInfo;
  // Kept before the mock takes its place, which would otherwise call itself.
  const esperar = AbortSignal.timeout.bind(AbortSignal);
  // A thousand times faster: the 60,000 ms asked for pass in 60, and the message still speaks of
  // 60 seconds.
  t.mock.method(AbortSignal, 'timeout', (ms: number) => esperar(ms / 1000));

  // No `buscar` is given, so the request really goes out to the silent server.
  const conta = criar({
    dirDados: mkdtempSync(join(tmpdir(), 'razidi-')),
    api: `http://127.0.0.1:${port}`,
  });
  assert.deepEqual(await conta.entrar('ana@loja.example', 'segredo'), {
    ok: false,
    erro: 'sem conexão com o servidor (sem resposta em 60 segundos)',
  });
});
