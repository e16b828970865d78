import { ehTaxa } from '../../conta/configuracoes/taxa.ts';

/** With a point in place of the comma that people write. */
export const taxaDigitada = (escrita: string): string => escrita.trim().replace(',', '.');

/** Empty when the fee can be saved. A blank one leaves the fee that is there alone. */
export function erroDaTaxa(escrita: string): string {
  const taxa = taxaDigitada(escrita);
  return taxa === '' || ehTaxa(taxa)
    ? ''
    : 'Escreva a taxa em número, de 0 a menos de 100. Por exemplo: 4,98';
}

/**
 * The fee is taken from what the customer pays, not from the price: adding the percentage would leave the shop short.
 * Raised to the next cent, as the charge itself is.
 */
export function efeitoDaTaxa(escrita: string): string {
  const taxa = Number(taxaDigitada(escrita));
  if (!(taxa > 0 && taxa < 100)) return '';
  const centavos = Math.ceil(Number((10_000 / (1 - taxa / 100)).toFixed(6)));
  const paga = (centavos / 100).toFixed(2).replace('.', ',');
  return `Numa conta de R$ 100,00 o cliente paga R$ ${paga} e você recebe os R$ 100,00 inteiros.`;
}
