import type { Ditas, Feitas } from '../../../lingua/desfechos/rede.ts';
import { tracoNaLoja } from '../../../lingua/marcador/rede.ts';
import type { NoBalcao } from '../decidir.ts';
import type { Desfecho } from '../desfechos.ts';
import { emContas } from '../leituras.ts';
import { comoSeLe, type Pergunta } from '../pergunta.ts';
import { descrever, palavrasDitas } from './descrever.ts';
import { abrirEncontros } from './encontros.ts';

/** Nobody says more in one breath that the till could do. */
const PALAVRAS = 40;
/** Of a long sale that is given up the first lines tell as much. The lessons keep each place in one byte. */
const FEITAS = 200;

export interface Comparados {
  ditas: Ditas;
  feitas: Pick<Feitas, 'palavras' | 'encontros'>[];
}

/** A sentence and all that it may come to, word beside word. */
export function comparar(
  dita: string,
  desfechos: readonly Desfecho[],
  balcao: NoBalcao,
  pergunta: Pergunta | null,
): Comparados {
  const palavras = palavrasDitas(emContas(dita, balcao)).slice(0, PALAVRAS);
  const encontrar = abrirEncontros(palavras, balcao);
  return {
    ditas: {
      palavras,
      naLoja: balcao.prateleira.palavras.olhar(palavras).map(tracoNaLoja),
      pergunta: comoSeLe(pergunta),
    },
    feitas: desfechos.map((um) => {
      const feitas = descrever(um, balcao).slice(0, FEITAS);
      return {
        palavras: feitas.map(({ papel, palavra }) => ({ papel, palavra })),
        encontros: encontrar(feitas),
      };
    }),
  };
}
