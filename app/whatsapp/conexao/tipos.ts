import type { Resposta } from '../../base/resposta.ts';
import type { InboxMessage } from '../conversas.ts';
import type { PlacedOrder } from '../pedido/tipos.ts';

export const ESTADOS = {
  DESLIGADO: 'desligado',
  ABRINDO: 'abrindo',
  ESPERANDO_QR: 'esperando-qr',
  LIGADO: 'ligado',
  /** It closed by itself and comes back by itself. */
  CAIU: 'caiu',
} as const;

export type ConnectionState = (typeof ESTADOS)[keyof typeof ESTADOS];

/** One conversation as every screen receives it. */
export interface ConversationSummary {
  telefone: string;
  /** The key is a hidden WhatsApp address, which no screen may show as a phone number. */
  oculto: boolean;
  nome: string | null;
  naoLidas: number;
  fixada: boolean;
  arquivada: boolean;
  favorita: boolean;
  /** Since when she waits for a person of the shop; 0 when she does not. */
  esperaGenteDesde: number;
  ultima: { texto: string; quando: number; minha: boolean } | null;
  /** Oldest first. The inbox's own list: readers leave it as it is. */
  mensagens: InboxMessage[];
}

export interface ConnectionSnapshot {
  estado: ConnectionState;
  /** The pairing code as a picture, while one waits to be read. */
  qr: string | null;
  meuNumero: string | null;
  conversas: ConversationSummary[];
  /** Conversation key → when that person last gave a sign of typing. */
  digitando: Record<string, number>;
}

interface DePessoa {
  /** The conversation's key: a phone, or a hidden address. */
  telefone: string;
}

export interface EventoDeEstado {
  tipo: 'estado';
  estado: ConnectionState;
  qr: string | null;
  meuNumero: string | null;
  /** The pairing code could not be drawn. */
  erro?: string;
  /** Somebody removed this computer on the shop's phone. */
  motivo?: 'desconectado-no-celular';
  /** Seconds until the next attempt. */
  tentandoEm?: number;
}

/** What the connection tells the screens: plain data, since it crosses to pages as a copy. */
export type ConnectionEvent =
  | EventoDeEstado
  | { tipo: 'mensagem'; mensagem: InboxMessage; conversa: ConversationSummary }
  | (DePessoa & { tipo: 'mensagem-mudou'; conversa: ConversationSummary })
  | (DePessoa & { tipo: 'digitando' })
  | { tipo: 'historico'; mensagens: number; conversas: number }
  | { tipo: 'contatos'; quantos: number }
  | (DePessoa & { tipo: 'tem-audio' | 'quer-gente'; nome: string })
  /** The robot could not answer her, and has told her that a person will. */
  | (DePessoa & { tipo: 'ficou-com-a-loja' })
  | (DePessoa & { tipo: 'audio-ouvido'; id: string; texto: string | null })
  | (DePessoa & { tipo: 'pedido-do-whatsapp' | 'pedido-do-whatsapp-somado'; pedido: PlacedOrder })
  | (DePessoa & { tipo: 'pedido-do-whatsapp-falhou'; erro: string })
  /** `telefone` is "eu" for the shop's own post. */
  | (DePessoa & { tipo: 'status' })
  | (DePessoa & { tipo: 'robo-pausado'; pausadoAte: number })
  /** The robot was set up anew, or switched on or off for the whole shop. */
  | { tipo: 'atendimento'; ligado: boolean }
  | (DePessoa & { tipo: 'conversa-apagada' })
  | { tipo: 'lida'; conversa: ConversationSummary };

/** `conversa` is null when the inbox had no place for what was sent. */
export type SendResult = Resposta<{ conversa: ConversationSummary | null }>;
export type TextSendResult = Resposta<{ id: string | null; conversa: ConversationSummary | null }>;

export interface OpcoesDeEnvio {
  /** The store's own list of contacts is being written to, which spaces its messages by itself. */
  daAgendaDaLoja?: boolean;
  /** The shopkeeper knows that this number never wrote. Changes nothing: a new number waits its turn either way. */
  primeiroContato?: boolean;
}

export interface OpcoesDoTexto extends OpcoesDeEnvio {
  /** The message that this one answers. */
  citar?: string | null;
  /** For what may have to go again after a restart: a phone shows each id once. */
  id?: string;
}

export interface ArquivoParaEnviar {
  nome?: string;
  mime?: string;
  bytes: Uint8Array;
}

export interface VoiceNote {
  mime?: string;
  /** Opus in an OGG file: no other container plays as a voice message on the customer's phone. */
  bytes: Uint8Array;
  segundos?: number;
}

export type MediaResult = Resposta<{ mime: string; nome: string; bytes: Uint8Array }>;

/** Where media survive the end of the program. Every operation is done when it returns. */
export interface GuardaDeMidias {
  guardar(id: string, bytes: Uint8Array): void;
  ler(id: string): Uint8Array | null;
  tem(id: string): boolean;
}

export interface StatusPost {
  id: string;
  telefone: string;
  minha: boolean;
  quando: number;
  nome: string;
  tipo: InboxMessage['tipo'];
  texto: string;
  mime: string;
  midia: boolean;
  /** The poster's address, to which the read receipt goes. */
  participante: string;
}

export interface StatusPerson {
  /** "eu" for the shop itself. */
  telefone: string;
  nome: string;
  minha: boolean;
  /** Oldest first. */
  status: (StatusPost & { visto: boolean })[];
  naoVistos: number;
  ultimo: number;
}

export type PhotoResult = Resposta<{ url: string | null }>;

export interface ContatoDoAparelho {
  telefone: string;
  nome: string;
}
