/** One product of the web store, as the robot knows it. Every field is there, whatever the server sent. */
export interface BotCatalogItem {
  /** Empty from an older server: such a product can be talked about, but neither linked nor ordered. */
  id: string;
  nome: string;
  /** In reais; 0 is a product without a price. */
  preco: number;
  em_promocao: boolean;
  /** What the customers call it, in the shop's own words, with commas between. */
  apelidos: string;
  categoria: string;
  esgotado: boolean;
  /** Has a size or a flavour to choose, which only the web store can ask for. */
  com_escolha: boolean;
}

export interface BotCatalog {
  /** The public address of the web store; empty when there is none. */
  link: string;
  produtos: readonly BotCatalogItem[];
}

/** What the search reads. Carts, lists just shown and the point of sale's products are searched the same way. */
export interface Procuravel {
  id?: string;
  nome: string;
  apelidos?: string;
  categoria?: string;
  esgotado?: boolean;
}

/** How a search found a product. */
export interface Achado {
  /** By a word that only the shop's aliases hold. */
  pelo_apelido: boolean;
  /** By its shelf alone: the customer asked for a kind of thing, not for this one. */
  pela_categoria: boolean;
  /** A guess: to be asked about, never stated. */
  por_aproximacao: boolean;
}

export type CatalogMatch<T extends Procuravel = BotCatalogItem> = T & Achado;

/** What a customer asks about. */
export interface ProductQuestion {
  /** The first of `termos`. */
  termo: string;
  /** One for each product asked, in the form that the search reads. */
  termos: string[];
  /** Asked outright: deserves an answer even when nothing is found. */
  explicita: boolean;
  /** Nothing but a name. */
  solta?: true;
}

/** A product that the customer can have with a "sim" or a number. */
export interface AddOffer {
  produto: string;
  nome: string;
  preco: number;
}

export interface ShownProduct extends AddOffer {
  esgotado: boolean;
}

export interface ProductAnswer {
  /** A guess counts as found. */
  achou: boolean;
  texto: string;
  /** In the order of the numbers that the customer sees. */
  oferta?: AddOffer[];
  mostrados?: ShownProduct[];
}

export interface OffersAnswer {
  texto: string;
  tem: boolean;
  /** All that are on offer, not only those listed. */
  quantos: number;
}

/** A product of an order, as it enters the cart. */
export interface ProdutoPedido extends AddOffer {
  quantidade: number;
}

/** Asked back, because several products or only a likely one fit what the customer wrote. */
export interface OrderDoubt {
  termo: string;
  quantidade: number;
  /** Every option was found by a guess. */
  palpite: boolean;
  /** The customer counted what the shop sells by the kilo. */
  aGranel?: boolean;
  opcoes: AddOffer[];
}

/** An order written with product names. Each piece of the message ends in exactly one of the lists. */
export interface NameOrderReading {
  /** Sure enough for the cart, one line a product. */
  itens: ProdutoPedido[];
  duvidas: OrderDoubt[];
  /** Names of products that are sold out. */
  esgotados: string[];
  /** Terms that found nothing. */
  naoAchei: string[];
  /** Those of `naoAchei` that came with a quantity. */
  naoAcheiContado: string[];
  /** Terms asked for in a quantity that no message may order. */
  demais: string[];
  /** Pieces with a number and no name ("o 5"): dishes of today's menu. */
  numeros: string[];
  /** Pieces that say what the customer does not want. */
  negados: string[];
  /** Names of products with something to choose first. */
  comEscolha: string[];
  /** How she wants it: "X-Bacon: sem cebola". */
  notas: string[];
}

/** The answer to an offer. */
export interface OfferAcceptance {
  /** The place in the offer, counted from 0; null when the customer wants one of several and did not say which. */
  indice: number | null;
  quantidade: number;
}
