import {
  copyFileSync,
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { dirname, join } from 'node:path';
import { build } from 'esbuild';
import { LISTA_DE_ARQUIVOS } from '../app/atualizacao/inteira.ts';
import { type Enderecos, NOME_DO_PROGRAMA } from '../app/base/fabricante.ts';
import { LISTAS_DE_FALA } from '../app/fala/listas.ts';
import { BIBLIOTECAS, instalarBibliotecas } from './bibliotecas.ts';
import { paginaDoVisor } from './paginaDoVisor.ts';
import { construirProcessoPrincipal, IMPORTS_DO_PROGRAMA } from './processoPrincipal.ts';

const RAIZ = dirname(import.meta.dirname);
const APP = join(RAIZ, 'app');
const PASTA_DO_PROGRAMA = join(RAIZ, 'construido', 'programa');

export interface Gravado {
  version?: string;
  urlDaVersao?: string;
  enderecos?: Partial<Enderecos>;
  contasDeTeste?: string[];
}

/**
 * Makes the program folder as it ships: plain files that the updater can swap. `gravado` is what packaging
 * writes into the package record in place of the example hosts.
 */
export async function construir(pasta = PASTA_DO_PROGRAMA, gravado: Gravado = {}): Promise<void> {
  rmSync(pasta, { recursive: true, force: true });
  mkdirSync(pasta, { recursive: true });
  const { version, enderecos } = gravarRegistro(pasta, gravado);
  const comuns = {
    bundle: true,
    logLevel: 'warning',
    legalComments: 'none',
    define: { VERSAO_DO_PROGRAMA: JSON.stringify(version) },
  } as const;

  const paginas = readdirSync(join(APP, 'paginas'));
  const com = (arquivo: string) =>
    paginas
      .filter((nome) => existsSync(join(APP, 'paginas', nome, arquivo)))
      .map((nome) => ({
        in: join(APP, 'paginas', nome, arquivo),
        out: `paginas/${nome}/${arquivo.split('.')[0]}`,
      }));

  await Promise.all([
    construirProcessoPrincipal({ app: APP, pasta, comuns, bibliotecas: Object.keys(BIBLIOTECAS) }),
    // The preloads run in the page's sandbox, where only one file can be loaded.
    build({
      ...comuns,
      entryPoints: com('ponte.ts'),
      outdir: pasta,
      platform: 'node',
      format: 'cjs',
      external: ['electron'],
    }),
    build({
      ...comuns,
      entryPoints: [...com('pagina.tsx'), ...com('voz.ts'), ...com('fala.ts')],
      outdir: pasta,
      platform: 'browser',
      format: 'iife',
      // The phone app shows one of them too, in a web view that may be years older than Electron.
      target: 'chrome111',
      minify: true,
      jsx: 'automatic',
      jsxImportSource: 'preact',
      loader: { '.woff2': 'file' },
      assetNames: 'paginas/recursos/[name]-[hash]',
    }),
  ]);
  for (const { out } of com('pagina.tsx')) {
    writeFileSync(
      join(pasta, dirname(out), 'index.html'),
      documento(existsSync(join(pasta, `${out}.css`)), enderecos),
    );
  }
  writeFileSync(join(pasta, 'paginas', 'visor', 'index.html'), await paginaDoVisor());
  for (const oculta of ['ouvido/voz.html', 'boca/fala.html'])
    copyFileSync(join(APP, 'paginas', oculta), join(pasta, 'paginas', oculta));
  copyFileSync(join(APP, 'fala', LISTAS_DE_FALA), join(pasta, LISTAS_DE_FALA));
  cpSync(join(APP, 'lingua', 'modelos'), join(pasta, 'modelos'), { recursive: true });
  copyFileSync(join(APP, 'icone.png'), join(pasta, 'icone.png'));
  instalarBibliotecas(pasta);
  listarArquivos(pasta);
}

/** The small program that opens where an exchange of versions was cut short, as Electron expects to find it. */
export async function construirSocorro(pasta: string): Promise<void> {
  const { name } = JSON.parse(readFileSync(join(APP, 'package.json'), 'utf8'));
  await build({
    entryPoints: [{ in: join(APP, 'atualizacao', 'socorro.electron.ts'), out: 'main' }],
    outdir: pasta,
    bundle: true,
    platform: 'node',
    format: 'cjs',
    target: 'node24',
    external: ['electron'],
    logLevel: 'warning',
  });
  // By this name it finds the user data of the program whose place it takes.
  writeFileSync(join(pasta, 'package.json'), JSON.stringify({ name, main: 'main.js' }));
}

/** The names of all files below a folder, with slashes on every system. */
export const arquivosDe = (pasta: string): string[] =>
  readdirSync(pasta, { recursive: true, withFileTypes: true })
    .filter((um) => um.isFile())
    .map((um) =>
      join(um.parentPath, um.name)
        .slice(pasta.length + 1)
        .replaceAll('\\', '/'),
    )
    .sort();

/** By the size of each file, an incomplete copy is known. */
function listarArquivos(pasta: string): void {
  const tamanhos = arquivosDe(pasta).map((nome) => [nome, statSync(join(pasta, nome)).size]);
  writeFileSync(join(pasta, LISTA_DE_ARQUIVOS), JSON.stringify(Object.fromEntries(tamanhos)));
}

/** The record that ships: the repository's own, with what packaging decides, and plain CommonJS beside it. */
function gravarRegistro(pasta: string, gravado: Gravado): { version: string; enderecos: Enderecos } {
  const { type: _, ...registro } = JSON.parse(readFileSync(join(APP, 'package.json'), 'utf8'));
  const final = {
    ...registro,
    ...gravado,
    enderecos: { ...registro.enderecos, ...gravado.enderecos },
    // The installer takes only the packages that the record names.
    dependencies: BIBLIOTECAS,
    imports: IMPORTS_DO_PROGRAMA,
  };
  writeFileSync(join(pasta, 'package.json'), `${JSON.stringify(final, null, 2)}\n`);
  return final;
}

function documento(comEstilo: boolean, { armazem }: Enderecos): string {
  return `<!doctype html>
<html lang="pt-BR">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'self'; img-src 'self' data: blob: https://*.whatsapp.net; media-src 'self' data: blob: ${armazem}; connect-src *; style-src 'self' 'unsafe-inline'">
<meta name="viewport" content="width=device-width">
<title>${NOME_DO_PROGRAMA}</title>
${comEstilo ? '<link rel="stylesheet" href="pagina.css">\n' : ''}</head>
<body><script src="pagina.js"></script></body>
</html>
`;
}

if (import.meta.main) await construir();
