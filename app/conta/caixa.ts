export type PdvPanelReply =
  | { ok: true; dados: Record<string, unknown> }
  /** `motivo` is a word for programs; `erro` is a sentence for people and may change. */
  | { ok: false; erro: string; motivo?: string; dados?: Record<string, unknown> };

export interface CaixaDaConta {
  /** Starts an installed point of sale and waits for it; installs nothing. Never fails. */
  garantirOCaixaDePe(): Promise<boolean>;
  /** Adds the proof of who is signed in to the body. Never fails. */
  chamarContaDoPdv(rota: string, corpo?: object): Promise<PdvPanelReply>;
  /** Takes the point of sale's tab through its sign-on again. */
  renovarSessaoDoPdv(): unknown;
}
