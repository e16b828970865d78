/** One utterance among those on their way. */
interface VezDaFala {
  /** A later one took its place. */
  cancelada(): boolean;
  /** It turned out to be meant for the program: all earlier ones end. */
  aceita(): void;
}

/** Two sentences in a row do not cross, and noise at the counter stops nothing. */
export function criarAVezDaFala() {
  let ultima = 0;
  let atual = 0;
  return {
    nova(): VezDaFala {
      const minha = ++ultima;
      return {
        cancelada: () => atual > minha,
        aceita: () => {
          atual = Math.max(atual, minha);
        },
      };
    },
    /** Takes a number of its own, or the next utterance would be born as the current one. */
    cancelarTudo(): void {
      atual = ++ultima;
    },
  };
}
