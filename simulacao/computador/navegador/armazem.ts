import type { Page } from 'playwright-core';
import type { Particao } from './navegador.ts';

/** What each site's pages keep, by their origin. */
type Guardado = Map<string, Record<string, string>>;

const NOMES: Record<NonNullable<Electron.ClearStorageDataOptions['storages']>[number], string> = {
  cookies: 'cookies',
  filesystem: 'file_systems',
  indexdb: 'indexeddb',
  localstorage: 'local_storage',
  shadercache: 'shader_cache',
  serviceworkers: 'service_workers',
  cachestorage: 'cache_storage',
};

export async function limparDados(
  { sessao }: Particao,
  { origin = '*', storages }: Electron.ClearStorageDataOptions,
): Promise<void> {
  const storageTypes = storages?.map((nome) => NOMES[nome]).join(',') ?? 'all';
  await sessao.send('Storage.clearDataForOrigin', { origin, storageTypes });
}

/**
 * The browser writes local storage to the disk when it sees fit, and cannot be told to do it now. So what a program
 * had written is noted here, and stands in the storage again when the computer loses its power.
 */
export async function lerArmazens({ contexto }: Particao): Promise<Guardado> {
  const lidos = await Promise.all(contexto.pages().map((pagina) => aTempo(pagina.evaluate(ler))));
  return new Map(lidos.flatMap((lido) => (lido ? [lido] : [])));
}

export async function devolverArmazens({ contexto }: Particao, guardado: Guardado): Promise<void> {
  const porOrigem = new Map<string, Page>();
  for (const pagina of contexto.pages()) porOrigem.set(origemDe(pagina), pagina);
  await Promise.all(
    [...guardado].map(([origem, itens]) => aTempo(porOrigem.get(origem)?.evaluate(escrever, itens))),
  );
}

const origemDe = (pagina: Page) => (URL.canParse(pagina.url()) ? new URL(pagina.url()).origin : '');

/** A page may stand still, or have no storage at all. */
const aTempo = <T>(trabalho: Promise<T> | undefined): Promise<T | null> =>
  Promise.race([
    Promise.resolve(trabalho ?? null).catch(() => null),
    new Promise<null>((desistir) => setTimeout(desistir, 1000, null)),
  ]);

const ler = (): [string, Record<string, string>] => [location.origin, { ...localStorage }];

function escrever(itens: Record<string, string>): void {
  localStorage.clear();
  for (const [chave, valor] of Object.entries(itens)) localStorage.setItem(chave, valor);
}
