import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';

export const PONTE = 'ouvidoDoRazidi';

export interface HearingRequest {
  id: number;
  /** A recording in any container that a browser can decode. */
  bytes: Uint8Array;
  /** Names that may be said, to be spelt right. */
  dica: string;
  threads: number;
  /** From this probability on, nobody speaks. */
  semFalaAcima: number;
}

export type Transcription =
  | {
      texto: string;
      /** How sure it is that nobody speaks, 0 to 1. */
      semFala: number;
      segundos: number;
      ms: number;
    }
  | { longo: true; segundos: number; ms: number };

export type HearingReply = { id: number } & (
  | Transcription
  /** No browser can play it. */
  | { estragado: true }
  /** The page may be of no use any more. */
  | { erro: string }
);

export interface ContratoDoOuvido {
  perguntas: object;
  ordens: {
    /** It can be asked from now on. */
    pronta(): void;
    responder(resposta: HearingReply): void;
  };
  eventos: { pedido: HearingRequest };
}

export interface OuvidoDoRazidi extends NaPagina<ContratoDoOuvido> {
  aoPedido: Ouvir<HearingRequest>;
}

declare global {
  var ouvidoDoRazidi: OuvidoDoRazidi;
}
