/** The part of Electron's notification that is needed here. */
interface Notificacao {
  on(evento: 'click' | 'close', ouvinte: () => void): unknown;
  close(): void;
}

interface Opcoes {
  /** Undefined where Windows shows no notifications. */
  notificar(aviso: Electron.NotificationConstructorOptions): Notificacao | undefined;
  /** Brings the orders to whoever wants to print again. */
  trazerAFrente(): void;
}

/**
 * Tells of accepted orders whose receipts finally failed, until somebody has seen it. One notification for all of
 * them: ten would lie over the next order's.
 */
export function criarAvisoDeCupomPerdido({ notificar, trazerAFrente }: Opcoes): (motivo: string) => void {
  let perdidos = 0;
  let aviso: Notificacao | undefined;

  function visto(este: Notificacao): void {
    // The one that made way for the next was not seen by anybody.
    if (este === aviso) perdidos = 0;
  }

  return (motivo) => {
    perdidos++;
    const antes = aviso;
    const novo = notificar({
      title: perdidos === 1 ? 'Um cupom não saiu' : `${perdidos} cupons não saíram`,
      body: `Motivo: ${motivo}. Abra o pedido e imprima de novo.`,
      timeoutType: 'never',
    });
    aviso = novo;
    antes?.close();
    novo?.on('close', () => visto(novo));
    novo?.on('click', () => {
      visto(novo);
      trazerAFrente();
    });
  };
}
