/** Numbers between 0 and 1 that are the same at every run. */
export function sorteio(semente: number): () => number {
  let estado = semente;
  return () => {
    estado = (Math.imul(estado, 1103515245) + 12345) & 0x7fffffff;
    return estado / 0x7fffffff;
  };
}

export function embaralhar<T>(todos: readonly T[], sortear: () => number): T[] {
  return todos
    .map((um) => ({ um, vez: sortear() }))
    .sort((a, b) => a.vez - b.vez)
    .map(({ um }) => um);
}

/** The same in place, for millions of numbers. */
export function misturar(numeros: Int32Array, sortear: () => number): void {
  for (let i = numeros.length - 1; i > 0; i--) {
    const outro = Math.min(i, Math.floor(sortear() * (i + 1)));
    const este = numeros[i] ?? 0;
    numeros[i] = numeros[outro] ?? 0;
    numeros[outro] = este;
  }
}
