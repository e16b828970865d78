import type { AiCartContext } from '../../atendente/ia/tipos.ts';
import type { HeardAudio, ReplyPlan } from '../../atendente/tipos.ts';
import type { Meios, MensagemDaVez } from '../meios.ts';
import { responderPelaIA } from './frente.ts';
import { lerDeNovo } from './segundaOpiniao.ts';

/**
 * An AI takes part in an answer twice: it reads what the rules did not understand, and it words what they would say.
 * Wherever it gives nothing, the plan of the rules stands as it is.
 */

/** As long as the robot breathes before it answers by its rules: a silent AI keeps nobody waiting for them. */
const MS_DAS_REGRAS = 5000;

/** One message on its way through the AI. */
export interface VezDaIA {
  mensagem: MensagemDaVez;
  /** The words of a voice message. */
  ouvido: HeardAudio | null;
  /** What the customer said, typed or spoken. */
  frase: string;
  /** What was in the cart before it. */
  carrinho: AiCartContext['carrinho'];
  /** Ends the waiting where the rules have an answer of their own. */
  ateAsRegras: AbortSignal;
}

export interface PlanoDaVez {
  /** What the rules, or the AI's reading, make of the message. */
  entendido: ReplyPlan;
  /** What the customer gets. */
  plano: ReplyPlan;
}

export async function decidirComIA(
  meios: Meios,
  mensagem: MensagemDaVez,
  ouvido: HeardAudio | null,
): Promise<PlanoDaVez> {
  const { atendente, ia } = meios;
  const { carrinho } = atendente.contextoParaAIA(mensagem.telefone);
  const dasRegras = atendente.decidirOAudio(mensagem, ouvido);
  if (!ia.tem() || mensagem.minha) return { entendido: dasRegras, plano: dasRegras };

  const espera = new AbortController();
  const relogio = setTimeout(() => espera.abort(), MS_DAS_REGRAS);
  const frase = ouvido?.texto ?? mensagem.texto;
  const vez: VezDaIA = { mensagem, ouvido, frase, carrinho, ateAsRegras: espera.signal };
  try {
    const entendido = await lerDeNovo(meios, vez, dasRegras);
    return { entendido, plano: await responderPelaIA(meios, vez, entendido) };
  } finally {
    clearTimeout(relogio);
  }
}
