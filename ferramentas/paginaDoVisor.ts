/*
 * Bundles the script and the stylesheet of the visor with esbuild and sets them into the empty
 * tags of `index.html`, giving one string that needs no other file of the two.
 */
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { build } from 'esbuild';

const PASTA = join(dirname(import.meta.dirname), 'app', 'paginas', 'visor');

/** The customer's screen as one document, which televisions are served too: those of ten years ago read ES5. */
export async function paginaDoVisor(): Promise<string> {
  // Nothing reaches the disk: `outdir` only names the outputs, which `parte` then finds by their
  // ending.
  const construida = await build({
    entryPoints: ['pagina.ts', 'estilo.css'].map((arquivo) => join(PASTA, arquivo)),
    outdir: PASTA,
    write: false,
    bundle: true,
    minify: true,
    charset: 'utf8',
    format: 'iife',
    target: ['es5', 'chrome30', 'safari8'],
    logLevel: 'warning',
  });
  const parte = (fim: string) =>
    construida.outputFiles.find(({ path }) => path.endsWith(fim))?.text.trim() ?? '';
  // The replacements are functions because in a plain string `replace` would give `$&` or `$'`
  // inside the minified code a special meaning.
  return readFileSync(join(PASTA, 'index.html'), 'utf8')
    .replace('<style></style>', () => `<style>${parte('.css')}</style>`)
    .replace('<script></script>', () => `<script>${parte('.js')}</script>`);
}
