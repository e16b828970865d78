import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';

export const PONTE = 'bolhaDoRazidi';

interface BubbleState {
  /** New orders that nobody has looked at yet. */
  pendentes: number;
}

export interface ContratoDaBolha {
  perguntas: object;
  ordens: {
    abrir(): void;
    /** One step of a drag, in px. */
    mover(dx: number, dy: number): void;
  };
  eventos: { mudou: BubbleState };
}

export interface BolhaDoRazidi extends NaPagina<ContratoDaBolha> {
  aoMudar: Ouvir<BubbleState>;
}

declare global {
  var bolhaDoRazidi: BolhaDoRazidi;
}
