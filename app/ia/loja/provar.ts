/*
 * Builds a second question to the model about an answer already written, and reads what comes
 * back. perguntaDaProva puts the rules and the shop's data into the system text, and the talk, the
 * cart and the answer into one single turn. lerProva then turns the JSON reply into true, false or
 * null. The two depend on ESQUEMA and FORMATO naming the same keys; neither of them calls the
 * model itself.
 */
import { lerJson, registroDe } from '../../base/valores.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import type { Pergunta } from '../gemini/perguntar.ts';
import { catalogoNumerado, emUmaLinha } from './catalogo.ts';
import { tudoOQueSeDisse } from './conversa.ts';
import { E_SO_FALA, oQueSeSabeDaLoja } from './instrucao.ts';

/**
 * lerProva does not read conferencia, yet it has to stay: without it the list would come with no
 * check written out before it.
 */
const ESQUEMA = {
  type: 'OBJECT',
  properties: {
    conferencia: { type: 'STRING' },
    semProva: { type: 'ARRAY', items: { type: 'STRING' } },
  },
  required: ['conferencia', 'semProva'],
  // It looks first, and judges then.
  propertyOrdering: ['conferencia', 'semProva'],
};

/**
 * The second list matters as much as the first: a single greeting or "não sei" copied into
 * semProva makes lerProva answer false for the whole reply.
 */
const COMO_CONFERE = `Você confere respostas antes que elas cheguem a um cliente. O cliente guarda por escrito o que a loja disse, e a loja responde por isso. Diga que trechos da RESPOSTA não têm prova nos dados abaixo.

Não tem prova:
- o que os dados contradizem: preço, conta, horário, dia, prazo, taxa, bairro, quantidade, tamanho;
- o que vale para outro produto, outro dia ou outro caso, e não para o deste cliente;
- uma regra sem a condição ou a exceção que muda o caso dele;
- um detalhe a mais, mesmo provável, que não está escrito: ingrediente, origem, qualidade, garantia, brinde, desconto, reserva, serviço, "fresquinho", "feito na hora", "está disponível agora" para quem não está na lista;
- o que alguém teria feito ou vai fazer: separar, reservar, marcar, enviar, confirmar, avisar.

Não precisa de prova: cumprimento, simpatia, pergunta, "não sei", "alguém da loja confirma", negar o que a loja não vende nem oferece, como se faz um pedido nesta conversa, e o que todo mundo sabe. Uma conta certa com números dos dados tem prova; confira cada conta. Um resumo fiel, em outras palavras, tem prova.`;

/**
 * The key names are written here, in ESQUEMA and in lerProva, and have to change together.
 */
const FORMATO = `Responda em JSON: "conferencia", cada afirmação da resposta com o dado que a prova ou desmente, em poucas palavras; "semProva", os trechos sem prova, copiados da resposta, ou uma lista vazia.`;

/** Who pastes a book is not read to its end. */
const LETRAS_DA_MENSAGEM = 2000;
const LETRAS_DE_ANTES = 500;
/**
 * Counted from the end: of nine earlier messages the first three are left out, and fewer than six
 * all go in.
 */
const FALAS_DE_ANTES = 6;

/**
 * An empty cart joins to an empty string, which becomes "nada", so the line NO CARRINHO is not
 * left blank.
 */
const oQueHaNo = (carrinho: AiConversationInput['carrinho']): string =>
  carrinho.map(({ nome, quantidade }) => `${quantidade} ${nome}`).join(', ') || 'nada';

/** Asks the model about an answer as somebody who has not written it. */
export function perguntaDaProva(resposta: string, dados: AiConversationInput): Pergunta {
  const { anteriores, mensagem, respostaDoRobo, midia, carrinho, catalogo } = dados;
  // emUmaLinha runs after the labels are put on, so a label and its text stay together. The
  // customer's words are cut to length, but RESPOSTA goes in whole: a part cut off would go
  // unchecked.
  return {
    sistema: [
      COMO_CONFERE,
      E_SO_FALA,
      ...oQueSeSabeDaLoja(dados),
      catalogoNumerado(catalogo, `${tudoOQueSeDisse(dados)}\n${resposta}`),
      FORMATO,
    ].join('\n\n'),
    turnos: [
      {
        daIA: false,
        midia,
        // Each in one line: nobody may write a line of his own that passes for what the shop's system knows.
        texto: [
          ...anteriores
            .slice(-FALAS_DE_ANTES)
            .map(({ minha, texto }) => `${minha ? 'LOJA' : 'CLIENTE'}: ${texto.slice(0, LETRAS_DE_ANTES)}`),
          `CLIENTE: ${mensagem.slice(0, LETRAS_DA_MENSAGEM)}`,
          `NO CARRINHO: ${oQueHaNo(carrinho)}`,
          ...(respostaDoRobo ? [`O SISTEMA DA LOJA SABE (são dados certos): ${respostaDoRobo}`] : []),
          `RESPOSTA: ${resposta}`,
        ]
          .map(emUmaLinha)
          .join('\n'),
      },
    ],
    esquema: ESQUEMA,
    temperatura: 0,
  };
}

/** Whether all of an answer is borne out; null for who has not answered the question. */
export function lerProva(texto: string): boolean | null {
  const { semProva } = registroDe(lerJson(texto));
  // An empty list, or one of blank strings, gives true; ['R$ 12,00'] gives false, and so does [3],
  // since what is not a string does not pass for blank. Without a list there is no verdict, and
  // null keeps that apart from a bad one.
  return Array.isArray(semProva)
    ? semProva.every((trecho) => typeof trecho === 'string' && !trecho.trim())
    : null;
}
