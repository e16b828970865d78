/**
 * What the point of sale's tab shows while it cannot show the point of sale. It travels as the page's query, since the
 * page has no bridge.
 */
export type PdvTabScreen =
  | { estado: 'ausente' }
  /** `pct` is a percentage in digits. */
  | { estado: 'baixando'; pct: string }
  | { estado: 'subindo'; pct: string; passo: string }
  | { estado: 'falhou'; erro: string }
  | { estado: 'sem-conta' | 'sem-vinculo'; motivo: string }
  /** The ids of the till on this computer and of the account's. */
  | { estado: 'dois-caixas'; motivo: string; aqui: string; conta: string }
  /** `erro` is a detail for whoever explains the situation over the phone. */
  | { estado: 'sem-entrada'; motivo: string; erro: string };
