const pendentes = new Set<() => void>();

/**
 * For what changes many times a second (a window being resized, a bubble being dragged): each call of the answer
 * marks a change, and one write follows `ms` after the last of them.
 */
export function gravarDepois(ms: number, gravar: () => void): () => void {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  const agora = () => {
    clearTimeout(relogio);
    relogio = undefined;
    pendentes.delete(agora);
    gravar();
  };
  return () => {
    clearTimeout(relogio);
    relogio = setTimeout(agora, ms);
    pendentes.add(agora);
  };
}

/** Writes at once all that was waiting. Called before every way out: Windows' shutdown waits for nobody. */
export function guardarTudoAgora(): void {
  for (const gravar of [...pendentes]) {
    try {
      gravar();
    } catch (erro) {
      console.error('não consegui guardar antes de sair:', erro);
    }
  }
}
