import { numeroDe } from '../../base/valores.ts';

/** A card fee in percent, written with a point. Nobody charges the whole bill, and a shop may pay nothing. */
export function ehTaxa(escrita: string): boolean {
  const taxa = numeroDe(escrita);
  return taxa >= 0 && taxa < 100;
}
