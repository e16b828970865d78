import { numeroDe } from '../../base/valores.ts';
import type { InboxMessage, Reacoes } from './tipos.ts';

/** What an order or a receipt does to one stored message. Each answers whether it applied. */

export const TAMANHO_DA_REACAO = 16;

export function apagarParaTodos(mensagem: InboxMessage): boolean {
  mensagem.apagada = true;
  mensagem.texto = mensagem.minha ? '🚫 Você apagou esta mensagem' : '🚫 Mensagem apagada';
  mensagem.midia = false;
  mensagem.mapa = '';
  // Otherwise the saved form would go on asking for the deleted photo's file, and keep it on disk.
  delete mensagem.midiaNoCelular;
  return true;
}

export function trocarTexto(mensagem: InboxMessage, texto: string): boolean {
  if (mensagem.apagada) return false;
  mensagem.texto = texto;
  mensagem.editada = true;
  return true;
}

/** A receipt only rises: "delivered" may arrive after "read". */
export function subirRecibo(mensagem: InboxMessage, estado: unknown): boolean {
  const recibo = numeroDe(estado);
  if (!mensagem.minha || !Number.isFinite(recibo) || recibo <= (mensagem.recibo ?? 0)) return false;
  mensagem.recibo = recibo;
  return true;
}

export function recusar(mensagem: InboxMessage): boolean {
  if (!mensagem.minha || mensagem.recusada) return false;
  mensagem.recusada = true;
  return true;
}

export function atender(mensagem: InboxMessage): boolean {
  if (mensagem.minha || mensagem.atendida) return false;
  mensagem.atendida = true;
  return true;
}

/** One reaction for each side; an empty one takes it back. */
export function porReacao(mensagem: InboxMessage, lado: keyof Reacoes, emoji: string): boolean {
  if (mensagem.apagada) return false;
  const reacoes = { ...mensagem.reacoes };
  const reacao = emoji.trim().slice(0, TAMANHO_DA_REACAO);
  if (reacao) reacoes[lado] = reacao;
  else delete reacoes[lado];

  if (Object.keys(reacoes).length > 0) mensagem.reacoes = reacoes;
  else delete mensagem.reacoes;
  return true;
}
