import './janelas.css';
import type { ComponentChildren } from 'preact';

interface Opcoes {
  id: string;
  classe: string;
  titulo: string;
  fechar(): void;
  children: ComponentChildren;
}

/** The frame of every window over the page. */
export const Janela = ({ id, classe, titulo, fechar, children }: Opcoes) => (
  <div id={id} class={`${classe} active janela`} role="dialog" aria-label={titulo}>
    <div class="folha">
      <header>
        <h2>{titulo}</h2>
        <button type="button" class="close" aria-label="Fechar" onClick={fechar}>
          ✕
        </button>
      </header>
      {children}
    </div>
  </div>
);
