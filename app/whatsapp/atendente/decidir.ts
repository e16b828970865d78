import type { Leitura } from '../leitura/atos.ts';
import { ler } from '../leitura/ler.ts';
import { pareceUmPedido } from '../produtos/pedidoPorNome.ts';
import { anotar } from './anotacoes.ts';
import { abrirPedido, comoPedir, mostrarOCarrinho, perguntarDeNovo, respostaDoPedido } from './carrinho.ts';
import { codigoNaFrase, ehSoONumero } from './comanda.ts';
import { querOTotal } from './contexto.ts';
import { mostrarOTotal, perguntaNoAr } from './fechamento.ts';
import { dizer } from './frasesDaLoja.ts';
import { chamarGente, precisaDeGente } from './gente.ts';
import { sugestaoNaFrase } from './ia/sugestao.ts';
import { calar, comALojaAte, recente } from './limites.ts';
import { numeroEscolhido, opcaoDoAssunto, opcaoPelaPalavra, textoDoMenu } from './menu.ts';
import { ehRotuloNosso } from './midia.ts';
import { avisarQueNaoOuve } from './naoOuve.ts';
import { abrirOCardapio, decidirNoPedido, fechar, lerORotulo } from './pedido.ts';
import { abrirPeloNome } from './porNome.ts';
import { mandaOsNumeros, querOQueFoiMostrado, responderAOferta, responderProduto } from './produto.ts';
import type { MensagemRecebida, MenuOption, ReplyPlan, Vez } from './tipos.ts';

const MINUTOS_DO_MENU = 30;
const MINUTOS_ESPERANDO_O_CODIGO = 10;

const CALADO: ReplyPlan = { acao: 'nada', motivo: 'quem falou foi a loja' };

/** What the robot does with a message that it may answer. */
export function decidir(vez: Vez, mensagem: MensagemRecebida): ReplyPlan {
  if (ehRotuloNosso(mensagem)) return decidirORotulo(vez, mensagem);
  const dito = ler(mensagem.texto);
  const { estado } = vez;
  if (!vez.comIA || mensagem.semIA || estado.pedido?.perguntando) return porFrases(vez, mensagem, dito);

  const antes = structuredClone(estado);
  const plano = porFrases(vez, mensagem, dito);
  // "Pode ser" takes what the AI has just offered.
  const daIA = sugestaoNaFrase(antes, mensagem.texto, vez.agora).length > 0;
  if (!daIA && (!/[a-z]/.test(dito.normal) || ehCerto(plano, dito))) return plano;
  // Nothing is remembered of it: when the AI makes nothing of it, the same message comes again.
  Object.assign(estado, antes);
  return { acao: 'nada', motivo: 'só a conversa explica: a IA decide', naoEntendeu: true, paraAIA: true };
}

/** What the rules have read to its last word stands. All else may be clear to who has read the conversation. */
function ehCerto(plano: ReplyPlan, dito: Leitura): boolean {
  if (plano.naoEntendeu || plano.acao === 'menu' || plano.acao === 'nada') return false;
  if (plano.acao !== 'pedido') return true;
  // "Só a coca": which one may have been said before.
  return (plano.naoAchei ?? []).length === 0 && (!plano.duvida || pareceUmPedido(dito.resto));
}

/** "Tem café? Manda dois": the answer to the one makes sense of the other. */
function porFrases(vez: Vez, mensagem: MensagemRecebida, dito: Leitura): ReplyPlan {
  const { estado } = vez;
  const frases = mensagem.texto.split(/(?<=[?!.\n])\s+(?=\S)/).filter((uma) => /\p{L}/u.test(uma));
  if (!dito.normal.includes('?') || frases.length < 2 || frases.length > 5)
    return pelasRegras(vez, mensagem, dito);
  const antes = structuredClone(estado);
  const inteira = pelasRegras(vez, mensagem, dito);
  if (inteira.acao === 'pedido' || estado.silencioAte > vez.agora) return inteira;
  const depois = structuredClone(estado);
  Object.assign(estado, structuredClone(antes));
  const planos = frases.map((texto) => pelasRegras(vez, { ...mensagem, texto }, ler(texto)));
  const ultimo = planos.at(-1);
  if (ultimo?.acao === 'pedido' && estado.silencioAte <= vez.agora) {
    const daLoja = planos.flatMap((plano) => (plano.acao === 'opcao' ? plano.opcao.texto : []));
    return { ...ultimo, texto: [...daLoja, ultimo.texto].filter(Boolean).join('\n\n') };
  }
  Object.assign(estado, depois);
  return inteira;
}

