/** As the point of sale prints it on the paper of a tab. */
const IMPRESSO = /^(?:TMP-)?\d{1,4}-[0-9a-f]{2,16}$/i;

/**
 * The piece of a message that is the code of a tab; null without one. Every attempt uses up one of the customer's
 * tries at the point of sale, so a number in the middle of a sentence is none.
 */
export function codigoNaFrase(texto: string): string | null {
  const frase = texto.replace(/\s+/g, ' ').trim();
  if (IMPRESSO.test(frase)) return frase;
  // Typed without its hyphen, or with another sign in its place.
  if (/^[\d .-]+$/.test(frase) && /^\d{5,7}$/.test(frase.replace(/\D/g, ''))) return frase;
  const ultima = frase.slice(frase.lastIndexOf(' ') + 1);
  return IMPRESSO.test(ultima) ? ultima : null;
}

/** The number of a tab and nothing else: "007", "mesa 12". Worth something only after the code was asked for. */
export const ehSoONumero = (texto: string): boolean => {
  const [, numero] = /^(?:comanda|mesa|ficha)?\s*(\d{1,4})$/i.exec(texto.trim()) ?? [];
  return Number(numero) > 0;
};
