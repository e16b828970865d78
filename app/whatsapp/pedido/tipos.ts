/**
 * A dish of today's menu exactly as the point of sale gives it: the web store gets the same record back. Whoever
 * needs its fields reads them through `cardapioNumerado`.
 */
export interface MenuDish {
  codigo?: unknown;
  nome?: unknown;
  preco?: unknown;
  esgotado?: unknown;
  foto?: unknown;
  descricao?: unknown;
}

export interface TodaysMenu {
  loja: string;
  pratos: readonly MenuDish[];
  /** The menu as the point of sale words it. */
  texto: string;
}

export type Entrega = 'delivery' | 'pickup';
export type Pagamento = 'cash' | 'cartao_na_entrega' | 'pix';

/** What the customer has answered so far while closing an order. Replaced at every answer, never changed. */
export interface ClosingRecord {
  readonly entrega: Entrega | null;
  readonly endereco: string;
  /** Both coordinates or neither. */
  readonly latitude: number | null;
  readonly longitude: number | null;
  readonly pagamento: Pagamento | null;
  readonly semLocalizacao?: boolean;
}

export type ItemDoPedido = { produto: string; quantidade: number } | { codigo: string; quantidade: number };

/** Never a price: the maker's server prices the order from the shop's own records. */
export interface ChatOrderBody {
  telefone: string;
  nome: string;
  itens: ItemDoPedido[];
  delivery_type: Entrega;
  payment_method: Pagamento;
  delivery_address: string;
  latitude?: number;
  longitude?: number;
  notes?: string;
}

/** More items for an order that the same customer placed a moment ago. */
export interface JoinOrderBody {
  telefone: string;
  itens: ItemDoPedido[];
}

/** What the shop accepts today. Null in its place means that nobody could ask. */
export interface ShopCapabilities {
  entrega: boolean;
  retirada: boolean;
  pagamento_online: boolean;
  /** A card machine travels with the delivery. */
  maquininha: boolean;
  cardapio_publicado: boolean;
  taxa_do_cliente: number;
  /** In reais; 0 is no minimum. */
  pedido_minimo: number;
}

/** An order as the maker's server answers it, whole; `pedidoFeito.ts` and the notices read its fields. */
export type PlacedOrder = Readonly<Record<string, unknown>>;

export type OrderCallResult =
  | { ok: true; pedido: PlacedOrder }
  /** The server refused. */
  | { ok: false; status: number; erro: string }
  /** `enviado` tells whether the call may have reached the server, which then may have done it. */
  | { ok: false; status?: never; erro: string; enviado: boolean };
