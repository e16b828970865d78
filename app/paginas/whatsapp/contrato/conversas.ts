import type { InboxMessage } from '../../../whatsapp/conversas.ts';

/** A conversation as it leaves the connection for a screen. */
export interface ConversationSummary {
  /** The phone key with the country code, or a hidden-address key. */
  telefone: string;
  /** The key is a hidden WhatsApp address and never shown as a number. */
  oculto: boolean;
  nome: string | null;
  naoLidas: number;
  fixada: boolean;
  arquivada: boolean;
  favorita: boolean;
  ultima: { texto: string; quando: number; minha: boolean } | null;
  /** Oldest first. */
  mensagens: InboxMessage[];
}

export interface ConnectionSnapshot {
  estado: 'desligado' | 'abrindo' | 'esperando-qr' | 'ligado' | 'caiu';
  /** The pairing code as an image address, while one waits to be read. */
  qr: string | null;
  meuNumero: string | null;
  /** Pinned first, then the newest last message. */
  conversas: ConversationSummary[];
  /** Conversation key → when that person last gave a sign of typing, in ms. */
  digitando: Record<string, number>;
}

/** Every event of the connection, exactly as it was emitted. The page reads no more of one than this. */
export interface ConnectionEvent {
  tipo: string;
  telefone?: string;
  conversa?: ConversationSummary | null;
}

export interface FileToSend {
  nome: string;
  mime: string;
  bytes: Uint8Array;
}

export interface VoiceNote {
  mime: string;
  /** An OGG file with Opus inside: no other container plays as a voice message on the customer's phone. */
  bytes: Uint8Array;
  segundos: number;
}

export interface MediaForPage {
  mime: string;
  nome: string;
  base64: string;
}

export interface StatusPost {
  id: string;
  telefone: string;
  minha: boolean;
  quando: number;
  nome: string;
  tipo: string;
  /** The text, or the caption of a photo or film. */
  texto: string;
  mime: string;
  midia: boolean;
  visto: boolean;
}

export interface StatusPerson {
  /** "eu" for the shop itself. */
  telefone: string;
  nome: string;
  minha: boolean;
  /** Oldest first. */
  status: StatusPost[];
  naoVistos: number;
  ultimo: number;
}

export interface SomDoWhatsapp {
  ligado: boolean;
  toque: string;
  toques: readonly { id: string; nome: string }[];
}
