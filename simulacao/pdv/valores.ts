import type { Item, Venda } from './livro.ts';

export const emReais = (valor: number): string =>
  `R$ ${valor.toLocaleString('pt-BR', { minimumFractionDigits: 2, maximumFractionDigits: 2 })}`;

export const totalDe = (itens: readonly Item[]): number =>
  Math.round(
    itens.reduce((soma, { quantidade, preco_unitario }) => soma + quantidade * preco_unitario, 0) * 100,
  ) / 100;

/** What the customer takes home, on the screen and on paper. */
export const linhasDoCupom = ({ quando, forma, total, itens }: Venda, nomeDaLoja: string): string[] => [
  nomeDaLoja || 'NuvraPDV',
  new Date(quando).toLocaleString('pt-BR'),
  ...itens.map(
    (item) => `${String(item.quantidade).replace('.', ',')} x ${item.nome} — ${emReais(totalDe([item]))}`,
  ),
  `Total: ${emReais(total)}`,
  `Pago em: ${forma}`,
];
