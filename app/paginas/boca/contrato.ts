import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';

export const PONTE = 'bocaDoRazidi';

interface SynthesisVoice {
  /** Of the voice, below `arquivos/`. */
  arquivo: string;
  /** How much of the model's memory the voice fills. */
  posicoes: number;
  temperatura: number;
}

/** Asks for a voice note, unless one of the two marks stands in it. */
export type SynthesisRequest = {
  /** Never used twice. */
  id: number;
  threads: number;
  /** The pieces of the largest file, in the order in which they are joined. */
  partes: string[];
  voz: SynthesisVoice;
} & (
  | { texto: string; aoVivo?: true; aquecer?: undefined }
  /** Loads everything and says nothing. */
  | { aquecer: true; aoVivo?: undefined; texto?: undefined }
);

export type Falado =
  /** Opus, 20 ms each. */
  { pacotes: Uint8Array[]; segundos: number } | { aquecida: true } | { aoVivo: true; segundos: number };

export type SynthesisReply = { id: number } & ((Falado & { ms: number }) | { erro: string });

/** A stretch of live speech, sent as soon as it is made. */
export interface SynthesisPiece {
  id: number;
  indice: number;
  amostras: Float32Array;
  taxa: number;
}

export interface ContratoDaBoca {
  perguntas: object;
  ordens: {
    /** It can be asked from now on. */
    pronta(): void;
    responder(resposta: SynthesisReply): void;
    pedaco(pedaco: SynthesisPiece): void;
  };
  eventos: {
    pedido: SynthesisRequest;
    /** Stops the live speech of this number. */
    calar: number;
  };
}

export interface BocaDoRazidi extends NaPagina<ContratoDaBoca> {
  aoPedido: Ouvir<SynthesisRequest>;
  aoCalar: Ouvir<number>;
}

declare global {
  var bocaDoRazidi: BocaDoRazidi;
}
