/*
 * Applies what was read in a message to an open order and gives back a new order with the notices
 * to show above it; the order passed in is left as it was. Changed amounts and removals come
 * first, then the new lines are added, and then the open doubts are brought up to date. The
 * notices are built from these same capped amounts and from the finished cart, so a change to one
 * step has to keep the words and the cart in agreement.
 */
import { MAXIMO_CONFIRMADO } from '../../produtos/limites.ts';
import type { PedidoLido } from '../../produtos/pedidoLido.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { somarAoCarrinho } from '../pedido/carrinhoDaConversa.ts';
import { textoDoQueNaoEntrou } from '../produtos/duvidas.ts';
import { linkDosProdutos } from '../produtos/perguntaDeProduto.ts';
import { linhaDoCarrinho } from './pratos.ts';
import { emLista } from './textoDoPedido.ts';
import type { PedidoAberto, Vez } from './tipos.ts';

/** What a message changes in the cart, with the words that tell of it. */

interface Mudanca {
  pedido: PedidoAberto;
  /** What came in, to be pointed at by the next message. */
  entraram: readonly CartLine[];
  /** What she is told of it before the cart. */
  avisos: readonly string[];
  /** The cart, or what has to be asked about it, is another one. */
  mudou: boolean;
}

/**
 * `trocou` only chooses the wording; the cart is worked out the same way with or without it.
 */
export function mudarOCarrinho(vez: Vez, pedido: PedidoAberto, lido: PedidoLido, trocou: boolean): Mudanca {
  const { entram, duvidas, respondidas, naoEstavam, qualSai } = lido;
  // A line without a price above zero stays out of the cart, and she is told so further down by
  // `semPreco`.
  const entraram = entram.filter(({ preco }) => preco > 0).map(linhaDoCarrinho);
  // What she is told is what the cart then holds.
  const mudam = lido.mudam.map((uma) => ({
    ...uma,
    quantidade: Math.min(uma.quantidade, MAXIMO_CONFIRMADO),
  }));
  // An amount in `mudam` is the new total of the line, not a difference: 3 with a change to 1
  // leaves 1, and a change to 0 drops the line. Lines without a change keep their amount.
  const ficam = pedido.carrinho.flatMap((linha) => {
    const quantidade = mudam.find((uma) => mesmaLinha(uma.linha, linha))?.quantidade ?? linha.quantidade;
    return quantidade > 0 ? [{ ...linha, quantidade }] : [];
  });
  const carrinho = somarAoCarrinho(ficam, entraram);
  // Answered doubts are found by identity, so `respondidas` has to hold the very objects of
  // `pedido.duvidas`, not copies.
  const pendentes = pedido.duvidas.filter((uma) => !respondidas.includes(uma));
  // A doubt whose term is already waiting is not asked twice.
  const novas = duvidas
    .filter(({ termo }) => !pendentes.some((uma) => uma.termo === termo))
    // Ten rolls are nobody's ten kilos.
    .map((uma) => (uma.aGranel ? { ...uma, quantidade: 1 } : uma));
  // She reads the notices in this order, and the empty ones are filtered out at the end. An empty
  // name in `naoAchei` is a thing that could not be named: it leads to `DE_QUAL` only when the
  // cart holds something, and is kept out of the list of names not found.
  const avisos = [
    trocou ? oQueTrocou(mudam, entraram) : mudam.map(oQueMudou).join('\n'),
    cortados([...ficam, ...entraram], carrinho),
    qualSai.length > 0 &&
      `Tem mais de um ${emLista(qualSai)} no seu carrinho — me diga qual, com o nome inteiro.`,
    lido.talvezSaem.length > 0 &&
      `Era para tirar ${emLista(lido.talvezSaem)}? Se for, escreva *tira ${lido.talvezSaem[0]}*.`,
    naoEstavam.length > 0 && `Não achei ${emLista(naoEstavam)} no seu carrinho.`,
    lido.naoAchei.includes('') && carrinho.length > 0 && DE_QUAL,
    ...entram.filter(({ preco }) => preco <= 0).map(({ nome }) => semPreco(vez, nome)),
    textoDoQueNaoEntrou(
      { ...lido, naoAchei: lido.naoAchei.filter(Boolean) },
      { link: ondeEscolher(vez, lido.comEscolha) },
    ),
  ];
  // A notice alone, such as one about something that was not in the cart, does not count as a
  // change.
  return {
    pedido: { ...pedido, carrinho, duvidas: [...novas, ...pendentes] },
    entraram,
    avisos: avisos.filter((aviso): aviso is string => Boolean(aviso)),
    mudou: entraram.length + mudam.length + duvidas.length + respondidas.length > 0,
  };
}

