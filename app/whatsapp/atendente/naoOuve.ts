import { dizer, semResposta } from './conversa.ts';
import { nasPalavrasDaLoja } from './frasesDaLoja.ts';
import { recente } from './recente.ts';
import type { Decisao, MensagemRecebida, Vez } from './tipos.ts';

export const MINUTOS_ENTRE_AVISOS_DE_AUDIO = 30;

/** For a voice message that nobody tried to hear. Said once: the next one is for the shop. */
export function avisarQueNaoOuve(vez: Vez, mensagem: MensagemRecebida): Decisao {
  const { estado, agora, opcoes } = vez;
  if (recente(estado.conversa.avisouDoAudioEm, MINUTOS_ENTRE_AVISOS_DE_AUDIO, agora)) {
    return semResposta(vez, 'já avisei há pouco que não ouço áudio');
  }
  const temPedido = opcoes.some(({ tipo }) => tipo === 'pedido');
  const convite = temPedido ? '\n\nPara montar o seu pedido comigo, responda *pedido*.' : '';
  const texto = `${nasPalavrasDaLoja(vez, 'audio', mensagem)}${convite}`;
  return dizer(vez, { acao: 'audio', texto }, { avisouDoAudioEm: agora });
}
