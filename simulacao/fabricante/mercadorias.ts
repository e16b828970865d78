export interface Produto {
  id: string;
  /** By which the shop's till knows it; only those that have been there have one. */
  codigo?: string;
  nome: string;
  descricao: string;
  /** In cents, as every amount of money here. */
  preco: number;
  figura: string;
  categoria: string;
  /** What customers also call it, with commas between. */
  apelidos?: string;
  emPromocao?: boolean;
  /** Only goods that somebody counted have it. */
  estoque?: number;
  esgotado?: boolean;
  /** Kept in the panel, and shown to no customer. */
  escondido?: boolean;
  /** A size or a flavour that only the store's own page can ask for. */
  comEscolha?: boolean;
}

/** A dish of today's menu, as the shop's point of sale published it. */
export interface Prato {
  codigo: string;
  nome: string;
  preco: number;
  esgotado: boolean;
}

/** A snack bar on an ordinary day, with what customers ask about: sizes, offers, what is gone. */
export const PRODUTOS: Omit<Produto, 'id'>[] = [
  {
    nome: 'Marmita da casa',
    descricao: 'Arroz, feijão, bife e salada',
    preco: 2290,
    figura: '🍱',
    categoria: 'Almoço',
  },
  {
    nome: 'Pizza de calabresa',
    descricao: 'Oito pedaços, com cebola',
    preco: 5490,
    figura: '🍕',
    categoria: 'Pizzas',
  },
  {
    nome: 'X-salada',
    descricao: 'Pão, carne, queijo e salada',
    preco: 2190,
    figura: '🍔',
    categoria: 'Lanches',
  },
  {
    nome: 'Porção de fritas',
    descricao: 'Serve duas pessoas',
    preco: 2650,
    figura: '🍟',
    categoria: 'Porções',
  },
  {
    nome: 'Açaí',
    descricao: 'Com banana e granola',
    preco: 1990,
    figura: '🍇',
    categoria: 'Sobremesas',
    comEscolha: true,
  },
  {
    nome: 'Pão de queijo',
    descricao: 'Quentinho, a unidade',
    preco: 500,
    figura: '🧀',
    categoria: 'Salgados',
    emPromocao: true,
  },
  {
    nome: 'Guaraná lata',
    descricao: 'Gelado, 350 ml',
    preco: 650,
    figura: '🥤',
    categoria: 'Refrigerantes',
  },
  {
    nome: 'Coca-Cola lata',
    descricao: 'Gelada, 350 ml',
    preco: 700,
    figura: '🥤',
    categoria: 'Refrigerantes',
    apelidos: 'coquinha',
  },
  {
    nome: 'Coca-Cola 2 litros',
    descricao: 'Gelada',
    preco: 1500,
    figura: '🍾',
    categoria: 'Refrigerantes',
  },
  {
    nome: 'Suco de laranja',
    descricao: 'Feito na hora, 500 ml',
    preco: 1200,
    figura: '🍊',
    categoria: 'Sucos',
    esgotado: true,
  },
];

/** What the shop's till published this morning. */
export const PRATOS: Prato[] = [
  { codigo: '201', nome: 'Feijoada', preco: 3490, esgotado: false },
  { codigo: '202', nome: 'Frango grelhado', preco: 2790, esgotado: false },
  { codigo: '203', nome: 'Bife acebolado', preco: 3190, esgotado: true },
  { codigo: '204', nome: 'Omelete de queijo', preco: 2490, esgotado: false },
];
