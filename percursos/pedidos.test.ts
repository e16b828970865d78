/*
 * Runs the program on a simulated computer and checks what a shopkeeper would notice of an
 * incoming order: the notification, the counts on bubble and bar, the receipt on paper. The tests
 * start from abrirALoja, which leaves a signed-in program hidden in the tray with an empty order
 * list, and chegarPedido then makes orders on the maker's side. From there they act by gestures,
 * tray entries and clicks, and read the outcome from computador.area(), the pages and the
 * printer's sheets. Results arrive with a delay, so an esperar on something visible has to come
 * before a check that reads a state only once.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { textoDoCupom } from '../simulacao/impressora/cupom.ts';
import {
  bytesDaFolha,
  gravarImpressoras,
  type Impressora,
  lerImpressoras,
  lerPapel,
} from '../simulacao/impressora/impressoras.ts';
import {
  bandejaPronta,
  derrubar,
  entrar,
  janelaDoPrograma,
  montarLoja,
  NA_BANDEJA,
  naBandeja,
  sair,
} from './apoio.ts';

/** The morning after the shopkeeper signed in: Windows started the program, and nobody has touched it. */
async function abrirALoja(t: TestContext) {
  // The first run exists only to sign in and end properly; the second then has to find the session
  // by itself, since nobody fills in the sign-in again.
  const { computador, fabricante, loja, abrir } = await montarLoja(t);
  const ontem = abrir();
  await entrar(computador);
  await sair(computador, ontem);

  // Waiting for the empty list and the tray means that an order made by a test meets a panel that
  // is already loaded, so the first number is 1 and no older order disturbs the counts.
  const hoje = abrir(NA_BANDEJA);
  const painel = await esperarPagina(computador, /\/dashboard/);
  await painel.waitForSelector('text=Nenhum pedido ainda');
  await bandejaPronta(computador);
  return { computador, painel, hoje, abrir, chegarPedido: () => fabricante.novoPedido(loja.id) };
}

/**
 * The bubble is known by staying on top of other windows. The result is undefined once the tray
 * has taken it away, and tests rely on that.
 */
const janelaDaBolha = (computador: Computador) =>
  computador.area().janelas.find(({ sempreNoTopo }) => sempreNoTopo);

/**
 * A missing element and an empty one both read as 0, so a count of 0 does not prove that the badge
 * is there. The selector goes in as an argument because the function runs inside the page and
 * cannot see variables from here.
 */
const numeroEm = (pagina: Page, onde: string) =>
  pagina.evaluate((onde) => Number(document.querySelector(onde)?.textContent ?? 0), onde);

/** Of the receipt printer; the other one stays as it is. */
function mudarImpressora({ pasta }: Computador, mudanca: Partial<Impressora>): void {
  // The receipt printer is the first of the list. The list is written back whole, so the rest has
  // to go along, and mudanca is spread last so that its fields win.
  const [termica, ...outras] = lerImpressoras(pasta);
  assert.ok(termica);
  gravarImpressoras(pasta, [{ ...termica, ...mudanca }, ...outras]);
}

/** The numbers of the orders whose receipts came out, oldest first. */
const papel = ({ pasta }: Computador) =>
  lerPapel(pasta).map(({ id, tipo }) =>
    tipo === 'pagina' ? 'página' : Number(/PEDIDO (\d+)/.exec(textoDoCupom(bytesDaFolha(pasta, id)))?.[1]),
  );

