import { useEffect } from 'preact/hooks';
import type { Pedido } from '../pedidos.ts';
import { dinheiro, total } from '../valores.ts';
import { tocar } from './campainha.ts';

/** Orders that nobody of the shop has looked at. */
export const esperando = (pedidos: Pedido[] | null): Pedido[] =>
  pedidos?.filter(({ situacao, visto }) => situacao === 'novo' && !visto) ?? [];

interface Opcoes {
  loja: string;
  pedidos: Pedido[] | null;
  /** False on a computer that was told to stay quiet. */
  toca: boolean;
  aoAbrir(pedido: Pedido): void;
}

/** Rings while an order waits to be seen, and announces each new one once. */
export function useAvisos({ loja, pedidos, toca, aoAbrir }: Opcoes): void {
  const deveTocar = toca && esperando(pedidos).length > 0;
  useEffect(() => tocar(deveTocar), [deveTocar]);
  useEffect(() => () => tocar(false), []);

  useEffect(() => {
    // Survives a reload of the page but not a restart, after which whatever still waits is announced again.
    const chave = `ultimo_avisado:${loja}`;
    const ultimo = Number(sessionStorage.getItem(chave));
    for (const pedido of esperando(pedidos).reverse()) {
      if (pedido.numero <= ultimo) continue;
      sessionStorage.setItem(chave, String(pedido.numero));
      if (toca) avisarPedido(pedido, aoAbrir);
    }
  }, [pedidos]);
}

function avisarPedido(pedido: Pedido, aoAbrir: (pedido: Pedido) => void): void {
  const aviso = notificar(`Pedido novo: nº ${pedido.numero}`, {
    body: `${pedido.cliente} — ${dinheiro(total(pedido))}, ${pedido.entrega ? 'entrega' : 'retirada'}`,
    tag: pedido.id,
    requireInteraction: true,
  });
  aviso?.addEventListener('click', () => {
    focus();
    aoAbrir(pedido);
    aviso.close();
  });
}

export function notificar(titulo: string, opcoes: NotificationOptions): Notification | null {
  if (!('Notification' in globalThis) || Notification.permission !== 'granted') return null;
  return new Notification(titulo, opcoes);
}
