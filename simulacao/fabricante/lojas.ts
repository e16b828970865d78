import { randomBytes } from 'node:crypto';
import { Recusa } from './recusa.ts';

export interface Produto {
  id: string;
  nome: string;
  descricao: string;
  /** In cents, as every amount of money here. */
  preco: number;
  figura: string;
}

export interface Loja {
  id: string;
  /** The id of the account that owns it. */
  dono: number;
  nome: string;
  cnpj: string;
  /** Opens a private store; empty while the store is public. */
  chave: string;
  mercadopago: { token: string; chavePublica: string; separado: boolean; conectado: boolean };
  produtos: Produto[];
}

const CARDAPIO: Omit<Produto, 'id'>[] = [
  { nome: 'Marmita da casa', descricao: 'Arroz, feijão, bife e salada', preco: 2290, figura: '🍱' },
  { nome: 'Pizza de calabresa', descricao: 'Oito pedaços, com cebola', preco: 5490, figura: '🍕' },
  { nome: 'X-salada', descricao: 'Pão, carne, queijo e salada', preco: 2190, figura: '🍔' },
  { nome: 'Porção de fritas', descricao: 'Serve duas pessoas', preco: 2650, figura: '🍟' },
  { nome: 'Açaí 500 ml', descricao: 'Com banana e granola', preco: 1990, figura: '🍇' },
  { nome: 'Guaraná lata', descricao: 'Gelado, 350 ml', preco: 650, figura: '🥤' },
];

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
        chave: '',
        mercadopago: { token: '', chavePublica: '', separado: false, conectado: false },
        produtos: CARDAPIO.map((produto, i) => ({ ...produto, id: `p${i + 1}` })),
      };
      lojas.push(loja);
      return loja;
    },
  };
}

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
