import { baixarJson } from '../../base/baixar.ts';
import { numeroDe, registroDe, SHA256, textoDe } from '../../base/valores.ts';

/** What the maker's storage says of the executable that lies beside this description. */
export interface PublishedExeVersion {
  sha256_exe: string;
  tamanho_exe: number;
}

/** A short page of an error must never pass for the program. */
const MENOR_EXE = 1_000_000;

export function validarVersao(lido: unknown): PublishedExeVersion | null {
  const registro = registroDe(lido);
  const publicado = { sha256_exe: textoDe(registro.sha256_exe), tamanho_exe: numeroDe(registro.tamanho_exe) };
  return SHA256.test(publicado.sha256_exe) && publicado.tamanho_exe > MENOR_EXE ? publicado : null;
}

export const lerPublicado = async (
  pasta: string,
  buscar: typeof fetch,
): Promise<PublishedExeVersion | null> => validarVersao(await baixarJson(`${pasta}/versao.json`, buscar));