test('ten orders in a row: each is announced, counted until it is seen, and printed or explained', async (t) => {
  const { computador, painel, chegarPedido } = await abrirALoja(t);
  assert.equal(computador.dormeSozinho(), false, 'asleep it would ring for nobody');
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const bolha = await esperarPagina(computador, /paginas\/bolha/);
  // Bubble first, bar second; both have to agree, because they are two pages fed separately.
  const contados = async () => [await numeroEm(bolha, '.conta'), await numeroEm(barra, '#vitrine .ponto')];
  // Only notifications that stay until somebody acts are orders here; passing ones, such as the
  // word that the program goes on running, are left out.
  const anunciados = () => computador.area().notificacoes.filter(({ exigeInteracao }) => exigeInteracao);

  // The window has not been opened today.
  for (let i = 0; i < 9; i++) chegarPedido();
  // Nine orders come without a pause between them, and nine separate notifications must stand:
  // none may replace another or be swallowed.
  await esperar(() => anunciados().length === 9);
  await esperar(async () => (await contados()).every((conta) => conta === 9), { que: 'a count of 9' });
  assert.equal(janelaDoPrograma(computador)?.visivel, false);

  // A plain click on the bubble has to show the window with the orders in front, and seeing them
  // is what clears both counts.
  await bolha.click('.bolha');
  await esperar(() => janelaDoPrograma(computador)?.focada);
  await esperar(async () => (await contados()).every((conta) => conta === 0), { que: 'a count of 0' });
  chegarPedido();
  // The notification and the tenth card come first. Read earlier, the counts would be 0 merely
  // because the order had not arrived.
  await esperar(() => anunciados().length === 10);
  await painel.waitForFunction(() => document.querySelectorAll('.cartao.novo').length === 10);
  assert.deepEqual(await contados(), [0, 0], 'an order that is being looked at is not counted');

  // Counts finished print jobs inside the page. The number lives in the page's globals, so a
  // reload in the middle of the test would lose it.
  await painel.evaluate(`
    globalThis.terminados = 0;
    addEventListener('afterprint', () => terminados++);
  `);
  // Clicks through the orders without waiting for paper, so several receipts can be under way
  // together. The exact match text-is keeps 1 from also hitting the card of 10.
  const aceitar = async (...numeros: number[]) => {
    for (const numero of numeros)
      await painel.click(`.cartao:has(.numero:text-is("${numero}")) >> text=Aceitar e imprimir`);
  };
  await aceitar(1, 2);
  await esperar(() => papel(computador).length === 2);

  // The spooler gets stuck, and goes on before the program gives up.
  mudarImpressora(computador, { situacao: 'travada' });
  await aceitar(3, 4);
  // Long enough for a stuck job to be noticed, yet short of the moment when the program gives up;
  // receipts 3 and 4 must still come out, which makes 4 sheets.
  await pausa(8000);
  mudarImpressora(computador, { situacao: 'pronta' });
  await esperar(() => papel(computador).length === 4);

  // The printer stays in the list and is merely no longer the default one; that is enough for the
  // receipt of order 5 to fail.
  mudarImpressora(computador, { padrao: false });
  await aceitar(5);
  await painel.waitForSelector('.cartao:has(.numero:text-is("5")) >> text=O cupom não saiu');
  const aviso = await esperar(() =>
    computador.area().notificacoes.find(({ titulo }) => titulo === 'Um cupom não saiu'),
  );
  assert.match(aviso.corpo, /o Windows não achou a impressora escolhida/);
  assert.ok(aviso.exigeInteracao, 'it stays until somebody has seen it');
  // It also requires interaction, so anunciados would count it; left open, it would keep the wait
  // for 0 below from ending.
  await computador.gesto({ tipo: 'notificacao', notificacao: aviso.id, acao: 'fechar' });
  mudarImpressora(computador, { padrao: true });

  await aceitar(6, 7, 8, 9, 10);
  await esperar(() => papel(computador).length === 9);
  // Order 5 is absent although the printer was back before 6 was accepted: a failed receipt does
  // not slip out later, and it does not hold up those behind it.
  assert.deepEqual(papel(computador), [1, 2, 3, 4, 6, 7, 8, 9, 10]);
  // Ten, not nine: the page is told the end of the job for order 5 too, although no paper came.
  await esperar(() => painel.evaluate('terminados === 10'));
  await esperar(() => anunciados().length === 0, { que: 'no word of orders that are accepted' });
  assert.equal(await painel.locator('text=O cupom não saiu').count(), 1);
});

