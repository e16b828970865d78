import { avisar } from '../conexao/avisos.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';

/** Whoever orders on has done so by then. */
const MS_ATE_CHAMAR = 45_000;

interface QuemEspera {
  telefone: string;
  nome: string;
  desde: number;
}

/**
 * Customers whom the robot has left to people, without ringing for them: most order in their next words. Whoever says no
 * more waits for the answer before she buys, and then the shop is called.
 */
export function criarQuemCalou({ conexao, agora }: { conexao(): ConexaoDoRobo; agora(): number }) {
  const esperando = new Map<string, QuemEspera>();
  return {
    deixar({ telefone, nome }: { telefone: string; nome: string | null }): void {
      esperando.set(telefone, { telefone, nome: nome ?? '', desde: agora() });
    },
    /** She goes on, or somebody has answered. */
    seguiu: (telefone: string): boolean => esperando.delete(telefone),
    /** To be called once a minute. */
    conferir(): void {
      for (const { telefone, nome, desde } of esperando.values()) {
        if (Math.abs(agora() - desde) < MS_ATE_CHAMAR) continue;
        esperando.delete(telefone);
        avisar(conexao(), { tipo: 'quer-gente', telefone, nome });
      }
    },
  };
}
