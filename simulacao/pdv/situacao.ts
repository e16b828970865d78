import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** What the next start of the point of sale on a computer meets. */
interface SituacaoDoCaixa {
  /** Windows refuses to run it, as it does with programs that nobody has signed. */
  bloqueado: boolean;
  /** How long its server takes to come up, in ms: an old disk, or for good. */
  demora: number;
}

const arquivoDe = (pastaDoComputador: string) => join(pastaDoComputador, 'Sistema', 'caixa.json');

export function lerSituacao(pastaDoComputador: string): SituacaoDoCaixa {
  try {
    return JSON.parse(readFileSync(arquivoDe(pastaDoComputador), 'utf8'));
  } catch {
    return { bloqueado: false, demora: 0 };
  }
}

export function mudarSituacao(pastaDoComputador: string, mudanca: Partial<SituacaoDoCaixa>): void {
  const arquivo = arquivoDe(pastaDoComputador);
  mkdirSync(dirname(arquivo), { recursive: true });
  writeFileSync(arquivo, JSON.stringify({ ...lerSituacao(pastaDoComputador), ...mudanca }));
}
