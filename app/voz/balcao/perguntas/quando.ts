import { semAcentos } from '../../../lingua/frases.ts';
import type { Periodo } from '../../tipos.ts';

/** The till keeps these apart, and no other days, nor the hours of one. */
const GUARDADOS: readonly (readonly [RegExp, Periodo])[] = [
  [/^(?:(?:de |[dn]o )?(?:dia de )?(?:hoje|dia)(?: ate agora)?|ate agora|desde cedo|agora)$/, 'hoje'],
  [/^(?:de )?ontem$/, 'ontem'],
  [/^(?:[dn]?a|[dn]?es[st]a) semana(?: ate agora)?$/, 'semana'],
  [/^(?:[dn]?o|[dn]?es[st]e) mes(?: ate agora)?$/, 'mes'],
];
/** Where no time was read apart. */
const SOLTOS: readonly (readonly [RegExp, Periodo | null])[] = [
  [/\b(?:passad[oa]|retrasad[oa]|anteontem|antes de ontem|ano)\b/, null],
  [/\b(?:qual|que)(?: foi)?(?: [oa])? (?:dia|hora|semana|mes)s?\b/, null],
  [/\bontem\b/, 'ontem'],
  [/\bsemana\b/, 'semana'],
  [/\bmes\b/, 'mes'],
  [/^/, 'hoje'],
];

/** Which sales are asked about, or what is said when the till cannot tell them apart. */
export function quandoDito(
  jeitos: readonly string[],
  normal: string,
): { periodo: Periodo } | { diz: string } {
  if (/\bmenos (?:vend|sai)/.test(normal)) return { diz: 'Sei só o que mais vende, não o que menos vende.' };
  const dito = jeitos
    .join(' ')
    .toLowerCase()
    .replace(/ (?:aqui|mesmo|tod[oa]|inteir[oa])$/, '');
  const periodo = (dito ? GUARDADOS : SOLTOS).find(([forma]) => forma.test(semAcentos(dito || normal)))?.[1];
  if (periodo) return { periodo };
  const qual = dito ? `as vendas de ${dito.replace(/^(?:n?[oa]s?|d[eoa]s?|em) /, '')}` : 'essas vendas';
  return { diz: `Não tenho ${qual}: só as de hoje, de ontem, desta semana e deste mês.` };
}
