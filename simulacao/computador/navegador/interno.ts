import type { BrowserContext, Page } from 'playwright-core';

/**
 * Two things that Playwright keeps to itself and this computer needs: its own line to a page, over which it
 * tells every page that it is in front (only the same line can take that back), and the browser's process.
 */
interface Interno {
  _connection: { toImpl(objeto: unknown): unknown };
}

export interface LinhaDoPlaywright {
  idDoAlvo: string;
  enviar(metodo: string, dados: object): Promise<unknown>;
}

export function linhaDoPlaywright(pagina: Page): LinhaDoPlaywright {
  const { delegate } = (pagina as unknown as Interno)._connection.toImpl(pagina) as {
    delegate: {
      _targetId: string;
      _mainFrameSession: { _client: { send(metodo: string, dados: object): Promise<unknown> } };
    };
  };
  return {
    idDoAlvo: delegate._targetId,
    enviar: (metodo, dados) => delegate._mainFrameSession._client.send(metodo, dados),
  };
}

/** Ends the browser as a power cut does. */
export async function matarNavegador(contexto: BrowserContext): Promise<void> {
  const navegador = contexto.browser();
  if (!navegador?.isConnected()) return;
  const { options } = (navegador as unknown as Interno)._connection.toImpl(navegador) as {
    options: { browserProcess: { kill(): Promise<void> } };
  };
  await options.browserProcess.kill();
}
