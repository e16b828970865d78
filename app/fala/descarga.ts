import { mkdir, rename, rm, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { ESPERAS_POR_UM_PROGRAMA_MS, insistir, shaDoArquivo } from '../base/arquivos.ts';
import { baixar, gravarCorpo } from '../base/baixar.ts';
import { type PinnedFile, temDigito } from './listas.ts';

const SILENCIO_MS = 60_000;

interface Opcoes {
  /** The maker's storage, for the files that he publishes. */
  armazem?: string;
  buscar?: typeof fetch;
}

export type ArquivosDeFala = ReturnType<typeof abrirArquivos>;

/**
 * What a hidden page of speech is made of, in a folder of its own. Some of the files are code: only what has the
 * expected digest ever gets its name, and what is there already is read again in each run.
 */
export function abrirArquivos(pasta: string, { armazem, buscar = fetch }: Opcoes = {}) {
  const buscas = new Map<string, Promise<void>>();
  const conferidos = new Set<string>();
  const noDisco = (nome: string) => join(pasta, ...nome.split('/'));

  async function conferirOuBaixar(arquivo: PinnedFile): Promise<void> {
    const caminho = noDisco(arquivo.nome);
    if (!(await confere(arquivo, caminho))) await trazer(arquivo, caminho);
    conferidos.add(arquivo.nome);
  }

  async function trazer(arquivo: PinnedFile, caminho: string): Promise<void> {
    const url = new URL(arquivo.url, armazem && `${armazem}/`).href;
    const resposta = await baixar(url, { buscar, silencioMs: SILENCIO_MS });
    if (!resposta.ok || !resposta.body) {
      await resposta.body?.cancel();
      throw new Error(`HTTP ${resposta.status} em ${url}`);
    }
    const parcial = `${caminho}.parcial`;
    await mkdir(dirname(caminho), { recursive: true });
    try {
      const veio = await gravarCorpo(ateUmPoucoAlem(resposta.body, arquivo.tamanho), parcial);
      if (veio !== arquivo.sha256) throw new Error(`o arquivo ${arquivo.nome} veio diferente do esperado`);
      await insistir(() => rename(parcial, caminho), ESPERAS_POR_UM_PROGRAMA_MS);
    } catch (erro) {
      // On a full disk the till could not write its sales.
      await rm(parcial, { force: true }).catch(() => {});
      throw erro;
    }
  }

  return {
    /** Brings all files of a list, each once however many ask for it; fails with the reason. */
    async buscar(lista: readonly PinnedFile[]): Promise<void> {
      const estranho = lista.find((arquivo) => !temDigito(arquivo));
      if (estranho) throw new Error(`ninguém sabe como o arquivo ${estranho.nome} deve vir`);
      for (const arquivo of lista) {
        const { nome } = arquivo;
        if (conferidos.has(nome)) continue;
        const busca = buscas.get(nome) ?? conferirOuBaixar(arquivo).finally(() => buscas.delete(nome));
        buscas.set(nome, busca);
        await busca;
      }
    },
    /** Null for whatever was not checked in this run. */
    caminhoDe: (nome: string): string | null => (conferidos.has(nome) ? noDisco(nome) : null),
  };
}

/** What is longer than it should be is wrong already, and must not fill the disk. */
async function* ateUmPoucoAlem(corpo: AsyncIterable<Uint8Array>, tamanho: number) {
  let recebidos = 0;
  for await (const pedaco of corpo) {
    yield pedaco;
    recebidos += pedaco.length;
    if (recebidos > tamanho) return;
  }
}

async function confere({ tamanho, sha256 }: PinnedFile, caminho: string): Promise<boolean> {
  const noDisco = await stat(caminho).catch(() => null);
  return noDisco?.size === tamanho && (await shaDoArquivo(caminho)) === sha256;
}
