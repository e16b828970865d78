import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type * as Electron from 'electron';
import { esperar } from './esperar.ts';
import { pastaPassageira } from './pastas.ts';
import type { Programa } from './tipos.ts';

interface Apoio {
  /** Adds a line to the program's diary. */
  anotar(...coisas: unknown[]): void;
  pasta: string;
  /** The address of a file of the program. */
  arquivo(nome: string): string;
}

/**
 * A small program for a test. Its main module is a function that does not use anything of the test around it:
 * it is written to disk as text and runs in the program's own process, checked here against Electron's types.
 */
export function escreverPrograma(
  nome: string,
  principal: (electron: typeof Electron, apoio: Apoio) => unknown,
  arquivos: Record<string, string> = {},
  { menu = 'electron.Menu.setApplicationMenu(null);' } = {},
): string {
  const pasta = join(pastaPassageira('programa-'), nome);
  mkdirSync(pasta);
  const main = `
    const apoio = {
      pasta: __dirname,
      anotar: (...coisas) => console.log(JSON.stringify(coisas)),
      arquivo: (nome) => require('node:path').join(__dirname, nome),
    };
    const electron = require('electron');
    ${menu}
    (${principal})(electron, apoio);`;
  const registro = JSON.stringify({ name: nome, version: '1.2.3', main: 'main.js' });
  for (const [arquivo, texto] of Object.entries({ ...arquivos, 'main.js': main, 'package.json': registro })) {
    writeFileSync(join(pasta, arquivo), texto);
  }
  return pasta;
}

/** What the program has written so far, line by line. */
export const diario = (programa: Programa): unknown[][] =>
  programa
    .saida()
    .split('\n')
    .filter((linha) => linha.startsWith('['))
    .map((linha) => JSON.parse(linha));

/** Waits for the line of the diary that begins with this word and answers the rest of it. */
export async function anotado(programa: Programa, palavra: string): Promise<unknown[]> {
  try {
    const linha = await esperar(() => diario(programa).find(([primeira]) => primeira === palavra));
    return linha.slice(1);
  } catch {
    throw new Error(`"${palavra}" was not written; the program said:\n${programa.saida()}`);
  }
}

export async function encerrar(programa: Programa): Promise<void> {
  process.kill(programa.pid, 'SIGKILL');
  await programa.fim;
}
