import { createHash } from 'node:crypto';

/** As phones make ids. In one case only: for Windows "a" and "A" are the same file. */
const ID_COMUM = /^[\dA-Z_-]{1,120}$/;
/** On Windows these are devices, whatever the folder: what is written to one may come out of a printer. */
const APARELHOS = /^(CON|PRN|AUX|NUL|(COM|LPT)\d)$/;

/**
 * The name of the file that keeps a message's media. The sender's phone chose the id: nothing of it may lead out of the
 * folder, or to the file of another message. Null without an id.
 */
export function nomeDoArquivoDaMidia(id: unknown): string | null {
  if (typeof id !== 'string' || id === '') return null;
  if (ID_COMUM.test(id) && !APARELHOS.test(id)) return id;
  // No common id has this sign.
  return `=${createHash('sha256').update(id).digest('hex')}`;
}
