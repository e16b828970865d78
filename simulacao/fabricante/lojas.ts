import { randomBytes, randomUUID } from 'node:crypto';
import type { Categoria } from './categorias.ts';
import { PRATOS, PRODUTOS, type Prato, type Produto } from './mercadorias.ts';
import { type InfinitePay, SEM_INFINITEPAY } from './recebimentos.ts';
import { Recusa } from './recusa.ts';

export interface Cliente {
  id: string;
  nome: string;
  /** Digits. */
  telefone: string;
}

export interface Loja {
  id: string;
  /** The id of the account that owns it. */
  dono: number;
  nome: string;
  cnpj: string;
  categoria: Categoria;
  /** Opens a private store; empty while the store is public. */
  chave: string;
  mercadopago: { token: string; chavePublica: string; separado: boolean; conectado: boolean };
  infinitePay: InfinitePay;
  produtos: Produto[];
  pratos: Prato[];
  clientes: Cliente[];
  atende: {
    /** The shop's own switch, for the hours in which nobody cooks. */
    aberta: boolean;
    entrega: boolean;
    retirada: boolean;
    /** The courier brings a card machine. */
    maquininha: boolean;
    minimo: number;
  };
  /** The number that answers the shop's customers on WhatsApp; empty while none is connected. */
  whatsapp: string;
  /** Words of customers that the search did not know, with the product that was meant where that is known. */
  termos: { termo: string; produto: string }[];
}

export const TAXA_DE_ENTREGA = 700;

export type Lojas = ReturnType<typeof criarLojas>;

export function criarLojas() {
  const lojas: Loja[] = [];
  return {
    lojas: lojas as readonly Loja[],
    achar: (id: string): Loja | undefined => lojas.find((loja) => loja.id === id),
    de: (dono: number): Loja[] => lojas.filter((loja) => loja.dono === dono),

    /** Every store is born public, with a few products to order. */
    abrir(dono: number, nome: string, cnpj: string): Loja {
      const loja: Loja = {
        id: randomBytes(9).toString('base64url'),
        dono,
        nome: nome.trim(),
        cnpj,
        categoria: 'lanchonete',
        chave: '',
        mercadopago: { token: '', chavePublica: '', separado: false, conectado: false },
        infinitePay: SEM_INFINITEPAY,
        produtos: PRODUTOS.map((produto) => ({ ...produto, id: randomUUID() })),
        pratos: structuredClone(PRATOS),
        clientes: [],
        atende: { aberta: true, entrega: true, retirada: true, maquininha: true, minimo: 0 },
        whatsapp: '',
        termos: [],
      };
      lojas.push(loja);
      return loja;
    },
  };
}

/** What customers see. */
export const produtosAVenda = ({ produtos }: Loja): Produto[] =>
  produtos.filter(({ escondido }) => !escondido);

/** With or without punctuation; stored as typed, for that is how it is printed. */
export function conferirCnpj(cnpj = ''): string {
  if (cnpj.trim() && !/^[\dA-Z]{14}$/i.test(cnpj.replace(/[./\s-]/g, '')))
    throw new Recusa(422, 'CNPJ inválido');
  return cnpj.trim();
}

export function tornarPrivada(loja: Loja, privada: boolean): void {
  if (privada) loja.chave ||= randomBytes(12).toString('base64url');
  else loja.chave = '';
}
