import type { Produto } from '../pdv/livro.ts';

/** What a repair shop sells over its counter. */
export const PECAS: Produto[] = [
  { codigo: '301', figura: '📱', nome: 'Película de vidro', preco: 25, estoque: 60 },
  { codigo: '302', figura: '🔋', nome: 'Bateria de celular', preco: 89.9, estoque: 14 },
  { codigo: '303', figura: '🔌', nome: 'Carregador turbo', preco: 59.9, estoque: 22 },
  { codigo: '304', figura: '🎧', nome: 'Fone com fio', preco: 29.9, estoque: 31 },
];
