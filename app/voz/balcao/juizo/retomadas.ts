import { conta, numerosDitos, palavrasDoNome, parecem } from '../../../lingua/desfechos/medidas.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import type { LeituraDoBalcao } from '../../../lingua/lerBalcao.ts';
import type { mudancas } from '../naVenda/mudancas.ts';

type Mudanca = ReturnType<typeof mudancas>[number];

/** What a sentence itself takes back: nothing that is done has to account for it. */
export interface Retomadas {
  coisas: readonly Coisa[];
  numeros: readonly number[];
  palavras: readonly string[];
  /** What names all that is still wanted. */
  ficam: readonly string[];
}

const temEmComum = (umas: readonly string[], outras: readonly string[]): boolean =>
  umas.some((uma) => outras.some((outra) => parecem(uma, outra)));

/**
 * "Uma esfiha de carne, aliás de queijo", "três sabões, não, cinco", "um pão e um sonho, esquece o sonho": what was named so
 * before, or else was named last.
 */
export function retomadasEm({ atos }: Pick<LeituraDoBalcao, 'atos'>): Retomadas {
  const pedidas: Coisa[] = [];
  const corrigidas: Coisa[] = [];
  const retomadas = new Set<Coisa>();
  for (const { ato, coisas } of atos) {
    if (ato === 'quer' || ato === 'entra') pedidas.push(...coisas);
    if (ato !== 'corrige' && ato !== 'tira') continue;
    for (const coisa of coisas) {
      const nomes = palavrasDoNome(coisa.termo);
      const sua = pedidas.findLast(({ termo }) => temEmComum(palavrasDoNome(termo), nomes)) ?? pedidas.at(-1);
      if (sua) retomadas.add(sua);
      if (ato === 'corrige') corrigidas.push(...(coisa.termo === '' && sua ? [sua] : [coisa]));
    }
  }
  const coisas = [...retomadas];
  const palavras = coisas.flatMap(({ termo }) => termo.split(' '));
  const contadas = coisas.flatMap(({ quantia }) => quantia?.valor ?? []);
  const ficam = [...pedidas.filter((uma) => !retomadas.has(uma)), ...corrigidas];
  return {
    ...{ coisas, palavras },
    numeros: [...contadas, ...[...numerosDitos(palavras).values()].map(({ valor }) => valor)],
    ficam: ficam.flatMap(({ termo }) => palavrasDoNome(termo)),
  };
}

/** What comes in though the sentence takes it back. */
export const entramRetomadas = (mudam: readonly Mudanca[], { palavras, ficam }: Retomadas): number =>
  conta(mudam, ({ nome, muda }) => {
    const doNome = palavrasDoNome(nome);
    return muda > 0 && temEmComum(doNome, palavras) && !temEmComum(doNome, ficam);
  });
