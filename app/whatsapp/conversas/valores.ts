/** Readers for values whose shape nobody vouches for: the client library's records, saved files, typed numbers. */

export type Registro = Readonly<Record<string, unknown>>;

export function ehRegistro(valor: unknown): valor is Registro {
  return typeof valor === 'object' && valor !== null;
}

export function textoDe(valor: unknown): string {
  return typeof valor === 'string' || typeof valor === 'number' ? String(valor) : '';
}

/** NaN for what is no number. `Number` alone reads null and the empty text as 0. */
export function numeroDe(valor: unknown): number {
  return textoDe(valor).trim() === '' ? Number.NaN : Number(valor);
}
