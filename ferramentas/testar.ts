import { availableParallelism } from 'node:os';
import { dirname, join } from 'node:path';
import { correr, correrPercursos, correrTestes } from './correr.ts';

const RAIZ = dirname(import.meta.dirname);
const binario = (nome: string) => join(RAIZ, 'node_modules', '.bin', nome);
const testesDe = (...pastas: string[]) => pastas.map((pasta) => join(RAIZ, pasta, '**', '*.test.ts'));

/** All that is built, checked by one command: what does not need the program first, then the program itself. */
const ETAPAS: (() => Promise<boolean>)[][] = [
  [
    () => correr('tipos', binario('tsc'), ['-p', RAIZ]),
    () => correr('estilo do codigo', binario('biome'), ['ci', RAIZ]),
  ],
  // Not beside the linter, which looks through all folders and stumbles over one that goes meanwhile.
  [() => correr('programa', process.execPath, [join(RAIZ, 'ferramentas', 'construir.ts')])],
  [() => correrTestes(testesDe('app', 'simulacao', 'ferramentas'), availableParallelism())],
  // Each journey runs a browser and the whole program; too many at once would only measure the machine.
  [() => correrPercursos(testesDe('percursos'), 3)],
];

for (const etapa of ETAPAS) {
  const passaram = await Promise.all(etapa.map((correrPasso) => correrPasso()));
  if (!passaram.every(Boolean)) process.exit(1);
}
