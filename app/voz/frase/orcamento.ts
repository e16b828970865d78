import { frases } from '../../whatsapp/frases.ts';
import { comOsNomesDoCaixa } from '../sons.ts';
import type { Orcamento, TillProduct } from '../tipos.ts';
import { depoisDe, dizQuantidade } from './inicio.ts';
import { lerProdutos } from './leitura.ts';

const ANTES_DE_QUANTO = frases('e, ai, mano, oi, ei, me diz, fala');
const QUANTO_DA =
  /^(?:quantos reais|quanto|qto) (?:que )?(?:da|de|deu|fica|ficaria|sai|sairia|vai dar|vai ficar|daria|custam?|custaria|seria|e) (.+)$/;
const SE_LEVAR = frases(`
  e, se, eu, ele, ela, o cliente, a cliente, for, levar, leva, levasse, comprar, compra, comprasse, pegar, pegasse
`);
const QUANTO_FICA =
  /^(.+?) (?:quanto|qto) (?:que )?(?:da|fica|ficaria|sai|sairia|vai dar|vai ficar|daria|deu|seria)(?: (?:tudo|isso|ai))?$/;

/** "Água de dois litros" is one bottle. */
const TAMANHOS =
  /\b(?:\d+|uma?|dois|duas|tres|quatro|cinco|mei[oa]) ?(?:litros?|lts?|l|ml|kg|quilos?|gramas?|g)\b|\b\d{3,}\b/g;

const emCentavos = (valor: number): number => Math.round(valor * 100) / 100;

/** What so many of those would come to. The cart stays as it is. */
export function oOrcamentoDaFrase(t: string, catalogo: readonly TillProduct[]): Orcamento | null {
  const dito = (depoisDe(ANTES_DE_QUANTO, QUANTO_DA, t) ?? depoisDe(SE_LEVAR, QUANTO_FICA, t))?.[1];
  if (dito === undefined || !dizQuantidade(dito.replace(TAMANHOS, ' '))) return null;

  const lidos = lerProdutos(`coloca ${comOsNomesDoCaixa(dito, catalogo)}`, catalogo);
  const unicos = lidos.duvidas.flatMap(({ quantidade, opcoes: [opcao, outra] }) =>
    opcao && !outra ? { ...opcao, quantidade } : [],
  );
  const itens = [...lidos.itens, ...unicos].map(({ produto, nome, preco, quantidade }) => ({
    id: produto,
    nome,
    quantidade,
    preco,
    total: emCentavos(preco * quantidade),
  }));
  if (itens.length === 0) return null;
  const semUmSo = lidos.duvidas.filter(({ opcoes }) => opcoes.length !== 1).map(({ termo }) => termo);
  return {
    tipo: 'orcamento',
    itens,
    naoAchei: [...lidos.naoAchei, ...semUmSo],
    total: emCentavos(itens.reduce((soma, { total }) => soma + total, 0)),
  };
}
