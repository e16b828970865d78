import { jsDoModal } from '../caixa/modal.ts';
import { lerNoCaixa, type ProgramBridge } from '../maos/programa.ts';
import { jsDaPergunta } from './ler.ts';
import type { ShopQuestion } from './perguntas.ts';
import { respostaDaPergunta } from './resposta.ts';

/** Answers from the till's page and shows it there, whatever tab is in front. Never fails. */
export async function perguntarAoCaixa(pergunta: ShopQuestion, programa: ProgramBridge): Promise<string> {
  const dados = await lerNoCaixa(programa, jsDaPergunta(pergunta)).catch(() => null);
  const { resposta, modal } = respostaDaPergunta(pergunta, dados);
  // Without anything to show, what is there answers another question. A page that gave nothing is not waited for again.
  if (dados !== null) await programa.noCaixa(jsDoModal(modal)).catch(() => null);
  return resposta;
}
