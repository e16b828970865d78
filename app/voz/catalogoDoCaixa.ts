import type { TillProduct } from './tipos.ts';

/** For tests: each name with its price. */
export const catalogoDoCaixa = (...produtos: (readonly [nome: string, preco?: number])[]): TillProduct[] =>
  produtos.map(([nome, preco = 5], lugar) => ({
    id: String(101 + lugar),
    nome,
    preco,
    estoque: 10,
    vendido_por_peso: false,
  }));