const DE_QUAL = 'Uma coisa eu não entendi qual é 🤔 Me diz o *nome* dela, por favor.';

/** Only the web store can ask for a size or a flavour. */
function ondeEscolher({ linkDaVitrine, catalogo }: Vez, nomes: readonly string[]): string {
  const produtos = catalogo.filter(({ nome }) => nomes.includes(nome));
  // The link to the store as a whole takes over when no link for these products comes back.
  return linkDosProdutos(linkDaVitrine, produtos, catalogo) || linkDaVitrine;
}

/**
 * A person is offered before the web store. With neither of them, the sentence ends after saying
 * that there is no price.
 */
function semPreco({ opcoes, linkDaVitrine }: Vez, nome: string): string {
  const pessoa = opcoes.find(({ tipo }) => tipo === 'humano');
  const naVitrine = linkDaVitrine && ` Para pedir, é pela vitrine: ${linkDaVitrine}`;
  const comoPedir = pessoa
    ? ` Para pedir, responda *${pessoa.id}* e fale com uma pessoa da loja.`
    : naVitrine;
  return `O *${nome}* está sem preço aqui no atendimento automático 🙏${comoPedir}`;
}

type MudancaDaLinha = PedidoLido['mudam'][number];

/**
 * `eram` is the amount before the change: from 5 to 3 reads "Tirei 2. Agora são 3x", while from 2
 * to 4 tells only the new amount.
 */
const oQueMudou = ({ linha: { nome, quantidade: eram }, quantidade }: MudancaDaLinha): string => {
  if (quantidade <= 0) return `Tirei *${nome}*.`;
  const tirei = quantidade < eram ? `Tirei ${eram - quantidade}. ` : '';
  return `${tirei}Agora são *${quantidade}x ${nome}*.`;
};

/** One thing in the place of another reads as one sentence. */
function oQueTrocou(mudam: readonly MudancaDaLinha[], entraram: readonly CartLine[]): string {
  // The single sentence needs exactly one line that leaves entirely and one that comes in;
  // otherwise the changes are told one by one.
  const [saiu, outra] = mudam;
  const [entrou, mais] = entraram;
  return saiu && entrou && !outra && !mais && saiu.quantidade <= 0
    ? `Troquei *${saiu.linha.nome}* por *${Math.min(entrou.quantidade, MAXIMO_CONFIRMADO)}x ${entrou.nome}*.`
    : mudam.map(oQueMudou).join('\n');
}

/**
 * `pedidas` may hold the same product twice, once from the cart and once from the message, so the
 * amounts are added up first: 2 kept and 3 new make 5, and the line counts as cut only if the cart
 * holds fewer.
 */
function cortados(pedidas: readonly CartLine[], carrinho: readonly CartLine[]): string {
  const cortadas = carrinho.filter(
    (linha) =>
      pedidas.reduce((soma, uma) => soma + (mesmaLinha(uma, linha) ? uma.quantidade : 0), 0) >
      linha.quantidade,
  );
  return cortadas.length > 0
    ? `Por aqui eu anoto até ${MAXIMO_CONFIRMADO} de cada: deixei ${MAXIMO_CONFIRMADO} de ${emLista(cortadas.map(({ nome }) => nome))}.`
    : '';
}

/**
 * Both fields have to match, so one product under two values of `numero` makes two separate lines.
 */
const mesmaLinha = (a: CartLine, b: CartLine): boolean => a.produto === b.produto && a.numero === b.numero;
