import { frases, simplificar } from '../../../lingua/frases.ts';
import type { RememberedUtterance } from '../tipos.ts';

/** Said in full, these allow a button that deletes. */
export const CONFIRMACAO = frases(
  'confirmo, confirma, confirmado',
  'pode apagar, pode excluir, pode cancelar, pode estornar, pode zerar, pode limpar, pode deletar',
  'sim apaga, sim exclui, sim cancela, sim estorna, sim pode',
);
/** And these right after the question. */
const SIM = frases('sim, pode, confirmo, isso, pode sim, manda, faz, claro, com certeza');
/** "Não confirmo", "isso não", "pode deixar". */
const DESISTIU = frases('não, nunca, nem, deixa, deixar, esquece');

export function confirmou(ouvi: string, historico: readonly RememberedUtterance[]): boolean {
  const dito = simplificar(ouvi);
  if (DESISTIU.estaEm(dito)) return false;
  // "Falta confirmar na tela" asks for nothing.
  const perguntou = /\bconfirma\b/i.test(historico.findLast(({ quem }) => quem === 'ela')?.texto ?? '');
  return CONFIRMACAO.estaEm(dito) || (perguntou && SIM.depoisDeUma(dito) !== null);
}
