/*
 * Turns the products found into a reply text plus the data that goes with it. The list is cut to
 * the number shown, those that can be added by name become offers, and the closing line is picked
 * from the offers, the stock, the link and the menu. The numbers in the text and the order of
 * `oferta` come from the same array, so the two must change together.
 */
import { emReais } from '../../../base/reais.ts';
import type { AddOffer, BotCatalogItem, ProductAnswer } from '../../../produtos/tipos.ts';
import { montarResposta } from '../../pedido/respostas.ts';
import { linhaDoProduto, listar, MAXIMO_NA_RESPOSTA } from './linhas.ts';
import { linkDosProdutos } from './links.ts';
import type { Pergunta } from './responder.ts';

/** What was found. A guess is asked about, never stated. */
type Achado = BotCatalogItem & { palpite: boolean };

/** The reply about products of the web store: what there is, and the shortest way to order it. */
export function respostaDoCatalogo(achados: readonly Achado[], pergunta: Pergunta): ProductAnswer {
  const { alvo, cardapio, termos, respostas, valores } = pergunta;
  const mostrados = achados.slice(0, MAXIMO_NA_RESPOSTA);
  const acabou = achados.every(({ esgotado }) => esgotado);
  const palpite = achados.every((um) => um.palpite);
  // Drawn from the products shown, not from the whole find, and only while today's menu is empty
  // and at least one find is no guess.
  const ofertas = pergunta.anotaPeloNome && cardapio.vazio && !palpite ? mostrados.filter(podeSomar) : [];

  // The joint total holds only if every product asked about can be added: with two asked about and
  // one sold out, one offer against a size of 2 gives null, and the other is offered alone.
  const juntos = pergunta.juntos && ofertas.length === pergunta.juntos.size ? pergunta.juntos : null;
  const produtos = listar(achados, (produto) => {
    const linha = linhaDoProduto(produto, { cardapio, termos, avisarQueAcabou: !acabou });
    const quantas = juntos?.get(produto.id) ?? 1;
    if (quantas > 1) return `${linha} (${quantas} por ${emReais(produto.preco * quantas)})`;
    // The number is the place among the offers, not in the list: if the second of three cannot be
    // added, it keeps its bullet and the third becomes 2. `indexOf` compares by identity, so
    // `ofertas` must hold the same objects as `achados`; a product outside it gives -1 + 1 = 0, no
    // number.
    const numero = juntos ? 0 : ofertas.indexOf(produto) + 1;
    return numero > 0 && ofertas.length > 1 ? linha.replace('•', `*${numero}.*`) : linha;
  });
  // `oferecer` returns an empty string when there is nothing to add, and that lets the closing
  // fall through to the other ways of ordering.
  const como_pedir = juntos
    ? oferecerTudo(ofertas, juntos)
    : oferecer(ofertas) || (acabou ? oQueAindaTem(pergunta) : comoPedir(mostrados, pergunta));

  return {
    achou: true,
    texto: palpite
      ? // Never in the shop's words: they state, and a guess asks.
        `Não achei ${alvo} escrito assim — você quis dizer algum destes? 🤔\n${produtos}\n\n${como_pedir}`
      : (montarResposta(acabou ? 'produto_acabou' : 'produto_tem', respostas, {
          ...valores,
          produtos,
          como_pedir,
        }) ??
        `${acabou ? 'Temos, mas acabou por enquanto 😕' : 'Tem sim! 🙂'}\n${produtos}\n\n${como_pedir}`),
    ...(ofertas.length > 0 && { oferta: ofertas.map(paraOferta), juntos: juntos !== null }),
    mostrados: mostrados.map((produto) => ({ ...paraOferta(produto), esgotado: produto.esgotado })),
  };
}

/** What has a size or a flavour to choose would be refused at the end, after address and payment. */
const podeSomar = ({ id, esgotado, com_escolha, preco }: BotCatalogItem): boolean =>
  id !== '' && !esgotado && !com_escolha && preco > 0;

const paraOferta = ({ id, nome, preco }: BotCatalogItem): AddOffer => ({ produto: id, nome, preco });

function oferecer({ length: quantas }: readonly BotCatalogItem[]): string {
  if (quantas === 0) return '';
  return quantas === 1
    ? 'Quer que eu coloque no seu pedido? Responda *sim* (ou a quantidade, ex.: *2*). 🙂'
    : 'Quer que eu coloque no seu pedido? Responda com o *número* (ex.: *2*, ou *3 do 2* para três unidades). 🙂';
}

/** "Quanto sai 2 x-bacon e uma batata?" */
function oferecerTudo(ofertas: readonly BotCatalogItem[], quantas: ReadonlyMap<string, number>): string {
  // Two at 18 and one at 10 make 2 × 18 + 1 × 10 = 46.
  const soma = ofertas.reduce((total, { id, preco }) => total + preco * (quantas.get(id) ?? 1), 0);
  return `Fica tudo por *${emReais(soma)}*. Quer que eu coloque no seu pedido? Responda *sim*, ou me diga o que você quer. 🙂`;
}

const oQueAindaTem = ({ link }: Pergunta): string =>
  link ? `Se quiser ver o que tem hoje: ${link}` : 'Se quiser outra coisa, é só me dizer aqui. 🙂';

function comoPedir(mostrados: readonly Achado[], pergunta: Pergunta): string {
  const { link, cardapio, montandoPedido, ofereceOPedido } = pergunta;
  const direto = linkDosProdutos(link, mostrados, pergunta.catalogo) || link;
  const pelaVitrine = direto
    ? `Para pedir é só entrar na vitrine: ${direto}`
    : 'Se quiser pedir, é só me dizer aqui que alguém da loja te responde. 🙂';
  if (cardapio.vazio) return pelaVitrine;

  // One product that is available and on today's menu is enough to point to the menu; the notice
  // below is for when none is.
  if (mostrados.some(({ esgotado, nome }) => !esgotado && cardapio.numeroDe(nome))) {
    if (montandoPedido) return 'Me manda o *número* que eu coloco no seu pedido. 🙂';
    if (!ofereceOPedido) return pelaVitrine;
    const ouPelaVitrine = direto ? ` — ou peça pela vitrine: ${direto}` : '.';
    return `Para pedir, responda *pedido* que eu te mando o cardápio de hoje numerado${ouPelaVitrine}`;
  }

  const aviso = ofereceOPedido
    ? 'Esse não está no cardápio de hoje — responda *cardápio* para ver o que a cozinha tem hoje.'
    : 'Esse não está no cardápio de hoje.';
  if (!montandoPedido) return `${aviso}\n\n${pelaVitrine}`;
  return direto
    ? `${aviso}\n\nEsse não está no cardápio de hoje por aqui — dá para pedir pela vitrine: ${direto}`
    : `${aviso}\n\nEsse não está no cardápio de hoje por aqui — mas a loja vê a sua mensagem e te ajuda. 🙂`;
}
