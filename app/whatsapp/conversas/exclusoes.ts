import { comDdi } from '../../base/telefones.ts';
import { ehRegistro, numeroDe } from '../../base/valores.ts';

/** WhatsApp resends only recent history, so an old mark protects nothing any more. */
const MAXIMO_DE_MARCAS = 500;

/**
 * When the shop deleted which conversation here. The history that WhatsApp delivers again is held back up to
 * that moment, so it cannot bring the conversation back.
 */
export class MarcasDeExclusao {
  readonly #marcas = new Map<string, number>();

  constructor(guardadas: unknown) {
    if (!ehRegistro(guardadas)) return;
    for (const [chave, quando] of Object.entries(guardadas)) {
      this.#marcas.set(comDdi(chave) ?? chave, numeroDe(quando) || 0);
    }
  }

  /** Whether a message of that time belongs to what the shop deleted. */
  segura(chave: string, quando: number): boolean {
    const marca = this.#marcas.get(chave) ?? 0;
    return marca !== 0 && quando <= marca;
  }

  anotar(chave: string, quando: number): void {
    this.#marcas.set(chave, quando);
    if (this.#marcas.size <= MAXIMO_DE_MARCAS) return;
    const [maisVelha] = [...this.#marcas].reduce((a, b) => (b[1] < a[1] ? b : a));
    this.#marcas.delete(maisVelha);
  }

  esquecer(chave: string): void {
    this.#marcas.delete(chave);
  }

  /** The person's other key turned out to be `para`; of two marks the later one stays. */
  mover(de: string, para: string): void {
    const quando = this.#marcas.get(de);
    if (quando === undefined) return;
    this.esquecer(de);
    this.anotar(para, Math.max(quando, this.#marcas.get(para) ?? 0));
  }

  lista(): [chave: string, quando: number][] {
    return [...this.#marcas];
  }
}
