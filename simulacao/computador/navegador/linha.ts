import type { CDPSession, Page } from 'playwright-core';

/**
 * A line to a page. Nothing that a page does may end the computer: a listener that fails, mostly because the page
 * or its program is gone by then, is noted and forgotten.
 */
export async function abrirLinha(pagina: Page): Promise<CDPSession> {
  const linha = await pagina.context().newCDPSession(pagina);
  const ouvir = linha.on.bind(linha);
  linha.on = ((nome: 'event', ouvinte: (dados: object) => unknown) =>
    ouvir(nome, async (dados) => {
      try {
        await ouvinte(dados);
      } catch (erro) {
        if (!pagina.isClosed()) console.error(`[computador] ${nome}: ${erro}`);
      }
    })) as CDPSession['on'];
  return linha;
}
