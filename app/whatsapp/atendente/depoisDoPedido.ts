import { textoDe } from '../../base/valores.ts';
import { numeroDoPedido } from '../pedido/pedidoFeito.ts';
import type { CartLine, PlacedOrder } from '../pedido/tipos.ts';
import { pedidoNovo } from './carrinho.ts';
import { fecharOCarrinho } from './fechamento.ts';
import type { ReplyPlan, Vez } from './tipos.ts';

/** What the server's answer to an order means for the conversation. */

/** The order is in: what she asks for within the next hour can join it. */
export function lembrarDoPedidoFeito({ estado, agora }: Vez, pedido: PlacedOrder): void {
  const id = textoDe(pedido.id);
  if (!id) return;
  estado.ultimoPedido = { id, numero: numeroDoPedido(pedido), em: agora };
  estado.naoJuntar = false;
  estado.fecharAqui = false;
}

/**
 * The shop refused the order: its cart is open again. Not its answers, since the way of delivery may be what was
 * refused.
 */
export function reabrirOPedido({ estado, agora }: Vez, carrinho: readonly CartLine[]): void {
  estado.pedido = carrinho.length > 0 ? pedidoNovo(agora, carrinho) : null;
}

/** The earlier order has left: what should have joined it becomes one of its own. */
export function seguirComoPedidoNovo(vez: Vez, carrinho: readonly CartLine[]): ReplyPlan {
  const pedido = pedidoNovo(vez.agora, carrinho);
  vez.estado.pedido = pedido;
  vez.estado.naoJuntar = true;
  return fecharOCarrinho(vez, pedido);
}
