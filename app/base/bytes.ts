/** Puts lists of numbers one behind the other; `Lista` says of which kind. */
export function juntar<T extends Uint8Array | Float32Array>(
  Lista: new (tamanho: number) => T,
  partes: readonly ArrayLike<number>[],
): T {
  const tudo = new Lista(partes.reduce((soma, parte) => soma + parte.length, 0));
  let posicao = 0;
  for (const parte of partes) {
    tudo.set(parte, posicao);
    posicao += parte.length;
  }
  return tudo;
}

/** Bytes as they travel within JSON. */
export const emLinha = (bytes: Uint8Array, mime: string): { mime: string; base64: string } => ({
  mime: mime.split(';', 1)[0]?.trim() ?? '',
  base64: Buffer.from(bytes).toString('base64'),
});
