/** "It still runs and nobody waits for it any longer": never a failure, never a reason to repeat the work. */
export const PRAZO_ESTOURADO = Symbol('prazo estourado');

/** The result when it comes in time, `PRAZO_ESTOURADO` otherwise. A failure passes through. */
export async function comLimite<T>(trabalho: Promise<T>, ms: number): Promise<T | typeof PRAZO_ESTOURADO> {
  const { promise, resolve } = Promise.withResolvers<typeof PRAZO_ESTOURADO>();
  const relogio = setTimeout(() => resolve(PRAZO_ESTOURADO), ms);
  try {
    return await Promise.race([trabalho, promise]);
  } finally {
    clearTimeout(relogio);
  }
}
