import { dizer, semResposta } from './conversa.ts';
import { decidir } from './decidir.ts';
import { fechar } from './fechamento.ts';
import { nasPalavrasDaLoja } from './frasesDaLoja.ts';
import { MINUTOS_ENTRE_AVISOS_DE_AUDIO } from './naoOuve.ts';
import { recente } from './recente.ts';
import type { Decisao, HeardAudio, MensagemRecebida, Vez } from './tipos.ts';

const NAO_OUVI_NO_MAXIMO = 3;

/** A voice message that the program tried to hear. */
export function decidirOAudio(vez: Vez, mensagem: MensagemRecebida, ouvido: HeardAudio): Decisao {
  return ouvido.texto
    ? responderAoQueOuviu(vez, mensagem, ouvido.texto)
    : pedirParaRepetir(vez, mensagem, 'longo' in ouvido);
}

/** A reply behind the words that it answers, for her to see when they were misheard. */
export const comOQueOuviu = (ouvido: string, texto: string): string => `🎤 Entendi: "${ouvido}"\n\n${texto}`;

/** As if it were typed, with the words first: a misheard order is seen before it is confirmed. */
function responderAoQueOuviu(vez: Vez, mensagem: MensagemRecebida, ouvido: string): Decisao {
  const { plano, depois } = decidir(vez, { ...mensagem, texto: ouvido, tipo: 'texto' });
  const dito = 'texto' in plano ? { ...plano, texto: comOQueOuviu(ouvido, plano.texto) } : plano;
  return { plano: { ...dito, ouvido }, depois: { ...depois, naoOuviu: [] } };
}

function pedirParaRepetir(vez: Vez, mensagem: MensagemRecebida, longo: boolean): Decisao {
  const { estado, agora } = vez;
  const { conversa } = estado;
  const antes = conversa.naoOuviu.filter((em) => recente(em, MINUTOS_ENTRE_AVISOS_DE_AUDIO, agora));
  if (antes.length >= NAO_OUVI_NO_MAXIMO)
    return semResposta(vez, 'já pedi para repetir o áudio vezes demais');
  const texto = nasPalavrasDaLoja(vez, longo ? 'audio_longo' : 'audio_repetir', mensagem);
  const { pedido, assunto } = conversa;
  const { plano, depois } = pedido?.fechando
    ? fechar(vez, pedido, { antes: [texto] })
    : dizer(vez, { acao: 'audio', texto }, { ...assunto });
  const dito = 'texto' in plano ? plano.texto : texto;
  return { plano: { acao: 'audio', texto: dito }, depois: { ...depois, naoOuviu: [...antes, agora] } };
}
