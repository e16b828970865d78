import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';

export const PONTE = 'barraDeAbas';

export interface BarState {
  ativa: string | null;
  /** The tab in front has nothing to show yet, and this page has the whole window to say so. */
  abrindo: boolean;
  /** News that nobody has looked at yet, by tab. */
  avisos: Readonly<Record<string, number>>;
  /** `terminou`: nobody signed out, the server has ended the session. */
  conta: { logado: true; email: string } | { logado: false; terminou: boolean };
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
  fase: 'feito' | 'vazio' | 'preparando' | 'naoOuvi' | 'ignorada' | 'cancelada' | 'erro';
  /** Neither shown nor spoken. */
  silencio: boolean;
  /** As it was heard. */
  ouvido?: string;
  /** What it was taken for, where that is not what was said. */
  entendi?: string;
  resposta: string;
  /** The AI answered: it speaks with the program's own voice, and may ask back. */
  conversa?: boolean;
  /** The answer as it is read aloud, and by which kind of voice. Empty when it only stands written. */
  paraLer: string;
  genero: Genero;
  /** After an early answer: it came true, and only `resto` is left to say. */
  continuaAdiantada?: boolean;
  resto?: string;
}

/** What the AI is about to do, said while it does it. */
export interface EarlyAnswer {
  /** Of the sentence that it answers. */
  pedido: number;
  texto: string;
  paraLer: string;
  genero: Genero;
}

/** A stretch of what the program's own voice says, played while it makes the next. */
export interface SpeechChunk {
  /** The number that the page gave this speech. */
  fala: number;
  indice: number;
  taxa: number;
  amostras: Float32Array;
}

/** The microphone has a bridge of its own: whoever hears it is made long after the bar. */
export const PONTE_DA_VOZ = 'vozDaBarra';

export interface ContratoDaVoz {
  perguntas: {
    /** With `exigeChamado` only who speaks to the assistant is heard. */
    comando(som: Uint8Array, tipo: string, opcoes: { exigeChamado: boolean; pedido: number }): RespostaDaVoz;
    /** Answers when everything is said. Without `comBoca` the computer's voice has to speak. */
    falar(texto: string, fala: number): { comBoca: boolean };
  };
  ordens: {
    /** Stops what was asked for and is not done yet, and what is being said. */
    cancelar(): void;
    calar(): void;
  };
  eventos: {
    /** The microphone's key was pressed. */
    atalho: null;
    jaVaiFalar: EarlyAnswer;
    som: SpeechChunk;
  };
}

export interface BarraDeAbas extends NaPagina<ContratoDaBarra> {
  /** At once, so that the version stands there from the first painting. */
  versao(): string;
  aoMudar: Ouvir<BarState>;
  voz: NaPagina<ContratoDaVoz> & {
    aoAtalho: Ouvir<null>;
    aoJaVaiFalar: Ouvir<EarlyAnswer>;
    aoSom: Ouvir<SpeechChunk>;
  };
}

declare global {
  var barraDeAbas: BarraDeAbas;
}
