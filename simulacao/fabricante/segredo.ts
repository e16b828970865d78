import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** A password as a server may keep it: salted and hashed, good only for comparing. Both are hexadecimal. */
export interface Segredo {
  sal: string;
  resumo: string;
}

const resumir = (valor: string, sal: string) => scryptSync(valor, sal, 32, { N: 4096 });

export function guardar(valor: string): Segredo {
  const sal = randomBytes(16).toString('hex');
  return { sal, resumo: resumir(valor, sal).toString('hex') };
}

export const confere = (valor: string, segredo: Segredo | null): boolean =>
  segredo !== null && timingSafeEqual(resumir(valor, segredo.sal), Buffer.from(segredo.resumo, 'hex'));

/** People answer their own question with another case or another accent than on the day they signed up. */
export const respostaDe = (escrita: string): string =>
  escrita.normalize('NFD').replace(/\p{M}/gu, '').trim().toLowerCase();
