import { baixarJson } from '../base/baixar.ts';
import { registroDe, textoDe } from '../base/valores.ts';

/** What the maker has published last, and the two ways to it. A field that the publication lacks is empty. */
export interface VersionManifest {
  versao: string;
  /** The program folder as an archive. */
  url: string;
  sha256: string;
  /** The version of Electron that it runs on. */
  electron: string;
  instalador: string;
  sha256_instalador: string;
}

const PRAZO_MS = 20_000;

/** Null when it could not be read, which never means that the program is up to date. */
export async function lerVersaoPublicada(
  ponteiro: string,
  buscar: typeof fetch,
): Promise<VersionManifest | null> {
  // No cache on the way may answer with what was there yesterday.
  const lido = registroDe(await baixarJson(`${ponteiro}?t=${Date.now()}`, buscar, PRAZO_MS));
  const versao = textoDe(lido.versao);
  if (!versao) return null;
  return {
    versao,
    url: textoDe(lido.url),
    sha256: textoDe(lido.sha256),
    electron: textoDe(lido.electron),
    instalador: textoDe(lido.instalador),
    sha256_instalador: textoDe(lido.sha256_instalador),
  };
}

/** A payload changes everything but Electron itself, which only the installer brings. */
export function comoAtualizar(publicado: VersionManifest, motor: string): 'carga' | 'instalador' | 'nada' {
  const { url, sha256, electron, instalador, sha256_instalador } = publicado;
  if (electron && motor && electron !== motor) return instalador && sha256_instalador ? 'instalador' : 'nada';
  return url && sha256 ? 'carga' : 'nada';
}
