import { setImmediate as darVez } from 'node:timers/promises';

/** How long a long reading may hold everything else up. */
const FATIA_MS = 8;

/** Goes through a reading that pauses, without a pause. */
export function deUmaVez<R>(lendo: Generator<void, R>): R {
  let passo = lendo.next();
  while (!passo.done) passo = lendo.next();
  return passo.value;
}

/** Lets everything else have its turn between the steps of a reading. */
export async function aosPoucos<R>(lendo: Generator<void, R>): Promise<R> {
  let inicio = performance.now();
  let passo = lendo.next();
  while (!passo.done) {
    if (performance.now() - inicio > FATIA_MS) {
      await darVez();
      inicio = performance.now();
    }
    passo = lendo.next();
  }
  return passo.value;
}
