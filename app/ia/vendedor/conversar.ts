/*
 * Prepares a sales conversation about the maker's programs: the question for the model and the
 * check for its answer. Today's prices and the manual chapters that suit the conversation are
 * written into the system instruction. The check closes over the same data, so an answer is
 * measured against what the model was given for this very question.
 */
import { emReais } from '../../base/reais.ts';
import { valoresNoTexto } from '../../lingua/dinheiro.ts';
import type { ParaOVendedor } from '../../whatsapp/robo/ia/vendedor.ts';
import { linksNoTexto, podeSair } from '../conferencia.ts';
import type { Pergunta } from '../gemini/perguntar.ts';
import { emTurnos } from '../loja/conversa.ts';
import { COMO_FALA, E_SO_FALA } from '../loja/instrucao.ts';
import { type Capitulo, trechosSobre } from './manual.ts';
import type { Preco } from './tabela.ts';

const LETRAS_NO_MAXIMO = 900;

export interface OQueVende {
  tabela: readonly Preco[] | null;
  manual: readonly Capitulo[] | null;
}

/** The question, and the check that its answer has to pass. */
export function conversaDeVenda(
  { mensagem, anteriores, midia }: ParaOVendedor,
  { tabela, manual }: OQueVende,
  { nomeDaIA, nossos }: { nomeDaIA: string; nossos: readonly string[] },
): { pergunta: Pergunta; vale(texto: string): boolean } {
  const hosts = new Set(nossos.map((nosso) => URL.parse(nosso)?.host));
  // Earlier turns count in the choice of chapters, because a short follow-up may not name its
  // subject again.
  const conversa = [...anteriores.map(({ texto }) => texto), mensagem].join('\n');
  const precos = (tabela ?? []).map(
    ({ nome, preco, descricao }, lugar) => `${lugar + 1} | ${nome} | ${emReais(preco)} | ${descricao}`,
  );
  const trechos = trechosSobre(manual ?? [], conversa).map(({ titulo, texto }) => `## ${titulo}\n${texto}`);
  // A missing table and an empty one end alike: the model is told to name no price.
  const dados = [
    precos.length > 0
      ? ['TABELA DE PREÇOS DE HOJE:', ...precos].join('\n')
      : 'A tabela de preços não está aqui agora: não diga preço nenhum.',
    ...(trechos.length > 0 ? [['MANUAL:', ...trechos].join('\n\n')] : []),
  ];

  return {
    pergunta: {
      sistema: [
        `Você se chama ${nomeDaIA} e atende no WhatsApp da Quorve Softwares, que faz programas para lojas de bairro: caixa, loja na internet e atendimento. Quem escreve tem uma loja, ou quer ter, e quer saber dos programas. Você não é uma loja: não tem cardápio, entregador nem pedido.`,
        COMO_FALA,
        'Entenda do que a loja da pessoa precisa e diga qual programa resolve e como, só com o que está na tabela e no manual. Nunca invente preço, desconto, prazo, função nem link. O que você não sabe, diga que o Ravelzo responde.',
        E_SO_FALA,
        ...dados,
      ].join('\n\n'),
      turnos: [...emTurnos(anteriores), { daIA: false, texto: mensagem, midia }],
      temperatura: 0.4,
    },
    vale(texto) {
      // The amounts come from the prices and from the chosen chapters, so a sum that only the
      // manual mentions is known as well.
      const valores = new Set(valoresNoTexto(dados.join('\n')).filter((valor) => valor !== null));
      const links = linksNoTexto(texto).filter((link) => hosts.has(URL.parse(`https://${link}`)?.host));
      return texto.length <= LETRAS_NO_MAXIMO && podeSair(texto, { valores, links });
    },
  };
}
