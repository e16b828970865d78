import { guardarTudoAgora } from './gravacoes.ts';
import { comLimite } from './prazo.ts';
import { mensagemDe } from './resposta.ts';

interface Parada {
  parar: () => unknown;
  limiteMs: number;
}

/** How the program ends: each subject says once, when it is made, what it has to stop. */
export function criarSaida() {
  const paradas: Parada[] = [];
  let saindo = false;

  /** The youngest first, since it leans on the others. */
  const pararTudo = () =>
    paradas.toReversed().map(async ({ parar, limiteMs }) => {
      try {
        const parada = Promise.resolve(parar());
        // Nobody waits for it, and nobody would hear it fail.
        if (limiteMs === 0) parada.catch(contar);
        else await comLimite(parada, limiteMs);
      } catch (erro) {
        contar(erro);
      }
    });

  return {
    saindo: () => saindo,

    /** `limiteMs`: how long the end of the program waits for it; without one it is only told. */
    aoSair(parar: () => unknown, limiteMs = 0): void {
      paradas.push({ parar, limiteMs });
    },

    /** Done when everything has stopped or used up its time. What must be on disk is there at once. */
    async sair(): Promise<void> {
      if (saindo) return;
      saindo = true;
      guardarTudoAgora();
      await Promise.all(pararTudo());
      guardarTudoAgora();
    },

    /** Windows is shutting down and waits for nobody. */
    sairAgora(): void {
      guardarTudoAgora();
      if (!saindo) pararTudo();
      saindo = true;
    },
  };
}

const contar = (erro: unknown): void => console.error(`ao sair: ${mensagemDe(erro)}`);
