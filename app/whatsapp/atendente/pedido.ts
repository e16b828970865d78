import { frases, POR_FAVOR, simplificar } from '../frases.ts';
import {
  querFechar,
  querFecharAqui,
  querLimpar,
  separarPedido,
  textoDoCardapio,
  textoDoQueFaltou,
} from '../pedido/carrinhoDaConversa.ts';
import { responder } from '../pedido/fechamentoDoPedido.ts';
import { modeloDaResposta } from '../pedido/respostas.ts';
import { CONFIRMA, escolhaDaDuvida, respostaPeloNome } from '../produtos/pedidoPorNome.ts';
import { ehPerguntaDeProduto, procurarNoCatalogo } from '../produtos/perguntaDeProduto.ts';
import {
  abrirPedido,
  comoPedir,
  mostrarOCarrinho,
  pedidoNovo,
  perguntarDeNovo,
  porNoCarrinho,
  respostaDoPedido,
} from './carrinho.ts';
import { confirmar, ehUmLugar, fecharOCarrinho, perguntaNoAr, responderNoFechamento } from './fechamento.ts';
import { lojaEstaFalando } from './limites.ts';
import { opcaoPelaPalavra, semPontuacao } from './menu.ts';
import { ehRotuloNosso, naoConsigoLer } from './midia.ts';
import { mudarOCarrinho } from './mudancas.ts';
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

const AGRADECE = frases(POR_FAVOR);
const EM_VOLTA = frases(POR_FAVOR, 'o pedido, meu pedido');
const POLEGAR = /👍|👌|✅/gu;
const NAO_CONFIRMA = frases(
  'não, n, nn, errado, tá errado, não tá certo, não está certo, não é isso, negativo, espera, pera, calma',
);
/** At a question of the closing; "deixa pra lá" is nobody's street. */
const DESISTE = frases('cancela, cancele, desisto, desisti, deixa pra lá, esquece');
const NAO = frases('não, n, nn, não não, nada, nada não, nenhum, nenhuma');
const DEIXA_A_DUVIDA = frases('deixa, esquece, esqueça, não, melhor, cancela, troca, muda');

/**
 * A message while an order is being put together. Null when it is none of the order's business: a question for
 * people, a product question, small talk.
 */
export function decidirNoPedido(
  vez: Vez,
  pedido: PedidoAberto,
  mensagem: MensagemRecebida,
): ReplyPlan | null {
  const { texto } = mensagem;
  const simples = semPontuacao(texto);
  const temItens = pedido.carrinho.length > 0;

  // A question waits, so that it comes again however often she sends a photo.
  const emVezDeLer = naoConsigoLer(mensagem);
  if (emVezDeLer) {
    return respostaDoPedido(emVezDeLer, pedido.perguntando ? perguntaNoAr(vez, pedido) : comoPedir(vez));
  }
  // Before the words that close: "é isso" and "fechado" say yes to a summary.
  const comPolegar = semPontuacao(texto.replace(POLEGAR, ' ok '));
  if (pedido.perguntando === 'confirmar' && CONFIRMA.formam(EM_VOLTA.tirar(comPolegar))) {
    return confirmar(vez, pedido);
  }
  if (pedido.ofereceuAVitrine && temItens && !pedido.perguntando && querFecharAqui(texto)) {
    vez.estado.fecharAqui = true;
    pedido.ofereceuAVitrine = false;
    return fechar(vez, pedido);
  }
  if (querLimpar(texto) || (pedido.perguntando && DESISTE.eh(simples))) return limpar(vez);
  if (querFechar(texto)) return fechar(vez, pedido);

  if (pedido.perguntando === 'confirmar') {
    if (NAO_CONFIRMA.eh(simples)) {
      pedido.perguntando = null;
      return respostaDoPedido(
        'Sem problema 🙂 Me diz o que mudar — por exemplo *tira a coca* ou *mais 2 skol*. Quando terminar, escreva *fechar*.',
      );
    }
    // Anything else is read as a change, and what changes nothing leaves the summary waiting for its yes.
  } else if (pedido.perguntando) {
    return respondeOutraCoisa(vez, pedido, texto)
      ? null
      : responderNoFechamento(vez, pedido, pedido.perguntando, mensagem);
  }
  // The name of a contact that she passes on is no order.
  if (ehRotuloNosso(mensagem)) return null;

  const [duvida] = pedido.duvidas;
  if (duvida) {
    const escolhido = escolhaDaDuvida(texto, duvida);
    const resposta = escolhido
      ? { itens: [escolhido], duvidas: [] }
      : respostaPeloNome(texto, duvida, vez.aVenda);
    if (resposta) return porOsEscolhidos(vez, pedido, resposta);
    pedido.duvidasGuardadas = DEIXA_A_DUVIDA.depoisDeUma(simples) === null ? pedido.duvidas : [];
    pedido.duvidas = [];
  }
  if (chamaUmaPessoa(vez, texto)) return null;
  // To a product that was offered, or to "quer mais alguma coisa?". People of the shop ask her things too.
  const dispensa = AGRADECE.formam(simples) || NAO.eh(EM_VOLTA.tirar(simples));
  if (temItens && dispensa && !lojaEstaFalando(vez.estado, vez.agora)) {
    if (!duvida && ofertaViva(vez).length === 0) return fechar(vez, pedido);
    vez.estado.oferta = null;
    return mostrarOCarrinho(vez, pedido);
  }
  return (
    mudarOCarrinho(vez, pedido, texto) ??
    maisPeloNome(vez, pedido, texto) ??
    mudarAsRespostas(vez, pedido, mensagem) ??
    somarPelosNumeros(vez, pedido, texto)
  );
}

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