/**
 * By what the message does, the question that waits and the cart. The first step that has an answer gives it, so their
 * order is what the customer notices: inside an order "2" is a dish and not the second option of the menu.
 */
function pelasRegras(vez: Vez, mensagem: MensagemRecebida, dito: Leitura): ReplyPlan {
  const { estado, opcoes, agora } = vez;
  const { texto } = mensagem;
  const pedido = estado.pedido ?? (mandaOsNumeros(vez, texto) ? abrirPedido(vez) : null);
  const fechando = Boolean(pedido?.perguntando);
  // Whoever is being answered by a person is not talking to the robot. Its knowledge is still at hand for questions.
  const comGente = comALojaAte(estado, agora) > agora;

  const gente = precisaDeGente(vez, dito);
  if (gente) return comGente && gente !== 'chamou' ? CALADO : chamarGente(vez, gente);
  // Before the closing: "quanto deu?" is nobody's street.
  if (pedido && pedido.carrinho.length > 0 && querOTotal(dito.normal)) return mostrarOTotal(vez, pedido);

  return (
    responderAOferta(vez, dito) ??
    (fechando ? null : querOQueFoiMostrado(vez, dito)) ??
    (pedido && decidirNoPedido(vez, pedido, mensagem, dito)) ??
    (fechando ? null : escolherPeloNumero(vez, texto)) ??
    // "Queria fazer um pedido pra entrega, 2 feijoadas": who orders needs no menu.
    (dito.pergunta ? null : abrirPeloNome(vez, mensagem, dito, { comItens: true })) ??
    escolher(
      vez,
      opcaoPelaPalavra(
        dito.normal,
        opcoes.filter(({ tipo }) => tipo !== 'humano'),
      ) ?? opcaoDoAssunto(dito, opcoes),
      texto,
    ) ??
    oQueTemHoje(vez, dito) ??
    identificar(vez, texto) ??
    comecarAPedir(vez, dito) ??
    abrirPeloNome(vez, mensagem, dito) ??
    responderProduto(vez, mensagem, dito) ?? {
      ...(comGente && !fechando ? CALADO : naoEntendi(vez, mensagem, dito)),
      naoEntendeu: true,
    }
  );
}

