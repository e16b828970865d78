/** The part of Electron's notification that is needed here. */
interface Notificacao {
  on(evento: 'click', ouvinte: () => void): unknown;
  close(): void;
}

interface Opcoes {
  /** Undefined where Windows shows no notifications. */
  notificar(aviso: Electron.NotificationConstructorOptions): Notificacao | undefined;
  nomeDe(telefone: string): string | null | undefined;
  abrirConversa(telefone: string): void;
}

/** Says whose order from a chat went wrong, until somebody has seen it: the bell names nobody. */
export function criarAvisoDePedidoPerdido({ notificar, nomeDe, abrirConversa }: Opcoes) {
  const avisos = new Map<string, Notificacao>();

  return ({ telefone, erro }: { telefone: string; erro: string }): void => {
    avisos.get(telefone)?.close();
    const aviso = notificar({
      title: 'Um pedido do WhatsApp precisa de você',
      body: `${nomeDe(telefone) || 'Um cliente'}: ${erro}. Toque para abrir a conversa.`,
      timeoutType: 'never',
    });
    if (!aviso) return;
    avisos.set(telefone, aviso);
    aviso.on('click', () => abrirConversa(telefone));
  };
}
