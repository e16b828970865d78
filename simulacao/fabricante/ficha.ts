import type { Pedido, Situacao } from './pedidos.ts';
import { total } from './valores.ts';

const STATUS: Record<Situacao, string> = {
  novo: 'pending',
  aceito: 'accepted',
  concluido: 'delivered',
  recusado: 'cancelled',
};

/** An order as the server hands it to the maker's other programs: in reais, and under the names that they know. */
export function fichaDoPedido(pedido: Pedido) {
  const { id, numero, situacao, cliente, telefone, entrega, pelaConversa, pix } = pedido;
  return {
    id,
    numero,
    numero_exibicao: String(numero).padStart(4, '0'),
    status: STATUS[situacao],
    origem: pelaConversa ? 'whatsapp' : 'loja',
    cliente_nome: cliente,
    cliente_telefone: telefone,
    delivery_type: entrega ? 'delivery' : 'pickup',
    delivery_address: entrega?.endereco ?? '',
    delivery_fee: (entrega?.taxa ?? 0) / 100,
    total_price: total(pedido) / 100,
    ...(pix && { qr_code: pix.codigo, pix_pela_chave_da_loja: pix.daLoja }),
  };
}