test('an order that arrives behind the account screen is counted, and its notification brings it to the front', async (t) => {
  const { computador, chegarPedido } = await abrirALoja(t);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const bolha = await esperarPagina(computador, /paginas\/bolha/);
  const contados = () => numeroEm(bolha, '.conta');
  await naBandeja(computador, 'Abrir painel');
  const inicio = await esperarPagina(computador, /paginas\/inicio/);
  await esperar(() => inicio.evaluate('document.hasFocus()'), { que: 'the keyboard on the first tab' });
  // The orders tab is chosen first, so that it is the one lying behind the account screen when the
  // order comes.
  await barra.click('#vitrine');
  await barra.click('#conta');
  const tela = await esperarPagina(computador, /paginas\/entrar/);
  const janela = janelaDoPrograma(computador);
  assert.ok(janela);
  // Each of these can move the keyboard focus; afterwards it has to be on the account screen, not
  // on the covered tab.
  for (const acao of ['minimizar', 'restaurar', 'maximizar'] as const)
    await computador.gesto({ tipo: 'janela', janela: janela.id, acao });
  await esperar(() => tela.evaluate('document.hasFocus()'), { que: 'the keyboard on the screen in front' });

  chegarPedido();
  await esperar(async () => (await contados()) === 1, { que: 'a count of 1' });
  assert.equal(
    janelaDaBolha(computador)?.visivel,
    false,
    'a click meant for the program is not for the bubble',
  );
  // The window is open, but its orders are covered, so the order counts as unseen on the bar as
  // well.
  assert.equal(await numeroEm(barra, '#vitrine .ponto'), 1);
  await computador.gesto({ tipo: 'janela', janela: janela.id, acao: 'fechar' });
  await esperar(() => janelaDaBolha(computador)?.visivel, { que: 'the bubble, without the window' });
  const pedido = computador.area().notificacoes.find(({ exigeInteracao }) => exigeInteracao);
  assert.ok(pedido);
  // Clicking has to do two things: bring back the closed window and uncover the orders. Focus
  // alone would leave the count at 1.
  await computador.gesto({ tipo: 'notificacao', notificacao: pedido.id, acao: 'clicar' });
  await esperar(() => janelaDoPrograma(computador)?.focada);
  await esperar(async () => (await contados()) === 0, { que: 'a count of 0' });
  // The bar, and the one tab whose page is there.
  assert.equal(janelaDoPrograma(computador)?.vistas.filter(({ visivel }) => visivel).length, 2);
});

test('the bubble comes back with its count from a page that died and from a screen that is gone', async (t) => {
  const { computador, chegarPedido } = await abrirALoja(t);
  chegarPedido();
  const morta = await esperarPagina(computador, /paginas\/bolha/);
  // The mark dies with the page, which is how the check below tells a new bubble from the old one.
  await morta.evaluate('globalThis.morta = true');
  await derrubar(morta);
  await esperar(
    async () => {
      // The page is looked up afresh at each attempt, and an error from one that is just going
      // away means not yet. No second order comes, so the 1 must be handed to the new page by the
      // program.
      const bolha = await esperarPagina(computador, /paginas\/bolha/);
      return bolha
        .evaluate(`!globalThis.morta && document.querySelector('.conta')?.textContent === '1'`)
        .catch(() => false);
    },
    { que: 'a bubble with a count of 1' },
  );

  const antes = janelaDaBolha(computador);
  const telas = computador.area().telas;
  computador.definirTelas(telas.map((tela) => ({ ...tela, largura: 1024, altura: 600 })));
  // A missing bubble reads as 2000 and so keeps the wait going. On the smaller screen it must move
  // inside the 1024, and with the old screens back it returns to its former x.
  await esperar(() => (janelaDaBolha(computador)?.x ?? 2000) < 1024);
  computador.definirTelas(telas);
  await esperar(() => janelaDaBolha(computador)?.x === antes?.x);
});

