import { build } from 'esbuild';

const TIPOS = { '/pagina.js': 'text/javascript', '/pagina.css': 'text/css' } as const;

/** Answers the script and the stylesheet of a page, by their paths; anything else is not its business. */
type Recursos = (caminho: string) => Promise<Response> | undefined;

/** `pagina` is the page's own TypeScript file. It is bundled at the first visit: most servers are never visited. */
export function servirRecursos(pagina: string): Recursos {
  let pacote: ReturnType<typeof empacotar> | undefined;

  async function recurso(caminho: keyof typeof TIPOS): Promise<Response> {
    pacote ??= empacotar(pagina);
    const arquivo = (await pacote).find(({ path }) => path.replaceAll('\\', '/').endsWith(caminho));
    return new Response(arquivo?.text ?? null, {
      headers: { 'Content-Type': `${TIPOS[caminho]}; charset=utf-8`, 'Cache-Control': 'no-store' },
    });
  }
  return (caminho) => (caminho === '/pagina.js' || caminho === '/pagina.css' ? recurso(caminho) : undefined);
}

async function empacotar(pagina: string) {
  const { outputFiles } = await build({
    entryPoints: [{ in: pagina, out: 'pagina' }],
    outdir: '/',
    bundle: true,
    write: false,
    format: 'iife',
    target: 'chrome140',
    jsx: 'automatic',
    jsxImportSource: 'preact',
    logLevel: 'warning',
  });
  return outputFiles;
}
