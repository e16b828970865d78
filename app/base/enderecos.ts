/**
 * Scheme, host and port of an address of the web, for comparing. Empty when it has none, and an empty origin
 * equals nothing: callers test for it before they compare two.
 */
export function origemDe(endereco: string): string {
  const url = URL.parse(endereco);
  // Electron was told that the program's own scheme has origins; Node was not.
  if (url?.protocol === 'voz:') return `voz://${url.host}`;
  return !url || url.origin === 'null' ? '' : url.origin;
}

export const mesmaOrigem = (a: string, b: string): boolean =>
  origemDe(a) !== '' && origemDe(a) === origemDe(b);

/** Only addresses that a person's browser, mail or phone program should open may leave the program. */
export const abreNoNavegador = (endereco: string): boolean =>
  /^(https?|mailto|tel|whatsapp):/i.test(endereco);
