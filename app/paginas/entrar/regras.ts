import { semDdi } from '../../base/telefones.ts';

/** One at sign, no blank, and a dot inside what follows the sign. */
export const ehEmail = (escrito: string): boolean => /^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(escrito);

/** The digits with their area code, without the country's; empty when that is no Brazilian number. */
export function whatsappDe(escrito: string): string {
  const local = semDdi(escrito) ?? '';
  return local.length === 10 || local.length === 11 ? local : '';
}
