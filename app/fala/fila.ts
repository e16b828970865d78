/** One thing after the other, and never more than so many at once: null for one too many. */
export function criarFila(lugares: number) {
  let fim: Promise<unknown> = Promise.resolve();
  let ocupados = 0;

  return async function naFila<T>(trabalho: () => Promise<T>): Promise<T | null> {
    if (ocupados >= lugares) return null;
    ocupados++;
    const feito = fim.then(trabalho).finally(() => ocupados--);
    fim = feito.catch(() => {});
    return feito;
  };
}
