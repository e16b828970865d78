/**
 * However often it is asked for, the work runs once at a time, and once more when it was asked for meanwhile.
 * Each answer comes when work that began after the asking is done. The work itself must not fail.
 */
export function umDeCadaVez(trabalho: () => Promise<void>): () => Promise<void> {
  let correndo: Promise<void> | null = null;
  let proximo: Promise<void> | null = null;

  function comecar(): Promise<void> {
    proximo = null;
    correndo = trabalho().finally(() => {
      // With another one due, whoever asks at this very moment waits for that one.
      if (!proximo) correndo = null;
    });
    return correndo;
  }

  return () => {
    if (!correndo) return comecar();
    proximo ??= correndo.then(comecar);
    return proximo;
  };
}
