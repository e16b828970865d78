import type { Resposta } from '../../base/resposta.ts';
import type { OpcoesDoVisor } from '../../visor/opcoes.ts';
import type { NetworkDisplayState } from '../../visor/visorNaRede.ts';
import type { DisplayState } from '../../visor/visorNaTela.ts';

/** The card of the customer's screen talks with that subject, and no other card does. */
export const PONTE = 'visorDoCliente';

export interface ContratoDoCartaoDoVisor {
  perguntas: {
    visorEstado(): DisplayState;
    /** An empty `tela` leaves the choice to the program. */
    visorEscolher(
      ligado: boolean,
      tela: string,
      posicao: string,
      exibir: Partial<OpcoesDoVisor>,
    ): Resposta<{ aberto: boolean; estado: DisplayState }>;
    visorTestar(): { ok: true };
    visorRedeEstado(): NetworkDisplayState;
    visorRedeLigar(ligado: boolean): NetworkDisplayState;
    /** The old address shows nothing from now on. */
    visorRedeNovoLink(): NetworkDisplayState;
  };
  ordens: object;
  eventos: {
    /** A monitor was plugged in or out, or turned. */
    mudaramAsTelas: null;
  };
}
