import { conversaNova } from './conversa.ts';
import { MINUTO, recente } from './recente.ts';
import type { ConversationState } from './tipos.ts';

const HORA = 60 * MINUTO;

const MINUTOS_DE_VALIDADE = 5;
const MINUTOS_DA_PAUSA = 20;
const MINUTOS_COM_A_LOJA = 60;
/** Nobody comes back to an order that was left alone for longer. */
export const MINUTOS_MONTANDO_PEDIDO = 30;
const HORAS_COM_UMA_PESSOA = 4;
/** Longer than any other window of a chat. */
const HORAS_DE_MEMORIA = 24;

const RESPOSTAS_POR_CONVERSA = 10;
const RESPOSTAS_MONTANDO_PEDIDO = 30;
const RESPOSTAS_NO_TOTAL = 80;

/** Everything that the robot remembers of the chats. */
export interface Memoria {
  conversas: Map<string, ConversationState>;
  /** Automatic replies of the whole shop within the last hour. */
  envios: number[];
}

/**
 * The record of one chat, made when it is first needed. Chats that were quiet for a day are forgotten, and so is an
 * order that nobody worked on for half an hour.
 */
export function estadoDe({ conversas }: Memoria, telefone: string, agora: number): ConversationState {
  const estado = conversas.get(telefone) ?? estadoNovo(telefone);
  acertarPeloRelogio(estado, agora);
  const { pedido } = estado.conversa;
  if (pedido && !recente(pedido.desde, MINUTOS_MONTANDO_PEDIDO, agora)) {
    estado.conversa = { ...estado.conversa, pedido: null };
  }
  estado.em = agora;
  // Put last, so that the quietest chats stand first.
  conversas.delete(telefone);
  conversas.set(telefone, estado);
  for (const [outro, { em }] of conversas) {
    if (agora - em <= HORAS_DE_MEMORIA * HORA) break;
    conversas.delete(outro);
  }
  return estado;
}

/**
 * When the robot may next answer here; 0 is now. Its limits keep the shop's number from looking like one that sends in
 * bulk, which WhatsApp bans.
 */
export function proximaVaga(memoria: Memoria, estado: ConversationState, agora: number): number {
  estado.envios = daUltimaHora(estado.envios, agora);
  memoria.envios = daUltimaHora(memoria.envios, agora);
  // An order takes a dozen replies, and within the hour she may add to it.
  const { pedido, ultimoPedido } = estado.conversa;
  const pedindo = pedido !== null || recente(ultimoPedido?.em ?? 0, 60, agora);
  const teto = pedindo ? RESPOSTAS_MONTANDO_PEDIDO : RESPOSTAS_POR_CONVERSA;
  const vaga = (envios: readonly number[], maximo: number) => (envios.at(-maximo) ?? -HORA) + HORA;
  return Math.max(vaga(estado.envios, teto), vaga(memoria.envios, RESPOSTAS_NO_TOTAL));
}

export const dentroDoTeto = (memoria: Memoria, estado: ConversationState, agora: number): boolean =>
  proximaVaga(memoria, estado, agora) <= agora;

/** What lies ahead was sent before the clock was set back. It counts as sent now, or it would count for as long as that. */
export const daUltimaHora = (envios: readonly number[], agora: number): number[] =>
  envios.map((em) => Math.min(em, agora)).filter((em) => em > agora - HORA);

/** History that WhatsApp delivers again after a drop is never answered; neither is a message without a time. */
export const mensagemVelha = (quando: number, agora: number): boolean =>
  !(agora - quando <= MINUTOS_DE_VALIDADE * MINUTO);

/** Counted when it is decided: a reply that fails to leave must not be tried for ever. */
export function contarResposta(memoria: Memoria, estado: ConversationState, agora: number): void {
  estado.envios.push(agora);
  memoria.envios.push(agora);
}

/** A person takes over: the robot is silent in this chat for hours. */
export function calar(estado: ConversationState, agora: number): void {
  estado.silencioAte = fimDoSilencio(agora);
}

const fimDoSilencio = (agora: number): number => agora + HORAS_COM_UMA_PESSOA * HORA;

/** Until when a person of the shop is the one who talks with her; 0 when nobody is. */
export const comALojaAte = ({ genteRespondeuEm }: ConversationState, agora: number): number =>
  recente(genteRespondeuEm, MINUTOS_COM_A_LOJA, agora) ? genteRespondeuEm + MINUTOS_COM_A_LOJA * MINUTO : 0;

export const lojaEstaFalando = ({ lojaFalouEm }: ConversationState, agora: number): boolean =>
  recente(lojaFalouEm, MINUTOS_COM_A_LOJA, agora);

export const fimDaPausa = (agora: number): number => agora + MINUTOS_DA_PAUSA * MINUTO;

/**
 * Whether the shop paused the robot in this chat. The pause lasts until the chat has been quiet for 20 minutes, so a
 * message of either side pushes its end; a phone whose clock runs ahead pushes it no further than one sent now.
 */
export function pausado(estado: ConversationState, agora: number, quando = agora): boolean {
  if (estado.pausadoAte <= agora) return false;
  estado.pausadoAte = Math.max(estado.pausadoAte, fimDaPausa(Math.min(quando || agora, agora)));
  return true;
}

/** After a clock that was set back no silence ends later than one that begins now, and no cart is too old. */
function acertarPeloRelogio(estado: ConversationState, agora: number): void {
  estado.silencioAte = Math.min(estado.silencioAte, fimDoSilencio(agora));
  estado.pausadoAte = Math.min(estado.pausadoAte, fimDaPausa(agora));
  const { conversa } = estado;
  if (conversa.pedido && conversa.pedido.desde > agora) {
    estado.conversa = { ...conversa, pedido: { ...conversa.pedido, desde: agora } };
  }
}

function estadoNovo(telefone: string): ConversationState {
  return {
    telefone,
    nome: '',
    em: 0,
    envios: [],
    silencioAte: 0,
    reclamou: false,
    pausadoAte: 0,
    lojaFalouEm: 0,
    genteRespondeuEm: 0,
    conversa: conversaNova(),
  };
}
