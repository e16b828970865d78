import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import type { Gemini } from '../gemini/gemini.ts';
import { lerProva, perguntaDaProva } from './provar.ts';
import { DUVIDA, duvidaDe } from './verdade.ts';

/** She has waited for the answer already. */
const SEGUNDOS = 6;
/** Nobody overrules the network where it is as sure as this. */
const CERTEZA = 0.999;

export interface ComQuemConfere {
  gemini: Pick<Gemini, 'perguntar'>;
  sinal?: AbortSignal | undefined;
}

/**
 * What the model has written to a customer, as far as it may be said; empty when it may not. The model itself is asked
 * once more, now as somebody who only holds an answer against the shop's data: it finds there what it has made up, and
 * what the small network takes for doubtful only because it was said in other words. Where it says nothing to that, the
 * network decides alone.
 */
export async function conferir(
  texto: string,
  dados: AiConversationInput,
  { gemini, sinal }: ComQuemConfere,
): Promise<string> {
  const duvida = duvidaDe(texto, dados, null);
  if (duvida >= CERTEZA) return '';
  // Not `perguntarEmJson`: it would tell the shopkeeper of a failure where only this has come in another form.
  const resposta = await gemini.perguntar(perguntaDaProva(texto, dados), {
    segundos: SEGUNDOS,
    sinal,
    aMais: true,
  });
  const provada = resposta.ok ? lerProva(resposta.texto) : null;
  return (provada ?? duvida < DUVIDA) ? texto.trim() : '';
}
