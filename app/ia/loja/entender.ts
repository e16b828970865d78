/*
 * Finds out what a customer's last message asks for. `perguntaDaLeitura` builds a question from
 * the chat, the cart and the products just shown, and `lerLeitura` turns the JSON that comes back
 * into one known action with cleaned items. The keys of `QUANDO` feed the instruction, the schema
 * and the check on the answer, so the three agree on which actions exist.
 */
import { numeroDe, registroDe, textoDe } from '../../base/valores.ts';
import { simplificar } from '../../lingua/frases.ts';
import type { AcaoDaIA, AiCartContext, AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { ConversationTurn } from '../../whatsapp/robo/ia/tipos.ts';
import type { Pergunta } from '../gemini/perguntar.ts';
import { emTurnos } from './conversa.ts';
import { E_SO_FALA } from './instrucao.ts';

/**
 * The instruction names the same limit in words, so both have to change together.
 */
const ITENS_NO_MAXIMO = 5;

/**
 * The `Record` type makes the compiler demand a description for each action, and these texts go to
 * the model word for word.
 */
const QUANDO: Record<AcaoDaIA, string> = {
  perguntar: 'quer saber se tem, quanto custa ou como é um produto, sem pedir',
  adicionar: 'pede produtos ("me vê", "quero", "manda", "mais um")',
  remover: 'desiste de algo que está no carrinho',
  quantidade: 'muda quantos quer de algo que está no carrinho',
  ver_carrinho: 'quer ver o que já pediu ou quanto deu',
  fechar: 'terminou o pedido',
  saudacao: 'só cumprimenta, agradece ou se despede',
  outro: 'qualquer outra coisa',
};

const ACOES = Object.keys(QUANDO) as AcaoDaIA[];

const SISTEMA = [
  'Você lê a última mensagem de um cliente de uma loja no WhatsApp e diz o que ele quer. Não converse: responda só em JSON.',
  ['"acao" é uma destas:', ...ACOES.map((acao) => `- ${acao}: ${QUANDO[acao]}`)].join('\n'),
  '"itens": os produtos de que a ÚLTIMA mensagem fala, no máximo 5. "termo" é o nome do produto como o cliente chama, sem a quantidade; o tamanho fica no nome ("coca 2 litros"). "quantidade" é quantos ele quer (1 se não disser).',
  'Quando ele aponta em vez de dizer o nome ("essa", "mais duas dessas", "a mesma"), escreva o nome do produto que a conversa, os produtos mostrados ou o carrinho deixam claro. Na dúvida, deixe "itens" vazio.',
  E_SO_FALA,
].join('\n\n');

const ESQUEMA = {
  type: 'OBJECT',
  properties: {
    acao: { type: 'STRING', enum: ACOES },
    itens: {
      type: 'ARRAY',
      items: {
        type: 'OBJECT',
        properties: { termo: { type: 'STRING' }, quantidade: { type: 'INTEGER' } },
        required: ['termo', 'quantidade'],
      },
    },
  },
  required: ['acao', 'itens'],
};

export function perguntaDaLeitura(
  texto: string,
  anteriores: readonly ConversationTurn[],
  { carrinho, mostrados }: AiCartContext,
): Pergunta {
  // Two Coxinha and one Suco read "2x Coxinha; 1x Suco"; an empty cart is stated as "nada".
  const noCarrinho = carrinho.map(({ nome, quantidade }) => `${quantidade}x ${nome}`).join('; ');
  const notas = [
    `No carrinho: ${noCarrinho || 'nada'}.`,
    mostrados.length > 0 && `Mostrados agora há pouco: ${mostrados.join('; ')}.`,
  ];
  // The notes belong to the instruction and not to a turn, so the model does not take them for the
  // customer's words. The message being read has to be the last turn, since the instruction speaks
  // of the last message.
  return {
    sistema: [SISTEMA, notas.filter(Boolean).join('\n')].join('\n\n'),
    turnos: [...emTurnos(anteriores), { daIA: false, texto }],
    esquema: ESQUEMA,
    temperatura: 0,
  };
}

/** Null for an answer that names no action there is. */
export function lerLeitura(resposta: unknown): AiReading | null {
  const { acao: dita, itens } = registroDe(resposta);
  // Comparing with the known names also gives the value its type without a cast; anything else
  // ends in `null`.
  const acao = ACOES.find((uma) => uma === dita);
  if (!acao) return null;
  // A quantity is always a whole number of at least 1: 2.7 becomes 2, while 0 and -3 become 1.
  const lidos = (Array.isArray(itens) ? itens : []).map(registroDe).map(({ termo, quantidade }) => ({
    termo: simplificar(textoDe(termo)),
    quantidade: Math.max(1, Math.trunc(numeroDe(quantidade)) || 1),
  }));
  // Items without a name go before the cut, so they take up none of the five places.
  return { acao, itens: lidos.filter(({ termo }) => termo !== '').slice(0, ITENS_NO_MAXIMO) };
}
