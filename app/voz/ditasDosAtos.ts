import type { Desfecho } from './balcao/desfechos.ts';
import type { VoiceAction } from './maos/tipos.ts';

/** What may be said of some kinds of actions, in so many words. */
export type DitasDosAtos = readonly (readonly [quais: readonly VoiceAction['tipo'][], dita: RegExp])[];

export const algumaSeDiz = (ditas: DitasDosAtos, { ordem: { acoes } }: Desfecho, simples: string): boolean =>
  ditas.some(([quais, dita]) => acoes.some(({ tipo }) => quais.includes(tipo)) && dita.test(simples));
