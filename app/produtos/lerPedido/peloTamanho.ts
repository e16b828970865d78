import { simplificar } from '../../lingua/frases.ts';
import { especieDe } from '../procura/nome.ts';
import { ehRecheada } from '../procura/palavras/especies.ts';
import type { BotCatalogItem } from '../tipos.ts';
import type { Mesa } from './mesa.ts';

const TAMANHOS: readonly (readonly [dito: RegExp, noNome: RegExp])[] = [
  [/^(?:p|pequen[oa]s?)$/, /\b(?:p|pequen[oa])\b/],
  [/^(?:m|medi[oa]s?)$/, /\b(?:m|medi[oa])\b/],
  [/^(?:g|grandes?)$/, /\b(?:g|grande)\b/],
];

/**
 * "Um de 500", "2 M e uma G": of what nearly all of the shop is, or of what a kitchen fills; or the one thing of that
 * measure, where it comes in others too. None of anything else.
 */
export function soPeloTamanho({ aVenda }: Pick<Mesa, 'aVenda'>, termo: string): readonly BotCatalogItem[] {
  const dito = termo.replace(/^d[eo] /, '');
  const [, medida] = /^(\d{3}) ?(?:ml)?$/.exec(dito) ?? [];
  const noNome = medida
    ? new RegExp(`\\b${medida} ?ml\\b`)
    : TAMANHOS.find(([forma]) => forma.test(dito))?.[1];
  if (!noNome) return [];
  const assim = aVenda.filter(({ nome }) => noNome.test(simplificar(nome)));
  const especie = especieDe(assim[0]?.nome ?? '');
  const daEspecie = aVenda.filter(({ nome }) => especieDe(nome) === especie);
  const soEsse = medida !== undefined && assim.length === 1 && daEspecie.length > 1;
  const serve = soEsse || daEspecie.length * 5 >= aVenda.length || ehRecheada(especie);
  return serve && assim.every((um) => daEspecie.includes(um)) ? assim : [];
}
