import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { abrirRede, type RedeEscrita } from '../../../app/lingua/desfechos/rede.ts';
import { escreverPesos } from '../../../app/lingua/pesos.ts';
import type { FaladoJulgado } from './juntar.ts';

/** Debian's own, whatever other Python comes first: its packages belong to it. */
const PYTHON = '/usr/bin/python3';

interface Aprendida {
  medidas: RedeEscrita['medidas'];
  /** The numbers of each matrix row by row, in base64. */
  pesos: Readonly<Record<string, { linhas: number; colunas: number; valores: string }>>;
  /** What it says of the first outcomes. */
  prova: readonly (readonly [certo: number, errado: number])[];
}

/** Has the network learn from the lessons in a folder, of which `provados` are the first. */
export async function aprenderRede(pasta: string, provados: readonly FaladoJulgado[]): Promise<RedeEscrita> {
  const programa = spawn(PYTHON, [join(import.meta.dirname, 'aprender.py'), pasta], {
    stdio: 'inherit',
    env: { ...process.env, OMP_NUM_THREADS: '1', OPENBLAS_NUM_THREADS: '1' },
  });
  const [codigo] = await once(programa, 'exit');
  if (codigo !== 0) throw new Error("This is learnt with Debian's python3-torch: apt install python3-torch");
  const ler = (nome: string) => JSON.parse(readFileSync(join(pasta, nome), 'utf8'));
  const { tracos }: { tracos: string[] } = ler('licoes.json');
  const { medidas, pesos, prova }: Aprendida = ler('aprendida.json');
  const escritos = Object.entries(pesos).map(([nome, { linhas, colunas, valores }]) => {
    const numeros = new Float32Array(Uint8Array.from(Buffer.from(valores, 'base64')).buffer);
    return [nome, escreverPesos({ linhas, colunas, valores: numeros })] as const;
  });
  const aprendida = { tracos, medidas, pesos: Object.fromEntries(escritos) };
  conferir(aprendida, provados, prova);
  return aprendida;
}

/** What is learnt in one language and used in another has to come to the same. */
function conferir(
  aprendida: RedeEscrita,
  provados: readonly FaladoJulgado[],
  prova: Aprendida['prova'],
): void {
  const pontuar = abrirRede(aprendida);
  const daqui = provados.flatMap(({ ditas, feitas, medidas, medidos }) =>
    pontuar(
      ditas,
      feitas.map((feita, i) => ({
        ...feita,
        medidas: Object.fromEntries(medidas.map((nome, qual) => [nome, medidos[i]?.[qual] ?? 0])),
      })),
    ),
  );
  for (const [i, { certo, errado }] of daqui.entries()) {
    const [la, laErrado] = prova[i] ?? [Number.NaN, Number.NaN];
    if (!(Math.abs(certo - la) < 0.25 && Math.abs(errado - laErrado) < 0.25))
      throw new Error(`outcome ${i}: the program reckons ${certo} and ${errado}, the learner ${prova[i]}`);
  }
}
