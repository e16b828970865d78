/*
 * Runs `ligarGanchos` in a real Chromium page, because it replaces the page's own `print` and
 * `Notification`. `abrirPainel` builds a page with a given bridge and a diary of print events;
 * each test then prints or notifies and compares what was written down. The browser is shared,
 * while each page gets a context of its own.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { type Browser, chromium, type Page } from 'playwright-core';
import { acharChromium } from '../../ferramentas/chromium.ts';
import { paraAPagina } from '../base/naPagina.ts';
import { calarImpressaoDaPagina } from '../paginas/vitrine/impressao.ts';
import { ligarGanchos } from './ganchos.ts';

let navegador: Browser;
before(async () => {
  navegador = await chromium.launch({ executablePath: acharChromium() });
});
after(() => navegador.close());

/** A page of the panel that writes down all that reaches it; `ponte` is the text of the program's bridge. */
async function abrirPainel(ponte: string): Promise<Page> {
  const contexto = await navegador.newContext({ permissions: ['notifications'] });
  const pagina = await contexto.newPage();
  // Every request is answered here, so the panel's address needs no network.
  await pagina.route('**', (rota) => rota.fulfill({ contentType: 'text/html', body: '<p>cupom</p>' }));
  await pagina.goto('https://painel.exemplo.example/dashboard');
  // The bridge must stand before the hooks are installed, since without `razidiDesktop` they
  // return false and change nothing. Functions and bridge enter as source text, so they can use
  // only what exists in the page.
  await pagina.evaluate(`
    globalThis.emSilencio = (${calarImpressaoDaPagina})(window);
    globalThis.diario = [];
    for (const nome of ['beforeprint', 'impressao-falhou', 'afterprint'])
      addEventListener(nome, ({ detail }) => diario.push(detail ? nome + ': ' + detail.motivo : nome));
    globalThis.razidiDesktop = ${ponte};
  `);
  // The program runs it after every load, and two loads may report the same document.
  for (const _ of [1, 2]) assert.equal(await pagina.evaluate(paraAPagina(ligarGanchos)), true);
  return pagina;
}

/**
 * The listener is in place before `print` is called, and the 50 ms after the first `afterprint`
 * leave time for a second one to show up in the diary.
 */
const imprimir = `new Promise((pronto) => {
  addEventListener('afterprint', () => setTimeout(() => pronto(diario), 50), { once: true });
  print();
})`;

// An empty reason, or an answer without `sucesso`, falls back to the general text; a rejected
// promise gives its error's message.
for (const [caso, resposta, contado] of [
  ['prints', `{ sucesso: true, motivo: '' }`, []],
  ['fails with a reason', `{ sucesso: false, motivo: 'sem papel' }`, ['sem papel']],
  ['fails without a word', `{ sucesso: false, motivo: '' }`, ['a impressora recusou o trabalho']],
  ['is refused at the door', `{ ok: false, erro: 'não' }`, ['a impressora recusou o trabalho']],
  ['breaks the bridge', `Promise.reject(new Error('a ponte caiu'))`, ['a ponte caiu']],
] as const)
  test(`a receipt that ${caso}: the panel learns it and its queue moves on once`, async () => {
    const pagina = await abrirPainel(`{
      imprimirNativo: async (texto) => (diario.push('cupom: ' + texto), ${resposta}),
    }`);
    // Set after the hooks went in, as the receipt is read only at the moment of printing.
    await pagina.evaluate(`globalThis.__cupomParaImpressora = 'Pedido 7'`);
    assert.deepEqual(await pagina.evaluate(imprimir), [
      'beforeprint',
      'cupom: Pedido 7',
      ...contado.map((motivo) => `impressao-falhou: ${motivo}`),
      'afterprint',
    ]);
  });

test('a receipt printed as a page, which tells its own end, moves the queue on once', async () => {
  const pagina = await abrirPainel(`{
    imprimirNativo: () => emSilencio(imprimirAPagina()).then(() => ({ sucesso: true })),
  }`);
  // Making the PDF fires the page's own `beforeprint` and `afterprint`. Inside `emSilencio` they
  // stay out of the diary, which keeps just the pair sent by the hook.
  await pagina.exposeFunction('imprimirAPagina', async () => void (await pagina.pdf()));
  assert.deepEqual(await pagina.evaluate(imprimir), ['beforeprint', 'afterprint']);

  // Outside a receipt the events are the page's own business.
  await pagina.pdf();
  // Two entries from the receipt and two from this PDF, so the silence ended with the receipt.
  assert.equal(await pagina.evaluate('diario.length'), 4);
});

test('only a notification that waits for an answer is an order, and the program hears of it after Windows', async () => {
  // Throws on purpose: the notification must survive a bridge that fails.
  const pagina = await abrirPainel(`{
    avisarPedidoNovo() {
      diario.push(criadas.join());
      throw new Error('o programa está fechando');
    },
  }`);
  const visto = await pagina.evaluate(`
    globalThis.criadas = [];
    const pedido = new Notification('Pedido 7', { requireInteraction: true, get body() { criadas.push(7); return ''; } });
    new Notification('Mensagem do cliente', { body: 'oi' });
    new Notification('Sem opções');
    [diario, pedido.title, typeof pedido.close, Notification.permission]
  `);
  assert.deepEqual(visto, [['7'], 'Pedido 7', 'function', 'granted']);
});
