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
