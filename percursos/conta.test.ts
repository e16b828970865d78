/*
 * Four tests follow the account through the program's bar, the web panel and the other tabs:
 * signing in, restarting, losing the internet, changing shops and signing out. What the panel
 * remembers is read from its localStorage and compared with a fixed list of keys. Most scenarios
 * close the program or cut the power and open it again on the same computer, because what survives
 * a restart is what they are after.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { bandejaPronta, CONTA, entrar, montarLoja, NA_BANDEJA, sair } from './apoio.ts';

const CHAVES = ['access_token', 'lembrar_login', 'refresh_token', 'user_id', 'user_type'];

/**
 * The function runs inside the page, where this file's constants do not exist, so the keys are
 * passed in. Filtering keeps their order, which lets the result be compared with CHAVES directly;
 * a key holding an empty string counts as absent.
 */
const sessaoNoPainel = (painel: Page) =>
  painel.evaluate((chaves) => chaves.filter((chave) => localStorage.getItem(chave)), CHAVES);

test('signed in once, the panel opens signed in for good, and signing out there signs out everywhere', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  const primeiro = abrir();
  await entrar(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.waitForSelector(`#conta:has-text("${CONTA.email}")`);
  await barra.click('#vitrine');
  await (await esperarPagina(computador, /\/dashboard/)).waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await sair(computador, primeiro);

  // A day without internet asks nobody to sign in again.
  fabricante.ficar('fora');
  const semInternet = abrir();
  // The account is shown while the server is still out of reach, so the program must know it
  // without asking.
  await (await esperarPagina(computador, /paginas\/abas/)).waitForSelector(
    `#conta:has-text("${CONTA.email}")`,
  );
  const semConexao = await esperarPagina(computador, /paginas\/sem-conexao/);
  fabricante.ficar('normal');
  await semConexao.click('text=Tentar de novo');
  const painel = await esperarPagina(computador, /\/dashboard/);
  await painel.waitForSelector(`text=${CONTA.nomeDaLoja}`);
  assert.deepEqual(await sessaoNoPainel(painel), CHAVES);

  // Read before signing out, since the panel forgets it and the check of the log needs it.
  const token = String(await painel.evaluate(() => localStorage.getItem('access_token')));

  // The page may go away while this call is running, and that must not fail the test.
  await painel.evaluate('razidiDesktop.sair()').catch(() => {});
  const barraDeNovo = await esperarPagina(computador, /paginas\/abas/);
  await barraDeNovo.waitForSelector('#conta:has-text("Entrar")');
  // A read that fails counts as all keys still present, so only a list really read as empty ends
  // the wait.
  await esperar(async () => (await sessaoNoPainel(painel).catch(() => CHAVES)).length === 0, {
    que: 'a panel that forgot the session',
  });
  assert.ok(!semInternet.saida().includes(token), 'a log never holds a token');
});

test('signed out without internet, the panel forgets the account too, and keeps a sign-in of its own', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  const ontem = abrir();
  await entrar(computador);
  await (await esperarPagina(computador, /\/dashboard/)).waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await bandejaPronta(computador);
  // The sign-out happens with the server away, so the panel's page cannot be reached to clear it
  // then. The next start has to do without the old session.
  fabricante.ficar('fora');
  await (await esperarPagina(computador, /paginas\/abas/)).click('#conta');
  await (await esperarPagina(computador, /paginas\/entrar/)).click('text=Sair da conta');
  await esperarPagina(computador, /paginas\/sem-conexao/);
  await sair(computador, ontem);

  fabricante.ficar('normal');
  const hoje = abrir(NA_BANDEJA);
  const painel = await esperarPagina(computador, /\/dashboard/);
  // Filling in the field waits for the sign-in form, so the keys are read on a page that has asked
  // for an account.
  await painel.fill('input[type=email]', CONTA.email);
  assert.deepEqual(await sessaoNoPainel(painel), []);
  // This sign-in is made in the panel itself, and the restart below must not wipe it as it did the
  // old one.
  await painel.fill('input[type=password]', CONTA.senha);
  await painel.keyboard.press('Enter');
  await painel.waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await sair(computador, hoje);

  abrir(NA_BANDEJA);
  await (await esperarPagina(computador, /\/dashboard/)).waitForSelector(`text=${CONTA.nomeDaLoja}`);
});

test('another shop signs in: every tab is its own, and a power cut after the sign-out brings nobody back', async (t) => {
  const { computador, fabricante, loja, abrir, faltarLuz } = await montarLoja(t);
  const bar = { email: 'bento@bar.example', senha: 'balcao', nomeDaLoja: 'Bar do Bento' };
  fabricante.criarConta(bar);
  const primeiro = abrir();
  await entrar(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const naAba = async (aba: string, endereco: RegExp, texto: string) => {
    await barra.click(aba);
    await (await esperarPagina(computador, endereco)).waitForSelector(`text=${texto}`);
  };
  // Both tabs are opened as the first shop, so that there are pages with its name to be replaced
  // later.
  await naAba('#encarte', /\/encarte/, CONTA.nomeDaLoja);
  await naAba('#loja', /\/stores\//, CONTA.nomeDaLoja);
  fabricante.novoPedido(loja.id);
  await barra.waitForSelector('#vitrine:has-text("1")');

  await barra.click('#conta');
  await (await esperarPagina(computador, /paginas\/entrar/)).click('text=Sair da conta');
  await entrar(computador, bar);
  // The badge showed 1 for the first shop, and no digit may be left for the second.
  assert.doesNotMatch(await barra.innerText('#vitrine'), /\d/, 'an order of the shop that was here before');
  for (const [endereco, aba] of [
    [/\/dashboard/, 'the panel'],
    [/\/encarte/, 'the flyer'],
    [/\/stores\//, 'the store'],
  ] as const) {
    const pagina = await esperarPagina(computador, endereco);
    // The new name is awaited before the old one is counted; a page still loading would have zero
    // of both.
    await pagina.waitForSelector(`text=${bar.nomeDaLoja}`);
    assert.equal(await pagina.locator(`text=${CONTA.nomeDaLoja}`).count(), 0, aba);
  }
  await sair(computador, primeiro);

  abrir();
  await (await esperarPagina(computador, /\/dashboard/)).waitForSelector(`text=${bar.nomeDaLoja}`);
  await (await esperarPagina(computador, /paginas\/abas/)).click('#conta');
  await (await esperarPagina(computador, /paginas\/entrar/)).click('text=Sair da conta');
  // The password field shows that the sign-out has reached the panel, and only then is the power
  // cut.
  await (await esperarPagina(computador, /\/dashboard/)).waitForSelector('input[type=password]');
  const depois = await faltarLuz();
  const painel = await esperarPagina(depois, /\/dashboard/);
  await painel.waitForSelector('input[type=password]');
  assert.deepEqual(await sessaoNoPainel(painel), []);
});

test('a wrong password and a server that is down are told apart', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  abrir();
  const tela = await esperarPagina(computador, /paginas\/entrar/);
  await tela.fill('#email', CONTA.email);
  await tela.fill('#senha', 'errada');
  await tela.keyboard.press('Enter');
  await tela.waitForSelector('[role=alert]:has-text("senha")');

  // The wrong password is still in the form and only the server's state changes, yet the alert
  // must now blame the server.
  for (const humor of ['manutencao', 'proxy'] as const) {
    fabricante.ficar(humor, 'api');
    await tela.click('button:text-is("Entrar")');
    await tela.waitForSelector(
      '[role=alert]:has-text("o servidor está fora do ar agora — não é a sua senha")',
    );
  }
});
