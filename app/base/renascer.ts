const ENTRE_CARGAS_MS = 15_000;

/** Brings a page back after its process died: soon, but a page that dies at every load may not eat the computer. */
export function renascer(carregar: () => void): () => void {
  let ultima = Number.NEGATIVE_INFINITY;
  let marcado = false;
  return () => {
    if (marcado) return;
    marcado = true;
    setTimeout(
      () => {
        marcado = false;
        // Not the clock on the wall: set back, it would keep the panel away for as long as the jump.
        ultima = performance.now();
        carregar();
      },
      Math.max(0, ultima + ENTRE_CARGAS_MS - performance.now()),
    );
  };
}
