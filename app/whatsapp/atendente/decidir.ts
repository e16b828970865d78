import { querFecharAqui, querLimpar } from '../pedido/carrinhoDaConversa.ts';
import { aceiteDaOferta } from '../produtos/pedidoPorNome.ts';
import { abrirPedido, perguntarDeNovo, respostaDoPedido } from './carrinho.ts';
import { codigoNaFrase, ehSoONumero } from './comanda.ts';
import { querOTotal, soComContexto, vaiParaAIA } from './contexto.ts';
import { mostrarOTotal, perguntaNoAr } from './fechamento.ts';
import { calar, MINUTOS_COM_A_LOJA, recente } from './limites.ts';
import { numeroEscolhido, opcaoPelaPalavra, textoDoMenu } from './menu.ts';
import { ehRotuloNosso } from './midia.ts';
import { avisarQueNaoOuve } from './naoOuve.ts';
import { abrirOCardapio, decidirNoPedido } from './pedido.ts';
import { abrirPeloNome } from './porNome.ts';
import {
  aceitarAOferta,
  mandaOsNumeros,
  ofertaViva,
  querOQueFoiMostrado,
  responderProduto,
} from './produto.ts';
import type { MensagemRecebida, MenuOption, ReplyPlan, Vez } from './tipos.ts';

const MINUTOS_DO_MENU = 30;
const MINUTOS_ESPERANDO_O_CODIGO = 10;

/**
 * What the robot does with a message that it may answer. The first rule that has an answer gives it, so their order
 * is what the customer notices: inside an order "2" is a dish and not the second option of the menu.
 */
export function decidir(vez: Vez, mensagem: MensagemRecebida): ReplyPlan {
  const { estado, pedidos, opcoes } = vez;
  const { texto } = mensagem;
  const pedido = estado.pedido ?? (mandaOsNumeros(vez, texto) ? abrirPedido(vez) : null);
  const rotulo = ehRotuloNosso(mensagem);
  const fechando = Boolean(pedido?.perguntando);

  // Before the AI: a sum is the robot's own. Before the closing: "quanto deu?" is nobody's street.
  if (pedido && pedido.carrinho.length > 0 && querOTotal(texto)) return mostrarOTotal(vez, pedido);

  const oferta = ofertaViva(vez);
  const aceite = rotulo ? null : aceiteDaOferta(texto, oferta);
  // An AI finds no "tudo" in the cart, and to "aqui" it would send the link to the web store again, for ever.
  const respondeAoRobo =
    pedido !== null && (querLimpar(texto) || (pedido.ofereceuAVitrine && querFecharAqui(texto)));
  const daIA = !respondeAoRobo && (soComContexto(texto) || (pedidos && vaiParaAIA(texto, opcoes)));
  if (vez.comIA && !mensagem.semIA && !fechando && !rotulo && !aceite && daIA) {
    // Nothing is remembered of it: when the AI makes nothing of it, the same message comes again.
    return { acao: 'nada', motivo: 'só a conversa explica: a IA decide', naoEntendeu: true, paraAIA: true };
  }
  if (aceite) return aceitarAOferta(vez, oferta, aceite);

  const noPedido =
    (fechando || rotulo ? null : querOQueFoiMostrado(vez, mensagem)) ??
    (pedido && decidirNoPedido(vez, pedido, mensagem));
  if (noPedido) return noPedido;

  // Whoever is being answered by a person is not talking to the robot. Its knowledge is still at hand for questions.
  const comGente = recente(estado.genteRespondeuEm, MINUTOS_COM_A_LOJA, vez.agora);
  const calado: ReplyPlan = { acao: 'nada', motivo: 'quem falou foi a loja' };
  if (rotulo && comGente) return calado;
  // What the program wrote in the place of a photo is not for the rules that read words.
  if (rotulo) return mensagem.tipo === 'audio' ? avisarQueNaoOuve(vez, mensagem) : mandarOMenu(vez);

  return (
    (fechando ? null : escolherPeloNumero(vez, texto)) ??
    escolher(vez, opcaoPelaPalavra(texto, opcoes), texto) ??
    identificar(vez, texto) ??
    abrirPeloNome(vez, mensagem) ??
    responderProduto(vez, mensagem) ?? {
      ...(comGente && !fechando ? calado : naoEntendi(vez)),
      naoEntendeu: true,
    }
  );
}

/** The numbers of the menu that the customer has before her. */
function escolherPeloNumero(vez: Vez, texto: string): ReplyPlan | null {
  const { estado, agora } = vez;
  const { menu } = estado;
  const numero = numeroEscolhido(texto);
  if (!numero || !menu || !recente(menu.em, MINUTOS_DO_MENU, agora)) return null;
  const escolhida = escolher(vez, menu.opcoes.find(({ id }) => id === numero) ?? null, texto);
  if (escolhida) return escolhida;
  estado.menu = null;
  const plano = mandarOMenu(vez);
  return plano.acao === 'menu' ? { ...plano, menuAntes: menu, motivo: 'número fora da lista' } : plano;
}

function escolher(vez: Vez, opcao: MenuOption | null, texto: string): ReplyPlan | null {
  if (!opcao) return null;
  // The menu may be from before the kitchen closed.
  if (opcao.tipo === 'pedido') return vez.pedidos && vez.cardapio.length > 0 ? abrirOCardapio(vez) : null;
  if (opcao.tipo === 'humano') calar(vez);
  if (opcao.tipo === 'conta') {
    // The answer may ask for the code on the paper of the tab, and some send it along.
    vez.estado.pediOCodigoEm = vez.agora;
    const codigo = codigoNaFrase(texto);
    if (codigo) return { acao: 'identificar', codigo };
  }
  return { acao: 'opcao', opcao };
}

/** The code of a tab. Each try keeps the question for it open: people mistype. */
function identificar({ estado, agora }: Vez, texto: string): ReplyPlan | null {
  const esperando = recente(estado.pediOCodigoEm, MINUTOS_ESPERANDO_O_CODIGO, agora);
  const codigo = codigoNaFrase(texto) ?? (esperando && ehSoONumero(texto) ? texto.trim() : null);
  if (!codigo) return null;
  estado.pediOCodigoEm = agora;
  return { acao: 'identificar', codigo };
}

/**
 * A question of the order that waits comes again. Silence after a summary would let her believe that her order is on
 * its way, and after "qual coca?" a menu would take her "1" for the bill.
 */
function naoEntendi(vez: Vez): ReplyPlan {
  const { pedido } = vez.estado;
  if (pedido?.perguntando) return respostaDoPedido('Não entendi 😅', perguntaNoAr(vez, pedido));
  const deNovo = pedido && perguntarDeNovo(pedido, 'Não entendi 😅');
  // About products, so that an AI may answer in its place what she really asked.
  return deNovo ? { acao: 'produto', texto: deNovo.texto, achou: true } : mandarOMenu(vez);
}

/** The end of the road. A second menu within half an hour helps nobody: a person sees the message. */
function mandarOMenu({ estado, agora, opcoes, nomeDaLoja, boasVindas, linhaDoRobo }: Vez): ReplyPlan {
  if (estado.menu && recente(estado.menu.em, MINUTOS_DO_MENU, agora)) {
    return { acao: 'nada', motivo: 'menu já foi há pouco' };
  }
  const texto = textoDoMenu(opcoes, { nomeDaLoja, boasVindas, linhaDoRobo });
  if (!texto) return { acao: 'nada', motivo: 'menu vazio' };
  const menuAntes = estado.menu;
  estado.menu = { em: agora, opcoes };
  return { acao: 'menu', texto, menuAntes };
}
