/*
 * One sale is followed from two sides: the shopkeeper's pages are clicked, and the customer's
 * window on the second monitor has to keep up. The display is switched on while there is one
 * screen, so its window may open only when the second is plugged in. In the middle of the payment
 * that screen is taken away and given back, and the new window must show the same code before the
 * sale is confirmed.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { instalarOCaixa, janelaDoPrograma, montarLoja } from './apoio.ts';

test('the customer sees the cart, the code and the thanks on the other monitor, also after it was unplugged', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const telas = computador.area().telas;
  // The second screen starts at x 1920, the number by which the window is later recognised as
  // standing there.
  const duas = [...telas, ...telas.map((tela) => ({ ...tela, id: 2, x: 1920 }))];
  abrir();
  const caixa = await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#config');
  const config = await esperarPagina(computador, /paginas\/configuracoes/);
  await config.click('text=Mostrar o visor');
  await config.waitForSelector('text=Guardado. O visor abre assim que a outra tela for ligada.');

  // By itself the thanks are gone after a second, which may be before anybody looks.
  await config.fill('#visorSegundos', '30');
  await config.press('#visorSegundos', 'Enter');

  const janelaDoVisor = () => computador.area().janelas.find(({ titulo }) => titulo === 'Visor do cliente');
  computador.definirTelas(duas);
  await config.waitForSelector('#visorUmaTela', { state: 'detached' });
  const visor = await esperarPagina(computador, /paginas\/visor/);
  await visor.waitForSelector('text=Lanches da Marina');
  const { x, telaCheia, focada } = await esperar(janelaDoVisor);
  // The window fills the second screen but must not take the keyboard from the till, which the
  // next assertion checks from the other side.
  assert.deepEqual({ x, telaCheia, focada }, { x: 1920, telaCheia: true, focada: false });
  assert.equal(janelaDoPrograma(computador)?.focada, true);

  await barra.click('#pdv');
  await caixa.click('.grade >> text=Pão de queijo');
  await caixa.click('.grade >> text=Café coado');
  await visor.waitForSelector('#total:text("R$ 9,00")');
  await caixa.click('text=Receber');
  await caixa.click('text=Mostrar o QR ao cliente');
  await visor.waitForSelector('img[alt="QR do PIX"]');
  await esperar(() => janelaDoVisor()?.sempreNoTopo);

  computador.definirTelas(telas);
  // The old window has to be gone before the screen returns, or the wait for its page could be met
  // by the one that is closing.
  await esperar(() => !janelaDoVisor());
  computador.definirTelas(duas);
  const deNovo = await esperarPagina(computador, /paginas\/visor/);
  await deNovo.waitForSelector('img[alt="QR do PIX"]');
  await caixa.click('text=Confirmar');
  await deNovo.waitForSelector('text=Obrigado, volte sempre!');
  await deNovo.waitForSelector('#pix', { state: 'hidden' });
});
