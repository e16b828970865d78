import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const passageiras: string[] = [];

/** A folder that lives as long as this process. */
export function pastaPassageira(prefixo: string): string {
  if (passageiras.length === 0) process.on('exit', apagarPassageiras);
  const pasta = mkdtempSync(join(tmpdir(), prefixo));
  passageiras.push(pasta);
  return pasta;
}

function apagarPassageiras(): void {
  for (const pasta of passageiras) {
    try {
      rmSync(pasta, { recursive: true, force: true, maxRetries: 5 });
    } catch {
      // A browser that was killed a moment ago may still be writing; the system sweeps this folder too.
    }
  }
}

/** Each file is named after a message that the person has read. */
export const pastaDasRespostas = (pastaDoComputador: string) =>
  join(pastaDoComputador, 'Sistema', 'respostas');

/** Each file is the lock of one program, and holds the number of the run that has it. */
export const pastaDasTravas = (pastaDoComputador: string) => join(pastaDoComputador, 'Sistema', 'travas');

/** What the person at the computer says next, as a WAV file. */
export const microfoneDe = (pastaDoComputador: string) => join(pastaDoComputador, 'Sistema', 'microfone.wav');
