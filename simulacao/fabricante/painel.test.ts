/*
 * Drives the web panel in a real Chromium against the simulated maker, from the login form down to
 * the printed receipt. Both tests share one browser, and each opens a context of its own, so no
 * session or ringing choice leaks from one to the other. Orders are put into the maker directly or
 * through the panel's own button, and then looked for in the page. Notices and receipts leave no
 * trace in the page's text, so a script put in before the page loads collects them in
 * `window.visto`, which the test reads back.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { type Browser, chromium, type Page } from 'playwright-core';
import { acharChromium } from '../../ferramentas/chromium.ts';
import { PACIENCIA_MS } from '../computador/esperar.ts';
import { type Fabricante, ligarFabricante } from './fabricante.ts';

let fabricante: Fabricante;
let navegador: Browser;

before(async () => {
  fabricante = await ligarFabricante();
  navegador = await chromium.launch({ executablePath: acharChromium() });
});
// The browser goes first: an open panel keeps a request waiting at the server for news of orders.
after(async () => {
  await navegador.close();
  await fabricante.desligar();
});

/** A browser that notes what the panel announces and prints; a receipt ends only when the test says so. */
async function abrirPainel(): Promise<Page> {
  // With the permission granted beforehand, `Notification.permission` reads 'granted' and the
  // panel announces orders without asking.
  const contexto = await navegador.newContext({ permissions: ['notifications'] });
  contexto.setDefaultTimeout(PACIENCIA_MS);
  // Runs in the page ahead of its own scripts, so the panel never sees the originals. Playwright
  // sends the function over as text, hence nothing from the test's scope can be used inside it.
  await contexto.addInitScript(() => {
    const visto = { avisos: [] as unknown[], cupons: [] as unknown[] };
    Object.assign(window, {
      visto,
      // Opens no dialog and fires no `afterprint`, so the panel takes the receipt for still
      // printing until the test dispatches that event.
      print: () => visto.cupons.push(Reflect.get(window, '__cupomParaImpressora')),
      Notification: class extends Notification {
        constructor(titulo: string, opcoes?: NotificationOptions) {
          super(titulo, opcoes);
          visto.avisos.push([titulo, opcoes?.requireInteraction === true]);
        }
      },
    });
  });
  const pagina = await contexto.newPage();
  await pagina.goto(fabricante.enderecos.painel);
  return pagina;
}

/**
 * The list's name travels as an argument because the function runs in the page; what comes back is
 * a copy of the list as it stands at that moment.
 */
const visto = (pagina: Page, lista: 'avisos' | 'cupons'): Promise<unknown[]> =>
  pagina.evaluate((nome) => Reflect.get(Reflect.get(window, 'visto'), nome), lista);

test('a shop signs in, hears of each order and prints its receipts one after the other', async () => {
  const email = 'marina@loja.example';
  const { loja } = fabricante.criarConta({ email, senha: 'segredo1', nomeDaLoja: 'Cantina' });
  const pagina = await abrirPainel();
  await pagina.getByLabel('E-mail').fill(email);
  await pagina.getByLabel('Senha').fill('outra senha');
  await pagina.getByRole('button', { name: 'Entrar' }).click();
  await pagina.getByText('senha errada').waitFor();
  await pagina.getByLabel('Senha').fill('segredo1');
  await pagina.getByRole('button', { name: 'Entrar' }).click();

  await pagina.getByText('Nenhum pedido ainda').waitFor();
  fabricante.novoPedido(loja.id, { cliente: 'Ana' });
  await pagina.getByRole('button', { name: 'Pedido de teste' }).click();
  await pagina.getByText('2 pedidos novos esperando').waitFor();
  assert.deepEqual(await visto(pagina, 'avisos'), [
    ['Pedido novo: nº 1', true],
    ['Pedido novo: nº 2', true],
  ]);

  // A locator searches anew at each use. The last button belongs to order 1, as the receipts below
  // show; once `nth(1)` is gone a single button is left, and only then can the plain `click()`
  // work, since Playwright refuses a locator that matches two.
  const aceitar = pagina.getByRole('button', { name: 'Aceitar e imprimir' });
  await aceitar.last().click();
  await aceitar.nth(1).waitFor({ state: 'detached' });
  await aceitar.click();
  await aceitar.waitFor({ state: 'detached' });
  const numeros = async () =>
    (await visto(pagina, 'cupons')).map((cupom) => /PEDIDO (\d+)/.exec(String(cupom))?.[1]);
  assert.deepEqual(await numeros(), ['1'], 'the second receipt waits for the first one to end');

  // The pattern is anchored at both ends, so in print the body may show nothing besides the
  // receipt.
  await pagina.emulateMedia({ media: 'print' });
  assert.match(await pagina.locator('body').innerText(), /^=+\s+CANTINA.+Cliente: Ana.+=$/s);
  await pagina.emulateMedia({ media: 'screen' });

  // The failure has to come before `afterprint`: it belongs to the receipt still being printed,
  // and the end of that one lets the second out.
  await pagina.evaluate(() => {
    dispatchEvent(new CustomEvent('impressao-falhou', { detail: { motivo: 'sem papel' } }));
    dispatchEvent(new Event('afterprint'));
  });
  await pagina.waitForFunction(() => Reflect.get(window, 'visto').cupons.length === 2);
  assert.deepEqual(await numeros(), ['1', '2']);
  await pagina.getByRole('button', { name: /Ana/ }).click();
  await pagina.getByText('O cupom não saiu: sem papel').waitFor();
  assert.deepEqual((await visto(pagina, 'avisos')).at(-1), ['O cupom não saiu', false]);
});

test('a session written into its storage opens the panel, and an expired one is renewed', async () => {
  let relogio = 0;
  const outro = await ligarFabricante({ agora: () => relogio });
  try {
    const { loja } = outro.criarConta({ email: 'a@loja.example', senha: 'segredo1', nomeDaLoja: 'Padaria' });
    const resposta = await fetch(`${outro.enderecos.api}/api/auth/login`, {
      method: 'POST',
      body: JSON.stringify({ email: 'a@loja.example', password: 'segredo1' }),
    });
    const entrada: Record<string, string> = await resposta.json();
    const contexto = await navegador.newContext();
    // The login's answer is stored key by key as it came, so its field names are the very names
    // under which the panel looks for its session.
    await contexto.addInitScript((chaves) => {
      for (const [chave, valor] of Object.entries(chaves)) localStorage.setItem(chave, String(valor));
      localStorage.setItem('avisar_pedido_novo_neste_pc', 'nao');
    }, entrada);
    // Two hours pass on this maker's clock alone, after the login and before the page opens, so
    // the stored session is already old at the first request.
    relogio += 2 * 3600 * 1000;
    const pagina = await contexto.newPage();
    await pagina.goto(`${outro.enderecos.painelReserva}/dashboard#ir:configuracoes:Minha%20loja`);
    await pagina.getByRole('heading', { name: 'Minha loja' }).waitFor();
    // The panel has followed the address to the card and then removed it, so a reload would not
    // lead there again.
    assert.equal(new URL(pagina.url()).hash, '');
    outro.novoPedido(loja.id);
    await pagina.getByText('🔕 1 pedido novo esperando').waitFor();
  } finally {
    await outro.desligar();
  }
});
