import type { VoiceAction } from '../maos/tipos.ts';
import type { TillProduct } from '../tipos.ts';

/** How the AI names products in one turn: by their numbers in the till's list. */
export interface NumberedCatalogue {
  /** The whole list, from 1. */
  porNumero: ReadonlyMap<number, TillProduct>;
  porId: ReadonlyMap<string, number>;
  /** Those that the AI is shown. */
  linhas: readonly string[];
  /** Some are not shown: it has to search for them. */
  cortado: boolean;
  total: number;
}

/** What stands on the till's screen. */
export interface ScreenSnapshot {
  aba: string;
  /** The title of the top window; empty without one. */
  janela: string;
  botoes: string[];
  campos: string[];
}

export type TillSituation =
  | { semCaixa: true }
  | {
      semCaixa?: undefined;
      caixaAberto: boolean;
      carrinho: {
        /** It is the bill of a table. */
        comanda: boolean;
        total: number;
        itens: { codigo: string; nome: string; quantidade: number }[];
      };
      tela?: ScreenSnapshot;
    };

export interface RememberedUtterance {
  quem: 'eu' | 'ela';
  texto: string;
  quando: number;
}

/** The products behind an amount that the AI says. */
export interface LinhaDaConta {
  produto: TillProduct;
  quantidade: number;
}

/** One answer of the AI, read and checked. */
export interface VoiceTurnReply {
  ouvi: string;
  fala: string;
  acoes: VoiceAction[];
  /** What did not pass, as it came. */
  caidas: unknown[];
  conta: LinhaDaConta[];
  /**
   * Something that it asked for was left out. Its sentence may tell of that as done, so what is said is what the
   * program did.
   */
  falaDoPrograma?: true;
  /** Asks for what is missing: a number that nobody had said, or the rest of a long list. */
  naoDito?: string;
}

/** One earlier question to the AI within the same utterance, and what was read for it. */
export interface ReadRound {
  cru: string;
  resultados: string;
}

/** One utterance, recorded or typed, with its turn among the others. */
export interface FalaParaAIA {
  audio?: { base64: string; mime: string };
  frase?: string;
  /** The microphone is always open: only what is said to the AI counts. */
  exigeChamado: boolean;
  /** A newer one has taken its place. */
  cancelada(): boolean;
  /** It is meant for the program; older ones give way. */
  aceita(): void;
  /** Says the sentence while its actions still run. */
  jaPodeFalar?(texto: string): void;
}

export type RespostaDaIA =
  /** Nothing is said. */
  | { fase: 'ignorada' | 'cancelada' | 'naoOuvi'; ouvido: string }
  | {
      fase: 'feito';
      ouvido: string;
      resposta: string;
      /** What `jaPodeFalar` was given. */
      jaFalado?: string;
    };

/** The AI leads. Without it, or when it fails, the program's own ear and rules do. */
export interface ConversaDaVoz {
  /** The shop has a key. */
  pronta(): boolean;
  /** Null when the AI gave no answer that can be used. Never fails. */
  conversar(fala: FalaParaAIA): Promise<RespostaDaIA | null>;
}
