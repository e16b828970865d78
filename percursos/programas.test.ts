/*
 * Installs further programs from the first tab and checks that they live together with the rest:
 * one account for all, products passed between till and panel, and a clean removal. The helpers
 * click through the first tab's list and dialogs, and the tests then look at the bar, where an
 * installed program gets its own tab, and at the page that the program serves. An installation
 * goes on after instalar returns, so each caller waits for the outcome it expects.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { entrar, instalarOCaixa, montarLoja, sair } from './apoio.ts';

async function abrirInicio(computador: Computador): Promise<Page> {
  // The tab has to be clicked before its page is awaited, because another tab may be in front.
  await (await esperarPagina(computador, /paginas\/abas/)).click('#inicio');
  return esperarPagina(computador, /paginas\/inicio/);
}

async function instalar(inicio: Page): Promise<void> {
  // Two buttons bear the same word: the one in the list only opens the dialog, and the one in the
  // dialog starts the download.
  await inicio.click('li:has-text("Nuvra OS") >> button:text-is("Instalar")');
  await inicio.click('dialog button:text-is("Instalar")');
}

test('the service-order program: a broken line, a second try, signed in and out with the account, and gone again', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  const primeiro = abrir();
  await entrar(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const inicio = await abrirInicio(computador);
  assert.equal(await barra.locator('#os').count(), 0);

  // The first download breaks off in the middle; the second try goes through the same clicks and
  // must not stumble over what the first left behind.
  fabricante.publicarMotor('cortado');
  await instalar(inicio);
  await inicio.waitForSelector('text=Não deu para instalar: a conexão caiu no meio do download');
  fabricante.publicarMotor();
  await instalar(inicio);
  await inicio.waitForSelector('text=já está na barra de cima');

  await barra.click('#os');
  const os = await esperarPagina(computador, /5002/);
  await os.waitForSelector('text=Ordens de serviço');

  // What a customer left for repair is nobody else's business.
  await barra.click('#conta');
  await (await esperarPagina(computador, /paginas\/entrar/)).click('text=Sair da conta');
  // The program has to notice a sign-out made on the account screen, with no click on its own
  // page.
  await os.waitForSelector('text=E-mail do caixa');
  await entrar(computador);
  await os.waitForSelector('text=Ordens de serviço');
  await sair(computador, primeiro);

  // The next morning without internet it opens with what is here, and nobody signs in again.
  fabricante.ficar('fora');
  abrir();
  const amanha = await esperarPagina(computador, /5002/);
  await amanha.waitForSelector('text=Ordens de serviço');
  fabricante.ficar('normal');

  const deNovo = await abrirInicio(computador);
  await deNovo.click('[title="Mais opções"]');
  await deNovo.click('text=Remover deste computador');
  await deNovo.click('dialog button:text-is("Remover")');
  await deNovo.waitForSelector('text=Nuvra OS Assistência removido deste computador.');
  // The bar's page is looked up again at each attempt, and the tab must go without a restart.
  await esperar(
    async () => (await (await esperarPagina(computador, /paginas\/abas/)).locator('#os').count()) === 0,
  );
});

test('a product saved in one program appears in the other, and both stay signed in', async (t) => {
  const { computador, loja, abrir } = await montarLoja(t);
  abrir();
  const caixa = await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);

  await caixa.keyboard.press('F6');
  await caixa.click('li:has-text("Bolo de fubá") >> text=Mudar');
  // Typed as 9.5 at the till and kept as 950 in the shop's products, in hundredths.
  await caixa.fill('[name=preco]', '9.5');
  await caixa.click('text=Salvar');
  await caixa.waitForSelector('text="Bolo de fubá" entrou na Vitrine. Sem foto');
  const bolo = loja.produtos.find(({ nome }) => nome === 'Bolo de fubá');
  assert.equal(bolo?.preco, 950);

  await barra.click('#vitrine');
  const painel = await esperarPagina(computador, /\/dashboard/);
  await painel.click('nav >> text=Produtos');
  // The other direction: what is saved on the panel gets a code at the till.
  await painel.click('li:has-text("Pizza de calabresa") >> text=Mudar');
  await painel.click('text=Salvar');
  await painel.waitForSelector('text="Pizza de calabresa" entrou no caixa. Ele ganhou o código');

  // Two programs at one host: neither takes the other's session away.
  await instalar(await abrirInicio(computador));
  await (await abrirInicio(computador)).waitForSelector('text=já está na barra de cima');
  await barra.click('#os');
  await (await esperarPagina(computador, /5002/)).waitForSelector('text=Ordens de serviço');
  // Asked from inside the till's page, so that it goes with the till's own session. Browsers do
  // not separate cookies by port, so the program on 5002 could overwrite the till's if both used
  // the same name.
  const dentro = "fetch('/api/auth/status').then((r) => r.json()).then((r) => r.logged_in)";
  assert.equal(await caixa.evaluate(dentro), true);
});
