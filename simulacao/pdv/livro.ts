import { randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { CaixaNoServidor } from '../fabricante/caixas.ts';

/** Amounts of money are in reais, as everywhere in this program. */
export interface Produto {
  codigo: string;
  nome: string;
  preco: number;
  estoque: number;
  figura: string;
  custo?: number;
  /** Its price and its stock are of kilos. */
  vendido_por_peso?: boolean;
  unidade?: string;
  categoria?: string;
  imagem_url?: string;
  /** What the fiscal note says of it. */
  ncm?: string;
  cfop?: string;
  csosn?: string;
  /** Customers may take it by themselves. */
  autoatendimento?: boolean;
  /** Other barcodes of the same thing. */
  codigos_extras?: string[];
  unidades_por_caixa?: number | null;
  acrescimo_cartao?: number;
  /** The package that it is taken from when sold loose, and how many of it one holds. */
  solto_de?: string;
  solto_por_pacote?: number;
}

export interface Prato {
  codigo: string;
  nome: string;
  preco: number;
  esgotado: boolean;
  foto: string;
  descricao: string;
}

export interface Item {
  codigo: string;
  nome: string;
  quantidade: number;
  preco_unitario: number;
}

export interface Venda {
  quando: number;
  forma: string;
  total: number;
  itens: Item[];
}

interface Movimento {
  quando: number;
  tipo: 'sangria' | 'suprimento';
  valor: number;
  motivo: string;
}

export interface Cliente {
  nome: string;
  telefone: string;
  email?: string;
  divida: number;
  /** How much may be owed; 0 or nothing for as much as the shop will. */
  limite?: number;
  /** The day by which the debt is paid: "2027-01-10". */
  vencimento?: string;
  /** Whose account this one buys on. */
  titular?: string;
}

/** The shop in the public register of companies. */
export interface Cadastro {
  razao_social?: string;
  nome_fantasia?: string;
  logradouro?: string;
  numero?: string;
  complemento?: string;
  bairro?: string;
  municipio?: string;
  uf?: string;
  cep?: string;
  telefone?: string;
  email?: string;
  cnae_descricao?: string;
}

/** A bill that is open at a table. Its paper carries the code by which a customer claims it on WhatsApp. */
export interface Comanda {
  nome: string;
  codigo: string;
  telefone: string;
  itens: Item[];
}

interface Credencial {
  token: string;
  public_key: string;
  taxa_cartao: number;
}

/** All that the point of sale keeps on this computer. The cart on its screen is not part of it. */
export interface Livro {
  /** Null until an account is created here or brought here. */
  conta: CaixaNoServidor | null;
  /** Cookies of the browsers that are signed in. */
  sessoes: string[];
  /** Sessions that ended because the same account signed in on another computer. */
  substituidas: string[];
  aberto: boolean;
  /** The change money with which the day began. */
  abertura: number;
  /** Money taken out of the drawer or put into it, other than by sales. */
  movimentos: Movimento[];
  produtos: Produto[];
  pratos: Prato[];
  clientes: Cliente[];
  comandas: Comanda[];
  vendas: Venda[];
  /** Payment credentials by the id of the till account that they belong to. */
  credenciais: Record<string, Credencial>;
  cadastro: Cadastro;
  /** What the owner keeps from whoever stands at the counter, by the paths where it is read. */
  reservado: string[];
  /** Null until the shop has set up its fiscal notes. */
  nota: { ambiente: string; uf: string; validade: string } | null;
}

export interface LivroAberto {
  readonly dados: Livro;
  /** Changes what was given, and has it on the disk when it returns. */
  mudar(mudanca: Partial<Livro>): void;
}

export function abrirLivro(pastaDeDados: string): LivroAberto {
  const arquivo = join(pastaDeDados, 'livro.json');
  mkdirSync(pastaDeDados, { recursive: true });
  const dados: Livro = {
    ...livroNovo(),
    ...(existsSync(arquivo) && JSON.parse(readFileSync(arquivo, 'utf8'))),
  };
  return {
    dados,
    mudar(mudanca) {
      Object.assign(dados, mudanca);
      writeFileSync(`${arquivo}.tmp`, JSON.stringify(dados, null, 2));
      renameSync(`${arquivo}.tmp`, arquivo);
    },
  };
}

export const novoCodigo = (): string => randomBytes(18).toString('base64url');

const produto = (codigo: string, figura: string, nome: string, preco: number, estoque: number): Produto => ({
  codigo,
  nome,
  preco,
  estoque,
  figura,
});

const prato = (codigo: string, nome: string, preco: number, descricao: string, esgotado = false): Prato => ({
  codigo,
  nome,
  preco,
  esgotado,
  foto: '',
  descricao,
});

/** A snack bar on an ordinary day, so that every screen has something to show. */
const livroNovo = (): Livro => ({
  conta: null,
  sessoes: [],
  substituidas: [],
  aberto: true,
  abertura: 100,
  movimentos: [],
  produtos: [
    produto('101', '🥖', 'Pão na chapa', 6.5, 40),
    produto('102', '☕️', 'Café coado', 4, 100),
    produto('103', '🥛', 'Café com leite', 5.5, 80),
    produto('104', '🧀', 'Pão de queijo', 5, 36),
    produto('105', '🥟', 'Coxinha de frango', 7.5, 24),
    produto('106', '🍔', 'X-salada', 21.9, 18),
    produto('107', '🍟', 'Porção de fritas', 26.5, 12),
    produto('108', '🍊', 'Suco de laranja', 9, 30),
    produto('109', '🥤', 'Guaraná lata', 6.5, 48),
    produto('110', '💧', 'Água mineral', 3.5, 60),
    produto('111', '🍰', 'Bolo de fubá', 8, 10),
    produto('112', '🍇', 'Açaí 500 ml', 19.9, 15),
    { ...produto('113', '🧀', 'Queijo minas kg', 49.9, 8.5), custo: 31.2, vendido_por_peso: true },
  ],
  pratos: [
    prato('201', 'Feijoada', 34.9, 'Com arroz, couve, farofa e laranja'),
    prato('202', 'Frango grelhado', 27.9, 'Com arroz, feijão e salada'),
    prato('203', 'Bife acebolado', 31.9, 'Com arroz, feijão e fritas', true),
    prato('204', 'Omelete de queijo', 24.9, 'Com salada da casa'),
  ],
  clientes: [
    { nome: 'Marina Souza', telefone: '11900000101', divida: 0 },
    { nome: 'José Antônio da Conceição', telefone: '11900000102', divida: 48.5, limite: 200 },
    {
      nome: 'Patrícia Gonçalves',
      telefone: '11900000103',
      divida: 0,
      titular: 'José Antônio da Conceição',
    },
    { nome: 'Seu Benedito', telefone: '', divida: 12 },
  ],
  comandas: [
    {
      nome: 'Mesa 4',
      codigo: 'TMP-004-7312',
      telefone: '11900000101',
      itens: [
        { codigo: '106', nome: 'X-salada', quantidade: 2, preco_unitario: 21.9 },
        { codigo: '109', nome: 'Guaraná lata', quantidade: 2, preco_unitario: 6.5 },
      ],
    },
    {
      nome: 'Mesa 7',
      codigo: 'TMP-007-2956',
      telefone: '',
      itens: [{ codigo: '107', nome: 'Porção de fritas', quantidade: 1, preco_unitario: 26.5 }],
    },
  ],
  vendas: [],
  credenciais: {},
  cadastro: {
    razao_social: 'Marina Souza Lanches Ltda',
    logradouro: 'Rua das Palmeiras',
    numero: '120',
    bairro: 'Centro',
    municipio: 'São Paulo',
    uf: 'SP',
    cep: '01000-000',
    telefone: '(11) 90000-0100',
    cnae_descricao: 'Lanchonetes, casas de chá, de sucos e similares',
  },
  reservado: [],
  nota: { ambiente: 'homologacao', uf: 'SP', validade: '2027-05-20' },
});
