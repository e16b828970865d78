import { numeroDe, registroDe, textoDe } from '../../base/valores.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';
import type { AiReading, AiSuggestion } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput, AiOrderReply } from '../../whatsapp/robo/ia/tipos.ts';
import type { Pergunta } from '../gemini/perguntar.ts';
import { type ComQuemConfere, conferir } from './conferir.ts';
import { turnosDaLoja } from './conversa.ts';
import { instrucaoDaLoja } from './instrucao.ts';
import { dizQueAnotou, ehVerdade } from './verdade.ts';

const ITENS_NO_MAXIMO = 30;
const ACOES = ['adicionar', 'fechar', 'ver_carrinho'] as const;

const ITENS = {
  type: 'ARRAY',
  items: {
    type: 'OBJECT',
    properties: { produto: { type: 'INTEGER' }, quantidade: { type: 'INTEGER' } },
    required: ['produto', 'quantidade'],
  },
};
const ESQUEMA = {
  type: 'OBJECT',
  properties: {
    texto: { type: 'STRING' },
    acao: { type: 'STRING', enum: ['nenhuma', ...ACOES] },
    itens: ITENS,
    sugeridos: ITENS,
  },
  required: ['texto', 'acao'],
};

export const perguntaDaConversa = (dados: AiConversationInput, nomeDaIA: string): Pergunta => ({
  sistema: instrucaoDaLoja(dados, { nomeDaIA, anota: false }),
  turnos: turnosDaLoja(dados),
  temperatura: 0.4,
});

export const perguntaDoPedido = (dados: AiConversationInput, nomeDaIA: string): Pergunta => ({
  sistema: instrucaoDaLoja(dados, { nomeDaIA, anota: true }),
  turnos: turnosDaLoja(dados),
  esquema: ESQUEMA,
  temperatura: 0.2,
});

/** Products are named by their number in the list, so that none can be made up. */
export async function lerRespostaComPedido(
  resposta: unknown,
  dados: AiConversationInput,
  opcoes: ComQuemConfere,
): Promise<AiOrderReply> {
  const { texto, acao, itens, sugeridos } = registroDe(resposta);
  const pedido = lerPedido(acao, lerItens(itens, dados.catalogo));
  // What an order comes to the robot says itself: nobody waits for a second look at the words beside it.
  const dito = pedido
    ? conferido(textoDe(texto), dados, pedido)
    : await conferir(textoDe(texto), dados, opcoes);
  return {
    texto: dito,
    pedido,
    prometeOPedido: pedido !== null && dizQueAnotou(dito, dados),
    sugeridos: lerItens(sugeridos, dados.catalogo),
  };
}

/** The reply as far as the program can vouch for it by itself; empty where it cannot. Who measures answers asks it too. */
export const conferido = (
  texto: string,
  dados: AiConversationInput,
  pedido: AiReading | null = null,
): string => (ehVerdade(texto, dados, pedido) ? texto.trim() : '');

function lerPedido(dita: unknown, itens: readonly AiSuggestion[]): AiReading | null {
  const acao = ACOES.find((uma) => uma === dita);
  if (!acao || (acao === 'adicionar' && itens.length === 0)) return null;
  return { acao, itens: acao === 'adicionar' ? itens : [] };
}

/** How many of one thing may be ordered is for the robot to say, and to tell the customer. */
const lerItens = (crus: unknown, catalogo: readonly BotCatalogItem[]): AiSuggestion[] =>
  (Array.isArray(crus) ? crus : [])
    .map(registroDe)
    .flatMap(({ produto, quantidade }) => {
      const { nome } = catalogo[numeroDe(produto) - 1] ?? {};
      const quantas = Math.max(1, Math.trunc(numeroDe(quantidade)) || 1);
      return nome ? [{ termo: nome, quantidade: quantas }] : [];
    })
    .slice(0, ITENS_NO_MAXIMO);
