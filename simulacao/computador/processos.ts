import { existsSync, readdirSync, readFileSync } from 'node:fs';

/**
 * All that runs on one simulated computer, also what a program started and left behind: every process inherits
 * the name of the computer's folder. In the order in which they were started: their numbers begin anew at times.
 */
export function processosDe(pastaDoComputador: string): number[] {
  // Other systems than Linux do not tell; there such a process outlives the computer.
  if (!existsSync('/proc')) return [];
  return readdirSync('/proc')
    .map(Number)
    .filter((pid) => pid > 0 && ambienteDe(pid).includes(`SIMULACAO_PASTA=${pastaDoComputador}`))
    .map((pid) => ({ pid, inicio: inicioDe(pid) }))
    .sort((a, b) => a.inicio - b.inicio || a.pid - b.pid)
    .map(({ pid }) => pid);
}

/** When a process was started, in the system's own ticks. */
function inicioDe(pid: number): number {
  try {
    const dados = readFileSync(`/proc/${pid}/stat`, 'utf8');
    // Behind its name, which may hold anything, stand 19 others first.
    return Number(dados.slice(dados.lastIndexOf(')') + 2).split(' ')[19]);
  } catch {
    return 0;
  }
}

export function ambienteDe(pid: number): string[] {
  try {
    return readFileSync(`/proc/${pid}/environ`, 'utf8').split('\0');
  } catch {
    // It ended meanwhile, or belongs to somebody else.
    return [];
  }
}

export function matarProcesso(pid: number): void {
  try {
    process.kill(pid, 'SIGKILL');
  } catch {
    // It has just ended by itself.
  }
}
