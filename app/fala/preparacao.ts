import { falhaDoDisco } from '../base/arquivos.ts';

const MINUTOS_ENTRE_TENTATIVAS = 30;

export type EstadoDaPreparacao = 'parado' | 'baixando' | 'pronto' | 'falhou';

interface Opcoes {
  /** Brings and checks all files; fails with the reason. */
  buscar(): Promise<void>;
  aoFalhar(motivo: string): void;
  /** In ms; a computer that corrects its clock must not wait longer for it. */
  agora?: () => number;
}

/** Hundreds of megabytes, asked for by whoever needs them: they come once, and not again right after a failure. */
export function criarPreparacao({ buscar, aoFalhar, agora = () => performance.now() }: Opcoes) {
  let estado: EstadoDaPreparacao = 'parado';
  let emCurso: Promise<boolean> | undefined;
  let ultimaFalha = { motivo: '', em: 0 };

  async function tentar(): Promise<boolean> {
    estado = 'baixando';
    try {
      await buscar();
      estado = 'pronto';
    } catch (erro) {
      estado = 'falhou';
      ultimaFalha = { motivo: falhaDoDisco(erro), em: agora() };
      aoFalhar(ultimaFalha.motivo);
    }
    emCurso = undefined;
    return estado === 'pronto';
  }

  /** For as long as nothing is tried again: why, and how many ms are left. */
  function falha(): { motivo: string; espera: number } | null {
    const espera = ultimaFalha.em + MINUTOS_ENTRE_TENTATIVAS * 60_000 - agora();
    return estado === 'falhou' && espera > 0 ? { motivo: ultimaFalha.motivo, espera } : null;
  }

  return {
    estado: () => estado,
    falha,
    /** True when every file is there and was checked in this run. Never fails. */
    async preparar(): Promise<boolean> {
      if (estado === 'pronto') return true;
      if (falha()) return false;
      emCurso ??= tentar();
      return emCurso;
    },
  };
}
