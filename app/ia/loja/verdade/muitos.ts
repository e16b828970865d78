import type { BotCatalogItem } from '../../../produtos/tipos.ts';

const DE_MUITOS = [
  [/\bmeio cento\b/i, 50],
  [/\b(?:cento|100 ?un)/i, 100],
  [/\b(?:milheiro|mil)\b/i, 1000],
  [/\bd[uú]zia\b/i, 12],
] as const;

/** How many there are in one of what is sold by the hundred, or by the dozen. */
export const cabemEm = ({ nome }: BotCatalogItem): number =>
  DE_MUITOS.find(([forma]) => forma.test(nome))?.[1] ?? 1;
