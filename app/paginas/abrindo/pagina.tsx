/*
 * Draws a waiting screen once into the body: a name, a heading and a progress bar.
 */
import './estilo.css';
import { render } from 'preact';
import { NOME_DO_PROGRAMA } from '../../base/fabricante.ts';

render(
  <main>
    <p class="marca">{NOME_DO_PROGRAMA}</p>
    <h1>Abrindo o painel…</h1>
    <div class="vaivem" role="progressbar" aria-label="Abrindo" />
  </main>,
  document.body,
);
