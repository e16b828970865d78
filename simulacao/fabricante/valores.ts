import type { DadosDoPedido } from './pedidos.ts';

/** With a plain blank after "R$": the one that the platform puts there does not exist on a receipt printer. */
export const dinheiro = (centavos: number): string =>
  `R$ ${(centavos / 100).toLocaleString('pt-BR', { minimumFractionDigits: 2 })}`;

export const hora = (quando: number): string =>
  new Date(quando).toLocaleTimeString('pt-BR', { hour: '2-digit', minute: '2-digit' });

export const total = ({ itens, entrega }: Pick<DadosDoPedido, 'itens' | 'entrega'>): number =>
  itens.reduce((soma, { quantidade, preco }) => soma + quantidade * preco, entrega?.taxa ?? 0);
