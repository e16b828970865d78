import { dizer } from './frasesDaLoja.ts';
import { recente } from './limites.ts';
import type { MensagemRecebida, ReplyPlan, Vez } from './tipos.ts';

export const MINUTOS_ENTRE_AVISOS_DE_AUDIO = 30;

/** For a voice message that nobody tried to hear. Said once: the next one is for the shop. */
export function avisarQueNaoOuve(vez: Vez, mensagem: MensagemRecebida): ReplyPlan {
  const { estado, agora, opcoes } = vez;
  if (recente(estado.avisouDoAudioEm, MINUTOS_ENTRE_AVISOS_DE_AUDIO, agora)) {
    return { acao: 'nada', motivo: 'já avisei há pouco que não ouço áudio' };
  }
  estado.avisouDoAudioEm = agora;
  const temPedido = opcoes.some(({ tipo }) => tipo === 'pedido');
  const convite = temPedido ? '\n\nPara montar o seu pedido comigo, responda *pedido*.' : '';
  return { acao: 'audio', texto: `${dizer(vez, 'audio', mensagem)}${convite}` };
}
