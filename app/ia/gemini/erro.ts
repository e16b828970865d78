/**
 * What is wrong when the AI gives nothing: the model does not exist (any longer), the answer is empty or cut, the key
 * is refused, its free quota is used up, or nobody could be reached.
 */
export type TipoDeFalha = 'modelo' | 'vazia' | 'chave' | 'cota' | 'rede';

export class ErroDaGemini extends Error {
  readonly tipo: TipoDeFalha;

  constructor(tipo: TipoDeFalha, motivo: string) {
    super(motivo);
    this.tipo = tipo;
  }
}

/** Of several failures the shopkeeper hears the one that he can do most about. */
const PESO_DO_ERRO: Record<TipoDeFalha, number> = { modelo: 0, vazia: 1, rede: 2, cota: 3, chave: 4 };

export const oPior = (um: ErroDaGemini | null, outro: ErroDaGemini): ErroDaGemini =>
  um && PESO_DO_ERRO[um.tipo] > PESO_DO_ERRO[outro.tipo] ? um : outro;
