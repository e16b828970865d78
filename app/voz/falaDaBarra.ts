import type { SpeechChunk } from '../paginas/abas/contrato.ts';

/** The program's own voice. It takes up to a minute to load, and nothing here fails. */
export interface Boca {
  aquecer(voz: string): Promise<boolean>;
  /**
   * Hands over each piece as soon as it is made, and ends whatever was being said. False when somebody else has to say
   * it: at once when the voice is not ready, which it then starts to be.
   */
  falarAoVivo(
    texto: string,
    voz: string,
    aoPedaco: (pedaco: { indice: number; taxa: number; amostras: Float32Array }) => void,
  ): Promise<boolean>;
  calar(): void;
}

/** Who speaks for the AI: the program's own voice, unless the shop prefers the computer's. */
export interface EscolhaDaVoz {
  falaDaConversa: 'robo' | 'sistema';
  vozDaIA: string;
}

interface Opcoes {
  /** Missing where the computer's own voice says everything. */
  boca: Boca | undefined;
  /** Read at every use: the shop may change it. */
  lerEscolha(): EscolhaDaVoz;
  aoSom(som: SpeechChunk): void;
}

/** What the AI answers is spoken by the program's voice where that is ready. */
export function criarFalaDaBarra({ boca, lerEscolha, aoSom }: Opcoes) {
  return {
    calar: (): void => boca?.calar(),

    /** It loads while the AI still thinks. */
    aquecer(): void {
      const { falaDaConversa, vozDaIA } = lerEscolha();
      if (falaDaConversa === 'robo') void boca?.aquecer(vozDaIA);
    },

    async falar(texto: string, fala: number): Promise<{ comBoca: boolean }> {
      const { falaDaConversa, vozDaIA } = lerEscolha();
      if (!boca || falaDaConversa === 'sistema') return { comBoca: false };
      const comBoca = await boca.falarAoVivo(texto, vozDaIA, ({ indice, taxa, amostras }) =>
        aoSom({ fala, indice, taxa, amostras }),
      );
      return { comBoca };
    },
  };
}
