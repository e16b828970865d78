import { readFileSync } from 'node:fs';
import { Html, html, pagina } from './html.ts';

const ESTILO = new Html(readFileSync(new URL('publico.css', import.meta.url), 'utf8'));

/** One of the pages that anybody may open, in the look that they share. */
export const paginaPublica = (titulo: string, corpo: Html, status = 200): Response =>
  pagina({ titulo, status, extra: html`<link rel="icon" href="data:,"><style>${ESTILO}</style>` }, corpo);

export const naoExiste = (): Response =>
  paginaPublica('Página não encontrada', html`<h1>Esta página não existe</h1>`, 404);
