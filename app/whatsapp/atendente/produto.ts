import { frases, POR_FAVOR, simplificar } from '../frases.ts';
import type { Leitura } from '../leitura/atos.ts';
import { lerConta } from '../leitura/conta.ts';
import { linhasETotal } from '../pedido/carrinhoDaConversa.ts';
import { emReais, MAXIMO_POR_ITEM } from '../pedido/dinheiro.ts';
import {
  aceiteDaOferta,
  entendeuAlgo,
  escolhasDaDuvida,
  lerPedidoPorNome,
  pareceConversa,
  respostaPeloNome,
  semAbertura,
  semEnchimento,
} from '../produtos/pedidoPorNome.ts';
import {
  abrirBusca,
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
import { anotar } from './anotacoes.ts';
import { abrirPedido, mostrarOCarrinho, porNoCarrinho, respostaDoPedido } from './carrinho.ts';
import { aprender } from './girias.ts';
import { lojaEstaFalando, recente } from './limites.ts';
import { semPontuacao } from './menu.ts';
import { lerPeloNome, somarPeloNome } from './porNome.ts';
import { linhaDoCarrinho } from './pratos.ts';
import type { MensagemRecebida, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

const MINUTOS_DA_OFERTA = 10;

/** "Quanto fica a entrega no centro?" is for the shop: "não achei *entrega centro*" would be nonsense. */
const DA_ENTREGA = frases('entrega, entregas, entregar, entregam, frete, delivery');

/** Whether the shop has a product and what it costs; null for what is no such question. */
export function responderProduto(vez: Vez, mensagem: MensagemRecebida, dito: Leitura): ReplyPlan | null {
  const { catalogo, cardapio, linkDaVitrine, estado } = vez;
  const texto = dito.resto;
  if (catalogo.length === 0) return null;
  const soBarato = !/\b(?:promo|oferta|desconto)/.test(texto) && ehPerguntaDeProduto(texto)?.explicita;
  if (ehPerguntaDePromocao(texto) && !soBarato) {
    const ofertas = respostaDasPromocoes(catalogo, { linkDaVitrine, cardapio });
    const faladas = produtosNoMeio(texto, catalogo);
    if (faladas.length > 0) {
      const mostrados = faladas.map(({ id, nome, preco, esgotado }) => ({
        produto: id,
        nome,
        preco,
        esgotado,
      }));
      estado.mostrados = { produtos: mostrados, em: vez.agora };
    }
    return { acao: 'produto', texto: ofertas.texto, achou: true };
  }

  const orcamento = orcar(vez, dito);
  if (orcamento) return orcamento;
  const pergunta = ehPerguntaDeProduto(texto) ?? ehNomeSolto(texto);
  if (!pergunta) {
    const mencionados = dito.pergunta ? produtosNoMeio(texto, vez.aVenda) : [];
    return precoDoMostrado(vez, dito) ?? (mencionados.length > 0 ? falarDe(vez, mencionados) : null);
  }
  const { termo, termos, solta } = pergunta;
  // "E amaciante?", right after another product.
  const continua = /^e /.test(texto) && recente(estado.mostrados.em, MINUTOS_DA_OFERTA, vez.agora);
  const explicita = pergunta.explicita || continua;
  if (termos.every(pareceConversa) && !achaPeloNomeExato(termo, catalogo)) return null;
  // A name alone may be an answer to the person of the shop who is writing here.
  if (solta && (lojaEstaFalando(estado, vez.agora) || !achaPeloNomeExato(termo, catalogo))) return null;

  const resposta = responderPergunta(comParentes(termos.map(semConta), catalogo), catalogo, {
    ...oQueOferecer(vez),
    montandoPedido: estado.pedido !== null,
    respostas: vez.respostas,
    nomeDaLoja: vez.nomeDaLoja,
    cliente: mensagem.nome ?? '',
  });
  if (!resposta.achou) {
    const mencionados = produtosNoMeio(texto, vez.aVenda);
    if (mencionados.length > 0) return falarDe(vez, mencionados);
    if (!explicita || DA_ENTREGA.estaEm(termo)) return null;
  }

  const antes = continua ? estado.oferta?.tudo : undefined;
  lembrar(vez, resposta);
  lembrarDosPratos(vez, termos, continua);
  const tudo = oQuePerguntou(texto) || termos.join(', ');
  if (estado.oferta) estado.oferta.tudo = antes ? `${antes}, ${tudo}` : tudo;
  const certo = resposta.achou && termos.length === 1 ? achadoComCerteza(termo, catalogo) : null;
  const aprendido = aprender(vez, { naoAchei: resposta.achou ? [] : [termo], certo });
  return {
    acao: 'produto',
    texto: resposta.texto,
    termo,
    achou: resposta.achou,
    ...(!resposta.achou && { naoEntendeu: true, ficaComALoja: true }),
    ...(aprendido && { aprendido }),
  };
}

const PALAVRAS_DE_UM_NOME = 5;

/** The products that a sentence speaks of by a name of several words: "vi no insta o combo casal, ainda tem?" */
function produtosNoMeio(texto: string, aVenda: readonly BotCatalogItem[]): BotCatalogItem[] {
  const procurar = abrirBusca(aVenda);
  const ditas = simplificar(texto).split(' ').slice(0, 40);
  const achados = new Map<string, BotCatalogItem>();
  for (let i = 0; i < ditas.length; i++) {
    for (let quantas = PALAVRAS_DE_UM_NOME; quantas > 0; quantas--) {
      const nome = ditas.slice(i, i + quantas).join(' ');
      if (
        ditas.length < i + quantas ||
        !achaPeloNomeExato(nome, aVenda) ||
        (quantas === 1 && nome.length < 6)
      )
        continue;
      const [um, outro] = procurar(nome);
      if (!um || outro || um.por_aproximacao || um.pela_categoria) continue;
      achados.set(um.nome, um);
      i += quantas - 1;
      break;
    }
  }
  return [...achados.values()];
}

/** What the shop has of it, where nobody knows what exactly she asked. */
function falarDe(vez: Vez, produtos: readonly BotCatalogItem[]): ReplyPlan {
  const nomes = produtos.map(({ nome }) => nome);
  const resposta = responderPergunta(nomes, vez.catalogo, {
    ...oQueOferecer(vez),
    montandoPedido: vez.estado.pedido !== null,
  });
  lembrar(vez, resposta);
  lembrarDosPratos(vez, nomes);
  if (vez.estado.oferta) vez.estado.oferta.tudo = nomes.join(', ');
  return { acao: 'produto', texto: resposta.texto, achou: true };
}

/** Dishes of today have numbers, and still "manda duas" may mean the one that she has just asked about. */
function lembrarDosPratos(vez: Vez, termos: readonly string[], continua = false): void {
  const { estado, aVenda, cardapio, agora } = vez;
  const [termo = '', outro] = termos;
  const [prato, mais] = cardapio.length > 0 && !outro ? procurarNoCatalogo(termo, aVenda) : [];
  if (!prato || mais || prato.por_aproximacao || prato.esgotado || !prato.id.startsWith('prato ')) return;
  const { id, nome, preco } = prato;
  // "E a pequena?" adds to what was spoken of.
  const antes = continua ? estado.mostrados.produtos : [];
  estado.mostrados = { produtos: [...antes, { produto: id, nome, preco, esgotado: false }], em: agora };
}

const semConta = (termo: string): string => termo.replace(/^\d{1,2}x? (?=[a-z]{3})/, '');

/** "Carregador de celular tipo c", where the name only says "Carregador USB-C". */
function comParentes(termos: readonly string[], catalogo: readonly BotCatalogItem[]): string[] {
  return termos.map((termo) => {
    if (procurarNoCatalogo(termo, catalogo).length > 0) return termo;
    const ditas = termo.split(' ');
    const menos =
      ditas.length < 3 ? [] : ditas.slice(1).map((_, i) => ditas.filter((__, j) => j !== i + 1).join(' '));
    return (
      menos.find((um) => procurarNoCatalogo(um, catalogo).some(({ por_aproximacao }) => !por_aproximacao)) ??
      termo
    );
  });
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

const TUDO = /\b(?:tudo|tod[oa]s|ambos|ambas|[oa]s (?:2|3|4|5|6)|de cada|esses|essas|eles|elas)\b/;
const QUER =
  /\b(?:quero|queria|vou querer|manda|mandar|me ve|me da|me traz|coloca|poe|bota|pode|anota|separa|reserva|traz|sim|isso|vou levar|adiciona)\b/;

/** A single can, which is never sold for a box of them. */
const DE_BEBIDA = /\b(?:\d+ ?ml|lata|long neck|garrafa|\d+(?:,\d+)? ?l(?:itros?)?)\b/i;

/** She took one of several and then wants them all: "quero um de cada". */
function asOutras(vez: Vez, dito: Leitura): ReplyPlan | null {
  const { pedido, mostrados } = vez.estado;
  const quer = dito.ato('conta')?.conta.deCada || (TUDO.test(dito.resto) && QUER.test(dito.resto));
  if (!quer || !pedido || !recente(mostrados.em, MINUTOS_DA_OFERTA, vez.agora)) return null;
  const [escolhida] = pedido.entrou;
  const faltam = mostrados.produtos.filter(
    ({ produto, esgotado }) => !esgotado && produto !== escolhida?.produto,
  );
  if (pedido.entrou.length !== 1 || faltam.length === 0 || faltam.length === mostrados.produtos.length)
    return null;
  porNoCarrinho(
    pedido,
    faltam.map(({ produto, nome, preco }) => linhaDoCarrinho({ produto, nome, preco, quantidade: 1 })),
  );
  return mostrarOCarrinho(vez, pedido);
}

function comOQueDisse(vez: Vez, dito: Leitura): PedidoAberto {
  const pedido = abrirPedido(vez);
  anotar(vez, pedido, dito);
  return pedido;
}

/** The answer to products that were just shown: a number, a count, a yes, "as duas", "o mais barato". */
export function responderAOferta(vez: Vez, dito: Leitura): ReplyPlan | null {
  const opcoes = ofertaViva(vez);
  const { oferta } = vez.estado;
  const conta = dito.ato('conta')?.conta;
  if (opcoes.length === 0 || !oferta) return dito.pergunta ? null : asOutras(vez, dito);
  if (dito.pergunta || (conta?.emCaixas && opcoes.some(({ nome }) => DE_BEBIDA.test(nome)))) return null;
  const quer = QUER.test(dito.resto) || dito.tem('sim');
  const todas = oferta.juntas
    ? quer && dito.tem('sim', 'fecha')
    : (TUDO.test(dito.resto) && (quer || conta?.deCada)) || conta?.deCada;
  // "Quais sabores tem?" – "Um de cada".
  if (todas && opcoes.length > 1 && oferta.tudo && !oferta.tudo.includes(',')) {
    const quantidade = conta?.deCada ? conta.quantidade : 1;
    porNoCarrinho(
      comOQueDisse(vez, dito),
      opcoes.map((opcao) => ({ ...opcao, quantidade })),
    );
    vez.estado.oferta = null;
    return mostrarOCarrinho(vez, abrirPedido(vez));
  }
  if (todas && oferta.tudo && dito.resto.split(' ').length <= 8) {
    const cada = conta?.deCada ? conta.quantidade : 1;
    const texto =
      cada > 1
        ? oferta.tudo
            .split(', ')
            .map((um) => `${cada} ${um}`)
            .join(', ')
        : oferta.tudo;
    const lido = lerPedidoPorNome(texto, vez.aVenda, { numerosSaoQuantidade: true });
    if (entendeuAlgo(lido)) return somarPeloNome(vez, comOQueDisse(vez, dito), lido);
  }
  // "Manda 2 e um saco de gelo".
  const [, comeco = '', depois = ''] = /^(.{1,40}?)(?: e | , )(.+)$/.exec(dito.resto) ?? [];
  const contaAntes = opcoes.length === 1 && depois ? lerConta(comeco) : null;
  const [unica] = opcoes;
  if (unica && contaAntes?.vestida && !contaAntes.mais) {
    const lido = lerPeloNome(vez, depois);
    if (entendeuAlgo(lido)) {
      const pedido = comOQueDisse(vez, dito);
      porNoCarrinho(pedido, [{ ...unica, quantidade: Math.min(contaAntes.quantidade, MAXIMO_POR_ITEM) }]);
      return somarPeloNome(vez, pedido, lido);
    }
  }
  const aceite = aceiteDaOferta(semEnchimento(dito.resto), opcoes);
  if (aceite && oferta.semNumeros)
    return aceite.indice === null ? perguntarQual(vez, vez.estado.mostrados.produtos) : null;
  if (aceite) {
    if (aceite.indice !== null) comOQueDisse(vez, dito);
    return aceitarAOferta(vez, opcoes, aceite);
  }
  if (opcoes.length === 1 && conta?.vestida && !conta.mais) {
    comOQueDisse(vez, dito);
    return aceitarAOferta(vez, opcoes, {
      indice: 0,
      quantidade: Math.min(conta.quantidade, MAXIMO_POR_ITEM),
    });
  }
  const escolha =
    opcoes.length > 1 ? escolhasDaDuvida(dito.resto, { opcoes: [...opcoes], quantidade: 1 }) : null;
  const [item, outro] = escolha?.itens ?? [];
  if (item && !outro) return porUm(vez, item);
  // "Grande", "a de 2 litros": of those on offer, and not of the whole shop.
  if (opcoes.length < 2 || dito.atos.length > 0) return null;
  const [especie = ''] = simplificar(opcoes[0]?.nome).split(' ');
  const duvida = { termo: especie, quantidade: 1, palpite: false, opcoes: [...opcoes] };
  const pelasPalavras = respostaPeloNome(dito.resto, duvida, vez.aVenda);
  const [unico, mais] = pelasPalavras?.itens ?? [];
  return unico && !mais && pelasPalavras?.duvidas.length === 0 ? porUm(vez, unico, unico.quantidade) : null;
}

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
  porNoCarrinho(pedido, [linhaDoCarrinho({ produto, nome, preco, quantidade })]);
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

export function querOQueFoiMostrado(vez: Vez, dito: Leitura): ReplyPlan | null {
  const { resto: texto, pergunta } = dito;
  const { estado, agora, pedidos, catalogo } = vez;
  const { produtos, em } = estado.mostrados;
  if (pergunta || !recente(em, MINUTOS_DA_OFERTA, agora)) return null;
  const [unico, ...outros] = produtos;
  if (
    outros.length > 0 &&
    pedidos &&
    (dito.ato('conta')?.conta.deCada || (TUDO.test(texto) && QUER.test(texto)))
  ) {
    const quantidade = dito.ato('conta')?.conta.quantidade ?? 1;
    const linhas = produtos.filter((um) => um.produto && !um.esgotado && um.preco > 0);
    if (linhas.length > 6) return null;
    porNoCarrinho(
      comOQueDisse(vez, dito),
      linhas.map(({ esgotado: _, ...um }) => linhaDoCarrinho({ ...um, quantidade })),
    );
    return mostrarOCarrinho(vez, abrirPedido(vez));
  }
  // "Manda duas" right after she asked for the feijoada.
  const conta = estado.pedido?.carrinho.length ? undefined : dito.ato('conta')?.conta;
  const contou =
    conta?.vestida && !conta.mais && !conta.emCaixas && !/\b[oa] \d/.test(texto) && outros.length === 0;
  if (!unico || !(contou || soAponta(texto))) return null;
  const quantidade = Math.min((contou && conta?.quantidade) || 1, MAXIMO_POR_ITEM);
  if (outros.length > 0) return pedidos ? perguntarQual(vez, produtos) : null;

  if (unico.esgotado) {
    return { acao: 'produto', texto: `O *${unico.nome}* acabou por enquanto 😕`, achou: true };
  }
  if (unico.preco <= 0) return semPreco(vez, unico);
  if (!pedidos || !unico.produto) return null;
  const noCatalogo = catalogo.find(({ id }) => id === unico.produto);
  return noCatalogo?.com_escolha ? escolherNaVitrine(vez, noCatalogo) : porUm(vez, unico, quantidade);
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

const SO_O_PRECO =
  /^(?:e |mas |entao )*(?:quanto|qual (?:e )?o (?:preco|valor)|preco|valor)(?: (?:ta|e|custa|fica|sai|que|esta|seria|o|valor|preco|hoje))* ?\??$/;

/** "Quanto tá?" is asked of what was just spoken of. */
function precoDoMostrado(vez: Vez, { resto }: Leitura): ReplyPlan | null {
  const { mostrados } = vez.estado;
  if (!SO_O_PRECO.test(resto) || !recente(mostrados.em, MINUTOS_DA_OFERTA, vez.agora)) return null;
  const resposta = responderPergunta(
    mostrados.produtos.map(({ nome }) => nome),
    vez.catalogo,
    { ...oQueOferecer(vez), montandoPedido: vez.estado.pedido !== null },
  );
  if (!resposta.achou) return null;
  lembrar(vez, resposta);
  return { acao: 'produto', texto: resposta.texto, achou: true };
}

const PERGUNTANDO =
  /^.*?\b(?:quanto (?:que )?(?:fica|ta|e|custa|sai|da|ficaria|seria|vai dar|vai ficar)|qual o (?:preco|valor)|preco|valor|ve se tem|se tem|tem|vendem?)\b(?: (?:d[eoa]s?|esses?|essas?|isso|pra mim|ai|os?|as?|:|,))*/;

/** "2 red bull e uma smirnoff, quanto dá?" */
const TOTAL_NO_FIM =
  / ?,? (?:quanto|qual o total)(?: (?:que|da|fica|sai|deu|ficaria|seria|vai|dar|ficar|tudo|o|total|isso))* ?\?$/;

/** The things of a question, as an order would name them: "2 x salada, 1 coca 2l". */
const oQuePerguntou = (texto: string): string =>
  TOTAL_NO_FIM.test(texto)
    ? oQuePerguntou(`quanto fica ${semAbertura(texto.replace(TOTAL_NO_FIM, ''))}`)
    : PERGUNTANDO.test(texto)
      ? texto
          .replace(PERGUNTANDO, '')
          .replace(/[?.!]+/g, ' ')
          .replace(/ e (?=[a-z0-9])| ?[+\n] ?/g, ', ')
          .replace(/ {2,}/g, ' ')
          .trim()
      : '';

/** "Quanto fica 2 x-salada e 1 coca?": each thing with its price, and the sum. A yes takes it all. */
function orcar(vez: Vez, dito: Leitura): ReplyPlan | null {
  const tudo = oQuePerguntou(dito.resto);
  if (
    !dito.pergunta ||
    !vez.pedidos ||
    !/(?:^|[ ,])\d{1,2}x? [a-z]/.test(tudo) ||
    !/\bquanto\b/.test(dito.resto)
  )
    return null;
  const lido = lerPedidoPorNome(tudo, vez.aVenda, { numerosSaoQuantidade: true });
  if (lido.itens.length === 0 || lido.duvidas.length + lido.naoAchei.length > 0) return null;
  const linhas = linhasETotal(lido.itens);
  vez.estado.oferta = { opcoes: lido.itens, em: vez.agora, tudo, juntas: true };
  vez.estado.mostrados = { produtos: lido.itens.map((um) => ({ ...um, esgotado: false })), em: vez.agora };
  return {
    acao: 'produto',
    texto: `${linhas}\n\nQuer que eu coloque no seu pedido? Responda *sim*. 🙂`,
    achou: true,
  };
}
