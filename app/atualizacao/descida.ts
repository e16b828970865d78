import { baixar } from '../base/baixar.ts';
import { falhaDaRede } from '../base/resposta.ts';
import type { VersionManifest } from './ponteiro.ts';

/** What every download of a new version needs. */
export interface Descida {
  publicado: VersionManifest;
  dirDados: string;
  buscar: typeof fetch;
}

const SILENCIO_MS = 60_000;

/** The storage's answer, when it has the file. */
export async function pedirArquivo(
  oQue: 'carga' | 'instalador',
  url: string,
  buscar: typeof fetch,
): Promise<Response> {
  const resposta = await baixar(url, { buscar, silencioMs: SILENCIO_MS }).catch((erro) =>
    desistir(falhaDaRede(erro, SILENCIO_MS / 1000)),
  );
  if (resposta.ok) return resposta;
  await resposta.body?.cancel();
  return desistir(`${oQue}: HTTP ${resposta.status}`);
}

export function desistir(motivo: string): never {
  throw new Error(motivo);
}
