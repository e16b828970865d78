import { type Frase, numerosDitos, simples } from '../../../lingua/desfechos/medidas.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import type { NoBalcao } from '../decidir.ts';
import { REAIS } from '../dinheiro/doDinheiro.ts';
import { ditosDeCada } from './indice.ts';

/** "Afiei" is what somebody did; of other forms a longer root has to fit: "reformar", "balanceia". */
const LETRAS: Readonly<Record<string, number>> = { passado1: 3, passado3: 5, voutro: 5, nova: 5 };
const TERMINA = /(?:ei|ou|ar|er|ir|eia|ia|[aei])$/;
const CABEM = 2;

/** "Afiei oito facas", "balanceia os quatro": work that the register names by its noun. */
export function servicosDitos({ normais, classes }: Frase, { prateleira }: NoBalcao): VoiceAction[] {
  const raizes = normais.flatMap((palavra, i) => {
    const raiz = TERMINA.test(palavra) ? palavra.replace(TERMINA, '') : '';
    return raiz.length >= (LETRAS[classes[i] ?? ''] ?? Number.POSITIVE_INFINITY) ? raiz : [];
  });
  if (raizes.length === 0) return [];
  // "Lavei o carro, trinta reais" is one.
  const contada = [...numerosDitos(normais).values()].find(
    ({ valor, ate }) => Number.isInteger(valor) && !REAIS.test(normais[ate] ?? ''),
  );
  return [...ditosDeCada(raizes, prateleira.aVenda).keys()]
    .flatMap((id) => prateleira.porId.get(id) ?? [])
    .filter(({ nome }) => raizes.some((raiz) => simples(nome).startsWith(raiz)))
    .slice(0, CABEM)
    .map((produto) => ({ tipo: 'colocar', produto, quantidade: contada?.valor ?? 1 }));
}
