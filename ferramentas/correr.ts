import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, relative } from 'node:path';
import { lerFalhas } from './falhas.ts';

const RAIZ = join(import.meta.dirname, '..');
/** Tests make their folders here and need not tidy up. */
const TEMPORARIA = mkdtempSync(join(tmpdir(), 'testar-'));
process.on('exit', () => rmSync(TEMPORARIA, { recursive: true, force: true, maxRetries: 5 }));

/** Each test file is a process of its own, and they share most of their source. */
const JA_COMPILADO = join(RAIZ, 'node_modules', '.cache', 'node');
const FALHAS = join(TEMPORARIA, 'falhas');

/** Runs one step of the checks, prints what it wrote, and answers whether all went well. */
export function correr(nome: string, executavel: string, argumentos: readonly string[]): Promise<boolean> {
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
      process.stdout.write(Buffer.concat(partes));
      resolve(codigo === 0);
    });
  });
}

export const correrTestes = (arquivos: readonly string[], aoMesmoTempo: number, nome = 'testes') =>
  correr(nome, process.execPath, [
    '--test',
    // A test that hangs must fail by itself: nobody watches the machine that checks.
    '--test-timeout=600000',
    `--test-concurrency=${aoMesmoTempo}`,
    '--test-reporter=spec',
    '--test-reporter-destination=stdout',
    `--test-reporter=${join(import.meta.dirname, 'falhas.ts')}`,
    `--test-reporter-destination=${FALHAS}`,
    ...arquivos,
  ]);

/**
 * A journey lives in real time, with a browser and several programs: on a crowded machine what it waits for may come
 * too late. Only then it gets the machine to itself once; whatever else fails is a fault, though it show one time in
 * a hundred.
 */
export async function correrPercursos(arquivos: readonly string[], aoMesmoTempo: number): Promise<boolean> {
  if (await correrTestes(arquivos, aoMesmoTempo, 'percursos')) return true;
  const falhas = lerFalhas(readFileSync(FALHAS, 'utf8'));
  if (falhas.length === 0 || !falhas.every(({ esperou }) => esperou)) return false;
  const atrasados = [...new Set(falhas.map(({ arquivo }) => arquivo))];
  const passaram = await correrTestes(atrasados, 1, 'percursos outra vez, um por um');
  process.stdout.write(
    `\n=== REPETIDOS, porque uma espera passou do tempo: ${passaram ? 'ok' : 'FALHARAM'}\n`,
  );
  for (const arquivo of atrasados) process.stdout.write(`    ${relative(RAIZ, arquivo)}\n`);
  return passaram;
}
