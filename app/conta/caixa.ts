import type { PanelAccount } from './conta.ts';

export type PdvPanelReply =
  | { ok: true; dados: Record<string, unknown> }
  /** `motivo` is a word for programs; `erro` is a sentence for people and may change. */
  | { ok: false; erro: string; motivo?: string; dados?: Record<string, unknown> };

export interface CaixaDaConta {
  /** Starts an installed point of sale and waits for it; installs nothing. Never fails. */
  garantirOCaixaDePe(): Promise<boolean>;
  /** Adds the proof of who is signed in to the body. Never fails. */
  chamarContaDoPdv(rota: string, corpo?: object): Promise<PdvPanelReply>;
  sairDoPdvJunto(): Promise<unknown>;
  /** Takes the point of sale's tab through its sign-on again. */
  renovarSessaoDoPdv(): unknown;
}

export const semCaixa = (conta: Pick<PanelAccount, 'sessao'>): Omit<CaixaDaConta, 'renovarSessaoDoPdv'> => ({
  garantirOCaixaDePe: async () => false,
  chamarContaDoPdv: async () => ({
    ok: false,
    erro: conta.sessao() ? 'o NuvraPDV não está aberto neste computador' : 'entre na sua conta primeiro',
  }),
  sairDoPdvJunto: async () => false,
});
