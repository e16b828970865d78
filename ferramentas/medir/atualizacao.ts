/*
 * Times the check for a waiting version, in a process of its own each time. Imported, it gives
 * `medir`, which starts this same file again and again; started as a program, it checks once and
 * prints the milliseconds.
 */
import { execFile } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { decidir } from '../../app/atualizacao/instaladorPendente.ts';
import { anotarTentativa } from '../../app/atualizacao/tentativa.ts';
import { aplicarAtualizacaoPendente } from '../../app/atualizacao/troca.ts';
import { type Medida, mediana } from './medida.ts';

const VEZES = 15;

/** What a start pays for the question whether a new version waits. Each time in a new process, as a start is one. */
export async function medir(): Promise<Medida[]> {
  const dirDados = mkdtempSync(join(tmpdir(), 'medir-'));
  const tempos: number[] = [];
  for (let vez = 0; vez < VEZES; vez++) {
    const { stdout } = await promisify(execFile)(process.execPath, [import.meta.filename, dirDados]);
    // The whole output is read as one number, so the child may print nothing else.
    tempos.push(Number(stdout));
  }
  rmSync(dirDados, { recursive: true });
  return [
    { nome: 'Partida comum: se há versão nova esperando', valor: mediana(tempos), unidade: 'ms', alvo: 5 },
  ];
}

if (import.meta.main) {
  const dirDados = process.argv[2] ?? '';
  // The clock starts once the imports are loaded, so their time isn't counted.
  const inicio = performance.now();
  const resultado = aplicarAtualizacaoPendente({
    pastaDoApp: import.meta.dirname,
    dirDados,
    versaoAtual: '1.0.0',
  });
  anotarTentativa(dirDados, resultado);
  decidir(dirDados, '1.0.0');
  console.log(performance.now() - inicio);
}
