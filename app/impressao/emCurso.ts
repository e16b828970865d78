import { setTimeout as pausa } from 'node:timers/promises';
import { comLimite } from '../base/prazo.ts';

/** The panel asks for its next receipt a moment after the last one. */
const ATE_O_PROXIMO_MS = 300;
const LIMITE_MS = 20_000;

/** The receipts that are on their way to the printer. Windows ends a print command together with the program. */
export function criarEmCurso() {
  const cupons = new Set<Promise<unknown>>();

  async function acabarem(): Promise<void> {
    while (cupons.size > 0) {
      await Promise.allSettled(cupons);
      await pausa(ATE_O_PROXIMO_MS);
    }
  }

  return {
    acompanhar<T>(cupom: Promise<T>): Promise<T> {
      cupons.add(cupom);
      return cupom.finally(() => cupons.delete(cupom));
    },
    /** Done when none is left, or when the printer takes too long. */
    terminar: async (): Promise<void> => void (await comLimite(acabarem(), LIMITE_MS)),
  };
}
