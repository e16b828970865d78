import { mkdirSync, writeFileSync } from 'node:fs';
import { basename, dirname, join, relative } from 'node:path';
import { type BuildOptions, build, type Plugin, transform } from 'esbuild';

/** Modules that ship as files of their own, by their path below `app/`: the phone app takes them too. */
const A_PARTE = ['whatsapp/conexao', 'whatsapp/conversas'];

/** For the package record: how the program finds those files from wherever it asks. */
export const IMPORTS_DO_PROGRAMA = { '#whatsapp/*': './whatsapp/*.js' };

interface Opcoes {
  app: string;
  pasta: string;
  comuns: BuildOptions;
  /** Installed beside the program, never bundled. */
  bibliotecas: string[];
}

/** `main.js` and what it loads. A module that several of the files need is there once, with the one state it has. */
export async function construirProcessoPrincipal({ app, pasta, comuns, bibliotecas }: Opcoes): Promise<void> {
  // Paths enter into source maps and names: one place for all builds, wherever the program then lies.
  const lugar = join(dirname(app), 'programa');
  const { outputFiles } = await build({
    ...comuns,
    entryPoints: ['main', ...A_PARTE].map((modulo) => ({ in: join(app, `${modulo}.ts`), out: modulo })),
    outdir: lugar,
    write: false,
    platform: 'node',
    target: 'node24',
    // Only this format is split, so it is made first and turned into the shipped one below.
    format: 'esm',
    splitting: true,
    chunkNames: 'comum-[hash]',
    sourcemap: 'inline',
    external: ['electron', ...bibliotecas],
    plugins: [deixarAParte(app)],
  });
  await Promise.all(
    outputFiles.map(async ({ path, text }) => {
      const arquivo = join(pasta, relative(lugar, path));
      const { code, map } = await transform(text, {
        format: 'cjs',
        platform: 'node',
        target: 'node24',
        sourcemap: 'external',
        legalComments: 'none',
        define: { 'import.meta.dirname': '__dirname' },
      });
      mkdirSync(dirname(arquivo), { recursive: true });
      writeFileSync(arquivo, `${code}//# sourceMappingURL=${basename(arquivo)}.map\n`);
      writeFileSync(`${arquivo}.map`, map);
    }),
  );
}

const deixarAParte = (app: string): Plugin => ({
  name: 'a-parte',
  setup({ onResolve, resolve }) {
    const arquivos = new Map(A_PARTE.map((modulo) => [join(app, `${modulo}.ts`), `#${modulo}`]));
    const nomes = new RegExp(`/(${A_PARTE.map((modulo) => modulo.split('/').at(-1)).join('|')})\\.ts$`);
    onResolve({ filter: nomes }, async ({ path, pluginData, ...pedido }) => {
      if (pedido.kind === 'entry-point' || pluginData === 'achar') return null;
      const achado = await resolve(path, { ...pedido, pluginData: 'achar' });
      const aParte = arquivos.get(achado.path);
      return aParte ? { path: aParte, external: true } : achado;
    });
  },
});
