import { execFile, execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import type { JuizEscrito } from '../../../app/ia/loja/verdade/juiz.ts';

interface Aprendida extends Omit<JuizEscrito, 'de'> {
  /** What it says of the first lessons. */
  prova: readonly number[];
}

/**
 * Has the network learnt by the script beside this file, which needs Python's torch: nobody else does. It goes on from what
 * it knows in the present model.
 */
export async function aprenderRede(
  licoes: readonly string[],
  { modelo, pasta }: { modelo: string; pasta: string },
): Promise<Aprendida> {
  const saida = join(pasta, 'rede.json');
  const script = join(import.meta.dirname, 'aprender.py');
  await promisify(execFile)(acharPython(), [script, ...licoes, modelo, saida], {
    env: { ...process.env, OMP_NUM_THREADS: '1' },
  });
  return JSON.parse(readFileSync(saida, 'utf8'));
}

/** The system's own Python comes first: where several are installed, that one has its packages. */
function acharPython(): string {
  for (const python of ['/usr/bin/python3', 'python3'])
    try {
      execFileSync(python, ['-c', 'import torch'], { stdio: 'ignore' });
      return python;
    } catch {}
  throw new Error('Para ensinar verdades falta o torch do Python: apt install python3-torch');
}
