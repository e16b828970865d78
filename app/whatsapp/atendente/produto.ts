import { frases, POR_FAVOR } from '../frases.ts';
import { emReais } from '../pedido/dinheiro.ts';
import { lerPedidoPorNome } from '../produtos/pedidoPorNome.ts';
import {
  achaPeloNomeExato,
  ehNomeSolto,
  ehPerguntaDeProduto,
  ehPerguntaDePromocao,
  linkDosProdutos,
  procurarNoCatalogo,
  responderPergunta,
  respostaDasPromocoes,
} from '../produtos/perguntaDeProduto.ts';
import type {
  AddOffer,
  BotCatalogItem,
  OfferAcceptance,
  ProductAnswer,
  ShownProduct,
} from '../produtos/tipos.ts';
import { abrirPedido, mostrarOCarrinho, porNoCarrinho, respostaDoPedido } from './carrinho.ts';
import { aprender } from './girias.ts';
import { lojaEstaFalando, recente } from './limites.ts';
import { semPontuacao } from './menu.ts';
import type { MensagemRecebida, ReplyPlan, Vez } from './tipos.ts';

const MINUTOS_DA_OFERTA = 10;

/** "Quanto fica a entrega no centro?" is for the shop: "não achei *entrega centro*" would be nonsense. */
const DA_ENTREGA = frases('entrega, entregas, entregar, entregam, frete, delivery');

/** Whether the shop has a product and what it costs; null for what is no such question. */
export function responderProduto(vez: Vez, mensagem: MensagemRecebida): ReplyPlan | null {
  const { catalogo, cardapio, linkDaVitrine, estado } = vez;
  const { texto } = mensagem;
  if (catalogo.length === 0) return null;
  if (ehPerguntaDePromocao(texto)) {
    const ofertas = respostaDasPromocoes(catalogo, { linkDaVitrine, cardapio });
    return { acao: 'produto', texto: ofertas.texto, achou: true };
  }

  const pergunta = ehPerguntaDeProduto(texto) ?? ehNomeSolto(texto);
  if (!pergunta) return null;
  const { termo, termos, explicita, solta } = pergunta;
  // A name alone may be an answer to the person of the shop who is writing here.
  if (solta && (lojaEstaFalando(estado, vez.agora) || !achaPeloNomeExato(termo, catalogo))) return null;

  const resposta = responderPergunta(termos, catalogo, {
    ...oQueOferecer(vez),
    montandoPedido: estado.pedido !== null,
    respostas: vez.respostas,
    nomeDaLoja: vez.nomeDaLoja,
    cliente: mensagem.nome ?? '',
  });
  if (!resposta.achou && (!explicita || DA_ENTREGA.estaEm(termo))) return null;

  lembrar(vez, resposta);
  const certo = resposta.achou && termos.length === 1 ? achadoComCerteza(termo, catalogo) : null;
  const aprendido = aprender(vez, { naoAchei: resposta.achou ? [] : [termo], certo });
  return {
    acao: 'produto',
    texto: resposta.texto,
    termo,
    achou: resposta.achou,
    ...(!resposta.achou && { naoEntendeu: true }),
    ...(aprendido && { aprendido }),
  };
}

/** While no orders are taken here, an order is answered with prices and the way to the web store. */
export function responderPedidoComoPergunta(vez: Vez, { texto }: MensagemRecebida): ReplyPlan | null {
  const { catalogo, aVenda, estado } = vez;
  const lido = lerPedidoPorNome(texto, aVenda, { numerosSaoQuantidade: true });
  const termos = [
    ...lido.itens.map(({ nome }) => nome),
    ...lido.duvidas.map(({ termo }) => termo),
    ...lido.esgotados,
    ...lido.comEscolha,
  ];
  const [termo] = termos;
  if (!termo) return null;
  const resposta = responderPergunta(termos, catalogo, {
    ...oQueOferecer(vez),
    ofereceOPedido: false,
    anotaPeloNome: false,
  });
  if (!resposta.achou) return null;
  estado.oferta = null;
  return { acao: 'produto', texto: resposta.texto, termo, achou: true };
}

export function oQueOferecer({ catalogo, cardapio, linkDaVitrine, opcoes, pedidos }: Vez) {
  return {
    cardapio,
    linkDaVitrine,
    ofereceOPedido: opcoes.some(({ tipo }) => tipo === 'pedido'),
    temAtendente: opcoes.some(({ tipo }) => tipo === 'humano'),
    anotaPeloNome: pedidos && catalogo.some(({ id }) => id !== ''),
  };
}

/** What the next "sim", number or "quero um" refers to. An answer that found nothing leaves what was shown before. */
export function lembrar({ estado, agora }: Vez, { achou, oferta, mostrados }: Partial<ProductAnswer>): void {
  // Dishes of today: she is asked for their numbers.
  if (achou && !mostrados) estado.pratosEm = agora;
  estado.oferta = oferta ? { opcoes: oferta, em: agora } : null;
  const produtos = oferta?.map((um) => ({ ...um, esgotado: false })) ?? mostrados;
  if (produtos) estado.mostrados = { produtos, em: agora };
  // "Deixa" now speaks of this answer, not of what was ordered before it.
  if (estado.pedido) estado.pedido.entrou = [];
}

/** The offer that can still be answered. */
export function ofertaViva(vez: Vez): readonly AddOffer[] {
  const { oferta } = vez.estado;
  return oferta && esperaResposta(vez, oferta.em) ? oferta.opcoes : [];
}

/** After a menu, "2" is the second option of the menu. */
const esperaResposta = ({ estado, pedidos, agora }: Vez, em: number): boolean =>
  pedidos && recente(em, MINUTOS_DA_OFERTA, agora) && (estado.menu?.em ?? 0) <= em;

