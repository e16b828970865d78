import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { dirname, join } from 'node:path';

const RAIZ = dirname(import.meta.dirname);
/** Tests make their folders here and need not tidy up. */
const TEMPORARIA = mkdtempSync(join(tmpdir(), 'testar-'));
process.on('exit', () => rmSync(TEMPORARIA, { recursive: true, force: true, maxRetries: 5 }));

/** Each test file is a process of its own, and they share most of their source. */
const JA_COMPILADO = join(RAIZ, 'node_modules', '.cache', 'node');

const binario = (nome: string) => join(RAIZ, 'node_modules', '.bin', nome);

interface Passo {
  nome: string;
  comando: [string, ...string[]];
}

/** All that is built, checked by one command: what does not need the program first, then the program itself. */
const ETAPAS: Passo[][] = [
  [
    { nome: 'tipos', comando: [binario('tsc'), '-p', RAIZ] },
    { nome: 'estilo do codigo', comando: [binario('biome'), 'ci', RAIZ] },
    { nome: 'programa', comando: [process.execPath, join(RAIZ, 'ferramentas', 'construir.ts')] },
  ],
  [{ nome: 'testes', comando: testes(['app', 'simulacao', 'ferramentas'], availableParallelism()) }],
  // Each journey runs a browser and the whole program; too many at once would only measure the machine.
  [{ nome: 'percursos', comando: testes(['percursos'], 3) }],
];

function testes(pastas: string[], aoMesmoTempo: number): Passo['comando'] {
  return testar(
    pastas.map((pasta) => join(RAIZ, pasta, '**', '*.test.ts')),
    aoMesmoTempo,
  );
}

function testar(arquivos: string[], aoMesmoTempo: number): Passo['comando'] {
  return [
    process.execPath,
    '--test',
    // A test that hangs must fail by itself: nobody watches the machine that checks.
    '--test-timeout=600000',
    `--test-concurrency=${aoMesmoTempo}`,
    '--test-reporter=spec',
    ...arquivos,
  ];
}

/** Answers what it wrote when it failed, and null when all went well. */
function correr({ nome, comando: [executavel, ...argumentos] }: Passo): Promise<string | null> {
  const inicio = performance.now();
  return new Promise((resolve) => {
    const filho = spawn(executavel, argumentos, {
      cwd: RAIZ,
      env: { ...process.env, TMPDIR: TEMPORARIA, NODE_COMPILE_CACHE: JA_COMPILADO },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    const partes: Buffer[] = [];
    filho.stdout.on('data', (parte) => partes.push(parte));
    filho.stderr.on('data', (parte) => partes.push(parte));
    filho.on('close', (codigo) => {
      const segundos = ((performance.now() - inicio) / 1000).toFixed(1);
      process.stdout.write(`\n=== ${nome}: ${codigo === 0 ? 'ok' : `FALHOU (${codigo})`} em ${segundos} s\n`);
      const saida = Buffer.concat(partes);
      process.stdout.write(saida);
      resolve(codigo === 0 ? null : saida.toString('utf8'));
    });
  });
}

/**
 * A journey lives in real time, with a browser and several programs: on a crowded machine one may come too late. It
 * gets the machine to itself then, and what fails there too has a fault.
 */
async function repetirSozinhos(saida: string): Promise<boolean> {
  const falharam = new Set(saida.match(/(?<=^test at )\S+\.test\.ts/gm));
  if (falharam.size === 0) return false;
  const arquivos = [...falharam].map((arquivo) => join(RAIZ, arquivo));
  return (await correr({ nome: 'outra vez, um por um', comando: testar(arquivos, 1) })) === null;
}

for (const etapa of ETAPAS) {
  for (const saida of await Promise.all(etapa.map(correr))) {
    if (saida === null) continue;
    if (!(await repetirSozinhos(saida))) process.exit(1);
  }
}
