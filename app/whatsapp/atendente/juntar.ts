import { recente } from './recente.ts';
import type { LastOrderMemo, Vez } from './tipos.ts';

/** More for an order that is still in the shop. */

const MINUTOS_PARA_JUNTAR = 60;

/** The last order, while more can still be added to it. */
export function pedidoParaJuntar({ estado, agora }: Vez, junta: boolean | null): LastOrderMemo | null {
  const { ultimoPedido } = estado.conversa;
  return ultimoPedido && junta !== false && recente(ultimoPedido.em, MINUTOS_PARA_JUNTAR, agora)
    ? ultimoPedido
    : null;
}

export const comNumero = ({ numero }: LastOrderMemo): string => (numero ? ` *${numero}*` : '');
