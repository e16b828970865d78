import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const NOME = 'razidi-instalador.exe';
/** Lies in the folder of the program once the installer is done. */
export const INSTALADO = 'instalado';

/**
 * Turns a packaged version into one that runs on another Electron, which only its full installer brings. The stand-in
 * obeys the same two arguments as the real one, waits for the program to end, and lays the new one in its place; opening
 * it is left to whoever sits at the computer.
 */
export function exigirInstalador(pacotes: string): void {
  const instalador = `#!/bin/sh
pasta="\${2#/D=}"
[ $# = 2 ] && [ "$1" = /S ] && [ "$pasta" != "$2" ] || exit 2
programa=$PPID
while kill -0 "$programa" 2>/dev/null; do sleep 0.1; done
rm -rf "$pasta/resources/app"
cp -r '${join(pacotes, 'programa')}' "$pasta/resources/app"
touch "$pasta/${INSTALADO}"
`;
  writeFileSync(join(pacotes, NOME), instalador);
  const arquivo = join(pacotes, 'versao.json');
  const ponteiro = JSON.parse(readFileSync(arquivo, 'utf8'));
  const novo = {
    ...ponteiro,
    electron: '99.0.0',
    instalador: new URL(NOME, ponteiro.url).href,
    sha256_instalador: createHash('sha256').update(instalador).digest('hex'),
  };
  writeFileSync(arquivo, JSON.stringify(novo));
}
