import { textoDe } from '../../base/valores.ts';
import { numeroDoPedido } from '../pedido/pedidoFeito.ts';
import type { CartLine, PlacedOrder } from '../pedido/tipos.ts';
import { pedidoNovo } from './carrinho.ts';
import { fecharOCarrinho } from './fechamento.ts';
import type { PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/** What the server's answer to an order means for the conversation. */

/** The order is in: what she asks for within the next hour can join it. */
export function lembrarDoPedidoFeito({ estado, agora }: Vez, pedido: PlacedOrder): void {
  const id = textoDe(pedido.id);
  if (!id) return;
  estado.ultimoPedido = { id, numero: numeroDoPedido(pedido), em: agora };
  estado.naoJuntar = false;
  estado.fecharAqui = false;
}

/** What she has said of an order beside its goods. */
export type Dito = Partial<Pick<PedidoAberto, 'respostas' | 'notas'>>;

/**
 * Her cart is open again, since the shop refused the order or the program has started anew. A refusal brings no answers
 * back: the way of delivery may be what was refused.
 */
export function reabrirOPedido({ estado, agora }: Vez, carrinho: readonly CartLine[], dito: Dito = {}): void {
  estado.pedido = carrinho.length > 0 ? { ...pedidoNovo(agora, carrinho), ...dito } : null;
}

/** The earlier order has left: what should have joined it becomes one of its own. */
export function seguirComoPedidoNovo(vez: Vez, carrinho: readonly CartLine[]): ReplyPlan {
  const pedido = pedidoNovo(vez.agora, carrinho);
  vez.estado.pedido = pedido;
  vez.estado.naoJuntar = true;
  return fecharOCarrinho(vez, pedido);
}
