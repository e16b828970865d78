/** Gives each name a number, in the order in which they come, and counts how often it came. */
export function numerar() {
  const numeros = new Map<string, number>();
  const vezes: number[] = [];
  return {
    numeros,
    vezes,
    numero(nome: string): number {
      const numero = numeros.get(nome) ?? numeros.size;
      if (numero === numeros.size) numeros.set(nome, numero);
      vezes[numero] = (vezes[numero] ?? 0) + 1;
      return numero;
    },
  };
}
