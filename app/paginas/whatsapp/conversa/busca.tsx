/*
 * Draws the search bar of a conversation and turns typing, Enter and the arrows into a new search
 * state. It keeps none itself: the parent holds the term and the position, finds the hits and
 * hands back how many there are. Passing null closes the search.
 */
import { useEffect, useRef } from 'preact/hooks';
import { Figura } from '../../pecas/figura.tsx';

export interface Procura {
  termo: string;
  /** The message looked at, counted from the oldest hit. */
  atual: number;
  /** Goes up when the person moves, never when a message arrives: only then may the reading place change. */
  vez: number;
}

interface Props {
  procura: Procura;
  quantas: number;
  /**
   * Counts the hits of a term just typed, while quantas still belongs to the one before.
   */
  contar: (termo: string) => number;
  aoMudar: (procura: Procura | null) => void;
}

export function Busca({ procura, quantas, contar, aoMudar }: Props) {
  const campo = useRef<HTMLInputElement>(null);
  useEffect(() => campo.current?.focus(), []);
  // Hits can vanish while the bar is open: at index 4 with 3 left, this gives 2. With none it
  // gives -1, which the output below does not show.
  const atual = Math.min(procura.atual, quantas - 1);
  const andar = (passo: number) => {
    if (quantas === 0) return;
    // Adding quantas keeps the remainder from going negative: from 0 by -1 with 5 hits, (0 - 1 +
    // 5) % 5 is 4.
    aoMudar({ ...procura, atual: (atual + passo + quantas) % quantas, vez: procura.vez + 1 });
  };
  return (
    <search class="busca">
      <input
        ref={campo}
        class="entrada"
        type="search"
        placeholder="Procurar nesta conversa"
        aria-label="Procurar nesta conversa"
        value={procura.termo}
        onInput={({ currentTarget: { value: termo } }) =>
          aoMudar({ termo, atual: Math.max(0, contar(termo) - 1), vez: procura.vez + 1 })
        }
        onKeyDown={(evento) => {
          if (evento.key === 'Escape') aoMudar(null);
          if (evento.key === 'Enter') andar(evento.shiftKey ? 1 : -1);
        }}
      />
      <output>
        {procura.termo.trim() === '' ? '' : quantas === 0 ? 'nada' : `${atual + 1} de ${quantas}`}
      </output>
      <Figura nome="Anterior" onClick={() => andar(1)}>
        ▲
      </Figura>
      <Figura nome="Próxima" onClick={() => andar(-1)}>
        ▼
      </Figura>
      <Figura nome="Fechar a busca" onClick={() => aoMudar(null)}>
        ✕
      </Figura>
    </search>
  );
}
