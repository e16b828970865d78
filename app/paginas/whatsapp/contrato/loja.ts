/** What the shop knows of a customer outside WhatsApp: its contact books and its orders. */

export type OrigemDoContato = 'pdv' | 'vitrine' | 'whatsapp';

export interface MergedContact {
  /** Only the web store's customers have one, and only they can be changed from here. */
  id?: string;
  nome: string;
  /** Digits only, with or without the country code. */
  telefone: string;
  origem: OrigemDoContato;
  marca: string;
  /** In reais. */
  divida: number;
}

export interface ContactsAnswer {
  lista: MergedContact[];
  pdv: {
    ok: boolean;
    motivo: '' | 'sem_caixa' | 'caixa_recusou' | 'caixa_nao_respondeu';
    temConta: boolean;
    semTelefone: number;
    quantos: number;
  };
  vitrine: { ok: boolean; motivo: string; quantos: number };
  whatsapp: { conectado: boolean; quantos: number };
  /** Rows of each book left out for lacking a name or a number. */
  incompletos: Record<OrigemDoContato, number>;
}

/** An order as the maker's server tells it; any of it may be missing. */
export interface PedidoDoNumero {
  id: string | number;
  numero?: string | number | null;
  status?: string | null;
  delivery_type?: string | null;
  payment_method?: string | null;
  created_at?: string | null;
  total?: number | string | null;
  itens?: readonly { quantidade?: number | null; nome?: string | null }[] | null;
  /** Made by hand for another phone. */
  outro_numero?: boolean | null;
  cliente_nome?: string | null;
}
