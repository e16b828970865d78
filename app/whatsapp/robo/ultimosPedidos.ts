import type { ContaDaLoja } from '../../base/contaDaLoja.ts';
import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { PedidoDoNumero } from '../../paginas/whatsapp/contrato/loja.ts';
import { pedidosDoNumero } from '../aba/pedidosDoNumero.ts';
import { Lembranca } from '../conversas/lembranca.ts';
import type { CaixaDeEntrada } from '../conversas.ts';
import type { OrderForNotice } from '../pedido/avisoDeStatus.ts';

const CLIENTES_LEMBRADOS = 2000;
/** Nobody asks today where yesterday's order is. */
const HORAS_DE_UM_PEDIDO = 12;
/** Somebody waits for the answer meanwhile. */
const PRAZO_DO_SERVIDOR_MS = 4000;

export type UltimosPedidos = ReturnType<typeof criarUltimosPedidos>;

/** The last order of each customer as it was last seen, for "cadê meu pedido?". */
export function criarUltimosPedidos(caixaDeEntrada: () => Pick<CaixaDeEntrada, 'chaveDaConversa'>) {
  const pedidos = new Lembranca<OrderForNotice>(CLIENTES_LEMBRADOS);
  // Panels write phones in their own way.
  const chave = (telefone: string) => caixaDeEntrada().chaveDaConversa(telefone) ?? telefone;
  return {
    anotar: (telefone: string, pedido: OrderForNotice): void => pedidos.anotar(chave(telefone), pedido),
    de: (telefone: string): OrderForNotice | undefined => pedidos.ler(chave(telefone)),
  };
}

/** The same, asked of the store: for what was ordered before the program started, or with another computer. */
export async function pedidoDeHoje(
  conta: ContaDaLoja,
  telefone: string,
  agora: number,
): Promise<OrderForNotice | null> {
  const resposta = await comLimite(pedidosDoNumero(conta, telefone, true), PRAZO_DO_SERVIDOR_MS);
  if (resposta === PRAZO_ESTOURADO || !resposta.ok) return null;
  const feitoEm = ({ created_at }: PedidoDoNumero) => Date.parse(created_at ?? '') || 0;
  const ultimo = resposta.pedidos.toSorted((a, b) => feitoEm(b) - feitoEm(a))[0];
  if (!ultimo || agora - feitoEm(ultimo) > HORAS_DE_UM_PEDIDO * 60 * 60_000) return null;
  return { ...ultimo, total_price: ultimo.total };
}
