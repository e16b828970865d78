/*
 * Finds the one good for sale that a measure alone picks out. Names for sale are indexed by the
 * measures in them, the single measure of the spoken term is looked up there, and the hits are
 * narrowed by the unit of the amount; unless exactly one remains, the result is undefined.
 */
import type { Coisa } from '../../../lingua/leitura.ts';
import { lerNome } from '../../../produtos/procura/nome.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { lidoUmaVez } from '../../cadastro.ts';
import { unidadeDe } from '../../unidades.ts';
import { comAlgarismos } from './algarismos.ts';
import type { Prateleira } from './prateleira.ts';

const medidasDe = (nome: string): string[] =>
  lerNome(nome).flatMap(({ tipo, palavra }) => (tipo === 'medida' ? palavra : []));

const abrirMedidas = lidoUmaVez((aVenda: readonly BotCatalogItem[]) => {
  const medidas = new Map<string, BotCatalogItem[]>();
  for (const um of aVenda)
    for (const medida of medidasDe(um.nome)) medidas.set(medida, [...(medidas.get(medida) ?? []), um]);
  return medidas;
});

/** "O saco de quinze quilos", "dez metros do seis milímetros": nothing names it, and only one thing measures so much. */
export function pelaMedida(
  { termo, quantia }: Coisa,
  { aVenda, porId }: Prateleira,
): BotCatalogItem | undefined {
  const pecas = lerNome(comAlgarismos(termo));
  const [medida, outraMedida] = pecas.filter(({ tipo }) => tipo === 'medida');
  // A name or size in the term, or a second measure, means more was said than one measure, so
  // nothing is picked.
  if (!medida || outraMedida || pecas.some(({ tipo }) => tipo === 'nome' || tipo === 'tamanho'))
    return undefined;
  // Goods with no known unit count as sold in "unidades", so an amount in "quilos" drops them.
  const vendidoEm = ({ id }: BotCatalogItem) => {
    const produto = porId.get(id);
    return (produto && unidadeDe(produto)?.medida) ?? 'unidades';
  };
  const [unico, outro] = (abrirMedidas(aVenda).get(medida.palavra) ?? []).filter(
    (um) => !quantia || vendidoEm(um) === quantia.medida,
  );
  return outro ? undefined : unico;
}
