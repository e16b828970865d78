import { execFile } from 'node:child_process';
import { promisify } from 'node:util';

const CHAVE = 'HKCU\\Software\\Microsoft\\Windows NT\\CurrentVersion\\Windows';
const LIMITE_MS = 1000;

type Executar = (
  comando: string,
  argumentos: string[],
  opcoes: { encoding: 'latin1'; timeout: number; windowsHide: boolean },
) => Promise<{ stdout: string }>;

/**
 * Picks the Windows default printer out of the installed ones; undefined when Windows does not tell. Electron
 * lists the printers without it, and Windows keeps it for each user in the registry, as "name,winspool,port".
 */
export async function impressoraPadrao(
  instaladas: readonly string[],
  executar: Executar = promisify(execFile),
): Promise<string | undefined> {
  try {
    const { stdout } = await executar('reg.exe', ['query', CHAVE, '/v', 'Device'], {
      encoding: 'latin1',
      timeout: LIMITE_MS,
      windowsHide: true,
    });
    const nome = /REG_SZ\s+(.*?),/.exec(stdout)?.[1] ?? '';
    return instaladas.find((instalada) => semAcentos(instalada) === semAcentos(nome));
  } catch {
    return undefined;
  }
}

/** The answer comes in the console's code page, which differs between computers above ASCII only. */
const semAcentos = (nome: string) => nome.replace(/[^ -~]/g, '?');
