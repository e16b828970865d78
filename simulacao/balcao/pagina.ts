/*
 * Builds in memory all that the counter's page consists of: a fixed HTML document and the files
 * that esbuild bundles from `pagina.tsx`. The result maps URL paths to content and type, with
 * nothing written to disk.
 */
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'esbuild';
import type { Arquivo } from './porta.ts';

/**
 * The script's path has to match the name that the bundle takes from its entry point.
 */
const DOCUMENTO = `<!doctype html>
<html lang="pt-BR">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Balcão simulado</title>
<link rel="icon" href="/icone.png">
<link rel="stylesheet" href="/pagina.css">
</head>
<body><script src="/pagina.js"></script></body>
</html>
`;

/** The files of the counter's page by their path. */
export async function juntarPagina(): Promise<Map<string, Arquivo>> {
  const { outputFiles } = await build({
    entryPoints: [join(dirname(fileURLToPath(import.meta.url)), 'pagina', 'pagina.tsx')],
    outdir: '/',
    write: false,
    bundle: true,
    format: 'iife',
    jsx: 'automatic',
    jsxImportSource: 'preact',
    logLevel: 'warning',
  });
  // The output paths may have backslashes on Windows, so both separators are split on and the last
  // part alone becomes the URL, as in `/pagina.js`.
  return new Map<string, Arquivo>([
    ['/', { tipo: 'text/html; charset=utf-8', corpo: DOCUMENTO }],
    ...outputFiles.map(({ path, contents }): [string, Arquivo] => [
      `/${path.split(/[\\/]/).at(-1)}`,
      {
        tipo: path.endsWith('.css') ? 'text/css; charset=utf-8' : 'text/javascript; charset=utf-8',
        corpo: contents,
      },
    ]),
  ]);
}