const SO_NUMEROS = /^(?:o )?\d{1,2}(?:(?: ?[,.x] ?| e (?:o )?| )\d{1,2})*$/;

/** "É só me mandar o *número*", the robot said of today's dishes, and here it is. */
export const mandaOsNumeros = (vez: Vez, texto: string): boolean =>
  esperaResposta(vez, vez.estado.pratosEm) && SO_NUMEROS.test(texto.trim().toLowerCase());

export function aceitarAOferta(
  vez: Vez,
  opcoes: readonly AddOffer[],
  { indice, quantidade }: OfferAcceptance,
): ReplyPlan {
  const escolhido = indice === null ? undefined : opcoes[indice];
  if (!escolhido) {
    vez.estado.oferta = { opcoes, em: vez.agora };
    return respostaDoPedido('Qual deles? Responda com o *número* da lista 🙂');
  }
  return porUm(vez, escolhido, quantidade);
}

function porUm(vez: Vez, { produto, nome, preco }: AddOffer, quantidade = 1): ReplyPlan {
  const pedido = abrirPedido(vez);
  vez.estado.oferta = null;
  pedido.duvidas = [];
  porNoCarrinho(pedido, [{ produto, nome, preco, quantidade }]);
  return mostrarOCarrinho(vez, pedido);
}

const ANTES = frases('ok, então, beleza, blz, sim, isso');
const QUERO = frases('quero, queria, vou querer, me vê, me dá, manda, pode ser, pode mandar');
const UM_DESSES = frases('um, uma, 1, esse, essa, este, esta, desse, dessa, dele, dela, ele, ela, o, a');
const DEPOIS = frases('aí, então, sim', POR_FAVOR);

/** "Quero um", "me vê essa aí": names nothing and points at what the robot has just shown. */
function soAponta(texto: string): boolean {
  const simples = semPontuacao(texto);
  const semAntes = (ANTES.depoisDeUma(simples) ?? simples).replace(/^eu /, '');
  const oQue = QUERO.depoisDeUma(semAntes);
  if (oQue === null) return false;
  const resto = UM_DESSES.depoisDeUma(oQue) ?? oQue;
  return (DEPOIS.depoisDeUma(resto) ?? resto) === '';
}

export function querOQueFoiMostrado(vez: Vez, { texto }: MensagemRecebida): ReplyPlan | null {
  const { estado, agora, pedidos, catalogo } = vez;
  const { produtos, em } = estado.mostrados;
  if (!recente(em, MINUTOS_DA_OFERTA, agora) || !soAponta(texto)) return null;
  const [unico, ...outros] = produtos;
  if (!unico) return null;
  if (outros.length > 0) return pedidos ? perguntarQual(vez, produtos) : null;

  if (unico.esgotado) {
    return { acao: 'produto', texto: `O *${unico.nome}* acabou por enquanto 😕`, achou: true };
  }
  if (unico.preco <= 0) return semPreco(vez, unico);
  if (!pedidos || !unico.produto) return null;
  const noCatalogo = catalogo.find(({ id }) => id === unico.produto);
  return noCatalogo?.com_escolha ? escolherNaVitrine(vez, noCatalogo) : porUm(vez, unico);
}

function perguntarQual(vez: Vez, produtos: readonly ShownProduct[]): ReplyPlan | null {
  const comEscolha = new Set(vez.catalogo.filter((um) => um.com_escolha).map(({ id }) => id));
  const oferta = produtos
    .filter(({ produto, esgotado, preco }) => produto && !esgotado && preco > 0 && !comEscolha.has(produto))
    .map(({ produto, nome, preco }) => ({ produto, nome, preco }));
  if (oferta.length === 0) return null;
  lembrar(vez, { oferta });
  const linhas = oferta.map(({ nome, preco }, i) => `*${i + 1}.* ${nome} — ${emReais(preco)}`);
  return respostaDoPedido('Qual deles? Responda com o *número*:', linhas.join('\n'));
}

function semPreco({ opcoes, linkDaVitrine }: Vez, { nome }: ShownProduct): ReplyPlan {
  const pessoa = opcoes.find(({ tipo }) => tipo === 'humano');
  const naVitrine = linkDaVitrine && ` Para pedir, é pela vitrine: ${linkDaVitrine}`;
  const comoPedir = pessoa
    ? ` Para pedir, responda *${pessoa.id}* e fale com uma pessoa da loja.`
    : naVitrine;
  const texto = `O *${nome}* está sem preço aqui no atendimento automático 🙏${comoPedir}`;
  return { acao: 'produto', texto, achou: true };
}

/** Only the web store can ask for a size or a flavour; without them the shop would refuse the order at its end. */
function escolherNaVitrine({ linkDaVitrine, catalogo }: Vez, produto: BotCatalogItem): ReplyPlan {
  const link = linkDosProdutos(linkDaVitrine, [produto], catalogo) || linkDaVitrine;
  const onde = link ? `monte pela vitrine: ${link}` : 'esse eu não consigo anotar por aqui 😕';
  return { acao: 'produto', texto: `*${produto.nome}* tem opções para escolher — ${onde}`, achou: true };
}

/** The one product that a term means without any guess; null when several fit. */
function achadoComCerteza(termo: string, catalogo: readonly BotCatalogItem[]): string | null {
  const [unico, outro] = procurarNoCatalogo(termo, catalogo).filter(({ esgotado }) => !esgotado);
  const certo = unico && !outro && !unico.por_aproximacao && !unico.pela_categoria;
  return (certo && unico.id) || null;
}
