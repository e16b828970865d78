import { createRequire } from 'node:module';
import { join } from 'node:path';
import { build } from 'esbuild';
import type { Cabecalho } from '../casca/pagina/recados.ts';

const { version: VERSAO_DO_ELECTRON } = createRequire(import.meta.url)('electron/package.json');
const CASCA = join(import.meta.dirname, '..', 'casca');

/** The scripts that run in every page, before the page's own. */
export interface RoteirosDaPagina {
  principal(segredo: string): string;
  isolada(segredo: string, argumentos: string[], preload: string | null): string;
  /** A function that gives its `this` as a structured clone. */
  clonar: string;
}

/**
 * Bundles what runs outside this process: the module `electron` of the programs, written to `pasta`, and the
 * page scripts. Plain script starts a program faster and smaller than TypeScript read at its start.
 */
export async function prepararRoteiros(pasta: string): Promise<RoteirosDaPagina> {
  const comuns = {
    bundle: true,
    write: false,
    logLevel: 'warning',
    legalComments: 'none',
    define: { VERSAO_DO_ELECTRON: JSON.stringify(VERSAO_DO_ELECTRON) },
  } as const;
  const emTexto = async (entrada: string, nome = ''): Promise<string> => {
    const { outputFiles } = await build({
      ...comuns,
      entryPoints: [join(CASCA, entrada)],
      format: 'iife',
      target: 'chrome140',
      ...(nome && { globalName: nome }),
    });
    return outputFiles[0]?.text ?? '';
  };
  const [principal, isolada, clone] = await Promise.all([
    emTexto('pagina/principal.ts'),
    emTexto('pagina/isolada.ts'),
    emTexto('clone.ts', 'clone'),
    build({
      ...comuns,
      write: true,
      entryPoints: [join(CASCA, 'registrar.ts'), join(CASCA, 'electron.ts')],
      outdir: pasta,
      outExtension: { '.js': '.cjs' },
      platform: 'node',
      // As a module it would touch every export of each of Node's own modules, and some load half of Node.
      format: 'cjs',
      target: 'node24',
      sourcemap: 'linked',
      footer: { js: `module.exports = (${soOQueTem})(module.exports);` },
    }),
  ]);
  return {
    principal: (segredo) => `{const SEGREDO=${JSON.stringify(segredo)};${principal}}`,
    isolada(segredo, argv, preload) {
      const cabecalho: Cabecalho = { segredo, argv };
      const funcao = preload === null ? 'null' : `function(require,module,exports,process){${preload}\n}`;
      return `{const CABECALHO=${JSON.stringify(cabecalho)};const PRELOAD=${funcao};${isolada}}`;
    },
    clonar: `function(){${clone};return clone.codificar(this)}`,
  };
}

/** A part of Electron that nobody stood in for is named when a program reaches for it. */
function soOQueTem(modulo: object): object {
  return new Proxy(modulo, {
    get(tem, nome) {
      if (nome in tem || typeof nome === 'symbol') return Reflect.get(tem, nome);
      throw new Error(`the stand-in for Electron has no ${nome}`);
    },
  });
}
