import { createHash } from 'node:crypto';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { ZipFile } from 'yazl';
import { type Enderecos, enderecosDoCobrador } from '../../app/base/fabricante.ts';
import { Recusa } from './recusa.ts';
import type { Rotas } from './rotas.ts';

/** The package that every shop runs, the one that some shops try first, and the one that was everybody's before. */
type CanalDoCaixa = 'todos' | 'teste' | 'anterior';

interface Pacote {
  /** Its name as well: no two packages are published at the same time. */
  publicadoEm: string;
  sobe: boolean;
}

const ARQUIVOS: Record<CanalDoCaixa, string> = {
  todos: 'nuvrapdv',
  teste: 'nuvrapdv-teste',
  anterior: 'nuvrapdv-anterior',
};

const RAIZ = join(import.meta.dirname, '..', '..');

export type Pacotes = ReturnType<typeof criarPacotes>;

/** What the maker publishes of the point of sale: the executable, and the packages that it fetches at its starts. */
export function criarPacotes(agora: () => number, enderecos: Pick<Enderecos, 'api' | 'cobrador'>) {
  const pacotes: Partial<Record<CanalDoCaixa, Pacote>> = {};
  let edicao = 1;

  /** `sobe` false makes one whose server does not come up. */
  function publicar(canal: CanalDoCaixa = 'todos', { sobe = true, quando = agora() } = {}): void {
    if (canal === 'todos' && pacotes.todos) pacotes.anterior = pacotes.todos;
    pacotes[canal] = { publicadoEm: new Date(quando).toISOString(), sobe };
  }
  publicar();

  const rotasDoCobrador: Rotas = {};
  for (const canal of ['todos', 'teste', 'anterior'] as const) {
    const achar = () => {
      const pacote = pacotes[canal];
      if (!pacote) throw new Recusa(404, 'este pacote não foi publicado');
      return pacote;
    };
    rotasDoCobrador[`GET /download/${ARQUIVOS[canal]}-info`] = async () => {
      const pacote = achar();
      return {
        success: true,
        publicado_em: pacote.publicadoEm,
        tamanho: (await fecharPacote(pacote)).length,
      };
    };
    rotasDoCobrador[`GET /download/${ARQUIVOS[canal]}.zip`] = async () =>
      new Response(new Uint8Array(await fecharPacote(achar())), {
        headers: { 'Content-Type': 'application/zip' },
      });
  }

  const exe = () => fazerExe(edicao, enderecos);
  return {
    publicar,
    /** From now on the storage has another executable. */
    publicarExe(): void {
      edicao++;
    },
    rotasDoCobrador,
    rotasDoArmazem: {
      'GET /pdv/versao.json': () => ({
        versao: `1.${edicao}`,
        sha256_exe: createHash('sha256').update(exe()).digest('hex'),
        tamanho_exe: exe().length,
      }),
      'GET /pdv/NUVRA_PDV.exe': () =>
        new Response(exe(), { headers: { 'Content-Type': 'application/octet-stream' } }),
    } satisfies Rotas,
  };
}

/** A shell script of an executable's size: the maker's addresses are part of it, as they are part of the real one. */
function fazerExe(edicao: number, enderecos: Pick<Enderecos, 'api' | 'cobrador'>): Uint8Array<ArrayBuffer> {
  const script = `#!/bin/sh
# NUVRA_PDV 1.${edicao}
export SIMULACAO_IMAGEM=NUVRA_PDV.exe MATRIZ='${enderecos.api}' COBRADORES='${enderecosDoCobrador(enderecos).join(' ')}'
exec '${join(RAIZ, 'node_modules', '.bin', 'node')}' '${join(RAIZ, 'simulacao', 'pdv', 'carregador.ts')}' "$@"
`;
  return new TextEncoder().encode(script.padEnd(1_200_000, '#'));
}

function fecharPacote({ publicadoEm, sobe }: Pacote): Promise<Buffer> {
  const zip = new ZipFile();
  const programa = `PUBLICADO_EM = '${publicadoEm}'\nSOBE = ${sobe ? 'True' : 'False'}\n`;
  zip.addBuffer(Buffer.from(programa), 'nuvrapdv/main.py', { mtime: new Date(publicadoEm) });
  zip.end();
  return buffer(zip.outputStream);
}
