import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { acharChromium } from '../../../ferramentas/chromium.ts';
import type { Livro } from '../../../simulacao/pdv/livro.ts';
import { abrirCaixa, mandarNoCaixa } from '../../../simulacao/pdv/servidor.ts';

/** For tests: a point of sale, open in a browser. */
export async function abrirCaixaDeTeste() {
  const caixa = await abrirCaixa({
    pastaDeDados: mkdtempSync(join(tmpdir(), 'caixa-')),
    fabricante: 'http://127.0.0.1:9',
  });
  const livroNovo = structuredClone(caixa.livro);
  const navegador = await chromium.launch({ executablePath: acharChromium() });
  const contexto = await navegador.newContext();
  await contexto.addCookies([{ name: 'session', value: 'aqui', url: caixa.endereco }]);
  const pagina = await contexto.newPage();
  return {
    livro: caixa.livro,
    pagina,
    /** Something happened at another computer of the shop. */
    mudarLivro: (livro: Partial<Livro>) => mandarNoCaixa(caixa.endereco, { livro }),
    /** The next morning: nothing sold, nothing in the cart. */
    async comecarDeNovo(): Promise<void> {
      await mandarNoCaixa(caixa.endereco, { livro: { ...livroNovo, sessoes: ['aqui'] } });
      await pagina.goto(caixa.endereco);
      await pagina.waitForSelector('.grade button');
    },
    /** The lines of the cart as the page shows them. */
    naVenda: async (): Promise<string[]> =>
      (await pagina.locator('.carrinho li').allInnerTexts()).map((linha) =>
        linha.replace(/[−+]/g, '').replace(/\s+/g, ' ').trim(),
      ),
    async fechar(): Promise<void> {
      await navegador.close();
      await caixa.fechar();
    },
  };
}
