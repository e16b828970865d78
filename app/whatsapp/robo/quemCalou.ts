import { avisar } from '../conexao/avisos.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';

/** Whoever orders on has done so by then. */
const MS_ATE_CHAMAR = 45_000;
const MS_DE_UM_FOLEGO = 8000;

interface QuemEspera {
  telefone: string;
  nome: string;
  desde: number;
  /** She has probably had her answer: "valeu" says that she has. */
  sabe: boolean;
}

/**
 * Customers whom the robot has left to people, without ringing for them: most order in their next words. Whoever says no
 * more waits for the answer before she buys, and then the shop is called.
 */
export function criarQuemCalou({ conexao, agora }: { conexao(): ConexaoDoRobo; agora(): number }) {
  const esperando = new Map<string, QuemEspera>();
  function chamar({ telefone, nome }: QuemEspera): void {
    esperando.delete(telefone);
    avisar(conexao(), { tipo: 'quer-gente', telefone, nome });
  }
  return {
    deixar(
      { telefone, nome }: { telefone: string; nome: string | null },
      { sabe = false }: { sabe?: boolean } = {},
    ): void {
      esperando.set(telefone, { telefone, nome: nome ?? '', desde: agora(), sabe });
    },
    /** She goes on, or somebody has answered. */
    seguiu: (telefone: string): boolean => esperando.delete(telefone),
    /** She writes on, and the robot has nothing to say to it: "uns 9 homens e 6 mulheres" is for whoever answers her. */
    insistiu(telefone: string): void {
      const quem = esperando.get(telefone);
      if (quem?.sabe) esperando.delete(telefone);
      // What came in the same breath was written before the answer.
      else if (quem && agora() - quem.desde >= MS_DE_UM_FOLEGO) chamar(quem);
    },
    /** To be called once a minute. */
    conferir(): void {
      for (const quem of esperando.values())
        if (Math.abs(agora() - quem.desde) >= MS_ATE_CHAMAR) chamar(quem);
    },
  };
}
