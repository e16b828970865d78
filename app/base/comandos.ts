import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { comLimite, PRAZO_ESTOURADO } from './prazo.ts';
import { registroDe, textoDe } from './valores.ts';

const LIMITE_MS = 4000;

/**
 * All that a command of Windows wrote, whatever its exit code: codes differ between versions of Windows as words
 * do between its languages. Null when it could not run or did not end in time: half an answer proves nothing.
 */
export async function rodarComando(programa: string, argumentos: string[]): Promise<string | null> {
  try {
    const rodando = promisify(execFile)(programa, argumentos, { timeout: LIMITE_MS, windowsHide: true });
    rodando.child.stdin?.end();
    const fim = await comLimite(rodando, LIMITE_MS);
    return fim === PRAZO_ESTOURADO ? null : fim.stdout;
  } catch (erro) {
    const { code, stdout } = registroDe(erro);
    return typeof code === 'number' ? textoDe(stdout) : null;
  }
}

/** By its full path, so that no other program of that name prints receipts or gets the administrator's rights. */
export const caminhoDoPowershell = (): string =>
  join(process.env.SystemRoot ?? 'C:\\Windows', 'System32', 'WindowsPowerShell', 'v1.0', 'powershell.exe');
