import { useEffect, useRef } from 'preact/hooks';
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

/** Rings while an order waits to be seen, and announces each new one once, until somebody has seen it. */
export function useAvisos({ loja, pedidos, toca, aoAbrir }: Opcoes): void {
  const avisos = useRef(new Map<string, Notification>());
  const deveTocar = toca && esperando(pedidos).length > 0;
  useEffect(() => tocar(deveTocar), [deveTocar]);
  useEffect(() => () => tocar(false), []);

  useEffect(() => {
    // Survives a reload of the page but not a restart, after which whatever still waits is announced again.
    const chave = `avisados:${loja}`;
    const avisados = new Set<string>(JSON.parse(sessionStorage.getItem(chave) ?? '[]'));
    const novos = esperando(pedidos);
    for (const [id, aviso] of avisos.current) {
      if (novos.some((pedido) => pedido.id === id)) continue;
      aviso.close();
      avisos.current.delete(id);
    }
    for (const pedido of novos.reverse()) {
      if (avisados.has(pedido.id)) continue;
      avisados.add(pedido.id);
      const aviso = toca && avisarPedido(pedido, aoAbrir);
      if (aviso) avisos.current.set(pedido.id, aviso);
    }
    sessionStorage.setItem(chave, JSON.stringify([...avisados]));
  }, [pedidos]);
}

function avisarPedido(pedido: Pedido, aoAbrir: (pedido: Pedido) => void): Notification | null {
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
  return aviso;
}

export function notificar(titulo: string, opcoes: NotificationOptions): Notification | null {
  if (!('Notification' in globalThis) || Notification.permission !== 'granted') return null;
  return new Notification(titulo, opcoes);
}
