import type { Programa } from '../computador/tipos.ts';

/** Keeps what every program wrote, and how it ended, after the program is gone. */
export function anotarSaidas() {
  const vistos = new Map<Programa, string>();

  return {
    anotar(programas: Programa[]): void {
      for (const programa of programas) {
        if (vistos.has(programa)) continue;
        vistos.set(programa, 'aberto');
        programa.fim.then(({ codigo }) =>
          vistos.set(programa, codigo === null ? 'morto' : `terminou com o código ${codigo}`),
        );
      }
    },
    texto: (): string =>
      [...vistos]
        .map(([programa, fim]) => `── processo ${programa.pid}, ${fim}\n${programa.saida()}`)
        .join('\n'),
  };
}
