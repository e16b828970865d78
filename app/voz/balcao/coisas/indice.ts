import { type Frase, parecem, simples } from '../../../lingua/desfechos/medidas.ts';
import { lidoUmaVez } from '../../cadastro.ts';
import type { Escolha } from '../../tipos.ts';

/** The words and numbers of a name. */
export const pedacosDe = (nome: string): string[] => simples(nome).match(/[a-z]{2,}|\d+(?:[.,]\d+)?/g) ?? [];

interface PalavraDoCadastro {
  palavra: string;
  produtos: string[];
}

/** The words of all names by their first letters: a register holds thousands. */
const abrirIndice = lidoUmaVez<ReadonlyMap<string, PalavraDoCadastro[]>, Escolha>((produtos) => {
  const indice = new Map<string, PalavraDoCadastro[]>();
  const porPalavra = new Map<string, PalavraDoCadastro>();
  for (const { id, nome } of produtos)
    for (const palavra of new Set(pedacosDe(nome))) {
      const ja = porPalavra.get(palavra);
      if (ja) {
        ja.produtos.push(id);
        continue;
      }
      const nova = { palavra, produtos: [id] };
      porPalavra.set(palavra, nova);
      const comeco = palavra.slice(0, 3);
      indice.set(comeco, [...(indice.get(comeco) ?? []), nova]);
    }
  return indice;
});

/** How many of the words that were said stand in the name of each product, or begin as a word of it does. */
export function ditosDeCada(
  ditas: readonly string[],
  produtos: readonly Escolha[],
): ReadonlyMap<string, number> {
  const indice = abrirIndice(produtos);
  const deCada = new Map<string, number>();
  for (const dita of new Set(ditas)) {
    const dela = new Set(
      (indice.get(dita.slice(0, 3)) ?? [])
        .filter(({ palavra }) => palavra === dita || (!/\d/.test(dita) && parecem(palavra, dita)))
        .flatMap(({ produtos }) => produtos),
    );
    for (const id of dela) deCada.set(id, (deCada.get(id) ?? 0) + 1);
  }
  return deCada;
}

/** All that a sentence may say of names, its numbers too. */
export const ditosNaFrase = (
  { pesadas, numeros }: Pick<Frase, 'pesadas' | 'numeros'>,
  produtos: readonly Escolha[],
): ReadonlyMap<string, number> => ditosDeCada([...pesadas, ...numeros.map(String)], produtos);
