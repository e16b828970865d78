import { aprendido } from '../../lingua/aprendido.ts';
import { abrirJuizo, type Juizo, type JuizoEscrito } from '../../lingua/desfechos/juizo.ts';
import type { Medido } from '../../lingua/desfechos/medidas.ts';

let juizo: ReturnType<typeof abrirJuizo> | undefined;

/** Opened at the first sentence: no start waits for it. */
export function julgar(medidos: readonly Medido[]): Juizo[] {
  juizo ??= abrirJuizo(aprendido<JuizoEscrito>('desfechos'));
  return juizo(medidos);
}
