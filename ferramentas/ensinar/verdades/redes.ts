import { execFile, execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import type { JuizEscrito } from '../../../app/ia/loja/verdade/juiz.ts';

/** Of so many networks the mean is taken. They learn beside each other. */
const REDES = 4;

interface Aprendida extends Pick<JuizEscrito, 'tracos' | 'medidas'> {
  pesos: JuizEscrito['redes'][number];
  /** What it says of the first lessons. */
  prova: readonly number[];
}

/**
 * Has the networks learnt by the script beside this file, which needs Python's torch: nobody else does. They go on from what
 * they know in the present model.
 */
export async function aprenderRedes(
  licoes: readonly string[],
  { modelo, pasta }: { modelo: string; pasta: string },
): Promise<Pick<JuizEscrito, 'tracos' | 'medidas'> & { redes: Aprendida[] }> {
  const python = acharPython();
  const redes = await Promise.all(
    Array.from({ length: REDES }, async (_, i): Promise<Aprendida> => {
      const saida = join(pasta, `${i}.json`);
      const script = join(import.meta.dirname, 'aprender.py');
      await promisify(execFile)(python, [script, ...licoes, modelo, String(i), saida], {
        env: { ...process.env, OMP_NUM_THREADS: '1' },
      });
      return JSON.parse(readFileSync(saida, 'utf8'));
    }),
  );
  const [{ tracos, medidas } = { tracos: [], medidas: [] }] = redes;
  return { tracos, medidas, redes };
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
