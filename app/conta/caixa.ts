export type PdvPanelReply =
  | { ok: true; dados: Record<string, unknown> }
  /**
   * `motivo` is the till's own word for programs; `erro` is a sentence for people and may change. With `ocupado` a till
   * was not created, because another one stands in its place.
   */
  | { ok: false; erro: string; motivo?: string; ocupado?: true; dados?: Record<string, unknown> };

/** What the account's screens do with the point of sale on this computer. Nothing here fails. */
export interface CaixaDaConta {
  /** Starts an installed point of sale and waits for it; installs nothing. */
  garantirOCaixaDePe(): Promise<boolean>;
  /** Refuses where it would take the place of a till that stands here. */
  criarOCaixa(novo: object): Promise<PdvPanelReply>;
  /** Links the till on this computer to the account, in the account's own name. */
  vincularOCaixa(): Promise<PdvPanelReply>;
  /** Takes the point of sale's tab through its sign-on again. */
  renovarSessaoDoPdv(): unknown;
}
