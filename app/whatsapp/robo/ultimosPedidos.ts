import { Lembranca } from '../conversas/lembranca.ts';
import type { CaixaDeEntrada } from '../conversas.ts';
import type { OrderForNotice } from '../pedido/avisoDeStatus.ts';

const CLIENTES_LEMBRADOS = 2000;

export type UltimosPedidos = ReturnType<typeof criarUltimosPedidos>;

/** The last order of each customer as it was last seen, for "cadê meu pedido?". */
export function criarUltimosPedidos(caixa: () => Pick<CaixaDeEntrada, 'chaveDaConversa'>) {
  const pedidos = new Lembranca<OrderForNotice>(CLIENTES_LEMBRADOS);
  // Panels write phones in their own way.
  const chave = (telefone: string) => caixa().chaveDaConversa(telefone) ?? telefone;
  return {
    anotar: (telefone: string, pedido: OrderForNotice): void => pedidos.anotar(chave(telefone), pedido),
    de: (telefone: string): OrderForNotice | undefined => pedidos.ler(chave(telefone)),
  };
}
