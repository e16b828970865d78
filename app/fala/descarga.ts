import { mkdir, rename, rm, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { ESPERAS_POR_UM_PROGRAMA_MS, insistir, shaDoArquivo } from '../base/arquivos.ts';
import { baixar, gravarCorpo } from '../base/baixar.ts';
import { SHA256 } from '../base/valores.ts';
import type { PinnedFile } from './listas.ts';

const SILENCIO_MS = 60_000;

export type Baixar = (url: string) => Promise<Response>;

export const baixarDeFato: Baixar = (url) => baixar(url, { silencioMs: SILENCIO_MS });

export const noDisco = (pasta: string, { nome }: PinnedFile): string => join(pasta, ...nome.split('/'));

/**
 * Brings all files of a list into the folder; fails with the reason. Some of them are code: only what has the
 * expected digest ever gets its name, and what is there already is read again too.
 */
export async function buscarArquivos(
  lista: readonly PinnedFile[],
  pasta: string,
  descer = baixarDeFato,
): Promise<void> {
  const semDigito = lista.find(({ sha256 }) => !SHA256.test(sha256));
  if (semDigito) throw new Error(`ninguém sabe como o arquivo ${semDigito.nome} deve vir`);
  for (const arquivo of lista) {
    if (!(await confere(arquivo, noDisco(pasta, arquivo)))) await buscar(arquivo, pasta, descer);
  }
}

async function buscar(arquivo: PinnedFile, pasta: string, descer: Baixar): Promise<void> {
  const caminho = noDisco(pasta, arquivo);
  const parcial = `${caminho}.parcial`;
  const resposta = await descer(arquivo.url);
  if (!resposta.ok || !resposta.body) {
    await resposta.body?.cancel();
    throw new Error(`HTTP ${resposta.status} em ${arquivo.url}`);
  }
  await mkdir(dirname(caminho), { recursive: true });
  await gravarCorpo(ateUmPoucoAlem(resposta.body, arquivo.tamanho), parcial);
  if (!(await confere(arquivo, parcial))) {
    await rm(parcial, { force: true });
    throw new Error(`o arquivo ${arquivo.nome} veio diferente do esperado`);
  }
  await insistir(() => rename(parcial, caminho), ESPERAS_POR_UM_PROGRAMA_MS);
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
