import { semAcentos } from '../lingua/frases.ts';
import type { TillProduct } from './tipos.ts';

/** In what goods are sold that are weighed, cut or poured, and not counted. */
export interface Unidade {
  /** "O quilo", as a price is told. */
  cada: string;
  um: string;
  varios: string;
  /** As what a quantity of it is read. */
  medida: 'quilos' | 'metros' | 'litros' | 'unidades';
  /** What is asked where nobody has said how much. */
  quanto: string;
}

const unidade = (cada: string, medida: Unidade['medida'], quanto: string, varios = ''): Unidade => {
  const um = cada.slice(2);
  return { cada, um, varios: varios || `${um}s`, medida, quanto };
};

const QUILO = unidade('o quilo', 'quilos', 'Quantos gramas');
const METRO = unidade('o metro', 'metros', 'Quantos metros');
const LITRO = unidade('o litro', 'litros', 'Quantos litros');
const HORA = unidade('a hora', 'unidades', 'Quantas horas');

/**
 * The till only knows whether goods come in fractions. Of what, their names tell at the end: "TRICOLINE LISA M", and no
 * "BARBANTE 100 MT". These can mean nothing else, and are weighed and cut even where nobody has ticked it.
 */
const PELO_NOME: readonly (readonly [RegExp, Unidade])[] = [
  [/^(?:kgs?|quilo|kilo)$/, QUILO],
  [/^(?:metro|mts?)$/, METRO],
  [/^(?:m2|mt2|m²)$/, unidade('o metro quadrado', 'metros', 'Quantos metros', 'metros quadrados')],
  [/^(?:m3|m³)$/, unidade('o metro cúbico', 'metros', 'Quantos metros', 'metros cúbicos')],
];
/** "CAMISETA M" is a size, and "REFRI LT" a can. */
const SE_MARCADO: readonly (readonly [RegExp, Unidade])[] = [
  [/^m$/, METRO],
  [/^(?:l|lts?|litro|lata)$/, LITRO],
  [/^(?:h|hr|hora)$/, HORA],
  [/^(?:dia|di[aá]ria)$/, unidade('a diária', 'unidades', 'Quantas diárias')],
  [/^dose$/, unidade('a dose', 'unidades', 'Quantas doses')],
];

/** Where the register only ticks that it comes in fractions, what it is tells that it is cut and not weighed. */
const SAO_CORTADOS =
  /^(?:fitas?|rendas?|elasticos?|sianinhas?|vies|cordao|cordoes|cordas?|galao|franjas?|velcro|gorgurao|entretela|passamanaria|tecidos?|tricoline|oxford|viscolycra|viscose|linho|cetim|chiffon|crepe|jeans|sarja|brim|lycra|suplex|microfibra|percal|voil|voal|tule|organza|feltro|juta|etamine|malhas?|mantas?|napa|corino|courvin|courino|lonas?|plasticos?|cabos?|fios?|mangueiras?|conduites?|eletrodutos?|canaletas?|telas?|calhas?|rufos?|trilhos?|correntes?|papelao|carpetes?|rodapes?)$/;

/** What a pump pours. */
const SAO_COMBUSTIVEL = /^(?:gasol(?:ina)?|etanol|diesel|alcool comb\w*|querosene)\b/;

/** Work and rooms are sold by the hour. */
const SAO_HORAS =
  /^(?:mao de obra|hora|aulas?|salas?|ensaio|quadra|consultoria|servico tecnico|visita tecnica)\b/;

/** Behind these a number tells which one, and not how much of it there is: "FITA CETIM N 5 MT", "BRITA 1 M3". */
const NUMERO_DE = /(?:\bn[ro]?[º°.]?|\bnum) \d+ m(?:ts?|etros?)?\W*$|^(?:brita|pedra|pedrisco) \d m[3³]?\W*$/;
/** Wire of 2.5 mm. */
const EM_MILIMETROS = /^(?:fio|cabo flex)\b.* \d+,\d+ m(?:ts?|etros?)?\W*$/;

/** Null for what is sold whole. */
export function unidadeDe({
  nome,
  vendido_por_peso,
}: Pick<TillProduct, 'nome' | 'vendido_por_peso'>): Unidade | null {
  const simples = semAcentos(nome);
  const [, antes = '', ultima = ''] = /(\S+)\s+([^\s.]+)\W*$/.exec(nome.toLowerCase()) ?? [];
  const chamada = (formas: typeof PELO_NOME) => formas.find(([forma]) => forma.test(ultima))?.[1];
  if (vendido_por_peso || /\bgranel\b/.test(simples))
    return chamada(PELO_NOME) ?? chamada(SE_MARCADO) ?? peloQueEh(nome);
  // "CORDA 10 MT" is a whole one, and "MANGUEIRA 1/2 MT" is half an inch thick.
  const dizQuanto = /^\d+(?:,\d+)?$/.test(antes) && !NUMERO_DE.test(simples) && !EM_MILIMETROS.test(simples);
  if (dizQuanto) return null;
  const seCorta = SAO_CORTADOS.test(simples.split(' ')[0] ?? '');
  return chamada(PELO_NOME) ?? (ultima === 'm' && seCorta ? METRO : null);
}

function peloQueEh(nome: string): Unidade {
  const simples = semAcentos(nome);
  if (SAO_HORAS.test(simples)) return HORA;
  if (SAO_COMBUSTIVEL.test(simples)) return LITRO;
  return SAO_CORTADOS.test(simples.split(' ')[0] ?? '') ? METRO : QUILO;
}

/** Nothing tells what it is measured in, and whoever names a measure means that one. */
export const emQualquerMedida = ({ nome, vendido_por_peso }: TillProduct): boolean =>
  vendido_por_peso &&
  unidadeDe({ nome, vendido_por_peso }) === QUILO &&
  !unidadeDe({ nome, vendido_por_peso: false });

export const ehPesado = (produto: Pick<TillProduct, 'nome' | 'vendido_por_peso'> | undefined): boolean =>
  produto !== undefined && unidadeDe(produto) === QUILO;

/** "Cinquenta de gasolina" are reais at every pump. */
export const ehCombustivel = ({ nome }: Pick<TillProduct, 'nome'>): boolean =>
  SAO_COMBUSTIVEL.test(semAcentos(nome));

/** Nobody sells half a can. */
export const vendeTanto = (produto: TillProduct, quantidade: number): boolean =>
  Number.isInteger(quantidade) || unidadeDe(produto) !== null;

/** Weights leave crumbs: 1.2 less 0.9 is 0.2999…. */
export const semMigalhas = (quantidade: number): number => Math.round(quantidade * 1000) / 1000;

/** "Metro", "metros". */
export const emUnidades = (quantidade: number, { um, varios }: Unidade): string =>
  quantidade < 2 ? um : varios;
