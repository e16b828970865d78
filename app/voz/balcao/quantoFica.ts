/*
 * Quotes what the open sale would come to with one product more or with some lines left out.
 * quantoFica picks the goods from the sentence and the lines, and orcamentoDe does the sums; an
 * empty list means there is nothing to quote.
 */
import { type Frase, parecem, simples } from '../../lingua/desfechos/medidas.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { NoBalcao } from './decidir.ts';
import type { Ordem } from './ordem.ts';

const QUANTO = /^(?:quanto|total)$/;

/** What goods come to together. */
export function orcamentoDe(
  itens: readonly { id: string; nome: string; preco: number; quantidade: number }[],
): VoiceAction {
  const cobrados = itens.map(({ id, nome, preco, quantidade }) => ({
    ...{ id, nome, preco, quantidade },
    total: Math.round(preco * quantidade * 100) / 100,
  }));
  // Adds lines already rounded to cents, so the total agrees with them: two lines of 0.255 at 9.99
  // are 2.55 each and 5.10 together, not 5.09.
  const total = Math.round(cobrados.reduce((soma, item) => soma + item.total, 0) * 100) / 100;
  return { tipo: 'orcamento', itens: cobrados, naoAchei: [], total };
}

/** "Quanto fica com a pomada?", "e sem o livro?": what the sale would come to, which stays as it is. */
export function quantoFica(
  { perguntados = [] }: Ordem,
  { normais, numeros }: Frase,
  { linhas, prateleira }: NoBalcao,
): Ordem[] {
  if (linhas.length === 0 || !normais.some((uma) => QUANTO.test(uma))) return [];
  const naVenda = linhas.flatMap(({ id, quantidade }) => {
    const produto = prateleira.porId.get(id);
    return produto ? [{ ...produto, quantidade }] : [];
  });
  const sem = normais.slice(normais.indexOf('sem') + 1);
  const ficam = normais.includes('sem')
    ? naVenda.filter(({ nome }) => !sem.some((dita) => parecem(simples(nome), dita)))
    : naVenda;
  const [quantidade = 1] = numeros;
  const [unico, outro] = perguntados.flatMap(({ produto }) => prateleira.porId.get(produto) ?? []);
  // Leaving out goes first; a product is added only when no line was dropped and exactly one was
  // asked about.
  const itens =
    ficam.length < naVenda.length ? ficam : unico && !outro ? [...naVenda, { ...unico, quantidade }] : [];
  return itens.length > 0 ? [{ acoes: [orcamentoDe(itens)], falas: [], pergunta: null }] : [];
}
