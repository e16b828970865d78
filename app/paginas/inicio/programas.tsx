/*
 * Draws a card for each program and a last one for what is to come. A card's state decides its
 * badge and button; installing and removing are only passed up to the owner, while opening goes
 * straight to meusProgramas.
 */
import { useEffect, useState } from 'preact/hooks';
import { Selo } from '../pecas/selo.tsx';
import type { ProgramCard } from './contrato.ts';

interface Opcoes {
  programas: ProgramCard[];
  aoInstalar(programa: ProgramCard): void;
  aoRemover(programa: ProgramCard): void;
}

export const Figura = ({ icone, cor }: Pick<ProgramCard, 'icone' | 'cor'>) => (
  <div class="figura" style={{ background: cor }}>
    {icone}
  </div>
);

/**
 * The menu with removal is there only for programs that are installed and can be installed from
 * this page.
 */
export function Programas({ programas, aoInstalar, aoRemover }: Opcoes) {
  return (
    <ul class="programas">
      {programas.map((programa) => (
        <li key={programa.id}>
          <Figura {...programa} />
          <h2>{programa.nome}</h2>
          <p>{programa.texto}</p>
          <footer>
            <Estado programa={programa} aoInstalar={() => aoInstalar(programa)} />
          </footer>
          {programa.instalavel && programa.instalado && <Mais aoRemover={() => aoRemover(programa)} />}
        </li>
      ))}
      <li class="em-breve">
        <div class="figura">✨</div>
        <h2>Em breve</h2>
        <p>Novos programas aparecem aqui — e você instala só se quiser.</p>
        <footer>
          <Selo tom="neutro" texto="Em breve" />
        </footer>
      </li>
    </ul>
  );
}

/**
 * The order of the tests matters: an installed program offers 'Abrir' even if instalando is also
 * true.
 */
function Estado({ programa, aoInstalar }: { programa: ProgramCard; aoInstalar(): void }) {
  const { id, instalavel, instalado, instalando, tamanhoMb } = programa;
  if (instalado) {
    return (
      <>
        <Selo tom="bom" texto="✓ Instalado" />
        <button type="button" class="botao abrir" onClick={() => meusProgramas.abrir(id)}>
          Abrir
        </button>
      </>
    );
  }
  // This button says 'Instalar' but calls abrir, which shows the tab where such a program is
  // installed. aoInstalar would open this page's own dialog.
  if (!instalavel) {
    return (
      <>
        <Selo tom="neutro" texto="Falta instalar" />
        <button type="button" class="botao instalar" onClick={() => meusProgramas.abrir(id)}>
          Instalar
        </button>
      </>
    );
  }
  // No button here, so a running installation cannot be started twice from the card.
  if (instalando) return <Selo tom="neutro" texto="Instalando…" />;
  // A size of 0 means unknown and leaves the arrow alone, without '0 MB'.
  return (
    <>
      <Selo tom="neutro" texto={tamanhoMb ? `⬇ ${tamanhoMb} MB` : '⬇'} />
      <button type="button" class="botao instalar" onClick={aoInstalar}>
        Instalar
      </button>
    </>
  );
}

/** What is seldom wanted, and never by accident. */
function Mais({ aoRemover }: { aoRemover(): void }) {
  const [aberto, setAberto] = useState(false);
  useEffect(() => {
    // The window is listened to only while the menu is open; the cleanup takes both listeners off
    // when it closes or the card goes.
    if (!aberto) return;
    const fechar = (evento: Event) => {
      // Every click closes the menu, but of the keys only Escape. A click on the removal button
      // runs aoRemover first and closes the menu when it bubbles up to the window.
      if (!(evento instanceof KeyboardEvent) || evento.key === 'Escape') setAberto(false);
    };
    addEventListener('click', fechar);
    addEventListener('keydown', fechar);
    return () => {
      removeEventListener('click', fechar);
      removeEventListener('keydown', fechar);
    };
  }, [aberto]);
  return (
    <div class="mais">
      <button
        type="button"
        title="Mais opções"
        aria-label="Mais opções"
        aria-expanded={aberto}
        onClick={() => setAberto(!aberto)}
      >
        ⋯
      </button>
      {aberto && (
        <button type="button" class="botao" onClick={aoRemover}>
          Remover deste computador
        </button>
      )}
    </div>
  );
}