/** What the program wrote in the place of a photo, a place or a contact is not for the rules that read words. */
function decidirORotulo(vez: Vez, mensagem: MensagemRecebida): ReplyPlan {
  const { estado, agora } = vez;
  const noPedido = estado.pedido && lerORotulo(vez, estado.pedido, mensagem);
  if (noPedido) return noPedido;
  if (comALojaAte(estado, agora) > agora) return CALADO;
  return mensagem.tipo === 'audio' ? avisarQueNaoOuve(vez, mensagem) : mandarOMenu(vez);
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

const QUER_PEDIR =
  /^(?:(?:eu|quero|queria|gostaria de|vou|posso|pode|preciso|vim|da pra|como faco pra) )*(?:fazer|pedir|faco|montar)(?: (?:um|uma|umas|uns|o|a|meu|minhas|mais|outro))*(?: (?:pedido|pedidinho|lanche|coisa|delivery|encomenda|compras?|comprinhas?|feira))?(?: (?:com voce|aqui|por aqui|pra entrega|pra retirada|agora|por favor))*$/;

/** Who says that she wants to order is asked what, and what she names then is bought. */
function comecarAPedir(vez: Vez, dito: Leitura): ReplyPlan | null {
  if (
    !vez.pedidos ||
    vez.aVenda.length === 0 ||
    vez.estado.pedido ||
    !QUER_PEDIR.test(dito.resto.replace(/[,.!?]/g, '').trim())
  )
    return null;
  const pedido = abrirPedido(vez);
  anotar(vez, pedido, dito);
  return respostaDoPedido(comoPedir(vez));
}

/** "Qual o almoço de hoje?" asks for the menu. */
const DO_DIA =
  /\b(?:almoco|janta|jantar|mistura|prato do dia|pratos|o que (?:tem|voces tem|vai ter)|que tem (?:de|pra) (?:comer|hoje|almoco))\b/;

const oQueTemHoje = (vez: Vez, dito: Leitura): ReplyPlan | null =>
  dito.pergunta && vez.pedidos && vez.cardapio.length > 0 && DO_DIA.test(dito.resto)
    ? abrirOCardapio(vez)
    : null;

/** The code of a tab. Each try keeps the question for it open: people mistype. */
function identificar({ estado, agora }: Vez, texto: string): ReplyPlan | null {
  const esperando = recente(estado.pediOCodigoEm, MINUTOS_ESPERANDO_O_CODIGO, agora);
  const codigo = codigoNaFrase(texto) ?? (esperando && ehSoONumero(texto) ? texto.trim() : null);
  if (!codigo) return null;
  estado.pediOCodigoEm = agora;
  return { acao: 'identificar', codigo };
}

const NAO_ENTENDI = 'Não entendi 😅';

/**
 * A question that waits comes again, and so does the cart: silence would let her believe that her order is on its way,
 * and after "qual coca?" a menu would take her "1" for the bill.
 */
function naoEntendi(vez: Vez, mensagem: MensagemRecebida, dito: Leitura): ReplyPlan {
  const { pedido } = vez.estado;
  if (pedido?.perguntando) return respostaDoPedido(NAO_ENTENDI, perguntaNoAr(vez, pedido));
  const deNovo = pedido && perguntarDeNovo(pedido, NAO_ENTENDI);
  // About products, so that an AI may answer in its place what she really asked.
  if (deNovo) return { acao: 'produto', texto: deNovo.texto, achou: true };
  if (pedido && pedido.carrinho.length > 0) {
    if (!dito.pergunta)
      return pedido.ofereceuAVitrine ? fechar(vez, pedido) : mostrarOCarrinho(vez, pedido, NAO_ENTENDI);
    const { texto } = mostrarOCarrinho(vez, pedido, naoSei(vez));
    return { acao: 'produto', texto, achou: true, ficaComALoja: true };
  }
  if (dito.tem('agradece', 'sim', 'nao', 'limpa') && !dito.tem('cumprimenta', 'fecha')) {
    return { acao: 'nada', motivo: 'menu já foi há pouco' };
  }
  const menu = mandarOMenu(vez);
  if (
    menu.acao !== 'nada' ||
    dito.tem('cumprimenta') ||
    !/[a-z]{2}/.test(dito.resto + dito.atos.map(({ ato }) => ato).join())
  )
    return menu;
  return depoisDoMenu(vez, mensagem, dito) ?? menu;
}

const naoSei = ({ opcoes }: Vez): string => {
  const pessoa = opcoes.some(({ tipo }) => tipo === 'humano');
  return `Essa eu não sei te responder 😅 Já deixei a sua pergunta na tela da loja — alguém te responde em instantes.${pessoa ? '\n\nSe preferir falar com uma pessoa agora, responda *atendente*. 🙂' : ''}`;
};

/** She has the menu and says something else: a question deserves an answer, and talk one at most. */
function depoisDoMenu(vez: Vez, mensagem: MensagemRecebida, dito: Leitura): ReplyPlan | null {
  const { estado, agora, opcoes } = vez;
  if (estado.menu && estado.menu.opcoes.length === 0) return null;
  if (dito.pergunta) return { acao: 'produto', texto: naoSei(vez), achou: true, ficaComALoja: true };
  if (recente(estado.desencontroEm, MINUTOS_DO_MENU, agora)) return null;
  estado.desencontroEm = agora;
  const pessoa = opcoes.some(({ tipo }) => tipo === 'humano')
    ? ' Se preferir, responda *atendente* que uma pessoa te atende.'
    : '';
  return { acao: 'produto', texto: `${dizer(vez, 'nao_entendi', mensagem)}${pessoa}`, achou: true };
}

/** The end of the road. A second menu within half an hour helps nobody. */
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
