import assert from 'node:assert/strict';
import { setTimeout as pausa } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import type { Page } from 'playwright-core';
import type { Computador } from './tipos.ts';

/** A wait that succeeds costs nothing, however long it might have been; a busy machine needs it. */
export const PACIENCIA_MS = 60_000;

/** Named as the browser names it: only such a failure may be the machine's, and `npm test` tells it from a fault. */
class TempoEsgotado extends Error {
  override name = 'TimeoutError';
}

/** Asks again and again until the answer is worth something; fails when the time is over. */
export async function esperar<T>(
  pergunta: () => T | Promise<T>,
  { que = 'what the test waits for' } = {},
): Promise<Exclude<T, false | 0 | '' | null | undefined>> {
  const fim = performance.now() + PACIENCIA_MS;
  for (;;) {
    const resposta = await pergunta();
    if (resposta) return resposta as Exclude<T, false | 0 | '' | null | undefined>;
    if (performance.now() > fim) throw new TempoEsgotado(`${que} did not happen within ${PACIENCIA_MS} ms`);
    await pausa(20);
  }
}

/** Waits until the answer is the expected one; when it never is, the difference is shown, and counts as a fault. */
export async function esperarIgual<T>(pergunta: () => T | Promise<T>, esperado: T): Promise<void> {
  const igual = async () => isDeepStrictEqual(await pergunta(), esperado);
  await esperar(igual).catch(async () => assert.deepEqual(await pergunta(), esperado));
}

/** The page of the first view, of any window, that shows an address like this. */
export async function esperarPagina(computador: Computador, endereco: RegExp): Promise<Page> {
  const paginas = () =>
    computador.area().janelas.flatMap(({ vistas }) => vistas.map(({ id }) => aberta(computador, id)));
  const pagina = await esperar(() => paginas().find((uma) => uma && endereco.test(uma.url())), {
    que: `a page at ${endereco}`,
  });
  pagina.setDefaultTimeout(PACIENCIA_MS);
  return pagina;
}

/** A view stands in its window a moment before the browser has made its page. */
function aberta(computador: Computador, vista: number): Page | undefined {
  try {
    return computador.pagina(vista);
  } catch {
    return undefined;
  }
}
