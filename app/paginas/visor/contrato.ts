export const PONTE = 'visor';

export const POSICOES = ['auto', 'deitado', 'em_pe'] as const;
/** How the customer's screen stands: as a television, turned upright, or as its own shape says. */
export type Posicao = (typeof POSICOES)[number];

/** One thing for the customer to see. What the texts mean depends on `acao`; money comes as finished text. */
export interface DisplayScene {
  acao: string;
  pedacos: readonly unknown[];
}

/** The page only draws: it asks nothing and tells nothing. */
export interface ContratoDoVisor {
  perguntas: object;
  ordens: object;
  eventos: {
    mudou: DisplayScene;
    mudouAPosicao: Posicao;
  };
}

/** What the page finds, in the program's window and in a television's browser alike. */
export interface Visor {
  aoMudar(desenhar: (cena: DisplayScene) => void): void;
  aoMudarAPosicao(mudar: (posicao: Posicao) => void): void;
}
