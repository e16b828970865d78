import { createHash } from 'node:crypto';
import { numeroDe } from '../base/valores.ts';

const PONTEIRO = /versao\.json(\?.*)?$/;

/** What the test accounts and the wave read; empty when the address is none of a pointer. */
export const urlDoPonteiroDeTeste = (ponteiro: string): string =>
  PONTEIRO.test(ponteiro) ? ponteiro.replace(PONTEIRO, 'versao-teste.json$1') : '';

/** Where the maker says how many of the shops are in the wave. */
export const urlDaOnda = (ponteiro: string): string =>
  PONTEIRO.test(ponteiro) ? ponteiro.replace(PONTEIRO, 'onda.json') : '';

/** A damaged file never puts more shops into the wave. */
export function percentualDe(valor: unknown): number {
  const lido = numeroDe(valor);
  return Number.isFinite(lido) ? Math.min(100, Math.max(0, Math.floor(lido))) : 0;
}

/** The same shops at every question, and all of them again in every larger wave. */
export function naOnda(email: string, percentual: number): boolean {
  if (!email) return false;
  const vaga = createHash('sha256').update(`onda:${email}`).digest().readUInt16BE() % 100;
  return vaga < percentual;
}
