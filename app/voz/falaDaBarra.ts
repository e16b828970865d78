import type { ProgramConfig } from '../base/configuracao.ts';
import type { SpeechChunk } from '../paginas/abas/contrato.ts';

/** The program's own voice. It takes up to a minute to load, and nothing here fails. */
export interface Boca {
  aquecida(voz: string): boolean;
  aquecer(voz: string): Promise<boolean>;
  /** Hands over each piece as soon as it is made. False when it could not say everything. */
  falarAoVivo(
    texto: string,
    voz: string,
    aoPedaco: (pedaco: { indice: number; taxa: number; amostras: Float32Array }) => void,
  ): Promise<boolean>;
  /** Ends what it is saying now, and nothing that waits behind it. */
  calar(): void;
}

interface Opcoes {
  /** Missing where the computer's own voice says everything. */
  boca: Boca | undefined;
  /** Both are read at every use: the shop may change them. */
  lerConfig(): ProgramConfig;
  lerVoz(): string;
  aoSom(som: SpeechChunk): void;
}

/** Who speaks for the AI: the program's own voice, unless the shop prefers the computer's. */
export const falaDaConversa = ({ atendimentoFalaDaConversa }: ProgramConfig): 'sistema' | 'robo' =>
  atendimentoFalaDaConversa === 'sistema' ? 'sistema' : 'robo';

/** What the AI answers is spoken by the program's voice where that is ready, and only the newest answer is heard. */
export function criarFalaDaBarra({ boca, lerConfig, lerVoz, aoSom }: Opcoes) {
  let atual = 0;
  const escolhida = () => (falaDaConversa(lerConfig()) === 'robo' ? boca : undefined);

  function calar(): void {
    atual++;
    boca?.calar();
  }

  return {
    calar,

    /** It loads while the AI still thinks. */
    aquecer: (): void => void escolhida()?.aquecer(lerVoz()),

    /** Answers at once when the voice is not ready: nobody waits for it. */
    async falar(texto: string, fala: number): Promise<{ comBoca: boolean }> {
      calar();
      const esta = atual;
      const falante = escolhida();
      const voz = lerVoz();
      if (!falante?.aquecida(voz)) {
        void falante?.aquecer(voz);
        return { comBoca: false };
      }
      const comBoca = await falante.falarAoVivo(texto, voz, (pedaco) => {
        if (esta === atual) aoSom({ fala, ...pedaco });
        // It was still waiting for its turn when it was silenced.
        else falante.calar();
      });
      return { comBoca };
    },
  };
}
