import { telefoneDoJid } from '../conversas.ts';
import { avisarMudanca } from './avisos.ts';
import type { ConexaoWhatsapp } from './conexao.ts';

const MAXIMO_SEM_RESPOSTA = 500;
/** "Your order is on its way" hours later would only confuse. */
const AINDA_INTERESSA_MS = 60 * 60 * 1000;

export interface SemResposta {
  jid: string;
  quando: number;
}

/** A line that is dead and does not know it takes every message, and none of them arrives. */
export function esperarResposta({ semResposta, agora }: ConexaoWhatsapp, id: string, jid: string): void {
  semResposta.set(id, { jid, quando: agora() });
  const [maisAntiga] = semResposta.keys();
  if (semResposta.size > MAXIMO_SEM_RESPOSTA && maisAntiga !== undefined) semResposta.delete(maisAntiga);
}

/** On a new line, what the old one swallowed goes out again; what is too old for that is shown as not delivered. */
export async function reenviar(conexao: ConexaoWhatsapp): Promise<void> {
  const { semResposta, caixa, vivo } = conexao;
  for (const [id, { jid, quando }] of [...semResposta]) {
    if (conexao.agora() - quando < AINDA_INTERESSA_MS) {
      await vivo?.reenviar(jid, id).catch(() => {});
      continue;
    }
    semResposta.delete(id);
    const conversa = caixa.marcarRecusada(telefoneDoJid(jid), id);
    if (conversa) avisarMudanca(conexao, conversa);
  }
}
