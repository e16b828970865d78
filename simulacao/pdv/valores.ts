import type { Item } from './livro.ts';

export const emReais = (valor: number): string =>
  `R$ ${valor.toLocaleString('pt-BR', { minimumFractionDigits: 2, maximumFractionDigits: 2 })}`;

export const totalDe = (itens: readonly Item[]): number =>
  Math.round(
    itens.reduce((soma, { quantidade, preco_unitario }) => soma + quantidade * preco_unitario, 0) * 100,
  ) / 100;
