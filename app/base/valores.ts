/** Readers for what nobody vouches for: a server's answer, a saved file, what a page of the web sends. */

export type Registro = Readonly<Record<string, unknown>>;

export const ehRegistro = (valor: unknown): valor is Registro =>
  typeof valor === 'object' && valor !== null && !Array.isArray(valor);

/** Empty for what is no record. */
export const registroDe = (valor: unknown): Registro => (ehRegistro(valor) ? valor : {});

/** Ids and phones come as numbers from some places and as text from others. Empty for all else. */
export const textoDe = (valor: unknown): string =>
  typeof valor === 'string' || typeof valor === 'number' ? String(valor) : '';

/** An id as it came, a number or a text; empty for all else. */
export const idDe = (valor: unknown): string | number => (typeof valor === 'number' ? valor : textoDe(valor));

/** NaN for what is no number. `Number` alone reads null and the empty text as 0. */
export const numeroDe = (valor: unknown): number =>
  textoDe(valor).trim() === '' ? Number.NaN : Number(valor);

/** A digest as the maker publishes it. */
export const SHA256 = /^[0-9a-f]{64}$/;

/** Undefined for what is no JSON. */
export function lerJson(texto: string): unknown {
  try {
    return JSON.parse(texto);
  } catch {
    return undefined;
  }
}
