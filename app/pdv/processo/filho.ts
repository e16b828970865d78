import { type ChildProcess, spawn } from 'node:child_process';
import { motivoDoArranque } from '../../base/arranque.ts';
import { PORTA_PDV } from '../ligacao.ts';
import type { Bilhetes } from './bilhete.ts';
import { derrubarAArvore, quemEstaNaPorta } from './windows.ts';

export const SERVIDOR_NAO_SUBIU = 'o servidor do PDV não subiu (veja o log dele)';

const MOTIVO_DO_CODIGO: Readonly<Record<number, string>> = {
  3: 'sem internet para baixar o pacote do PDV',
  4: SERVIDOR_NAO_SUBIU,
};

/** One run of the point of sale. */
export interface CaixaAberto {
  vivo(): boolean;
  /** Why it ended by itself; empty while it runs, and when it did not say. */
  motivo(): string;
}

interface Opcoes {
  bilhete: Bilhetes;
  plataforma: string;
  agora(): number;
}

export type Filho = ReturnType<typeof criarFilho>;

/** The one point of sale that this program started and has not stopped. */
export function criarFilho({ bilhete, plataforma, agora }: Opcoes) {
  let filho: ChildProcess | null = null;
  let parada: Promise<boolean> | null = null;
  let deVez = false;

  async function derrubar(saindo: ChildProcess): Promise<boolean> {
    const acabou = plataforma !== 'win32' || !saindo.pid || (await derrubarAArvore(saindo.pid));
    if (!saindo.killed) saindo.kill();
    if (acabou) bilhete.rasgar();
    return acabou;
  }

  return {
    vivo: () => filho !== null,

    /** Throws what Windows answers to a program that it refuses to run. */
    abrir(exe: string): CaixaAberto {
      if (deVez) throw new Error('o programa está fechando');
      const novo = spawn(exe, ['--servidor'], { stdio: 'ignore', windowsHide: true });
      let motivo = '';
      // What an older child says at its end is no news of this one.
      const largar = (porque: string) => {
        if (filho !== novo) return;
        filho = null;
        motivo = porque;
        // A server that goes on without the program that we started may be selling, and is nobody's leftover.
        const nota = bilhete.ler();
        if (nota.servidor) bilhete.anotar({ ...nota, servidor: 0 });
      };
      novo.on('error', (erro) => largar(motivoDoArranque(erro, 'NuvraPDV')));
      novo.on('exit', (codigo) => largar(MOTIVO_DO_CODIGO[codigo ?? 0] ?? ''));
      filho = novo;
      if (novo.pid) bilhete.anotar({ processo: novo.pid, desde: agora(), servidor: 0 });
      return { vivo: () => filho === novo, motivo: () => motivo };
    },

    /**
     * Windows ends our child with us when we are ended by force, but not the server that our child has started. Its
     * id is noted too, so that the next run of this program recognises it.
     */
    async anotarServidor(): Promise<void> {
      const este = filho;
      const servidor = plataforma === 'win32' && este ? await quemEstaNaPorta(PORTA_PDV) : 0;
      const nota = bilhete.ler();
      if (servidor && filho === este && nota.processo === este?.pid) bilhete.anotar({ ...nota, servidor });
    },

    /**
     * Stops it with all that it started; false when Windows did not confirm that in time. With `paraSempre` no other
     * one is started afterwards.
     */
    encerrar(paraSempre = false): Promise<boolean> {
      deVez ||= paraSempre;
      const saindo = filho;
      filho = null;
      if (saindo && !saindo.killed) {
        parada = derrubar(saindo).finally(() => {
          parada = null;
        });
      }
      return parada ?? Promise.resolve(true);
    },
  };
}
