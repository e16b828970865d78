/** The latest of what was noted under a key, up to a number of keys; the key noted first goes first. */
export class Lembranca<T> {
  readonly #valores = new Map<string, T>();
  readonly #maximo: number;

  constructor(maximo: number) {
    this.#maximo = maximo;
  }

  anotar(chave: string, valor: T): void {
    this.#valores.set(chave, valor);
    const [primeira] = this.#valores.keys();
    if (this.#valores.size > this.#maximo && primeira !== undefined) this.#valores.delete(primeira);
  }

  ler(chave: string): T | undefined {
    return this.#valores.get(chave);
  }

  tem(chave: string): boolean {
    return this.#valores.has(chave);
  }

  tirar(chave: string): T | undefined {
    const valor = this.#valores.get(chave);
    this.#valores.delete(chave);
    return valor;
  }

  esquecer(): void {
    this.#valores.clear();
  }
}
