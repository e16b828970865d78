import { existsSync, readdirSync, readFileSync } from 'node:fs';

/**
 * All that runs on one simulated computer, also what a program started and left behind: every process inherits
 * the name of the computer's folder.
 */
export function processosDe(pastaDoComputador: string): number[] {
  // Other systems than Linux do not tell; there such a process outlives the computer.
  if (!existsSync('/proc')) return [];
  return readdirSync('/proc')
    .map(Number)
    .filter((pid) => pid > 0 && ambienteDe(pid).includes(`SIMULACAO_PASTA=${pastaDoComputador}`));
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
