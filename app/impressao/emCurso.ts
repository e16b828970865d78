import { setTimeout as pausa } from 'node:timers/promises';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';

/** The panel asks for its next receipt a moment after the last one. */
const ATE_O_PROXIMO_MS = 300;
const LIMITE_MS = 20_000;

/** The receipts that are on their way to the printer. Windows ends a print command together with the program. */
export function criarEmCurso() {
  const cupons = new Set<Promise<{ sucesso: boolean }>>();

  async function acabarem(): Promise<boolean> {
    let sairam = true;
    while (cupons.size > 0) {
      const fins = await Promise.allSettled(cupons);
      sairam &&= fins.every((fim) => fim.status === 'fulfilled' && fim.value.sucesso);
      await pausa(ATE_O_PROXIMO_MS);
    }
    return sairam;
  }

  return {
    acompanhar<T extends { sucesso: boolean }>(cupom: Promise<T>): Promise<T> {
      cupons.add(cupom);
      return cupom.finally(() => cupons.delete(cupom));
    },
    /** Done when none is left, or when the printer takes too long. Answers whether all of them came out. */
    terminar: async (): Promise<boolean> => {
      const sairam = await comLimite(acabarem(), LIMITE_MS);
      return sairam !== PRAZO_ESTOURADO && sairam;
    },
  };
}
