import { frases, simplificar } from '../frases.ts';
import type { Leitura, SoConta } from '../leitura/atos.ts';
import { DESISTE, EM_VOLTA } from '../leitura/falas.ts';
import { palavrasDe } from '../leitura/ler.ts';
import { separarPedido, textoDoCardapio, textoDoQueFaltou } from '../pedido/carrinhoDaConversa.ts';
import { MAXIMO_POR_ITEM } from '../pedido/dinheiro.ts';
import { modeloDaResposta } from '../pedido/respostas.ts';
import {
  COMECA_PREPARANDO,
  ehAdicional,
  escolhaDaDuvida,
  escolhasDaDuvida,
  respostaPeloNome,
  tirarAbertura,
} from '../produtos/pedidoPorNome.ts';
import { abrirBusca } from '../produtos/perguntaDeProduto.ts';
import { anotar, anotarNotas } from './anotacoes.ts';
import {
  abrirPedido,
  comoPedir,
  mesmaLinha,
  mostrarOCarrinho,
  pedidoNovo,
  perguntarDeNovo,
  porNoCarrinho,
  respostaDoPedido,
} from './carrinho.ts';
import { fecharOCarrinho, lerOPonto, perguntaNoAr, responderNoFechamento } from './fechamento.ts';
import { lojaEstaFalando } from './limites.ts';
import { naoConsigoLer } from './midia.ts';
import { linhaQueEntrou, mudarOCarrinho } from './mudancas.ts';
import { maisPeloNome, porOsEscolhidos } from './porNome.ts';
import { ofertaViva } from './produto.ts';
import type { MensagemRecebida, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/** Today's menu. Asked for again in the middle of an order, it takes nothing out of the cart. */
export function abrirOCardapio(vez: Vez): ReplyPlan {
  abrirPedido(vez);
  return { acao: 'cardapio', texto: cardapioDeHoje(vez) };
}

const cardapioDeHoje = ({ cardapio, nomeDaLoja, respostas }: Vez): string =>
  textoDoCardapio(cardapio, nomeDaLoja, modeloDaResposta('cardapio', respostas));

/** A photo, a voice message or a place in the middle of an order; null for a contact, which is none of its business. */
export function lerORotulo(vez: Vez, pedido: PedidoAberto, mensagem: MensagemRecebida): ReplyPlan | null {
  // A question waits, so that it comes again however often she sends a photo.
  const emVezDeLer = naoConsigoLer(mensagem);
  if (emVezDeLer) {
    return respostaDoPedido(emVezDeLer, pedido.perguntando ? perguntaNoAr(vez, pedido) : comoPedir(vez));
  }
  if (mensagem.tipo === 'localizacao') return lerOPonto(vez, pedido, mensagem);
  return pedido.perguntando ? respostaDoPedido('Não entendi 😅', perguntaNoAr(vez, pedido)) : null;
}

const DEIXA_A_DUVIDA = frases('deixa, esquece, esqueça, não, melhor, cancela, troca, muda');

/**
 * A message while an order is being put together. Null when it is none of the order's business: a product question,
 * small talk.
 */
export function decidirNoPedido(
  vez: Vez,
  pedido: PedidoAberto,
  mensagem: MensagemRecebida,
  dito: Leitura,
): ReplyPlan | null {
  const temItens = pedido.carrinho.length > 0;
  const simples = palavrasDe(dito.resto);
  // "Deixa" at "qual coca?" only gives up the coke.
  if (dito.tem('limpa') && !(DESISTE.eh(simples) && pedido.duvidas.length > 0)) {
    return limpar(vez);
  }
  if (pedido.perguntando) return responderNoFechamento(vez, pedido, pedido.perguntando, mensagem, dito);

  if (pedido.ofereceuAVitrine && temItens && querAqui(dito)) {
    vez.estado.fecharAqui = true;
    pedido.ofereceuAVitrine = false;
    anotar(vez, pedido, dito);
    return fechar(vez, pedido);
  }
  const [duvida] = pedido.duvidas;
  if (duvida) {
    const escolhido = escolhaDaDuvida(dito.resto, duvida);
    const resposta = escolhido
      ? { itens: [escolhido], duvidas: [] }
      : (escolhasDaDuvida(dito.resto, duvida) ?? respostaPeloNome(dito.resto, duvida, vez.aVenda));
    if (resposta) return porOsEscolhidos(vez, pedido, resposta);
  }
  if (dito.tem('fecha')) {
    anotar(vez, pedido, dito);
    return fechar(vez, pedido);
  }
  if (duvida) {
    pedido.duvidasGuardadas = DEIXA_A_DUVIDA.depoisDeUma(simples) === null ? pedido.duvidas : [];
    pedido.duvidas = [];
  }
  // To a product that was offered, or to "quer mais alguma coisa?". People of the shop ask her things too.
  const dispensa = dito.tem('agradece', 'nao', 'sim');
  if (temItens && dispensa && !lojaEstaFalando(vez.estado, vez.agora)) {
    anotar(vez, pedido, dito);
    if (!duvida && ofertaViva(vez).length === 0) return fechar(vez, pedido);
    vez.estado.oferta = null;
    if (!duvida || dito.tem('nao')) return mostrarOCarrinho(vez, pedido);
  }
  return (
    contar(vez, pedido, dito) ??
    mudarOuSomar(vez, pedido, dito) ??
    somarPelosNumeros(vez, pedido, dito.resto) ??
    soAnotar(vez, pedido, dito)
  );
}

/** After the link to the web store: whoever answers what only the chat asks closes here. */
const FALA_DAQUI =
  /\b(?:aqui|whats\w*|zap|conversa|contigo|com voce|por voce|link|site|app|aplicativo|voce (?:faz|fecha|anota)|(?:faz|fecha|anota) (?:voce|pra mim|tudo|ai)|nao (?:consigo|sei|abre|abriu|carrega))\b/;
const querAqui = (dito: Leitura): boolean =>
  // Who says once more that she has finished wants no link.
  dito.tem('aqui', 'entrega', 'endereco', 'paga', 'fecha') || (FALA_DAQUI.test(dito.resto) && !dito.pergunta);

/** The cart changes, and what else the message says is noted with it. */
function mudarOuSomar(vez: Vez, pedido: PedidoAberto, dito: Leitura): ReplyPlan | null {
  if (dito.resto === '') return null;
  const antes = pedido.respostas;
  const notas = pedido.notas;
  anotar(vez, pedido, dito);
  const plano =
    mudarOCarrinho(vez, pedido, dito.resto) ??
    (COMECA_PREPARANDO.test(tirarAbertura(dito.resto)) && !ehUmAdicional(vez, dito.resto)
      ? null
      : maisPeloNome(vez, pedido, dito.resto));
  if (!plano) [pedido.respostas, pedido.notas] = [antes, notas];
  return plano;
}

const ehUmAdicional = ({ aVenda }: Vez, resto: string): boolean =>
  resto.startsWith('com ') && ehAdicional(resto.slice(4), { procurar: abrirBusca(aVenda) });

/** Neither products nor numbers: where it goes, how it is paid, how she wants it. */
function soAnotar(vez: Vez, pedido: PedidoAberto, dito: Leitura): ReplyPlan | null {
  const anotou = anotar(vez, pedido, dito);
  const notou = anotarNotas(pedido, dito);
  if ((!anotou && !notou) || pedido.carrinho.length === 0) return null;
  return mostrarOCarrinho(vez, pedido, 'Anotei 👍');
}

/** "Mais um", "na verdade 3": of what has just entered, or of the only thing there is. */
function contar(vez: Vez, pedido: PedidoAberto, dito: Leitura): ReplyPlan | null {
  const conta = dito.ato('conta')?.conta;
  if (!conta?.vestida || conta.deCada) return null;
  // "Quero a 3" is a dish where there is a menu.
  if (vez.cardapio.length > 0 && !conta.mais && !conta.corrige) return null;
  const linha = linhaQueEntrou(pedido) ?? (pedido.carrinho.length === 1 ? pedido.carrinho[0] : null);
  if (!linha) return null;
  const quantidade = quantosFicam(conta, linha.quantidade);
  if (quantidade > MAXIMO_POR_ITEM || quantidade < 1) return null;
  const nova = { ...linha, quantidade };
  pedido.carrinho = pedido.carrinho.map((uma) => (mesmaLinha(uma, linha) ? nova : uma));
  pedido.entrou = [nova];
  pedido.perguntando = null;
  return mostrarOCarrinho(
    vez,
    pedido,
    quantidade === linha.quantidade ? '' : `Agora são *${quantidade}x ${linha.nome}*.`,
  );
}

const quantosFicam = ({ mais, quantidade }: SoConta, ja: number): number =>
  mais ? ja + quantidade : quantidade;

/** Nobody chooses for her: what she did not choose stays out, and she is told so. */
export function fechar(vez: Vez, pedido: PedidoAberto): ReplyPlan {
  if (pedido.carrinho.length === 0) {
    const nada = 'Você ainda não escolheu nada.';
    return perguntarDeNovo(pedido, nada) ?? respostaDoPedido(`${nada} ${comoPedir(vez)}`);
  }
  const abertas = [...pedido.duvidas, ...pedido.duvidasGuardadas].map(({ termo }) => `*${termo}*`);
  pedido.duvidas = [];
  pedido.duvidasGuardadas = [];
  const plano = fecharOCarrinho(vez, pedido);
  if (abertas.length === 0 || plano.acao !== 'pedido') return plano;
  const fora = [...new Set(abertas)].join(', ');
  const aviso = `⚠️ Ficou de fora: ${fora} — você não escolheu qual. Se quiser, me diga antes de terminar.`;
  return { ...plano, texto: `${aviso}\n\n${plano.texto}` };
}

export function limpar(vez: Vez): ReplyPlan {
  const { estado, cardapio, agora } = vez;
  estado.pedido = pedidoNovo(agora);
  estado.fecharAqui = false;
  return cardapio.length > 0
    ? respostaDoPedido('Limpei o seu pedido. 🙂 Me manda os números de novo:', cardapioDeHoje(vez))
    : respostaDoPedido('Limpei o seu pedido. 🙂 Me escreve de novo o que você quer.');
}

const AO_REDOR_DOS_NUMEROS = frases(
  'x, e, do, da, o, a, os, as, número, prato, opção, quero, queria, vou querer, manda, me vê, mais, de, por favor, pra mim, então, um, uma, só, sim, ok, beleza, pode ser, coloca, põe, bota, traz, me dá, do número, item',
);

/** The numbers of today's menu, where the message holds nothing else. */
export function somarPelosNumeros(vez: Vez, pedido: PedidoAberto, texto: string): ReplyPlan | null {
  // Without a menu, "não achei o 1 no cardápio" would speak of something she never saw.
  if (vez.cardapio.length === 0 || !/\d/.test(texto)) return null;
  const palavras = simplificar(texto)
    .replace(/\d+ ?x? ?\d*/g, ' ')
    .replace(/ {2,}/g, ' ')
    .trim();
  if (palavras && EM_VOLTA.tirar(AO_REDOR_DOS_NUMEROS.tirar(palavras)) !== '') return null;
  const lido = separarPedido(texto, vez.cardapio);
  const faltou = textoDoQueFaltou(lido);
  if (lido.itens.length === 0 && !faltou) return null;
  porNoCarrinho(pedido, lido.itens);
  return mostrarOCarrinho(vez, pedido, faltou);
}
