/*
 * Plays two account holders, or one shopkeeper in two minds, on a simulated shop computer and
 * checks who holds the till afterwards. Each test builds a shop with `montarLoja`, starts the
 * program with `abrir`, and then works on two pages: the account page, reached by `telaDaConta`
 * through the tab bar, and the till's own page. An action on the first is judged by the words that
 * appear on the second. Where the screen is not enough, the lists in `fabricante` show which tills
 * and accounts the server holds.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { mudarSituacao } from '../simulacao/pdv/situacao.ts';
import { criarOCaixa, entrar, instalarOCaixa, montarLoja, sair, vender } from './apoio.ts';

const ZE = { email: 'ze@bar.example', senha: 'balcao', nomeDaLoja: 'Bar do Zé' };

async function telaDaConta(computador: Computador): Promise<Page> {
  await (await esperarPagina(computador, /paginas\/abas/)).click('#conta');
  return esperarPagina(computador, /paginas\/entrar/);
}

test('the till of one shop stays its own, whoever else signs in or signs up on its computer', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  fabricante.criarConta(ZE);
  abrir();
  await entrar(computador, ZE);
  const aba = await criarOCaixa(computador);
  await vender(aba);
  // The comparison after the sign-up is with this entry: a second till made for the new account
  // would lengthen the list and fail it.
  const [caixaDoZe] = fabricante.caixas;

  await (await telaDaConta(computador)).click('text=Sair da conta');
  // Without a second argument `entrar` uses its own default account, so the till of Zé now meets
  // somebody else.
  await entrar(computador);
  await aba.waitForSelector('text=O caixa deste computador é da loja “Bar do Zé”');

  // She forgets her password, and signs up anew.
  const tela = await telaDaConta(computador);
  await tela.click('text=Sair da conta');
  await tela.click('text=Criar agora');
  // The keys are the ids of the form's fields, which the loop turns into selectors such as
  // `#regNome`.
  for (const [campo, valor] of Object.entries({
    regNome: 'Marina',
    regWhatsapp: '11900000101',
    regEmail: 'nova@loja.example',
    regSenha: 'segredo',
    regLoja: 'Lanches',
    regPergunta: 'A cachorra',
    regChave: 'Pipoca',
  }))
    await tela.fill(`#${campo}`, valor);
  await tela.click('button:text-is("Criar a conta")');
  await tela.waitForSelector('#telaLogada >> text=já tem o caixa da loja “Bar do Zé”');
  assert.deepEqual(fabricante.caixas, [caixaDoZe]);

  await tela.click('text=Sair da conta');
  // Zé comes back to a till that sells at once, with no new install or link in between.
  await entrar(computador, ZE);
  await aba.waitForSelector('text=Toque num produto para começar');
  await vender(aba);
});

test('a till that the shopkeeper has let go stays so, until he makes a new one or links it again', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  abrir();
  const aba = await instalarOCaixa(computador);
  const [conta] = fabricante.contas;
  // Kept as a string before the release, because `conta` is read again below and its `caixa`
  // changes under the test.
  const velho = conta?.caixa;

  const soltar = async () => {
    const tela = await telaDaConta(computador);
    await tela.click('text=Desvincular o meu caixa');
    await tela.click('button:text-is("Desvincular")');
    await tela.waitForSelector('text=Caixa desvinculado');
    // The page is handed back with the result still showing, as one caller closes it and the other
    // goes on to make a new till there.
    return tela;
  };
  const tela = await soltar();
  await aba.waitForSelector('text=Você desligou este caixa da sua conta');
  assert.equal(conta?.caixa, '');
  await tela.click('.fechar');
  await aba.click('text=Ligar este caixa de novo');
  await aba.waitForSelector('text=Toque num produto para começar');
  assert.equal(conta?.caixa, velho);

  await (await soltar()).click('button:text-is("Criar o caixa")');
  await (await esperarPagina(computador, /paginas\/entrar/)).click('#comecar');
  await aba.waitForSelector('text=Toque num produto para começar');
  assert.notEqual(conta?.caixa, velho);
  // Both checks are needed: an empty id, which stands for no till at all, would also differ from
  // the old one.
  assert.notEqual(conta?.caixa, '');
});

test('who signs out leaves the till too: while it starts, and with a sale on its screen', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const ontem = abrir();
  await vender(await instalarOCaixa(computador));
  await sair(computador, ontem);

  // The slow start keeps the waiting page up long enough for the sign-out to fall in the middle of
  // it.
  mudarSituacao(computador.pasta, { demora: 4000 });
  const hoje = abrir();
  const aba = await esperarPagina(computador, /paginas\/sem-pdv/);
  await (await telaDaConta(computador)).click('text=Sair da conta');
  await aba.waitForSelector('text=E-mail do caixa');
  mudarSituacao(computador.pasta, { demora: 0 });

  await entrar(computador);
  // One product in the cart is the open sale that the next sign-out has to cope with.
  await aba.click('.grade >> text=X-salada');
  await (await telaDaConta(computador)).click('text=Sair da conta');
  await sair(computador, hoje);
  abrir();
  // A new run of the program has new pages, so the till is looked up again; asking for the e-mail
  // shows that the sign-out outlived the restart.
  await (await esperarPagina(computador, /^http:\/\/127\.0\.0\.1:5000/)).waitForSelector(
    'text=E-mail do caixa',
  );
});
