import { mensagemDe } from '../base/resposta.ts';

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
  let falhouEm = 0;

  async function tentar(): Promise<boolean> {
    estado = 'baixando';
    try {
      await buscar();
      estado = 'pronto';
    } catch (erro) {
      estado = 'falhou';
      falhouEm = agora();
      aoFalhar(mensagemDe(erro));
    }
    emCurso = undefined;
    return estado === 'pronto';
  }

  /** After a failure: how long nothing is tried again, in ms. */
  const espera = (): number =>
    estado === 'falhou' ? Math.max(0, falhouEm + MINUTOS_ENTRE_TENTATIVAS * 60_000 - agora()) : 0;

  return {
    estado: () => estado,
    espera,
    /** True when every file is there and was checked in this run. Never fails. */
    async preparar(): Promise<boolean> {
      if (estado === 'pronto') return true;
      if (espera() > 0) return false;
      emCurso ??= tentar();
      return emCurso;
    },
  };
}
