import { createHash } from 'node:crypto';
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { ZipFile } from 'yazl';
import { lerRegistro } from '../base/registro.ts';
import { baixarSeHouverNovidade } from './carga.ts';
import { cargaValida, LISTA_DE_ARQUIVOS, OBRIGATORIOS } from './inteira.ts';
import type { VersionManifest } from './ponteiro.ts';
import { anotarTentativa } from './tentativa.ts';
import { aplicarAtualizacaoPendente, type SwapOutcome, socorrer } from './troca.ts';

/** The files of a program folder; each says of which version it is. */
export function arquivosDoPrograma(versao: string): Record<string, string> {
  const arquivos: Record<string, string> = { 'comum-1.js': `// ${versao}` };
  for (const nome of OBRIGATORIOS) {
    const arquivo = nome.startsWith('node_modules') ? join(nome, 'index.js') : nome;
    arquivos[arquivo] = `// ${versao}`;
  }
  arquivos['package.json'] = JSON.stringify({ name: 'razidi', version: versao });
  const tamanhos = Object.entries(arquivos).map(([nome, texto]) => [nome, texto.length]);
  arquivos[LISTA_DE_ARQUIVOS] = JSON.stringify(Object.fromEntries(tamanhos));
  return arquivos;
}

export function escreverPasta(pasta: string, arquivos: Record<string, string>): void {
  for (const [nome, texto] of Object.entries(arquivos)) {
    mkdirSync(dirname(join(pasta, nome)), { recursive: true });
    writeFileSync(join(pasta, nome), texto);
  }
}

/** What the maker publishes, and the storage that has it. */
export async function publicar(
  versao: string,
  arquivos = arquivosDoPrograma(versao),
): Promise<{ publicado: VersionManifest; buscar: typeof fetch; pedidos: string[] }> {
  const pacote = new ZipFile();
  for (const [nome, texto] of Object.entries(arquivos)) pacote.addBuffer(Buffer.from(texto), nome);
  pacote.end();
  const zip = await buffer(pacote.outputStream);
  const pedidos: string[] = [];
  return {
    pedidos,
    buscar: async (endereco) => {
      pedidos.push(String(endereco));
      return new Response(new Uint8Array(zip));
    },
    publicado: {
      versao,
      url: `https://armazem.example/razidi-${versao}.zip`,
      sha256: createHash('sha256').update(zip).digest('hex'),
      electron: '',
      instalador: '',
      sha256_instalador: '',
    },
  };
}

export type Computador = ReturnType<typeof montarComputador>;

/** A computer with the program of a version on it, and what happens there to its folders. */
export function montarComputador(versao = '1.0.0') {
  const pasta = mkdtempSync(join(tmpdir(), 'atualizacao-'));
  const pastaDoApp = join(pasta, 'resources', 'app');
  const dirDados = join(pasta, 'dados');
  escreverPasta(pastaDoApp, arquivosDoPrograma(versao));
  const rodando = () => lerRegistro(pastaDoApp).version;

  return {
    pasta,
    pastaDoApp,
    dirDados,
    daAtualizacao: (...nomes: string[]) => join(dirDados, 'atualizacao', ...nomes),

    baixar: (novidade: Pick<Awaited<ReturnType<typeof publicar>>, 'publicado' | 'buscar'>) =>
      baixarSeHouverNovidade({ ...novidade, versaoAtual: rodando(), dirDados }),

    /** One start of the program, to where it opens its windows or starts again. */
    passo(): SwapOutcome | 'socorro' {
      if (!readdirSync(dirname(pastaDoApp)).includes('app') || !temRegistro(pastaDoApp)) {
        if (!socorrer({ pastaDoApp, dirDados })) throw new Error('a loja ficou sem o programa');
        return 'socorro';
      }
      const resultado = aplicarAtualizacaoPendente({ pastaDoApp, dirDados, versaoAtual: rodando() });
      anotarTentativa(dirDados, resultado);
      return resultado;
    },

    /** Starts it, again and again for as long as it asks for that, and answers the version that opens. */
    abrir(): string {
      for (let vez = 0; vez < 4; vez++) {
        const resultado = this.passo();
        if (resultado === 'socorro' || resultado.aplicou || resultado.critico) continue;
        return this.versaoInteira();
      }
      throw new Error('o programa reinicia sem parar');
    },

    /** Throws unless every file is there, and of one version. */
    versaoInteira(): string {
      const versao = rodando();
      const { falta } = cargaValida(pastaDoApp);
      if (falta.length > 0) throw new Error(`falta ${falta}`);
      for (const [nome, texto] of Object.entries(arquivosDoPrograma(versao))) {
        if (readFileSync(join(pastaDoApp, nome), 'utf8') !== texto)
          throw new Error(`${nome} é de outra versão`);
      }
      return versao;
    },
  };
}

function temRegistro(pasta: string): boolean {
  try {
    return lerRegistro(pasta).version !== '';
  } catch {
    return false;
  }
}
