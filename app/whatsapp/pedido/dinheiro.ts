import { numeroDe } from '../../base/valores.ts';

/** The most units of one item: "200x3" is a slip of the finger, not an order of two hundred. */
export const MAXIMO_POR_ITEM = 20;

/** Parties want more, and say yes when they are asked. */
export const MAXIMO_CONFIRMADO = 100;

/** What is no number counts as nothing. */
export function valorDe(valor: unknown): number {
  const numero = numeroDe(valor);
  return Number.isFinite(numero) ? numero : 0;
}

export const emReais = (valor: unknown): string => `R$ ${valorDe(valor).toFixed(2).replace('.', ',')}`;
