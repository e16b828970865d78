import { ehNumero, type Frase, LIGAM, parecem } from '../../../lingua/desfechos/medidas.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import type { NoBalcao } from '../decidir.ts';
import { ditosDeCada, pedacosDe } from './indice.ts';
import { quantasDeCada } from './quantasDeCada.ts';

/** "De cada tamanho" names no thing. */
const QUAIS = /^(?:cada|tipo|tamanho|sabor|cor|modelo|marca|especie|qualidade|numero)/;
/** Nobody wants one of each of a whole shelf. */
const CABEM = 8;
const ESPECIES = 2;

const chamam = (palavras: readonly string[], dita: string): boolean =>
  palavras.some((uma) => uma === dita || (/^[a-z]{3}/.test(dita) && parecem(uma, dita)));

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
  const quantas = quantasDeCada(normais);
  return [...Map.groupBy(achados, ({ nome }) => pedacosDe(nome)[0] ?? '')]
    .map(([cabeca, especie]) => {
      const daEspecie = ditas.some((dita) => chamam([cabeca], dita));
      const nomeados = ditas.flatMap((dita) => {
        const [um] = especie
          .filter(({ nome }) => chamam(pedacosDe(nome).slice(1), dita))
          .sort((a, b) => pedacosDe(a.nome).length - pedacosDe(b.nome).length);
        return um ?? [];
      });
      const quais = new Set(nomeados);
      return quais.size > 1 || !daEspecie ? [...quais] : especie;
    })
    .filter(({ length }) => length > 1 && length <= CABEM)
    .sort((a, b) => b.length - a.length)
    .slice(0, ESPECIES)
    .map((quais) => quais.map((produto) => ({ tipo: 'colocar', produto, quantidade: quantas(produto) })));
}
