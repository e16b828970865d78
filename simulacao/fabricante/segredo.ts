import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** A password as a server may keep it: salted and hashed, good only for comparing. */
export interface Segredo {
  sal: Buffer;
  resumo: Buffer;
}

const resumir = (valor: string, sal: Buffer) => scryptSync(valor, sal, 32, { N: 4096 });

export function guardar(valor: string): Segredo {
  const sal = randomBytes(16);
  return { sal, resumo: resumir(valor, sal) };
}

export const confere = (valor: string, segredo: Segredo | null): boolean =>
  segredo !== null && timingSafeEqual(resumir(valor, segredo.sal), segredo.resumo);
