/** One at sign, no blank, and a dot inside what follows the sign. */
export const ehEmail = (escrito: string): boolean => /^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(escrito);

/** The digits with their area code, without the country's; empty when that is no Brazilian number. */
export function whatsappDe(escrito: string): string {
  const digitos = escrito.replace(/\D/g, '');
  // 55 is also an area code: only a number too long to be a local one begins with the country.
  const local = digitos.length >= 12 && digitos.startsWith('55') ? digitos.slice(2) : digitos;
  return local.length === 10 || local.length === 11 ? local : '';
}
