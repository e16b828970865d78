/*
 * Ends the sessions on the maker's side and checks that one sign-in, wherever it is made, brings
 * every part of the program back. The proof is twofold: pages show the shop's name again, and
 * tocou makes a fresh order and waits for its notification. The tests repeat tocou after each step
 * that could cost the connection, such as a reload or a restart.
 */
import { type TestContext, test } from 'node:test';
import type { Page } from 'playwright-core';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { mandarNoCaixa } from '../simulacao/pdv/servidor.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import { CONTA, entrar, instalarOCaixa, montarLoja, NA_BANDEJA, naBandeja, sair } from './apoio.ts';

const painelDe = (computador: Computador) => esperarPagina(computador, /\/dashboard/);

/**
 * Signs in on the panel itself and not on the account screen; the shop's name appears only once
 * the server has accepted it.
 */
async function entrarNoPainel(painel: Page): Promise<void> {
  await painel.fill('input[type=email]', CONTA.email);
  await painel.fill('input[type=password]', CONTA.senha);
  await painel.keyboard.press('Enter');
  await painel.waitForSelector(`text=${CONTA.nomeDaLoja}`);
}

/** A shop that was signed in yesterday, and whose session the maker ended overnight. */
async function abrirDepoisDoFim(t: TestContext) {
  const loja = await montarLoja(t);
  const ontem = loja.abrir();
  await entrar(loja.computador);
  // The name is awaited so that the panel is really signed in before the program ends; otherwise
  // there might be no session to lose.
  await (await painelDe(loja.computador)).waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await sair(loja.computador, ontem);
  loja.fabricante.encerrarSessoes();
  return loja;
}

/**
 * The title holds the number of the order just made, so the notification of an earlier one cannot
 * satisfy the wait.
 */
const tocou = ({ computador, fabricante, loja }: Awaited<ReturnType<typeof montarLoja>>) => {
  const { numero } = fabricante.novoPedido(loja.id);
  return notificou(computador, `Pedido novo: nº ${numero}`);
};

const notificou = (computador: Computador, oque: string) =>
  esperar(() => computador.area().notificacoes.some(({ titulo }) => titulo === oque), { que: `"${oque}"` });

test('the maker ended the session: the shop reads it at once, signs in on the panel, and orders ring for good', async (t) => {
  const loja = await abrirDepoisDoFim(t);
  const { computador, abrir } = loja;
  const hoje = abrir(NA_BANDEJA);
  await notificou(computador, 'Entre de novo na sua conta');
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#encarte');
  // This page is opened while signed out and then left alone; after the sign-in on the panel it
  // must show the shop without a reload by the test.
  const encarte = await esperarPagina(computador, /\/encarte/);
  await encarte.waitForSelector('input[type=password]');

  const painel = await painelDe(computador);
  await entrarNoPainel(painel);
  await tocou(loja);
  await encarte.waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await barra.waitForSelector(`#conta:has-text("${CONTA.email}")`);
  await barra.click('#vitrine');
  await naBandeja(computador, 'Recarregar');
  await painel.waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await tocou(loja);
  await sair(computador, hoje);

  // Started once more without signing in: the new session must have been kept.
  abrir(NA_BANDEJA);
  await (await painelDe(computador)).waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await tocou(loja);
});

test('a till that can no longer prove its account asks for one sign-in, which brings everything back', async (t) => {
  const loja = await montarLoja(t);
  const { computador, fabricante, abrir } = loja;
  abrir();
  const caixa = await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#encarte');
  const encarte = await esperarPagina(computador, /\/encarte/);
  await encarte.waitForSelector(`text=${CONTA.nomeDaLoja}`);

  fabricante.encerrarSessoes();
  // Empties the till's own list of sessions too, so that it has neither the maker's word nor its
  // own to go by.
  await mandarNoCaixa(`http://${enderecoLocal(computador.pasta)}:5000`, { livro: { sessoes: [] } });
  // The till is left and entered again, and from then on it has to ask for the account instead of
  // showing products.
  await barra.click('#vitrine');
  await barra.click('#pdv');
  await caixa.waitForSelector('text=Entre de novo na sua conta');
  await barra.waitForSelector('#conta:has-text("Entrar de novo")');
  await caixa.click('text=Entrar na minha conta');
  await entrar(computador);
  await caixa.waitForSelector('text=Toque num produto para começar');
  // Neither page was touched after the sign-in, so both must have recovered through it alone.
  for (const pagina of [await painelDe(computador), encarte])
    await pagina.waitForSelector(`text=${CONTA.nomeDaLoja}`);
  await tocou(loja);
});
