/** What the page reads of the connection, and what it hands over to be sent. */

import type { StatusPerson } from '../../../whatsapp/conexao/tipos.ts';

export type {
  ConnectionEvent,
  ConnectionSnapshot,
  ConversationSummary,
  StatusPerson,
} from '../../../whatsapp/conexao/tipos.ts';

export type StatusPost = StatusPerson['status'][number];

export interface FileToSend {
  nome: string;
  mime: string;
  bytes: Uint8Array;
}

export interface VoiceNote extends Omit<FileToSend, 'nome'> {
  segundos: number;
}

export interface MediaForPage {
  mime: string;
  nome: string;
  base64: string;
}

export interface SomDoWhatsapp {
  ligado: boolean;
  toque: string;
  toques: readonly { id: string; nome: string }[];
}
