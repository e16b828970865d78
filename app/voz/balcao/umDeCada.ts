import { ehNumero, type Frase, LIGAM, parecem, simples } from '../../lingua/desfechos/medidas.ts';
import { numeroEm } from '../../lingua/numeros.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { TillProduct } from '../tipos.ts';
import type { NoBalcao } from './decidir.ts';
import { ditosDeCada } from './indice.ts';

/** "De cada tamanho" names no thing. */
const QUAIS = /^(?:cada|tipo|tamanho|sabor|cor|modelo|marca|especie|qualidade|numero)/;
/** Nobody wants one of each of a whole shelf. */
const CABEM = 8;
const ESPECIES = 2;

const palavrasDe = ({ nome }: TillProduct): string[] =>
  simples(nome).match(/[a-z]{2,}|\d+(?:[.,]\d+)?/g) ?? [];
const chamam = (palavras: readonly string[], dita: string): boolean =>
  palavras.some((uma) => uma === dita || (/^[a-z]{3}/.test(dita) && parecem(uma, dita)));

/** How many of each: the number in front of "cada", or "de cada um dois". */
export function quantosDeCada(normais: readonly string[]): number {
  const cada = normais.indexOf('cada');
  for (let i = cada - 1; i >= Math.max(0, cada - 4); i--) {
    if (/^uma?$/.test(normais[i] ?? '')) return 1;
    // "Vinte e cinco" begins two words before its end.
    const inteiro = [i - 2, i]
      .map((lugar) => numeroEm(normais, lugar))
      .find((um, j) => um && (j > 0 || um.palavras > 2));
    if (inteiro) return inteiro.valor;
  }
  return numeroEm(normais, cada + (/^uma?$/.test(normais[cada + 1] ?? '') ? 2 : 1))?.valor ?? 1;
}

/**
 * "Uma de cada sabor, carne, queijo e frango" are the three of one kind that are named; "um pote de cada tamanho" are all that
 * the shop has of it.
 */
export function umDeCada({ normais, classes, numeros }: Frase, { prateleira }: NoBalcao): VoiceAction[][] {
  if (!normais.includes('cada')) return [];
  // "Um pote de cada": here what else wraps things is one.
  const nomeiam = normais.filter(
    (uma, i) => /^[a-z]{3}/.test(uma) && !LIGAM.test(classes[i] ?? '') && !ehNumero(uma) && !QUAIS.test(uma),
  );
  const ditas = [...nomeiam, ...numeros.map(String)];
  const achados = [...ditosDeCada(ditas, prateleira.aVenda).keys()].flatMap(
    (id) => prateleira.porId.get(id) ?? [],
  );
  const quantidade = quantosDeCada(normais);
  return [...Map.groupBy(achados, (um) => palavrasDe(um)[0] ?? '')]
    .map(([cabeca, especie]) => {
      const daEspecie = ditas.some((dita) => chamam([cabeca], dita));
      const nomeados = ditas.flatMap((dita) => {
        const [um] = especie
          .filter((este) => chamam(palavrasDe(este).slice(1), dita))
          .sort((a, b) => palavrasDe(a).length - palavrasDe(b).length);
        return um ?? [];
      });
      const quais = new Set(nomeados);
      return quais.size > 1 || !daEspecie ? [...quais] : especie;
    })
    .filter(({ length }) => length > 1 && length <= CABEM)
    .sort((a, b) => b.length - a.length)
    .slice(0, ESPECIES)
    .map((quais) => quais.map((produto) => ({ tipo: 'colocar', produto, quantidade })));
}
