import type { ConexaoDoRobo } from './conexaoDoRobo.ts';

type Estado = 'composing' | 'recording';

export type Sinais = ReturnType<typeof criarSinais>;

/**
 * Shows a customer that somebody writes or records, for as long as a piece of work takes. The device is online only
 * meanwhile: while it is, the shop's phone announces no message.
 */
export function criarSinais(conexao: () => Pick<ConexaoDoRobo, 'caixaDeEntrada' | 'socket'>) {
  // One behind the other: a "paused" that overtakes leaves the shop typing for ever.
  let fila: Promise<unknown> = Promise.resolve();

  function mandar(
    ...sinais: readonly [estado: Estado | 'available' | 'unavailable' | 'paused', jid?: string][]
  ) {
    const { socket } = conexao();
    for (const [estado, jid] of sinais) {
      fila = fila.then(() => socket?.presenca(estado, jid)).catch(() => {});
    }
  }

  return async function enquanto<T>(
    telefone: string,
    estado: Estado,
    trabalho: () => Promise<T>,
  ): Promise<T> {
    const jid = conexao().caixaDeEntrada.jidPara(telefone);
    if (!jid) return trabalho();
    mandar(['available'], [estado, jid]);
    try {
      return await trabalho();
    } finally {
      mandar(['paused', jid], ['unavailable']);
    }
  };
}
