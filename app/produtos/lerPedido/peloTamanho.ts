import { simplificar } from '../../lingua/frases.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { especieDe } from '../procura/nome.ts';
import { ehRecheada } from '../procura/palavras/especies.ts';
import type { BotCatalogItem } from '../tipos.ts';
import type { Mesa } from './mesa.ts';

const TAMANHOS: readonly (readonly [dito: RegExp, noNome: RegExp])[] = [
  [/^(?:p|pequen[oa]s?)$/, /\b(?:p|pequen[oa])\b/],
  [/^(?:m|medi[oa]s?)$/, /\b(?:m|medi[oa])\b/],
  [/^(?:g|grandes?)$/, /\b(?:g|grande)\b/],
];

const EM_ML = /\b\d{3} ?ml\b/;

/**
 * "Um de 500", "2 M e uma G": of what nearly all of the shop is, or of what a kitchen fills; or the one thing of that
 * measure, where it comes in others too. None of anything else.
 */
export function soPeloTamanho({ aVenda }: Pick<Mesa, 'aVenda'>, termo: string): readonly BotCatalogItem[] {
  const porExtenso = termo.replace(/^d[eo] /, '');
  // "De trezentos".
  const numero = POR_EXTENSO.get(porExtenso) ?? 0;
  const dito = numero >= 100 ? String(numero) : porExtenso;
  const [, medida] = /^(\d{3}) ?(?:ml)?$/.exec(dito) ?? [];
  const noNome = medida
    ? new RegExp(`\\b${medida} ?ml\\b`)
    : TAMANHOS.find(([forma]) => forma.test(dito))?.[1];
  if (!noNome) return [];
  const ditas = aVenda.filter(({ nome }) => noNome.test(simplificar(nome)));
  if (ditas.length === 0) return [];
  // "De 300" is the one that comes in other sizes too, and no cream that comes in this one.
  const emMl = medida ? aVenda.filter(({ nome }) => EM_ML.test(simplificar(nome))) : [];
  const irmas = Map.groupBy(emMl, ({ nome }) => especieDe(nome));
  const irmasDe = ({ nome }: BotCatalogItem) => irmas.get(especieDe(nome))?.length ?? 0;
  const mais = Math.max(0, ...ditas.map(irmasDe));
  const assim = mais > 1 ? ditas.filter((um) => irmasDe(um) === mais) : ditas;
  const especie = especieDe(assim[0]?.nome ?? '');
  const daEspecie = aVenda.filter(({ nome }) => especieDe(nome) === especie);
  const soEsse = medida !== undefined && assim.length === 1 && daEspecie.length > 1;
  const serve = soEsse || daEspecie.length * 5 >= aVenda.length || ehRecheada(especie);
  return serve && assim.every((um) => daEspecie.includes(um)) ? assim : [];
}
