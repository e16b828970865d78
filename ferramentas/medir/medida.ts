import { readFileSync } from 'node:fs';

/** One line of what `npm run medir` prints. `alvo` is the aim, in the same unit, where there is one. */
export interface Medida {
  nome: string;
  valor: number;
  unidade: 'ms' | 'MB' | 'arquivos' | 'vezes' | 'erradas' | '%';
  alvo?: number;
}

/** The middle one of repeated timings, in milliseconds; the median ignores the odd pause of a busy machine. */
export async function medianaEmMs(vezes: number, trabalho: () => unknown): Promise<number> {
  const tempos: number[] = [];
  for (let i = 0; i < vezes; i++) {
    const inicio = performance.now();
    await trabalho();
    tempos.push(performance.now() - inicio);
  }
  return mediana(tempos);
}

export function mediana(valores: readonly number[]): number {
  const emOrdem = [...valores].sort((a, b) => a - b);
  return emOrdem[Math.floor(emOrdem.length / 2)] ?? 0;
}

/** The memory that a process holds now, in MB. */
export const residente = (pid: number): number =>
  Number(/VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${pid}/status`, 'utf8'))?.[1]) / 1024;

/**
 * Answers the longest stretch of work since it was last asked, in ms, in which nothing else of the program could run.
 * Its own time alone counts: the machine may be busy with others.
 */
export function vigiarParadas(): () => number {
  let maior = 0;
  let antes = process.threadCpuUsage();
  const relogio = setInterval(() => {
    const { user, system } = process.threadCpuUsage(antes);
    antes = process.threadCpuUsage();
    maior = Math.max(maior, (user + system) / 1000);
  }, 1);
  relogio.unref();
  return () => {
    const ateAqui = maior;
    maior = 0;
    return ateAqui;
  };
}
