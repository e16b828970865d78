/**
 * What the point of sale's tab shows while it cannot show the point of sale. It travels as the page's query, since the
 * page has no bridge.
 */
export type PdvTabScreen =
  | { estado: 'ausente' }
  /** Another program serves where the till has to. Its name may be empty. */
  | { estado: 'ocupado'; programa: string }
  /** `pct` is a percentage in digits. */
  | { estado: 'baixando'; pct: string }
  | { estado: 'subindo'; pct: string; passo: string }
  | { estado: 'falhou'; erro: string }
  | { estado: 'sem-conta'; motivo: string }
  /** `motivo`: "meu", or "solto" for one that the shopkeeper has let go. `erro`: why it could not be linked just now. */
  | { estado: 'sem-vinculo'; motivo: string; erro: string }
  /** The till on this computer is somebody else's. `loja` is its shop, and may be empty. */
  | { estado: 'de-outra-loja'; loja: string; erro: string }
  /** The ids of the till on this computer and of the account's. */
  | { estado: 'dois-caixas'; motivo: string; loja: string; aqui: string; conta: string }
  /** `erro` is a detail for whoever explains the situation over the phone. */
  | { estado: 'sem-entrada'; motivo: string; erro: string };
