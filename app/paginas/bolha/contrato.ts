export const PONTE = 'bolhaDoRazidi';

export interface BubbleState {
  /** New orders that nobody has looked at yet. */
  pendentes: number;
}

export interface ContratoDaBolha {
  pedidos: object;
  avisos: {
    abrir(): void;
    /** One step of a drag, in px. */
    mover(dx: number, dy: number): void;
  };
  eventos: { mudou: BubbleState };
}

export interface BolhaDoRazidi {
  abrir(): void;
  mover(dx: number, dy: number): void;
  aoMudar(callback: (estado: BubbleState) => void): () => void;
}

declare global {
  var bolhaDoRazidi: BolhaDoRazidi;
}
