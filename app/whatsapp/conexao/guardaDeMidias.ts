/** Well below the 255 characters at which Windows' file system stops. */
export const TAMANHO_MAXIMO_DO_NOME = 120;

/** On Windows these are devices, whatever the folder: what is written to one may come out of a printer. */
const APARELHOS = /^(con|prn|aux|nul|(com|lpt)\d)$/i;

/**
 * The name of the file that keeps a message's media. The sender's phone chose the id, so nothing of it may lead out of
 * the folder. Null for an id that gives no safe name; a long one is refused, not cut, or two messages would share a
 * file.
 */
export function nomeDoArquivoDaMidia(id: unknown): string | null {
  if (typeof id !== 'string') return null;
  const nome = id.replace(/[^A-Za-z0-9_-]/g, '');
  return nome === '' || nome.length > TAMANHO_MAXIMO_DO_NOME || APARELHOS.test(nome) ? null : nome;
}
