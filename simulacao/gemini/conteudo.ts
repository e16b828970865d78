/**
 * A machine has no eyes and no ears: what a photo shows or a recording says stands behind the file's last byte, where
 * no viewer and no player looks.
 */
const MARCA = '\n[conteúdo] ';

export const comConteudo = (arquivo: Uint8Array, conteudo: string): Buffer =>
  Buffer.concat([arquivo, Buffer.from(MARCA + conteudo)]);

/** A text file says itself. */
export function conteudoDe(mime: string, arquivo: Buffer): string {
  const texto = arquivo.toString();
  if (mime.startsWith('text/')) return texto;
  const onde = texto.lastIndexOf(MARCA);
  return onde < 0 ? '' : texto.slice(onde + MARCA.length);
}