test('the tray silences this computer, takes the bubble away and promises nothing without WhatsApp', async (t) => {
  const { computador, painel, chegarPedido } = await abrirALoja(t);
  // Alt+F4 after a click on the bubble is meant for another window.
  const bolha = janelaDaBolha(computador)?.id ?? 0;
  await computador.gesto({ tipo: 'janela', janela: bolha, acao: 'fechar' });

  await naBandeja(computador, 'Não tocar neste computador');
  await esperar(() => computador.area().notificacoes.find(({ titulo }) => titulo.startsWith('🔕')));
  chegarPedido();
  await painel.waitForSelector('.cartao.novo');
  // The one notification is the word about the silence itself. The card was awaited first, so the
  // order has arrived and was not announced.
  assert.equal(computador.area().notificacoes.length, 1);

  // It outlived the request to close and the silence; only its own tray entry removes it.
  assert.ok(janelaDaBolha(computador));
  await naBandeja(computador, 'Bolha flutuante');
  await esperar(() => !janelaDaBolha(computador));

  await naBandeja(computador, 'Responder cliente sozinho (WhatsApp)');
  const caixa = await esperar(() => computador.area().caixas[0]);
  assert.equal(caixa.mensagem, 'Falta conectar o WhatsApp da loja.');
  // Answering the box must lead to the page where WhatsApp is connected, with the window in front.
  await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: 0 });
  await (await esperarPagina(computador, /paginas\/whatsapp/)).waitForSelector('text=Conectar o WhatsApp');
  assert.ok(janelaDoPrograma(computador)?.focada);
});

test('a bubble that was dragged aside opens nothing, and is there again after a restart', async (t) => {
  const { computador, hoje, abrir } = await abrirALoja(t);
  const nasceu = janelaDaBolha(computador);
  const vista = nasceu?.vistas[0]?.id;
  assert.ok(nasceu && vista);
  // Positions count from the corner of the bubble's view, not of the screen; 38 is the middle of
  // its 76.
  const mouse = (acao: 'apertar' | 'mover' | 'soltar', x: number) =>
    computador.gesto({ tipo: 'mouse', vista, acao, x, y: 38, botao: 'left' });
  const lugar = () => {
    const { x, y, largura, altura } = janelaDaBolha(computador) ?? nasceu;
    return { x, y, largura, altura };
  };
  // Pressed at 38 and moved to 8, the hand goes 30 to the left, and the window with it.
  const arrastada = { x: nasceu.x - 30, y: nasceu.y, largura: 76, altura: 76 };

  await mouse('apertar', 38);
  await mouse('mover', 8);
  await esperar(() => lugar().x === arrastada.x);
  // The window followed the hand, which is over its middle again.
  await mouse('soltar', 38);
  // Letting go after a drag must not pass for a click, which would open the program.
  assert.equal(janelaDoPrograma(computador)?.visivel, false);
  await sair(computador, hoje);

  abrir(NA_BANDEJA);
  // lugar falls back to the first position while there is no bubble, so the bubble has to be
  // awaited before its place is compared.
  await esperar(() => janelaDaBolha(computador));
  assert.deepEqual(lugar(), arrastada);
});

test('a panel whose script got lost on the way comes back by itself', async (t) => {
  const { computador, painel, chegarPedido } = await abrirALoja(t);
  // Only the first request for the script fails; the next one gets through, if the program makes
  // it.
  await painel.route('**/pagina.js', (rota) => rota.abort('connectionreset'), { times: 1 });
  // The reload is put off by a timer so that evaluate can return before its page is torn down.
  await painel.evaluate('void setTimeout(() => location.reload())');
  await painel.waitForSelector('text=Nenhum pedido ainda', { state: 'detached' });
  chegarPedido();
  await esperar(() => computador.area().notificacoes.some(({ exigeInteracao }) => exigeInteracao));
});
