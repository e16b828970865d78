import { useEffect, useRef } from 'preact/hooks';
import { fichaDoPedido } from '../ficha.ts';
import type { Pedido, Situacao } from '../pedidos.ts';
import { programa } from './programa.ts';

const MOMENTOS: Record<Situacao, string> = {
  novo: 'recebido',
  aceito: 'accepted',
  concluido: 'delivered',
  recusado: 'cancelado',
};

/** Hands each change of an order to the program, whose WhatsApp may tell the customer. */
export function useAvisosAoCliente(pedidos: Pedido[] | null): void {
  const conhecidas = useRef<Map<string, Situacao> | null>(null);
  useEffect(() => {
    const antes = conhecidas.current;
    conhecidas.current = pedidos && new Map(pedidos.map(({ id, situacao }) => [id, situacao]));
    // What stood there when the store was opened is no news.
    if (!antes || !pedidos) return;
    for (const pedido of pedidos) {
      if (antes.get(pedido.id) === pedido.situacao) continue;
      programa?.whatsapp?.avisarStatus?.(fichaDoPedido(pedido), MOMENTOS[pedido.situacao]).catch(() => {});
    }
  }, [pedidos]);
}
