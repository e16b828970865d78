import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';

export const PONTE = 'barraDeAbas';

export interface BarState {
  ativa: string | null;
  /** News that nobody has looked at yet, by tab. */
  avisos: Readonly<Record<string, number>>;
  conta: { logado: boolean; email: string };
  /** The service-order program is on this computer, and has its button. */
  nuvraOs: boolean;
  /** A version that is downloaded and enters at the next start; empty when there is none. */
  versaoNova: string;
  /** Why the last update did not enter. */
  falhaDaAtualizacao: string;
  /** The update that the shopkeeper asked for and that is under way. */
  andamentoDaAtualizacao: string;
}

export interface ContratoDaBarra {
  perguntas: object;
  ordens: {
    trocar(id: string): void;
    abrirConta(): void;
    /** The page listens from now on and wants the state. */
    pronto(): void;
    atualizarAgora(): void;
  };
  eventos: { mudou: BarState };
}

export type Genero = 'masculina' | 'feminina';

/** What came of a sentence. */
export interface RespostaDaVoz {
  /** Neither shown nor spoken. */
  silencio: boolean;
  /** As it was heard. */
  ouvido?: string;
  resposta: string;
  comando?: { tipo: string };
  /** The answer as it is read aloud, and by which kind of voice. */
  paraLer: string;
  genero: Genero;
}

/** The microphone has a bridge of its own: whoever hears it is made long after the bar. */
export const PONTE_DA_VOZ = 'vozDaBarra';

export interface ContratoDaVoz {
  perguntas: {
    /** With `exigeChamado` only who calls the assistant by name is heard. */
    comando(som: Uint8Array, exigeChamado: boolean): RespostaDaVoz;
  };
  ordens: {
    /** Stops what was asked for and is not done yet. */
    cancelar(): void;
  };
  eventos: {
    /** The microphone's key was pressed. */
    atalho: null;
  };
}

export interface BarraDeAbas extends NaPagina<ContratoDaBarra> {
  /** At once, so that the version stands there from the first painting. */
  versao(): string;
  aoMudar: Ouvir<BarState>;
  voz: NaPagina<ContratoDaVoz> & { aoAtalho: Ouvir<null> };
}

declare global {
  var barraDeAbas: BarraDeAbas;
}
