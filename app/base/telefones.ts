import { textoDe } from './valores.ts';

const DDI = '55';
/** Stands before the key of a person whom WhatsApp shows only by a hidden address. */
export const PREFIXO_DO_LID = 'lid:';
/** Shows how a phone is written; nobody has it. */
export const TELEFONE_DE_EXEMPLO = '11 90000-0000';

/** True for the key of a person whom WhatsApp shows only by a hidden address. */
export function ehChaveDeLid(valor: unknown): boolean {
  return textoDe(valor).startsWith(PREFIXO_DO_LID);
}

/** The one key of a person: country code, area code and number, however the phone was written. */
export function comDdi(telefone: unknown): string | null {
  if (ehChaveDeLid(telefone)) return textoDe(telefone);
  const digitos = soDigitos(telefone);
  if (digitos.length < 10) return null;
  return jaTemDdi(digitos) ? digitos : DDI + digitos;
}

/** The number as the store's contact book keeps it, without the country code. */
export function semDdi(telefone: unknown): string | null {
  if (ehChaveDeLid(telefone)) return null;
  const digitos = soDigitos(telefone);
  return (jaTemDdi(digitos) ? digitos.slice(DDI.length) : digitos) || null;
}

/** 55 is also an area code: eleven digits that begin with it still lack the country code. */
function jaTemDdi(digitos: string): boolean {
  return digitos.length >= 12 && digitos.startsWith(DDI);
}

export function soDigitos(valor: unknown): string {
  return textoDe(valor).replace(/\D/g, '');
}
