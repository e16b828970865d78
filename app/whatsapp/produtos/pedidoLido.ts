import type { CartLine } from '../pedido/tipos.ts';
import type { BotCatalogItem, OrderDoubt, ProdutoPedido } from './tipos.ts';

/** How many of a line there will be; none when it goes. */
export interface MudancaDaLinha {
  linha: CartLine;
  quantidade: number;
}

/**
 * What a message does to the cart and with the shop's goods. Each thing that she named stands in exactly one of the
 * lists.
 */
export interface PedidoLido {
  /** Sure enough for the cart, one line a product. */
  entram: readonly ProdutoPedido[];
  mudam: readonly MudancaDaLinha[];
  /** Several products fit, or only a likely one: to be asked about. */
  duvidas: readonly OrderDoubt[];
  esgotados: readonly string[];
  /** What she called things that the shop does not sell, in her own words. */
  naoAchei: readonly string[];
  /** Products whose size or flavour only the web store can ask for. */
  comEscolha: readonly string[];
  /** Things asked for in a quantity that no message may order. */
  demais: readonly string[];
  /** How she wants it: "X-Bacon: sem cebola". */
  notas: readonly string[];
  /** What she asked about, each with all that fits. */
  perguntados: readonly { dita: string; achados: readonly BotCatalogItem[] }[];
}
