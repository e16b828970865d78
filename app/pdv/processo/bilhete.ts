import { readFileSync, rmSync } from 'node:fs';
import { gravarInteiro } from '../../base/arquivos.ts';

/**
 * The note that says which running point of sale this program started, and when. It outlives a program that is
 * ended by force, and is then the only proof that the process left behind is ours.
 */
interface Bilhete {
  processo: number;
  /** Milliseconds since 1970; 0 when it is not known. */
  desde: number;
  /** The process that holds the port, a child of the other; 0 while it is not known. */
  servidor: number;
}

export type Bilhetes = ReturnType<typeof criarBilhete>;

export function criarBilhete(arquivo: string) {
  const tentar = (fazer: () => void) => {
    try {
      fazer();
    } catch {
      // Without the note only a process left behind stays unrecognised.
    }
  };

  return {
    ler(): Bilhete {
      let linhas: string[] = [];
      tentar(() => {
        linhas = readFileSync(arquivo, 'utf8').split('\n');
      });
      const [processo = 0, desde = 0, servidor = 0] = linhas.map((linha) => inteiroDe(linha));
      return { processo, desde, servidor };
    },
    anotar({ processo, desde, servidor }: Bilhete): void {
      const linhas = [processo, desde, ...(servidor ? [servidor] : [])];
      tentar(() => gravarInteiro(arquivo, linhas.join('\n')));
    },
    rasgar: (): void => tentar(() => rmSync(arquivo, { force: true })),
  };
}

const inteiroDe = (linha: string): number => Math.max(Number.parseInt(linha, 10) || 0, 0);
