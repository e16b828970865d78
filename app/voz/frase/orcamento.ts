/*
 * Quotes a price for phrases such as "quanto dá dois leites" or "se levar dois leites quanto
 * fica". The part naming the goods is cut out, read as if it were an order, and each doubt left
 * with a single option is priced along with the sure finds. Null means the phrase is no such
 * question, has neither count nor weight, or cannot be priced.
 */
import { frases } from '../../whatsapp/frases.ts';
import { idsPorPeso } from '../cadastro.ts';
import { afinarAsOpcoes } from '../opcoes.ts';
import { comOsNomesDoCaixa } from '../sons.ts';
import type { Orcamento, TillProduct } from '../tipos.ts';
import { depoisDe, dizQuantos } from './inicio.ts';
import { lerProdutos } from './leitura.ts';

const ANTES_DE_QUANTO = frases('e, ai, mano, oi, ei, me diz, fala');
const QUANTO_DA =
  /^(?:quantos reais|quanto|qto) (?:que )?(?:da|de|deu|fica|ficaria|sai|sairia|vai dar|vai ficar|daria|custam?|custaria|seria|e) (.+)$/;
const SE_LEVAR = frases(`
  e, se, eu, ele, ela, o cliente, a cliente, for, levar, leva, levasse, comprar, compra, comprasse, pegar, pegasse
`);
const QUANTO_FICA =
  /^(.+?) (?:quanto|qto) (?:que )?(?:da|fica|ficaria|sai|sairia|vai dar|vai ficar|daria|deu|seria)(?: (?:tudo|isso|ai))?$/;

/** Of ham it says how much, of rice which package. */
const DIZ_PESO = /(?:kg|quilos?|kilos?|g|gramas?)\b/;

/**
 * Binary fractions drift: 0.1 * 3 gives 0.30000000000000004, which comes back as 0.3.
 */
const emCentavos = (valor: number): number => Math.round(valor * 100) / 100;

/** What so many of those would come to. The cart stays as it is. */
export function oOrcamentoDaFrase(t: string, catalogo: readonly TillProduct[]): Orcamento | null {
  const dito = (depoisDe(ANTES_DE_QUANTO, QUANTO_DA, t) ?? depoisDe(SE_LEVAR, QUANTO_FICA, t))?.[1];
  if (dito === undefined) return null;
  const contou = dizQuantos(dito);
  if (!contou && !DIZ_PESO.test(dito)) return null;
  const lidos = lerProdutos(`coloca ${comOsNomesDoCaixa(dito, catalogo)}`, catalogo);
  // A weight word without a count is not enough: something has to be read as weighed.
  if (!contou && ![...lidos.itens, ...lidos.duvidas].some(({ pesado }) => pesado)) return null;

  const duvidas = lidos.duvidas.map((duvida) => ({
    ...duvida,
    opcoes: afinarAsOpcoes(duvida.opcoes, duvida.termo),
  }));
  const unicos = duvidas.flatMap(({ quantidade, pesado, opcoes: [opcao, outra] }) =>
    opcao && !outra ? { ...opcao, quantidade, pesado } : [],
  );
  const achados = [...lidos.itens, ...unicos];
  const porPeso = idsPorPeso(catalogo);
  // "Dez pães" have no price before they are weighed: that of the kilo is told.
  if (achados.length === 0 || achados.some(({ produto, pesado }) => !pesado && porPeso.has(produto)))
    return null;
  const itens = achados.map(({ produto, nome, preco, quantidade }) => ({
    id: produto,
    nome,
    quantidade,
    preco,
    total: emCentavos(preco * quantidade),
  }));
  // No option and several options end alike: the term is reported and left out of the total.
  const semUmSo = duvidas.filter(({ opcoes }) => opcoes.length !== 1).map(({ termo }) => termo);
  // The sum is of lines already rounded, so it agrees with the totals listed.
  return {
    tipo: 'orcamento',
    itens,
    naoAchei: [...lidos.naoAchei, ...semUmSo],
    total: emCentavos(itens.reduce((soma, { total }) => soma + total, 0)),
  };
}
