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
  preco?: number;
  esgotado?: boolean;
}

/** A product that the customer can have with a "sim" or a number. */
export interface AddOffer {
  produto: string;
  nome: string;
  preco: number;
}

interface ShownProduct extends AddOffer {
  esgotado: boolean;
}

export interface ProductAnswer {
  /** A guess counts as found. */
  achou: boolean;
  texto: string;
  /** In the order of the numbers that the customer sees. */
  oferta?: AddOffer[];
  /** A yes takes all of them. */
  juntos?: boolean;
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

interface LinhaDoCarrinho {
  nome: string;
  /** Unit price in reais, copied when the line was made; only for showing. */
  preco: number;
  quantidade: number;
}

export interface LinhaDePrato extends LinhaDoCarrinho {
  /** What the customer types: the dish's place in today's menu, counted from 1. */
  numero: number;
  codigo: string;
  produto?: never;
}

interface LinhaDeProduto extends LinhaDoCarrinho {
  /** The product's id in the web store. */
  produto: string;
  numero?: never;
  codigo?: never;
}

export type CartLine = LinhaDePrato | LinhaDeProduto;
