/*
 * Drives the requests of the account screens through a real account object, with a fake server
 * behind it and a fake till beside it. Server routes and the till's answer are chosen per test,
 * while every effect on the rest of the program lands in one list, `fatos`. Comparing that list
 * shows both what happened and in which order; the returned value shows what the page would be
 * told.
 */
import assert from 'node:assert/strict';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { setImmediate as umaVolta } from 'node:timers/promises';
import type { PdvPanelReply } from './caixa.ts';
import { criar } from './conta.ts';
import { criarPerguntas } from './perguntas.ts';
import { API, type Rotas, servidorFalso } from './servidorDeProva.ts';

const sessao = () => Response.json({ access_token: 'a', refresh_token: 'r', user_id: 7 });
/**
 * Enough for a sign-in or a sign-up to succeed, with an account that has neither a store nor a
 * linked till yet.
 */
const ENTRA: Rotas = {
  'POST /api/auth/login': sessao,
  'POST /api/auth/register': sessao,
  'GET /api/auth/eu': () => Response.json({}),
  'GET /api/stores/mine': () => Response.json([]),
};

/** `doCaixa` is what the point of sale answers; without it there is none on this computer. */
async function montar({
  rotas = ENTRA,
  doCaixa = { ok: false, erro: 'o NuvraPDV não está aberto neste computador' },
}: {
  rotas?: Rotas;
  doCaixa?: PdvPanelReply;
} = {}) {
  const fatos: string[] = [];
  const { buscar } = servidorFalso(rotas);
  // A fresh folder for each call keeps a session saved by one test from being read back by the
  // next.
  const conta = criar({ dirDados: mkdtempSync(join(tmpdir(), 'razidi-')), api: API }, { buscar });
  const pedidos = criarPerguntas({
    conta,
    caixa: {
      // False does not stop the flow under test: creation is still tried, and `doCaixa` alone
      // decides how it ends.
      garantirOCaixaDePe: async () => false,
      renovarSessaoDoPdv: () => fatos.push('entrar no caixa'),
      async criarOCaixa(novo) {
        // Serialising records exactly which keys were passed and in which order, so a field that
        // is added, dropped or moved breaks the comparison.
        fatos.push(`criar ${JSON.stringify(novo)}`);
        return doCaixa;
      },
      vincularOCaixa: async () => doCaixa,
    },
    aoMudarConta: () => fatos.push('mudou'),

    avisarOAndamento: (passo) => fatos.push(passo),
  });
  return { ...pedidos, conta, fatos };
}

const NOVA = {
  nome: 'Ana',
  email: 'ana@loja.example',
  senha: 'segredo',
  whatsapp: '11988887777',
  nomeLoja: 'Padaria da Ana',
  cnpj: '',
  chaveMestre: 'Mel',
  pergunta: 'a cachorra',
};

test('a sign-up tries the till in the same gesture and never fails because of it', async () => {
  const comCaixa = await montar({ doCaixa: { ok: true, dados: { vinculado: true } } });
  assert.deepEqual(await comCaixa.daConta.registrar(NOVA), {
    ok: true,
    email: 'ana@loja.example',
    caixa: { ok: true, vinculado: true },
  });
  // 'mudou' stands first because the account is announced before the till is tried.
  assert.deepEqual(comCaixa.fatos, [
    'mudou',
    'criar {"nome_loja":"Padaria da Ana","cnpj":"","chave_mestre":"Mel","chave_mestre_pergunta":"a cachorra"}',
    'entrar no caixa',
  ]);

  // The default refusal carries no `ocupado`, so its text is dropped: the sign-up stays ok and
  // `impedimento` is empty.
  const sem = await montar();
  assert.deepEqual(await sem.daConta.registrar(NOVA), {
    ok: true,
    email: 'ana@loja.example',
    caixa: { ok: false, impedimento: '' },
  });
  assert.ok(!sem.fatos.includes('entrar no caixa'));

  // With `ocupado` set, the till's own message does get through to the page.
  const deOutra = await montar({ doCaixa: { ok: false, erro: 'É do Zé.', ocupado: true } });
  const criada = await deOutra.daConta.registrar(NOVA);
  assert.deepEqual(criada.caixa, { ok: false, impedimento: 'É do Zé.' });
});

