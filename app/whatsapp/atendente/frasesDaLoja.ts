import {
  type ChaveDaResposta,
  montarResposta,
  padraoDaResposta,
  type RespostasDaLoja,
  type ValoresDaResposta,
} from '../pedido/respostas.ts';
import type { MensagemRecebida } from './tipos.ts';

interface Loja {
  nomeDaLoja: string;
  respostas: RespostasDaLoja;
}

/** The shop's own words for a reply; null when it wrote none. */
const respostaDaLoja = (
  { nomeDaLoja, respostas }: Loja,
  chave: ChaveDaResposta,
  valores: ValoresDaResposta,
): string | null => montarResposta(chave, respostas, { loja: nomeDaLoja.trim(), ...valores });

/** The shop's words, or the robot's. */
export const nasPalavrasDaLoja = (loja: Loja, chave: ChaveDaResposta, { nome }: MensagemRecebida): string =>
  respostaDaLoja(loja, chave, { cliente: nome?.trim().slice(0, 40) }) ?? padraoDaResposta(chave);
