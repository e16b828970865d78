/*
 * Turns what was read in the till's page into a sentence to speak and, where there is something to
 * list, a window to show. One function picks the answer by the kind of question. Stock and cash
 * are answered here, the other kinds by their own modules. The data come unchecked from the page,
 * so each answer tests them before it tells an amount.
 */
import { valorDe } from '../../base/reais.ts';
import { ehRegistro, numeroDe, type Registro, registroDe, textoDe } from '../../base/valores.ts';
import { type Linha, quantos, type VoiceModalContent } from '../caixa/modal.ts';
import { emReais } from '../dinheiroFalado.ts';
import { respostaDaComanda, respostaDasComandas } from './comandas.ts';
import { emLista, responder, type ShopAnswer } from './dados.ts';
import { respostaDosDados } from './dadosDaLoja.ts';
import { respostaDoFiado, respostaDosDevedores } from './fiado.ts';
import type { ShopQuestion } from './perguntas.ts';

/** The sentence for what `jsDaPergunta` read, and what is shown with it. Every amount is the till's own. */
export function respostaDaPergunta(pergunta: ShopQuestion, dados: unknown): ShopAnswer {
  // Null comes from a page that could not be reached or read. It has to be caught before the
  // switch, because the answers below take a record.
  if (!ehRegistro(dados)) return responder('O caixa não está aberto neste aparelho.');
  switch (pergunta.tipo) {
    case 'dadosDaLoja':
      return respostaDosDados(pergunta.campo, dados);
    case 'caixaAgora':
      return respostaDoCaixa(dados);
    case 'comandas':
      return respostaDasComandas(dados);
    case 'comanda':
      return respostaDaComanda(pergunta.termo, dados);
    case 'devedores':
      return respostaDosDevedores(dados);
    case 'fiado':
      return respostaDoFiado(pergunta.nome, dados);
    case 'acabando':
      return respostaDoEstoque(dados);
    default:
      return responder('Não entendi a pergunta.');
  }
}

function respostaDoEstoque({ success, stats }: Registro): ShopAnswer {
  // A refusal has no `success` and ends here. Without this test it would pass for an empty list,
  // and the answer would be that nothing is running out.
  if (success !== true || !ehRegistro(stats)) return responder('Não consegui ler o estoque do caixa agora.');
  const produtos = emLista(stats.estoque_baixo).map(({ nome, estoque }) => ({
    nome: textoDe(nome),
    estoque: quantos(valorDe(estoque)),
  }));
  // The till has already chosen the products. The 5 in the texts is not applied here, so it has to
  // agree with the till's own threshold.
  if (produtos.length === 0) return responder('Nada está acabando: todo produto tem mais de 5 no estoque.');
  const primeiros = produtos.slice(0, 4).map(({ nome, estoque }) => `${nome}, ${estoque}`);
  // With five products, four are named and the sentence ends in "e mais 1". The window lists all
  // of them.
  const outros = produtos.length - primeiros.length;
  return responder(`Estão acabando: ${primeiros.join('; ')}${outros > 0 ? `, e mais ${outros}` : ''}.`, {
    titulo: '📦 Acabando no estoque',
    linhas: produtos.map(({ nome, estoque }) => ({ esquerda: nome, direita: `${estoque} un` })),
    rodape: 'Com 5 ou menos no estoque, como no Dashboard.',
  });
}

function respostaDoCaixa({ status, resumo }: Registro): ShopAnswer {
  const { aberto, usuario_nome } = registroDe(status);
  // A till that could not be asked is not a closed one.
  if (aberto === undefined) return responder('Não consegui ler o caixa agora.');
  if (!aberto) return responder('O caixa está fechado.');
  const quem = textoDe(usuario_nome);
  // An empty name adds nothing, so the sentence still reads well when the till does not say who
  // opened it.
  const estaAberto = `O caixa está aberto${quem && `, aberto por ${quem}`}.`;
  const { success, ...numeros } = registroDe(resumo);
  // Whoever may not see the summary is still told that the till is open. No amount is said unless
  // the expected cash reads as a number.
  if (success !== true || Number.isNaN(numeroDe(numeros.esperado_em_caixa))) return responder(estaAberto);

  const emDinheiro = (campo: string) => emReais(valorDe(numeros[campo]));
  // A movement that did not happen today gets no row instead of one with zero.
  const seHouver = (campo: string, linha: Linha): Linha[] => (valorDe(numeros[campo]) > 0 ? [linha] : []);
  const modal: VoiceModalContent = {
    titulo: '💵 O caixa agora',
    linhas: [
      { esquerda: 'Troco inicial', direita: emDinheiro('valor_abertura') },
      {
        esquerda: 'Vendas de hoje',
        direita: `${quantos(valorDe(numeros.total_vendas))} · ${emDinheiro('total_geral')}`,
      },
      ...seHouver('total_sangrias', { esquerda: 'Sangrias', direita: `− ${emDinheiro('total_sangrias')}` }),
      ...seHouver('total_suprimentos', { esquerda: 'Suprimentos', direita: emDinheiro('total_suprimentos') }),
    ],
    total: { rotulo: 'Deve ter na gaveta', valor: emDinheiro('esperado_em_caixa') },
    rodape: 'Só o dinheiro em espécie: PIX e cartão não ficam na gaveta.',
  };
  return responder(`${estaAberto} Na gaveta deve ter ${emDinheiro('esperado_em_caixa')} em dinheiro.`, modal);
}