test('a refused sign-in changes nothing in the rest of the program', async () => {
  const { daConta, fatos } = await montar({ rotas: {} });
  assert.equal((await daConta.entrar('ana@loja.example', 'x')).ok, false);
  assert.deepEqual(fatos, []);
});

/**
 * Without the `chave_mestre` fields: this path passes only the store's name and cnpj.
 */
const registrar = 'criar {"nome_loja":"Padaria","cnpj":""}';
/**
 * Expected back unchanged, `motivo` and `dados` included, which is why the same object serves as
 * the till's answer and as the result.
 */
const recusa: PdvPanelReply = { ok: false, erro: 'já existe', motivo: 'email_em_uso', dados: { x: 1 } };
for (const [caso, doCaixa, resposta, fatos] of [
  [
    'linked',
    { ok: true, dados: {} },
    { ok: true, vinculado: true },
    ['ligando-o-caixa', 'criando-a-loja', registrar, 'ligando-as-contas', 'entrar no caixa'],
  ],
  [
    'without its link',
    { ok: true, dados: { vinculado: false } },
    { ok: true, vinculado: false },
    ['ligando-o-caixa', 'criando-a-loja', registrar, 'ligando-as-contas'],
  ],
  ['refused', recusa, recusa, ['ligando-o-caixa', 'criando-a-loja', registrar]],
] as const) {
  // In the linked case `dados` is empty and still gives `vinculado: true`, since only an explicit
  // false counts as unlinked. The unlinked case ends without 'entrar no caixa'.
  test(`creating the till, ${caso}: each step is told when it happens`, async () => {
    const pedidos = await montar({ doCaixa });
    assert.deepEqual(await pedidos.doCaixa.registrar({ nomeLoja: 'Padaria', cnpj: '' }), resposta);
    assert.deepEqual(pedidos.fatos, fatos);
  });
}

test('an existing till is linked by its own password, and the account knows it from then on', async () => {
  // Stands for the link the server holds; it moves from 'velho' to 'c9' only when the right
  // password arrives with the account's token.
  let ligado = 'velho';
  const { daConta, doCaixa, conta, fatos } = await montar({
    rotas: {
      ...ENTRA,
      'GET /api/auth/eu': () => Response.json({ pdv_db_id: ligado }),
      'POST /api/auth/vincular-pdv': async (pedido) => {
        const { email, senha } = await pedido.json();
        if (pedido.headers.get('Authorization') !== 'Bearer a' || senha !== 'certa')
          return Response.json({ error: `errada para ${email}` }, { status: 403 });
        ligado = 'c9';
        return Response.json({});
      },
    },
  });
  // Nobody is signed in yet, so the answer comes from the missing token and the linking route is
  // not reached.
  assert.deepEqual(await doCaixa.ligar('caixa@loja.example', 'certa'), {
    ok: false,
    erro: 'entre na sua conta primeiro',
  });
  await daConta.entrar('ana@loja.example', 'segredo');
  assert.deepEqual(await doCaixa.ligar('caixa@loja.example', 'errada'), {
    ok: false,
    erro: 'errada para caixa@loja.example',
  });
  assert.deepEqual(await doCaixa.ligar('caixa@loja.example', 'certa'), { ok: true });
  // The single 'mudou' belongs to the sign-in. Linking renews the till's session but announces no
  // change of account, and the two failed attempts leave no trace.
  assert.deepEqual(fatos, ['mudou', 'entrar no caixa']);
  // The account reads the new link from the server in the background after `ligar` has answered,
  // so one turn of the event loop lets that finish.
  await umaVolta();
  assert.equal(conta.sessao()?.pdv_db_id, 'c9');
});

test('whoever is locked out reads that there is no connection', async () => {
  const { daConta } = await montar({ rotas: {} });
  // With no routes the fake server refuses the connection, and both requests must resolve to this
  // phrase instead of rejecting.
  const erro = 'sem conexão com o servidor (a conexão foi recusada)';
  assert.deepEqual(await daConta.perguntaDaChave('a@b.example'), { ok: false, erro });
  assert.deepEqual(await daConta.recuperarSenha('a@b.example', 'x', 'y'), { ok: false, erro });
});
