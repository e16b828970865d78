import { recente } from '../atendente/recente.ts';
import { Lembranca } from '../conversas/lembranca.ts';
import type { InboxMessage } from '../conversas.ts';

/** More than one claim takes to arrive, and less than a customer notices. */
const VANTAGEM_MS = 1500;
const MINUTOS_DE_CONVERSA = 60;
const CONVERSAS_LEMBRADAS = 1000;

interface Opcoes {
  /** Claims one message for this computer. */
  pedirAMensagem(id: string): Promise<boolean>;
  esperar(ms: number): Promise<unknown>;
  agora(): number;
}

/**
 * Which of the shop's computers answers a message. The cart of a chat lies in the memory of whoever answered there last: the
 * others let it go first, and take over when it does not come.
 */
export function criarVezDeResponder({ pedirAMensagem, esperar, agora }: Opcoes) {
  const deOutro = new Lembranca<number>(CONVERSAS_LEMBRADAS);

  /** Until when another one goes first; 0 when none does. */
  const comOutroAte = (telefone: string): number => {
    const desde = deOutro.ler(telefone) ?? 0;
    return recente(desde, MINUTOS_DE_CONVERSA, agora()) ? desde + MINUTOS_DE_CONVERSA * 60_000 : 0;
  };

  return {
    comOutroAte,
    async ehAMinhaVez({ id, telefone }: Pick<InboxMessage, 'id' | 'telefone'>): Promise<boolean> {
      if (comOutroAte(telefone)) await esperar(VANTAGEM_MS);
      const eDaqui = await pedirAMensagem(id ?? '');
      if (eDaqui) deOutro.tirar(telefone);
      else deOutro.anotar(telefone, agora());
      return eDaqui;
    },
  };
}
