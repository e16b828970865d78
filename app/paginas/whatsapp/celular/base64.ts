const PEDACO = 32768;

/** In pieces: all letters of a large file at once are more arguments than a function takes. */
export function base64De(bytes: Uint8Array | null | undefined): string {
  let letras = '';
  for (let inicio = 0; inicio < (bytes?.length ?? 0); inicio += PEDACO) {
    letras += String.fromCharCode(...(bytes?.subarray(inicio, inicio + PEDACO) ?? []));
  }
  return btoa(letras);
}
