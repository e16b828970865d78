/*
 * Runs the point of sale against a simulated maker's server, both over real HTTP, and checks
 * sign-in, browser sessions, the payment token and the moods. Each test calls `montar` for servers
 * and a data folder of its own, so nothing carries over between tests. Requests go through `pedir`
 * as another program would send them, while `mandar` changes the till's state from outside.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { ligarFabricante } from '../fabricante/fabricante.ts';
import { abrirCaixa, mandarNoCaixa, type OrdemAoCaixa } from './servidor.ts';

const CONTA = { email: 'marina@loja.example', senha: 'balcao', nomeDaLoja: 'Lanches da Marina' };

async function montar(t: TestContext) {
  const fabricante = await ligarFabricante({ demora: 50 });
  const { conta } = fabricante.criarConta(CONTA);
  const pastaDeDados = mkdtempSync(join(tmpdir(), 'caixa-'));
  const caixa = await abrirCaixa({ pastaDeDados, fabricante: fabricante.enderecos.api, demora: 50 });
  // Runs after a failed test too; otherwise the open servers could keep the test process alive.
  t.after(async () => {
    await caixa.fechar();
    await fabricante.desligar();
  });
  const enviar = async (endereco: string, corpo: object) => {
    const resposta = await fetch(endereco, { method: 'POST', body: JSON.stringify(corpo) });
    return resposta.json();
  };
  const { access_token: prova } = await enviar(`${fabricante.enderecos.api}/api/auth/login`, {
    email: CONTA.email,
    password: CONTA.senha,
  });
  // The key is new at each start, so it has to be read from the link file, which `abrirCaixa`
  // writes before it returns.
  const { chave } = JSON.parse(readFileSync(join(pastaDeDados, 'atendimento.json'), 'utf8'));
  return {
    fabricante,
    caixa,
    conta,
    mandar: (ordem: OrdemAoCaixa) => mandarNoCaixa(caixa.endereco, ordem),
    // `corpo` is spread last, so a test can replace the valid key or proof with a wrong one.
    pedir: (rota: string, corpo = {}) => enviar(`${caixa.endereco}/api/${rota}`, { chave, prova, ...corpo }),
  };
}

test('the account proves itself and gets one code, or hears what stands in its way', async (t) => {
  const { caixa, fabricante, conta, mandar, pedir } = await montar(t);
  // The code differs each time, so its presence is reduced to a fixed word. Otherwise only the
  // flags that tell the reason remain to be compared.
  const entrar = async (corpo = {}) => {
    const { codigo, success, error, ...resposta } = await pedir('razidi/entrar', corpo);
    return codigo ? 'codigo' : resposta;
  };
  // A wrong key is refused without any flag, so the caller learns no next step from it.
  assert.deepEqual(await entrar({ chave: 'outra' }), {});
  assert.deepEqual(await entrar({ prova: 'vencida' }), { sessao_vencida: true });
  assert.deepEqual(await entrar(), { precisa_primeiro_login: true });

  assert.deepEqual(await pedir('razidi/registrar', { nome_loja: 'Lanches', cnpj: '' }), {
    success: true,
    vinculado: true,
  });
  assert.equal(await entrar(), 'codigo');
  const daLoja = conta.caixa;

  // Clears the link on the maker's side only; the till's book still holds its account, which is
  // why linking again is enough.
  conta.caixa = '';
  assert.deepEqual(await entrar(), { precisa_vinculo: true, pode_retentar_vinculo: true });
  assert.deepEqual(await pedir('razidi/vincular'), { success: true });
  assert.equal(await entrar(), 'codigo');

  // Another till of the same owner takes the place of an unused one, and never that of one with sales.
  const outro = fabricante.criarCaixa({ email: 'outro@loja.example', senha: 'do caixa' });
  conta.caixa = outro.id;
  const daqui = caixa.livro.conta;
  // One sale in the book is what turns the next sign-in into a conflict between two tills. The
  // list is emptied again below, and then the account's till replaces the local one.
  await mandar({ livro: { vendas: [{ quando: 1, forma: 'PIX', total: 4, itens: [] }] } });
  assert.deepEqual(await entrar(), { dois_caixas: true, db_id_local: daLoja, db_id_da_conta: outro.id });
  await mandar({ livro: { vendas: [], conta: daqui } });
  assert.equal(await entrar(), 'codigo');
  assert.equal(caixa.livro.conta?.db_id, outro.id);

  // An unreachable server asks for another try, whereas a reachable one that no longer has the
  // till reports it as gone. The server must therefore be back to normal before the till is
  // deleted.
  fabricante.ficar('fora', 'api');
  assert.deepEqual(await entrar(), { precisa_retentar: true });
  fabricante.ficar('normal', 'api');
  fabricante.apagarCaixa(outro.id);
  assert.deepEqual(await entrar(), { caixa_sumiu: true });
});

test('a code signs one browser in, and another code signs it out', async (t) => {
  const { caixa, pedir } = await montar(t);
  await pedir('razidi/registrar', { nome_loja: 'Lanches' });
  const visitar = async (caminho: string, cookie = '') => {
    // The redirect is not followed, so the cookie is read from the very response that sets it.
    const resposta = await fetch(`${caixa.endereco}${caminho}`, {
      headers: { cookie },
      redirect: 'manual',
    });
    return resposta.headers.get('set-cookie')?.split(';')[0] ?? '';
  };
  const situacao = async (cookie: string) =>
    (await fetch(`${caixa.endereco}/api/auth/status`, { headers: { cookie } })).json();

  const { codigo } = await pedir('razidi/entrar');
  const cookie = await visitar(`/api/razidi/sessao?codigo=${codigo}`);
  assert.deepEqual(await situacao(cookie), { logged_in: true, sessao_substituida: false });
  // The code was used up by the first visit, so the second one sets no cookie.
  assert.equal(await visitar(`/api/razidi/sessao?codigo=${codigo}`), '');

  const saida = await pedir('razidi/sair');
  // Signing out empties the cookie in the browser, and the check below sends the old cookie to
  // show that the server has dropped the session as well.
  assert.equal(await visitar(`/api/razidi/saida?codigo=${saida.codigo}`, cookie), 'session=');
  assert.deepEqual(await situacao(cookie), { logged_in: false, sessao_substituida: false });
});

test('a payment token is stored, asked for and deleted by the rules of the route', async (t) => {
  const { pedir } = await montar(t);
  const token = (corpo: object) => pedir('atendimento/mercadopago', { db_id: '7', ...corpo });
  const consulta = (configurado: boolean) => ({
    success: true,
    consulta: true,
    sabe: true,
    configurado,
    motivo: '',
  });
  assert.deepEqual(await token({}), consulta(false));
  assert.deepEqual(await token({ token: 'APP-1' }), { success: true });
  assert.deepEqual(await token({ token: '' }), consulta(true));
  assert.deepEqual(await token({ db_id: '' }), consulta(false));
  // Deleting takes an explicit `remover`; the queries before it left the stored token in place.
  assert.deepEqual(await token({ remover: true }), { success: true, removido: true });
  assert.deepEqual(await token({}), consulta(false));
});

test('in each mood it troubles whoever calls, and still takes orders', async (t) => {
  const { caixa, mandar, pedir } = await montar(t);
  // Orders are handled before the mood is looked at, which is why `mandar` still gets through when
  // the till is mute.
  await mandar({ humor: 'recusando' });
  assert.equal((await pedir('atendimento/clientes')).success, false);
  await mandar({ humor: 'lento' });
  const inicio = performance.now();
  assert.equal((await pedir('atendimento/clientes')).success, true);
  // The delay set in `montar` is 50 ms; the limit of 40 leaves room for timer inaccuracy.
  assert.ok(performance.now() - inicio > 40);
  await mandar({ humor: 'mudo' });
  // A mute till never settles the request, so only the caller's own time limit can end it.
  await assert.rejects(fetch(`${caixa.endereco}/`, { signal: AbortSignal.timeout(100) }), {
    name: 'TimeoutError',
  });
  await mandar({ humor: 'normal' });
  assert.equal((await fetch(`${caixa.endereco}/`)).status, 200);
});
