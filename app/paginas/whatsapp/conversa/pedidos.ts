import { emReais, valorDe } from '../../../base/reais.ts';
import type { PedidoDoNumero } from '../contrato.ts';
import { diaEHoraDe } from '../mesa/datas.ts';

// Maps, because the words come from the server and may be any, "constructor" too.
const ESTADOS = new Map([
  ['pending', 'aguardando a loja'],
  ['accepted', 'aceito'],
  ['preparing', 'preparando'],
  ['ready', 'pronto'],
  ['in_transit', 'a caminho'],
  ['delivered', 'entregue'],
  ['cancelled', 'cancelado'],
]);

const PAGAMENTOS = new Map([
  ['cash', 'dinheiro na entrega'],
  ['pix', 'PIX'],
  ['cartao', 'cartão online'],
  ['cartao_na_entrega', 'cartão na entrega'],
]);

const TITULO = '🧾 O que este número já pediu';

export function tituloDoHistorico(pedidos: readonly PedidoDoNumero[]): string {
  if (pedidos.length === 0) return TITULO;
  const soma = pedidos.reduce((total, pedido) => total + valorDe(pedido.total), 0);
  return `${TITULO} — ${pedidos.length} ${pedidos.length === 1 ? 'pedido' : 'pedidos'}, ${emReais(soma)}`;
}

export function comoEsta({ status, delivery_type, payment_method, created_at }: PedidoDoNumero): string {
  return [
    ESTADOS.get(status ?? '') ?? status,
    delivery_type === 'pickup' && 'retirada',
    PAGAMENTOS.get(payment_method ?? ''),
    diaEHoraDe(created_at),
  ]
    .filter(Boolean)
    .join(' · ');
}

export const itensDe = ({ itens }: PedidoDoNumero): string =>
  (itens ?? []).map(({ quantidade, nome }) => `${quantidade ?? 1}× ${nome ?? ''}`).join(', ');

/** The question on the button: whose order the map pin would go to, and its value. */
export function perguntaDoAlfinete({ numero, outro_numero, cliente_nome, total }: PedidoDoNumero): string {
  const deQuem = outro_numero ? ` de ${cliente_nome || 'outro número'}` : '';
  return `Usar no pedido ${numero ?? ''}${deQuem} (${emReais(total)})?`;
}
