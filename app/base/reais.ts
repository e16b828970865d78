import { numeroDe } from './valores.ts';

/** What is no number counts as nothing. */
export function valorDe(valor: unknown): number {
  const numero = numeroDe(valor);
  return Number.isFinite(numero) ? numero : 0;
}

export const emReais = (valor: unknown): string => `R$ ${valorDe(valor).toFixed(2).replace('.', ',')}`;
