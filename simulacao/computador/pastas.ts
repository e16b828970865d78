import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** A folder that lives as long as this process. */
export function pastaPassageira(prefixo: string): string {
  const pasta = mkdtempSync(join(tmpdir(), prefixo));
  process.on('exit', () => {
    try {
      rmSync(pasta, { recursive: true, force: true, maxRetries: 5 });
    } catch {
      // A browser that was killed a moment ago may still be writing; the system sweeps this folder too.
    }
  });
  return pasta;
}

/** Each file is the lock of one program, and holds the number of the run that has it. */
export const pastaDasTravas = (pastaDoComputador: string) => join(pastaDoComputador, 'Sistema', 'travas');
