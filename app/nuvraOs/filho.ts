import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { dirname } from 'node:path';
import { motivoDoArranque } from '../base/arranque.ts';

/** One run of the service-order program. */
export interface ProgramaAberto {
  vivo(): boolean;
  /** Why Windows did not run it; empty when it did. */
  motivo(): string;
}

/** The one service-order program that this program started and has not stopped. */
export function criarFilho() {
  let filho: ChildProcess | undefined;
  let deVez = false;

  return {
    abrir(interprete: string, roteiro: string): ProgramaAberto {
      let novo: ChildProcess | undefined;
      let motivo = '';
      const recusar = (erro: unknown) => {
        motivo = motivoDoArranque(erro, 'Nuvra OS Assistência');
        largar();
      };
      // What an older child says at its end is no news of this one.
      const largar = () => {
        if (filho === novo) filho = undefined;
      };
      try {
        if (deVez) throw new Error('o programa está fechando');
        novo = spawn(interprete, [roteiro], { cwd: dirname(roteiro), stdio: 'ignore', windowsHide: true });
        filho = novo.on('exit', largar).on('error', recusar);
      } catch (erro) {
        recusar(erro);
      }
      return { vivo: () => novo !== undefined && filho === novo, motivo: () => motivo };
    },

    /** Done when it has ended. With `paraSempre` no other one is started afterwards. */
    async encerrar(paraSempre = false): Promise<void> {
      deVez ||= paraSempre;
      if (filho?.kill()) await once(filho, 'exit');
    },
  };
}
