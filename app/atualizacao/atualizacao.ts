/**
 * Swaps a version that was downloaded earlier into the program folder. Nothing is downloaded yet, so there is
 * never one waiting.
 */
export function aplicarAtualizacaoPendente(): { aplicou: false; motivo: string } {
  return { aplicou: false, motivo: 'nada pendente' };
}
