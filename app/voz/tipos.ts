import type { Unidade } from './unidades.ts';

/** A product as the till's page lists it. */
export interface TillProduct {
  id: string;
  nome: string;
  /** 0 when it has none. */
  preco: number;
  estoque: number;
  vendido_por_peso: boolean;
}

export interface Escolha {
  id: string;
  nome: string;
}

export interface ItemDito extends Escolha {
  quantidade: number;
  /** Kilos or metres of it; null where it is counted. */
  unidade?: Unidade | null;
}

export interface LinhaDoOrcamento extends ItemDito {
  preco: number;
  total: number;
}

/** Of which a sale would hold so many, and how many more that is, or fewer. */
export interface ItemQueMudaria extends ItemDito {
  muda: number;
  preco: number;
}

export type Periodo = 'hoje' | 'ontem' | 'semana' | 'mes';
export type Foco = 'resumo' | 'maisVendidos' | 'formas';

export interface Orcamento {
  tipo: 'orcamento';
  itens: LinhaDoOrcamento[];
  naoAchei: string[];
  total: number;
}

export interface Relatorio {
  tipo: 'relatorio';
  periodo: Periodo;
  foco: Foco;
  /** Only what was sold of this. */
  de?: string;
}

/** A screen, a section of the settings or a card in it, as the pages list them at that moment. */
export interface ScreenEntry {
  onde: 'caixa' | 'vitrine';
  aba: string;
  /** By their places in the till's page; in the store's panel a card has a name. */
  secao?: number;
  cartao?: number | string;
  nome: string;
  resumo?: string;
}
