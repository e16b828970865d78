import { type Frase, palavrasDoNome, parecem } from '../../../lingua/desfechos/medidas.ts';
import type { NoBalcao } from '../decidir.ts';
import { fazer, type Ordem } from '../ordem.ts';

/** What comes on top of a thing, and is never sold by itself. */
export const ADICIONAL = /^(?:adic\w*|borda|extra)\b/i;

const CABEM = 2;

/** "Um deles leva bacon a mais", where there is an X BACON too: what is said beside a sale may come on top of it. */
export function adicionaisDitos({ pesadas }: Frase, { linhas, prateleira }: NoBalcao): Ordem[] {
  if (linhas.length === 0) return [];
  const aoTodo = linhas.at(-1)?.quantidade ?? 1;
  return prateleira.aVenda
    .filter(({ nome }) => ADICIONAL.test(nome))
    .filter(({ nome }) => {
      const [, ...oQue] = palavrasDoNome(nome);
      return oQue.some((uma) => pesadas.some((dita) => parecem(uma, dita)));
    })
    .slice(0, CABEM)
    .flatMap(({ id }) => prateleira.porId.get(id) ?? [])
    .flatMap((produto) =>
      (aoTodo > 1 && Number.isInteger(aoTodo) ? [1, aoTodo] : [1]).map((quantidade) =>
        fazer({ tipo: 'colocar', produto, quantidade }),
      ),
    );
}
