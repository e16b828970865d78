import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { acharChromium } from '../../../../ferramentas/chromium.ts';
import { construir } from '../../../../ferramentas/construir.ts';

export interface PaginaNoNavegador {
  abrir(tamanho?: BrowserContextOptions['viewport'], preparar?: string): Promise<Page>;
  fechar(): Promise<void>;
}

/** The built page in a browser of its own, with a stand-in behind its bridge: 200 conversations of 50 messages. */
export async function ligarPagina(): Promise<PaginaNoNavegador> {
  const pasta = mkdtempSync(join(tmpdir(), 'whatsapp-'));
  const [ponte, navegador] = await Promise.all([
    build({
      entryPoints: [join(import.meta.dirname, 'ponte.ts')],
      bundle: true,
      write: false,
      format: 'iife',
    }),
    chromium.launch({
      executablePath: acharChromium(),
      args: [
        '--autoplay-policy=no-user-gesture-required',
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
      ],
    }),
    construir(pasta),
  ]);
  return {
    async abrir(viewport = { width: 1280, height: 756 }, preparar = '') {
      const contexto = await navegador.newContext({ viewport });
      const pagina = await contexto.newPage();
      await pagina.addInitScript(`${ponte.outputFiles[0]?.text};${preparar}`);
      await pagina.goto(pathToFileURL(join(pasta, 'paginas', 'whatsapp', 'index.html')).href);
      return pagina;
    },
    async fechar() {
      await navegador.close();
      rmSync(pasta, { recursive: true, force: true });
    },
  };
}
