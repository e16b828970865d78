import { copyFileSync, linkSync, mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';

const RAIZ = dirname(import.meta.dirname);
const lerJson = (arquivo: string) => JSON.parse(readFileSync(join(RAIZ, arquivo), 'utf8'));

/** What the program loads while it runs, with the versions: installed beside it, never bundled. */
export const BIBLIOTECAS: Record<string, string> = lerJson('package.json').dependencies;

/** Code and licences; types, source maps and manuals stay at home. */
const VIAJA = /^licen[cs]e|^copying|^notice|\.([cm]?js|json)$/i;

/** Puts the program's libraries, with all that they need in turn, into its folder. */
export function instalarBibliotecas(programa: string): void {
  const pacotes: Record<string, { dev?: boolean }> = lerJson('package-lock.json').packages;
  for (const [pacote, { dev }] of Object.entries(pacotes)) {
    // A package inside another one travels with it.
    if (dev || pacote.lastIndexOf('node_modules/') !== 0) continue;
    for (const arquivo of readdirSync(join(RAIZ, pacote), { recursive: true, encoding: 'utf8' })) {
      if (!VIAJA.test(basename(arquivo))) continue;
      const destino = join(programa, pacote, arquivo);
      mkdirSync(dirname(destino), { recursive: true });
      ligarOuCopiar(join(RAIZ, pacote, arquivo), destino);
    }
  }
}

/** Over a thousand files for each build: a second name for the same file costs almost nothing. */
function ligarOuCopiar(origem: string, destino: string): void {
  try {
    linkSync(origem, destino);
  } catch {
    copyFileSync(origem, destino);
  }
}
