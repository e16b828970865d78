/*
 * Takes the till through its life on a simulated computer: install, sale, restart, update, an end
 * in mid-start and a change of account. The tests use the program's pages as a shopkeeper would
 * and look behind them with `processosDoCaixa`, which shows whether the till's own processes have
 * come, changed or gone. Quitting through `sair` comes before each look at what is left behind and
 * before each new start.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { mandarNoCaixa } from '../simulacao/pdv/servidor.ts';
import { mudarSituacao } from '../simulacao/pdv/situacao.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import { cupons, entrar, instalarOCaixa, montarLoja, processosDoCaixa, sair, vender } from './apoio.ts';

const CAIXA = /^http:\/\/127\.0\.0\.1:5000/;

test('from the first install to the first sale, and the next morning the till is simply there', async (t) => {
  const { computador, fabricante, loja, abrir } = await montarLoja(t);
  const primeiro = abrir();
  const aba = await instalarOCaixa(computador);
  await vender(aba);

  // The web store's orders get their fiscal notes from the same till, and it learns where their payments go.
  const painel = await esperarPagina(computador, /\/dashboard/);
  fabricante.novoPedido(loja.id);
  await painel.click('text=Aceitar e imprimir');
  await painel.click('.cartao .abrir');
  await painel.click('text=Emitir nota fiscal');
  await painel.waitForSelector('text=Nota fiscal emitida');
  assert.ok(cupons(computador).some(({ texto }) => texto.includes('Nota Fiscal de Consumidor')));
  // Evaluated in the panel's page, since it is the web store that hands this over through
  // `razidiDesktop`; the question that follows tells it that something is configured.
  await painel.evaluate('razidiDesktop.pdv.mercadoPago("APP-1")');
  const temToken = 'razidiDesktop.pdv.temMercadoPago().then(({ configurado }) => configurado)';
  assert.equal(await painel.evaluate(temToken), true);

  await sair(computador, primeiro);
  assert.deepEqual(processosDoCaixa(computador), [], 'the till ends with the program that started it');

  // No internet today. Nobody opens the till's tab, and nobody waits for it.
  fabricante.ficar('fora');
  abrir();
  // Nothing clicks `#pdv` in this second run, so the page can be there only if the program started
  // the till unasked.
  const amanha = await esperarPagina(computador, CAIXA);
  await amanha.waitForSelector('text=Toque num produto para começar');
  await vender(amanha);
  await amanha.keyboard.press('F2');
  // One sale in each run makes 2: yesterday's is still counted after the restart.
  await amanha.waitForSelector('dd:text-is("2")');
});

test('a newer till never takes a cart away, until the shopkeeper says so', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  abrir();
  const aba = await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await aba.click('.grade >> text=X-salada');

  fabricante.publicarPacote();
  // Leaving the tab and returning to it must not bring the update about either.
  await barra.click('#vitrine');
  await barra.click('#pdv');
  // The till's page looks for a newer version from time to time.
  await aba.evaluate('conferirSeSaiuVersaoNova()');
  await aba.waitForSelector('text=Saiu uma versão nova do NuvraPDV');
  // The newer version is announced, and the product is still in the cart.
  assert.equal(await aba.textContent('#total'), 'R$ 21,90');

  // Noted before the update, so that a different first process afterwards proves that the till was
  // really replaced.
  const [antes] = processosDoCaixa(computador);
  await aba.click('text=Atualizar agora');
  await aba.waitForSelector('text=Abrindo o seu caixa…');
  await aba.waitForSelector('text=Toque num produto para começar');
  assert.notEqual(processosDoCaixa(computador)[0], antes);
  assert.equal(await aba.locator('text=Saiu uma versão nova do NuvraPDV').count(), 0);
});

test('the program ends while the till is on its way, and leaves nothing behind', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  // Far longer than the test runs, so the till is certain to be still starting when the program
  // ends.
  mudarSituacao(computador.pasta, { demora: 600_000 });
  const programa = abrir();
  await entrar(computador);
  await (await esperarPagina(computador, /paginas\/abas/)).click('#pdv');
  const aba = await esperarPagina(computador, /paginas\/sem-pdv/);
  await aba.click('text=Instalar o NuvraPDV agora');
  await aba.waitForSelector('text=O caixa está iniciando');
  // Waits for more than one process, so that there is a whole family to clear away and not just
  // its head.
  await esperar(() => processosDoCaixa(computador).length > 1);
  await sair(computador, programa);
  assert.deepEqual(processosDoCaixa(computador), []);
});

test('the till is signed out with the account, and one with sales is not given to another account', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  abrir();
  const aba = await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);

  // Opened on another computer, the till is wanted here again when its tab is touched.
  await mandarNoCaixa(`http://${enderecoLocal(computador.pasta)}:5000`, { substituir: true });
  // The wait is set up before the click; begun afterwards, it could miss a page that loads
  // quickly.
  const deNovo = aba.waitForEvent('domcontentloaded');
  await barra.click('#pdv');
  await deNovo;
  await vender(aba);

  await barra.click('#conta');
  await (await esperarPagina(computador, /paginas\/entrar/)).click('text=Sair da conta');
  await aba.waitForSelector('text=E-mail do caixa');

  const outra = { email: 'rafael@loja.example', senha: 'segredo', nomeDaLoja: 'Lanches do Rafa' };
  const { conta } = fabricante.criarConta(outra);
  // The second account gets a till of its own on the server, which therefore differs from the one
  // with sales on this computer.
  conta.caixa = fabricante.criarCaixa({ email: outra.email, senha: 'do caixa' }).id;
  await entrar(computador, outra);
  await aba.waitForSelector('text=Este computador tem um caixa diferente do da sua conta');
});
