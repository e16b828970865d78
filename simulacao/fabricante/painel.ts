import { fileURLToPath } from 'node:url';
import { build } from 'esbuild';
import { html, pagina } from './html.ts';
import type { Atendente } from './servidor.ts';

/** The web panel as a browser gets it: one page that finds its own way by the address. */
export function servirPainel(api: string): Atendente {
  const documento = () =>
    pagina(
      {
        titulo: 'NuvraVitrine',
        extra: html`<meta name="api" content="${api}">
<link rel="icon" href="data:,">
<link rel="stylesheet" href="/pagina.css">
<script src="/pagina.js" defer></script>`,
      },
      html``,
    );
  const enderecos: Record<string, () => Response | Promise<Response>> = {
    '/': () => new Response(null, { status: 302, headers: { Location: '/dashboard' } }),
    '/dashboard': documento,
    '/encarte': documento,
    '/pagina.js': () => recurso('.js', 'text/javascript'),
    '/pagina.css': () => recurso('.css', 'text/css'),
  };
  return (pedido) =>
    enderecos[new URL(pedido.url).pathname]?.() ??
    pagina({ titulo: 'Página não encontrada', status: 404 }, html`<h1>Esta página não existe</h1>`);
}

async function recurso(fim: string, tipo: string): Promise<Response> {
  const arquivo = (await empacotar()).find(({ path }) => path.endsWith(fim));
  return new Response(arquivo?.text ?? null, {
    headers: { 'Content-Type': `${tipo}; charset=utf-8`, 'Cache-Control': 'no-store' },
  });
}

let pacote: ReturnType<typeof fazerOPacote> | undefined;
/** Made at the first visit: most of who starts these servers never opens the panel. */
const empacotar = () => {
  pacote ??= fazerOPacote();
  return pacote;
};

async function fazerOPacote() {
  const { outputFiles } = await build({
    entryPoints: [fileURLToPath(new URL('painel/pagina.tsx', import.meta.url))],
    outdir: 'painel',
    bundle: true,
    write: false,
    format: 'iife',
    target: 'chrome140',
    jsx: 'automatic',
    jsxImportSource: 'preact',
    logLevel: 'warning',
  });
  return outputFiles;
}
