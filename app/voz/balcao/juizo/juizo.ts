import { aprendido } from '../../../lingua/aprendido.ts';
import { abrirJuizo, type Juizo, type JuizoEscrito } from '../../../lingua/desfechos/juizo.ts';
import type { Medidas } from '../../../lingua/desfechos/medidas.ts';
import type { NoBalcao } from '../decidir.ts';
import type { Desfecho } from '../desfechos.ts';
import type { Pergunta } from '../pergunta.ts';
import { comparar } from './comparar.ts';
import { medir } from './medidas.ts';

/** With all that was measured of it. */
export interface Julgado extends Juizo {
  medidas: Medidas;
}

let juizo: ReturnType<typeof abrirJuizo> | undefined;

/** How far each of the things that a sentence may come to is to be trusted. */
export function julgar(
  dita: string,
  desfechos: readonly Desfecho[],
  balcao: NoBalcao,
  pergunta: Pergunta | null,
): Julgado[] {
  // Opened at the first sentence: no start waits for it.
  juizo ??= abrirJuizo(aprendido<JuizoEscrito>('desfechos'));
  const { ditas, feitas } = comparar(dita, desfechos, balcao, pergunta);
  const medidos = medir(desfechos, balcao, pergunta);
  const comparados = feitas.flatMap((feita, i) => {
    const medido = medidos[i];
    return medido ? { ...feita, ...medido } : [];
  });
  return juizo(ditas, comparados).map((um, i) => ({ ...um, medidas: comparados[i]?.medidas ?? {} }));
}
