import type { AddOffer, BotCatalogItem, CartLine, OrderDoubt, ProdutoPedido } from './tipos.ts';

/** A product that she has just seen. */
export interface Mostrado extends AddOffer {
  /** What she had called it: all that has one name is one thing to choose from. */
  dita?: string;
  /** So many she had asked about. */
  quantidade?: number;
}

/** Something that left, or was not to be had: "põe guaraná no lugar". */
export interface Falta {
  termo: string;
  quantidade: number;
  /** It, or what else of its kind there is. */
  produtos: readonly AddOffer[];
  /** She did not want it any more. */
  saiu: boolean;
}

/** What a message about goods is read against. */
export interface ContextoDoPedido {
  /** All that can be ordered by name: the web store's products and today's dishes. */
  aVenda: readonly BotCatalogItem[];
  carrinho: readonly CartLine[];
  /** What the last message put into the cart: "mais uma", "na verdade são 3". */
  entraram: readonly CartLine[];
  /** What left with the last message, or was sold out. */
  faltaram: readonly Falta[];
  /** What she has just been shown or offered, in the order of its numbers; a yes takes it. */
  mostrados: readonly Mostrado[];
  /** What she was shown before that, while she has taken none of it: "quero os dois". */
  antes: readonly Mostrado[];
  /** The doubts that wait for her. The first one has just been asked. */
  duvidas: readonly OrderDoubt[];
}

/** Something that she asked about, with all that fits; where nothing does, with what else of its kind there is. */
export interface Perguntado {
  dita: string;
  quantidade: number;
  achados: readonly BotCatalogItem[];
  /** It may be one of these, and nobody says so. */
  palpite: boolean;
  /** She wants to know of it what no list tells. */
  detalhe?: true;
  /** That is whether it holds what people fall ill of. */
  fazMal?: true;
  parecidos: readonly BotCatalogItem[];
}

/** How many of a line there will be; none when it goes. */
interface MudancaDaLinha {
  linha: CartLine;
  quantidade: number;
}

/**
 * What a message does to the cart and with the shop's goods. Each thing that she named stands in exactly one of the
 * lists.
 */
export interface PedidoLido {
  /** Sure enough for the cart, one line a product. They come on top of what the cart already has of them. */
  entram: readonly ProdutoPedido[];
  mudam: readonly MudancaDaLinha[];
  /** Several products fit, or only a likely one: to be asked about. */
  duvidas: readonly OrderDoubt[];
  /** Doubts that waited, and that this message has settled one way or the other. */
  respondidas: readonly OrderDoubt[];
  esgotados: readonly string[];
  /** What she called things that the shop does not sell, in her own words; empty for "um desse" of nothing known. */
  naoAchei: readonly string[];
  /** What the shop has of the same kind as those: to be told of, never sold in their place. */
  parecidos: readonly BotCatalogItem[];
  /** What she wants out of a cart that does not hold it. */
  naoEstavam: readonly string[];
  /** What she wants out of a cart where several lines have that name. */
  qualSai: readonly string[];
  /** Lines that she may want out of her cart: nothing goes that was hardly read. */
  talvezSaem: readonly string[];
  /** Products whose size or flavour only the web store can ask for. */
  comEscolha: readonly string[];
  /** Things asked for in a quantity that no message may order. */
  demais: readonly string[];
  /** What only a person can settle with her: half a pizza each, half a kilo, "5 reais de pão". */
  combinar: readonly string[];
  /** How she wants it: "X-Bacon: sem cebola". */
  notas: readonly string[];
  perguntados: readonly Perguntado[];
  /** What left and has nothing in its place, and what was not to be had. */
  faltaram: readonly Falta[];
  /** What she only spoke of: "que vontade de um açaí", and then "manda um". */
  falados: readonly Perguntado[];
}
