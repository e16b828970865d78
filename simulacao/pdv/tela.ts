/*
 * Serves the page's script and style, one HTML shell at the root, and a 404 page for other paths.
 * The shell is nearly empty: the id of its single element tells the script which view to draw.
 */
import { fileURLToPath } from 'node:url';
import { html, pagina } from '../fabricante/html.ts';
import { servirRecursos } from '../fabricante/recursos.ts';
import type { Atendente } from '../fabricante/servidor.ts';

/** The program in a browser: its counter for who is signed in, its sign-in for anybody else. */
export function servirTela(estaDentro: (cabecalhos: Headers) => boolean, assistencia: boolean): Atendente {
  const titulo = assistencia ? 'Nuvra OS Assistência' : 'NuvraPDV';
  // Resolved against this module's own address, so the working directory does not matter.
  const arquivo = assistencia ? '../nuvraOs/tela/pagina.tsx' : 'tela/pagina.tsx';
  const recursos = servirRecursos(fileURLToPath(new URL(arquivo, import.meta.url)));
  return ({ url, headers }) => {
    const { pathname } = new URL(url);
    // Comes before the path check, which would otherwise answer the page's own script with 404.
    const recurso = recursos(pathname);
    if (recurso) return recurso;
    if (pathname !== '/') {
      return pagina({ titulo, status: 404 }, html`<h1>Esta página não existe</h1>`);
    }
    return pagina(
      {
        titulo,
        extra: html`<link rel="icon" href="data:,">
<link rel="stylesheet" href="/pagina.css">
<script src="/pagina.js" defer></script>`,
      },
      html`<div id="${estaDentro(headers) ? 'caixa' : 'entrada'}"></div>`,
    );
  };
}
