import { mkdirSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const COMANDOS_DO_WINDOWS = join(import.meta.dirname, '..', 'windows');

/** What every process on the computer finds in its environment; the folders named there exist. */
export function ambienteDoWindows(pastaDoComputador: string): Record<string, string> {
  const local = join(pastaDoComputador, 'AppData', 'Local');
  const [APPDATA, TEMP] = [join(pastaDoComputador, 'AppData', 'Roaming'), join(local, 'Temp')];
  const doUsuario = ['Desktop', 'Documents', 'Downloads'].map((nome) => join(pastaDoComputador, nome));
  for (const pasta of [APPDATA, TEMP, ...doUsuario]) mkdirSync(pasta, { recursive: true });
  return {
    SystemRoot: porPowershell(pastaDoComputador),
    PATH: `${COMANDOS_DO_WINDOWS}${delimiter}${process.env.PATH ?? ''}`,
    HOME: pastaDoComputador,
    USERPROFILE: pastaDoComputador,
    APPDATA,
    LOCALAPPDATA: local,
    TEMP,
    TMP: TEMP,
    TMPDIR: TEMP,
    SIMULACAO_PASTA: pastaDoComputador,
  };
}

/** Some programs call it by its full path, so that no other of that name gets their rights. */
function porPowershell(pastaDoComputador: string): string {
  const windows = join(pastaDoComputador, 'Windows');
  const pasta = join(windows, 'System32', 'WindowsPowerShell', 'v1.0');
  mkdirSync(pasta, { recursive: true });
  const exe = join(COMANDOS_DO_WINDOWS, 'powershell.exe');
  writeFileSync(join(pasta, 'powershell.exe'), `#!/bin/sh\nexec '${exe}' "$@"\n`, { mode: 0o755 });
  return windows;
}
