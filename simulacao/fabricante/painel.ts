/*
 * Answers the panel's requests with one and the same empty document for its addresses, and with
 * the script and style built from `painel/pagina.tsx`. The address of the API reaches the script
 * through a meta tag.
 */
import { fileURLToPath } from 'node:url';
import { html, pagina } from './html.ts';
import { servirRecursos } from './recursos.ts';
import type { Atendente } from './servidor.ts';

/** The web panel as a browser gets it: one page that finds its own way by the address. */
export function servirPainel(api: string): Atendente {
  const recursos = servirRecursos(fileURLToPath(new URL('painel/pagina.tsx', import.meta.url)));
  // A function, not a stored value, because the body of a `Response` can be read only once.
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
  const enderecos: Record<string, () => Response> = {
    '/': () => new Response(null, { status: 302, headers: { Location: '/dashboard' } }),
    '/dashboard': documento,
    '/encarte': documento,
  };
  // The panel's addresses are tried first, then the resources, and what neither knows gets the 404
  // page.
  return (pedido) => {
    const { pathname } = new URL(pedido.url);
    return (
      enderecos[pathname]?.() ??
      recursos(pathname) ??
      pagina({ titulo: 'Página não encontrada', status: 404 }, html`<h1>Esta página não existe</h1>`)
    );
  };
}
