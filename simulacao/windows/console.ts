import { METADE_ALTA } from '../impressora/paginasDeCodigo.ts';

/** The folder of the simulated computer on which the command runs. */
export const PASTA_DO_COMPUTADOR = process.env.SIMULACAO_PASTA ?? '';

/** Text as a console program of a Brazilian Windows writes it: in code page 850 unless it chose another. */
export function noConsole(texto: string): Buffer {
  const alta = METADE_ALTA[2] ?? '';
  return Buffer.from(
    Array.from(texto, (letra) => {
      if (letra < '\x80') return letra.charCodeAt(0);
      const lugar = alta.indexOf(letra);
      return lugar < 0 ? 0x3f : 0x80 + lugar;
    }),
  );
}
