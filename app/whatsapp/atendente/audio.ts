import { frases, simplificar } from '../frases.ts';
import { decidir } from './decidir.ts';
import { perguntaNoAr } from './fechamento.ts';
import { dizer } from './frasesDaLoja.ts';
import { recente } from './limites.ts';
import { MINUTOS_ENTRE_AVISOS_DE_AUDIO } from './naoOuve.ts';
import type { HeardAudio, MensagemRecebida, ReplyPlan, Vez } from './tipos.ts';

const NAO_ENTENDI_NO_MAXIMO = 3;

const CORTESIA = frases(
  'ok, okay, beleza, blz, valeu, obrigado, obrigada, obg, brigado, brigada, tchau, até mais, até logo, falou',
  'show, perfeito, certo, tá bom, tudo bem, boa noite, bom dia, boa tarde',
);

/** A voice message that the program tried to hear. */
export function decidirOAudio(vez: Vez, mensagem: MensagemRecebida, ouvido: HeardAudio): ReplyPlan {
  return ouvido.texto
    ? responderAoQueOuviu(vez, mensagem, ouvido.texto)
    : pedirParaRepetir(vez, mensagem, 'longo' in ouvido);
}

/** A reply behind the words that it answers, for her to see when they were misheard. */
export const comOQueOuviu = (ouvido: string, texto: string): string => `🎤 Entendi: "${ouvido}"\n\n${texto}`;

/** As if it were typed, with the words first: a misheard order is seen before it is confirmed. */
function responderAoQueOuviu(vez: Vez, mensagem: MensagemRecebida, ouvido: string): ReplyPlan {
  const plano = decidir(vez, { ...mensagem, texto: ouvido, tipo: 'texto' });
  vez.estado.naoEntendi = [];
  if ('texto' in plano) return { ...plano, ouvido, texto: comOQueOuviu(ouvido, plano.texto) };

  const semMenu =
    plano.acao === 'nada' && (plano.motivo === 'menu já foi há pouco' || plano.motivo === 'menu vazio');
  if (!semMenu || CORTESIA.formam(simplificar(ouvido))) return { ...plano, ouvido };
  // Who talks to a machine and hears nothing talks to it again.
  const pessoa = vez.opcoes.some(({ tipo }) => tipo === 'humano')
    ? ' Se preferir, responda *atendente* que uma pessoa te atende.'
    : '';
  const texto = comOQueOuviu(ouvido, `${dizer(vez, 'nao_entendi', mensagem)}${pessoa}`);
  return { acao: 'audio', texto, ouvido, naoEntendeu: true };
}

function pedirParaRepetir(vez: Vez, mensagem: MensagemRecebida, longo: boolean): ReplyPlan {
  const { estado, agora } = vez;
  estado.naoEntendi = estado.naoEntendi.filter((em) => recente(em, MINUTOS_ENTRE_AVISOS_DE_AUDIO, agora));
  if (estado.naoEntendi.length >= NAO_ENTENDI_NO_MAXIMO) {
    return { acao: 'nada', motivo: 'já pedi para repetir o áudio vezes demais' };
  }
  estado.naoEntendi.push(agora);
  const { pedido } = estado;
  const pergunta = pedido?.perguntando ? perguntaNoAr(vez, pedido) : '';
  if (pedido) pedido.desde = agora;
  const texto = dizer(vez, longo ? 'audio_longo' : 'audio_repetir', mensagem);
  return { acao: 'audio', texto: [texto, pergunta].filter(Boolean).join('\n\n') };
}