function limpar(vez: Vez): ReplyPlan {
  const { estado, cardapio, agora } = vez;
  estado.pedido = pedidoNovo(agora);
  estado.fecharAqui = false;
  return cardapio.length > 0
    ? respostaDoPedido('Limpei o seu pedido. 🙂 Me manda os números de novo:', cardapioDeHoje(vez))
    : respostaDoPedido('Limpei o seu pedido. 🙂 Me escreve de novo o que você quer.');
}

const chamaUmaPessoa = ({ opcoes }: Vez, texto: string): boolean =>
  opcaoPelaPalavra(texto, opcoes)?.tipo === 'humano';

/** What she writes at a question of the closing is its answer, but for a call for a person and a product found. */
function respondeOutraCoisa(vez: Vez, { perguntando }: PedidoAberto, texto: string): boolean {
  if (chamaUmaPessoa(vez, texto) && !(perguntando === 'endereco' && ehUmLugar(texto))) return true;
  const pergunta = ehPerguntaDeProduto(texto);
  return pergunta?.explicita === true && procurarNoCatalogo(pergunta.termo, vez.catalogo).length > 0;
}

/** The other half of the summary: where it goes and how it is paid. */
const ASSUNTOS = [
  {
    campo: 'endereco',
    palavras: frases('endereço, rua, localização'),
    semResposta: { endereco: '', latitude: null, longitude: null, semLocalizacao: false },
  },
  {
    campo: 'pagamento',
    palavras: frases('pagamento, pagar, pago, pix, cartão, dinheiro'),
    semResposta: { pagamento: null },
  },
  {
    campo: 'entrega',
    palavras: frases('entrega, entregar, retirada, retirar, buscar'),
    semResposta: { entrega: null },
  },
] as const;

/** The summary asks what to change. Were it products alone, a wrong street could never be put right. */
function mudarAsRespostas(vez: Vez, pedido: PedidoAberto, mensagem: MensagemRecebida): ReplyPlan | null {
  const { respostas, carrinho } = pedido;
  const simples = simplificar(mensagem.texto);
  const assunto = ASSUNTOS.find(({ palavras }) => palavras.estaEm(simples));
  // "Quanto é a entrega?" changes nothing.
  if (!assunto || !respostas.pagamento || carrinho.length === 0 || mensagem.texto.includes('?')) return null;
  const { campo, semResposta } = assunto;
  pedido.respostas = { ...respostas, ...semResposta };
  if (campo !== 'endereco') {
    // "Quero pagar no pix" says it already; "muda a entrega" does not.
    const { fechamento } = responder(pedido.respostas, campo, mensagem, vez.loja);
    if (fechamento[campo] !== respostas[campo]) pedido.respostas = fechamento;
  }
  return fecharOCarrinho(vez, pedido);
}

/** The numbers of today's menu. */
function somarPelosNumeros(vez: Vez, pedido: PedidoAberto, texto: string): ReplyPlan | null {
  // Without a menu, "não achei o 1 no cardápio" would speak of something she never saw.
  if (vez.cardapio.length === 0) return null;
  const lido = separarPedido(texto, vez.cardapio);
  if (lido.itens.length + lido.naoAchei.length + lido.demais.length === 0) return null;
  porNoCarrinho(pedido, lido.itens);
  return mostrarOCarrinho(vez, pedido, textoDoQueFaltou(lido));
}
