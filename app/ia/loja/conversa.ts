import type { AiConversationInput, ConversationTurn } from '../../whatsapp/robo/ia/tipos.ts';
import type { Turno } from '../gemini/perguntar.ts';

/** Of one message. Who pastes a book is not read to its end. */
const LETRAS_DA_MENSAGEM = 4000;
const LETRAS_DE_ANTES = 1000;

export const emTurnos = (anteriores: readonly ConversationTurn[]): Turno[] =>
  anteriores.map(({ minha, texto }) => ({ daIA: minha, texto: texto.slice(0, LETRAS_DE_ANTES) }));

/** The chat, with what the rules know about the message beside it: it may quote the customer, so it is no instruction. */
export function turnosDaLoja({ anteriores, mensagem, respostaDoRobo, midia }: AiConversationInput): Turno[] {
  const doSistema = respostaDoRobo && `\n\n[O sistema da loja responderia assim:\n${respostaDoRobo}]`;
  return [
    ...emTurnos(anteriores),
    { daIA: false, texto: `${mensagem.slice(0, LETRAS_DA_MENSAGEM)}${doSistema}`, midia },
  ];
}

export const tudoOQueSeDisse = ({ anteriores, mensagem, respostaDoRobo }: AiConversationInput): string =>
  [...anteriores.map(({ texto }) => texto), mensagem, respostaDoRobo].join('\n');
