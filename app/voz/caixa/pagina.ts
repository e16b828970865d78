/** What the till's page lays open to others. It belongs to another program, and an older one may lack any of it. */
export interface ProdutoNaPagina {
  codigo: string | number;
  nome: string;
  preco?: number;
  custo?: number;
  estoque?: number;
  vendido_por_peso?: boolean;
  /** "comanda" for the card of a table. */
  tipo?: string;
}

export interface ItemNaPagina {
  codigo: string | number;
  nome: string;
  quantidade: number;
  preco_unitario?: number;
  preco?: number;
  total?: number;
}

export interface EstadoDaPagina {
  caixa_aberto?: boolean;
  produtos?: ProdutoNaPagina[];
  itens?: ItemNaPagina[];
  /** After discount and surcharge. */
  total?: number;
  /** An amount without products that is being paid. */
  personalizado?: { valor?: number } | null;
  /** The bill of a table is being paid. */
  comandaPagando?: boolean;
}

/** A screen of the till, or a section or card of its settings, by its place. */
export type LugarNoCaixa = { aba: string; secao?: number; cartao?: number };
