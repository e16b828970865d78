import { comLimite } from '../../../base/prazo.ts';
import type { Genero, SpeechChunk } from '../contrato.ts';

const ATE_A_BOCA_COMECAR_MS = 6000;

interface Mundo {
  /** The program's own voice. It sends what it says, and answers false when it could not say it. */
  boca: { falar(texto: string, fala: number): Promise<boolean>; calar(): void };
  tocador: { tocar(amostras: Float32Array, taxa: number): void; acabou(): Promise<void>; parar(): void };
  /** The computer's voice, which is always there. */
  sistema: { falar(texto: string, genero: Genero): Promise<void>; calar(): void };
}

export type Fala = ReturnType<typeof criarFala>;

interface EmCurso {
  /** 0 once nothing more of the program's voice is wanted. */
  numero: number;
  comecou(): void;
}

/** Says one answer at a time: a new one silences the old. */
export function criarFala({ boca, tocador, sistema }: Mundo) {
  // What an earlier page asked for may still be on its way: it must not sound like this one's.
  let ultima = Date.now();
  let atual: EmCurso | undefined;

  function calar(): void {
    atual = undefined;
    tocador.parar();
    sistema.calar();
    boca.calar();
  }

  /** False when the computer's voice has to say it. */
  async function pelaBoca(texto: string, esta: EmCurso): Promise<boolean> {
    const { promise: comecou, resolve } = Promise.withResolvers<true>();
    esta.comecou = () => resolve(true);
    const disse = boca.falar(texto, esta.numero);
    const cedo = await comLimite(Promise.race([comecou, disse]), ATE_A_BOCA_COMECAR_MS);
    if (atual !== esta) return true;
    if (cedo !== true) {
      esta.numero = 0;
      boca.calar();
      return false;
    }
    await disse;
    await tocador.acabou();
    return true;
  }

  return {
    calar,
    falando: () => atual !== undefined,

    /** False when it was cut off. */
    async falar(texto: string, genero: Genero, comBoca: boolean): Promise<boolean> {
      calar();
      const esta: EmCurso = { numero: ++ultima, comecou: () => {} };
      atual = esta;
      const dita = comBoca && (await pelaBoca(texto, esta));
      if (!dita) await sistema.falar(texto, genero);
      if (atual !== esta) return false;
      atual = undefined;
      return true;
    },

    receber({ fala, amostras, taxa }: SpeechChunk): void {
      if (atual?.numero !== fala || amostras.length === 0) return;
      atual.comecou();
      tocador.tocar(amostras, taxa);
    },
  };
}
