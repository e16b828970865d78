import type { RoboNaConversa } from '../../paginas/whatsapp/contrato/atendimento.ts';
import { comALojaAte, type Memoria, proximaVaga } from './limites.ts';
import type { ConversationState, MotivoDoSilencio } from './tipos.ts';

/**
 * What the attendant does with the next message of a chat. The shopkeeper is shown this very answer, and a message is
 * answered by it: the two cannot differ.
 */
export function presenca(
  memoria: Memoria,
  { ligado, estado, agora }: { ligado: boolean; estado: ConversationState; agora: number },
): RoboNaConversa {
  if (!ligado) return { faz: 'desligado', ate: 0 };
  for (const [faz, ate] of [
    ['pausado', estado.pausadoAte],
    ['chamou-gente', estado.silencioAte],
    ['no-limite', proximaVaga(memoria, estado, agora)],
    ['ajuda', comALojaAte(estado, agora)],
  ] as const) {
    if (ate > agora) return { faz, ate };
  }
  return { faz: 'responde', ate: 0 };
}

/** Why nothing is answered. */
export const SILENCIOS: Partial<Record<RoboNaConversa['faz'], MotivoDoSilencio>> = {
  desligado: 'atendimento desligado',
  pausado: 'robô pausado pelo lojista nesta conversa',
  'chamou-gente': 'conversa com atendente humano',
  'no-limite': 'teto de respostas da hora',
};
