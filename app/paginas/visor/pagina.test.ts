/*
 * Draws the real page in Chromium at three screen sizes and measures where the text lands. Each
 * scene is paired with the text that must be found whole; medir runs inside the page and returns
 * plain numbers and flags for the test to judge.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { chromium } from 'playwright-core';
import { acharChromium } from '../../../ferramentas/chromium.ts';
import { paginaDoVisor } from '../../../ferramentas/paginaDoVisor.ts';
import type { DisplayScene } from './contrato.ts';

const CARO = 'R$ 123.456,78';
const LOJA = 'Restaurante e Lanchonete da Dona Marina e Filhos do Jardim Europa';
const CENAS: [string, DisplayScene][] = [
  [LOJA, { acao: 'descanso', pedacos: ['', LOJA] }],
  [CARO, { acao: 'mensagem', pedacos: [`Troco ${CARO}`, ''] }],
  [CARO, { acao: 'carrinho', pedacos: [JSON.stringify({ itens: [{ n: LOJA, q: 1, t: CARO }] })] }],
];

test('on every screen the longest name and the dearest price are there whole, and no amount breaks', async (t) => {
  const navegador = await chromium.launch({ executablePath: acharChromium(), args: ['--no-sandbox'] });
  t.after(() => navegador.close());
  const pagina = await navegador.newPage();
  await pagina.setContent(await paginaDoVisor());
  for (const [width, height] of [
    [1920, 1080],
    [1280, 1024],
    [1080, 1920],
  ] as const) {
    await pagina.setViewportSize({ width, height });
    for (const [texto, cena] of CENAS) {
      const { linhas, cortado } = await pagina.evaluate(medir, [texto, cena] as const);
      // A shop's name may wrap; only the amount must stay in one line.
      assert.deepEqual([cortado, texto === CARO && linhas > 1], [false, false], `${texto} at ${width}`);
    }
  }
});

/** Runs in the page: how the text lies on the screen, and whether anything of it is outside its place. */
function medir([texto, cena]: readonly [string, DisplayScene]) {
  // Playwright sends this function to the page as source, so it can use its argument and browser
  // globals, but no constant of this module.
  (window as Window & { desenharCena?: (cena: DisplayScene) => void }).desenharCena?.(cena);
  const igual = (lido: string | null) => lido?.replaceAll('\u00a0', ' ').includes(texto);
  // Ancestors precede their descendants in document order, so the last match is the innermost
  // element.
  const dona = [...document.querySelectorAll('.agora *')].findLast((um) => igual(um.textContent));
  const escrito = dona?.firstChild;
  if (!escrito) return { linhas: 0, cortado: true };
  const faixa = document.createRange();
  // The text is measured from the end of its node: `Troco R$ 123.456,78` has 19 characters and the
  // amount 13, so the range starts at 6.
  faixa.setStart(escrito, (escrito.textContent?.length ?? 0) - texto.length);
  faixa.setEnd(escrito, escrito.textContent?.length ?? 0);
  const { left, right, top, bottom } = faixa.getBoundingClientRect();
  const dentro = left >= 0 && top >= 0 && right <= innerWidth && bottom <= innerHeight;
  return {
    linhas: new Set([...faixa.getClientRects()].map((um) => um.top)).size,
    cortado: !dentro || dona.scrollWidth > dona.clientWidth,
  };
}
