import type { Normal } from './normal.ts';

/**
 * A message from which each reader takes the words that it understands, so that no two make something of the same
 * ones: the 3 of "bloco 3" is gone when products are counted.
 */
export class Folha {
  readonly #normal: Normal;
  #texto: string;

  constructor(normal: Normal) {
    this.#normal = normal;
    this.#texto = normal.texto;
  }

  /** As long as at first: what was taken is a comma and blanks. */
  get texto(): string {
    return this.#texto;
  }

  /** Takes what the pattern finds, as she wrote it. `serve` may leave a find where it is. */
  tirar(forma: RegExp, serve: (achado: RegExpExecArray) => boolean = () => true): string[] {
    const tirados: string[] = [];
    for (const achado of this.#texto.matchAll(forma)) {
      if (achado[0].trim() === '' || !serve(achado)) continue;
      const de = achado.index + (achado[0].length - achado[0].trimStart().length);
      const ate = achado.index + achado[0].trimEnd().length;
      tirados.push(this.#normal.original(de, ate));
      this.#texto = `${this.#texto.slice(0, de)},${' '.repeat(ate - de - 1)}${this.#texto.slice(ate)}`;
    }
    return tirados;
  }

  /** What is left, with single blanks. */
  get resto(): string {
    return this.#texto
      .replace(/ :(?= |$)/g, ' ,')
      .replace(/ {2,}/g, ' ')
      .replace(/(?:[,] ?){2,}/g, ', ')
      .replace(/^[\s,.!;:+]+|[\s,.!;:+]+$/g, '');
  }

  /** What is left, as she wrote it. */
  get restoEscrito(): string {
    const partes: string[] = [];
    for (const { 0: parte, index } of this.#texto.matchAll(/[^ ]+(?: [^ ]+)*/g)) {
      // The comma in the place of something taken stands alone, or before what follows it.
      const antes = /^[ ,]*/.exec(parte)?.[0].length ?? 0;
      const limpa = parte.slice(antes).replace(/[ ,]+$/, '');
      if (!/[a-z0-9]/.test(limpa)) continue;
      partes.push(this.#normal.original(index + antes, index + antes + limpa.length));
    }
    return partes
      .join(', ')
      .replace(/^[\s,.;:!-]+|[\s,;:-]+$/g, '')
      .trim();
  }
}
