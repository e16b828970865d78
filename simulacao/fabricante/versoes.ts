import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { lerRegistro } from '../../app/base/registro.ts';
import { Recusa } from './recusa.ts';
import type { Rotas } from './rotas.ts';

/** Its record names the newest version there is, so the storage never announces one that nobody can fetch. */
const PASTA_DO_PROGRAMA = fileURLToPath(new URL('../../app', import.meta.url));

export type Versoes = ReturnType<typeof criarVersoes>;

/** Where the maker lays the versions of this program: the files as packaging has made them, below one address. */
export function criarVersoes() {
  const { version: versao } = lerRegistro(PASTA_DO_PROGRAMA);
  const arquivos = new Map<string, () => string | Uint8Array<ArrayBuffer>>([
    ['versao.json', () => JSON.stringify({ versao })],
  ]);

  return {
    /** Takes what `empacotar` left in a folder; for the test accounts only the pointer has another name. */
    publicar(pasta: string, para: 'todos' | 'teste' = 'todos'): void {
      const ponteiro = readFileSync(join(pasta, 'versao.json'), 'utf8');
      const { url, instalador } = JSON.parse(ponteiro);
      for (const publicado of [url, instalador]) {
        const nome = publicado && new URL(publicado).pathname.split('/').at(-1);
        if (nome) arquivos.set(nome, () => new Uint8Array(readFileSync(join(pasta, nome))));
      }
      arquivos.set(para === 'todos' ? 'versao.json' : 'versao-teste.json', () => ponteiro);
    },

    /** So many of a hundred shops get from now on what the test accounts get. */
    definirOnda: (percentual: number): void =>
      void arquivos.set('onda.json', () => JSON.stringify({ percentual })),

    rotasDoArmazem: {
      'GET /razidi/:arquivo': ({ partes }) => {
        const ler = arquivos.get(partes.arquivo ?? '');
        if (!ler) throw new Recusa(404, 'este arquivo não foi publicado');
        return new Response(ler());
      },
    } satisfies Rotas,
  };
}
