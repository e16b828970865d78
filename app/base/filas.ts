/**
 * One thing after the other for each key, in the order of arrival; different keys side by side. `atras` tells each how
 * many wait behind it.
 */
export function criarFilas() {
  const filas = new Map<string, { fim: Promise<unknown>; quantos: number }>();

  return function naFila<T>(chave: string, trabalho: (atras: number) => Promise<T>): Promise<T> {
    const fila = filas.get(chave) ?? { fim: Promise.resolve(), quantos: 0 };
    filas.set(chave, fila);
    fila.quantos += 1;
    const vez = fila.fim.then(() => trabalho(fila.quantos - 1));
    fila.fim = vez
      .catch(() => {})
      .then(() => {
        fila.quantos -= 1;
        if (fila.quantos === 0) filas.delete(chave);
      });
    return vez;
  };
}
