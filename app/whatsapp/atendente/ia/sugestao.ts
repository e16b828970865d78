import { simplificar } from '../../frases.ts';
import { recente } from '../limites.ts';
import type { ConversationState } from '../tipos.ts';
import { aceita } from './frases.ts';
import type { AiSuggestion } from './tipos.ts';

const MINUTOS_DA_SUGESTAO = 30;
const ITENS_NO_MAXIMO = 12;

/** What the AI has just offered; each of its replies takes the place of the one before, also with nothing. */
export function anotarSugeridos(
  estado: ConversationState,
  itens: readonly AiSuggestion[],
  agora: number,
): void {
  const guardados = itens.filter(({ termo }) => termo.trim()).slice(0, ITENS_NO_MAXIMO);
  estado.sugeridos = guardados.length > 0 ? { itens: guardados, em: agora } : null;
}

/** What a message takes of the last offer. "Quanto custa isso aí?" takes nothing. */
export function sugestaoNaFrase(
  { sugeridos }: ConversationState,
  texto: string,
  agora: number,
): readonly AiSuggestion[] {
  if (!sugeridos || !recente(sugeridos.em, MINUTOS_DA_SUGESTAO, agora) || texto.includes('?')) return [];
  return aceita(simplificar(texto)) ? sugeridos.itens : [];
}
