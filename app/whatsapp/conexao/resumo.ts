/*
 * Reduces an inbox conversation to the plain object that screens receive. An empty name becomes
 * null, the numeric pin becomes a yes or no, and the message array is handed over uncopied.
 */
import { type Conversation, ehChaveDeLid } from '../conversas.ts';
import type { ConversationSummary } from './tipos.ts';

/**
 * Lets callers holding a real conversation skip the null check.
 */
export function resumo(conversa: Conversation): ConversationSummary;
export function resumo(conversa: Conversation | null): ConversationSummary | null;
export function resumo(conversa: Conversation | null): ConversationSummary | null {
  if (!conversa) return null;
  const { telefone, nome, naoLidas, fixada, arquivada, favorita, esperaGenteDesde, mensagens } = conversa;
  // Undefined for a conversation without messages, which makes `ultima` null.
  const ultima = mensagens.at(-1);
  return {
    telefone,
    oculto: ehChaveDeLid(telefone),
    nome: nome || null,
    naoLidas,
    fixada: fixada > 0,
    arquivada,
    favorita,
    esperaGenteDesde,
    ultima: ultima ? { texto: ultima.texto, quando: ultima.quando, minha: ultima.minha } : null,
    mensagens,
  };
}
