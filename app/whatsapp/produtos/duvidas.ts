/*
 * Turns the doubts and leftovers of an order into Portuguese chat text, with asterisks for bold.
 * `textoDaDuvida` tries the special cases of a single option before it falls back to a numbered
 * list. `textoDoQueNaoEntrou` joins a line per kind of leftover and calls `textoDosParecidos` for
 * what resembles the missing goods.
 */
import { emReais } from '../../base/reais.ts';
import { MAXIMO_POR_ITEM } from '../../produtos/limites.ts';
import type { BotCatalogItem, OrderDoubt } from '../../produtos/tipos.ts';

/** What the customer reads about an order that is not clear yet. Nothing is ever chosen for the customer. */

export function textoDaDuvida({ termo, quantidade, palpite, aGranel, opcoes }: OrderDoubt): string {
  const unidades = quantidade > 1 ? ` (${quantidade} unidades)` : '';
  const [unica, ...outras] = opcoes;
  if (unica && outras.length === 0 && aGranel) {
    return `*${termo}* é a *${unica.nome}* — ${emReais(unica.preco)} o quilo? Responda *sim* para colocar 1 quilo, ou me diga quantos.`;
  }
  // Stands before the guess test because a guess with a huge count would pass that one too, and
  // here the number itself needs the yes.
  if (unica && outras.length === 0 && quantidade > MAXIMO_POR_ITEM) {
    return `Só para eu não errar: é a *${unica.nome}* — ${emReais(unica.preco)} cada — e são *${quantidade}* mesmo? Responda *sim* para colocar.`;
  }
  if (unica && outras.length === 0 && palpite) {
    return `*${termo}* é a *${unica.nome}* — ${emReais(unica.preco)}${unidades}? Responda *sim* para colocar.`;
  }
  // Numbers start at 1, since the customer answers with them; a single option that matched no case
  // above also ends here.
  const linhas = opcoes.map(({ nome, preco }, i) => `*${i + 1}.* ${nome} — ${emReais(preco)}`);
  const pergunta = palpite
    ? `*${termo}* é algum destes${unidades}? 🤔`
    : `Qual *${termo}* você quer${unidades}?`;
  return `${pergunta}\n\n${linhas.join('\n')}\n\nResponda com o *número*.`;
}

interface NaoEntrou {
  esgotados?: readonly string[];
  naoAchei?: readonly string[];
  parecidos?: readonly BotCatalogItem[];
  demais?: readonly string[];
  comEscolha?: readonly string[];
  combinar?: readonly string[];
}

/** What did not enter the cart; empty when all did. */
export function textoDoQueNaoEntrou(
  { esgotados = [], naoAchei = [], parecidos = [], demais = [], comEscolha = [], combinar = [] }: NaoEntrou,
  { link = '' }: { link?: string } = {},
): string {
  // Gives one line or none, so that an empty kind leaves no blank line when spread.
  const linha = (quais: readonly string[], texto: (lista: string) => string) =>
    quais.length > 0 ? [texto([...new Set(quais)].join(', '))] : [];
  const monteAqui = link ? `monte aqui: ${link}` : 'esse eu não consigo anotar por aqui 😕';
  // Lookalikes are told only beside something not found, and an empty text for them is filtered
  // out before the join.
  return [
    ...linha(esgotados, (lista) => `Acabou: ${lista}. 😕`),
    ...linha(naoAchei, (lista) => `Não achei: ${lista}. Pode escrever de outro jeito?`),
    ...(naoAchei.length > 0 ? [textoDosParecidos(parecidos)].filter(Boolean) : []),
    ...linha(demais, (lista) => `Quantidade grande demais para anotar por aqui: ${lista}.`),
    ...linha(comEscolha, (lista) => `${lista} tem escolhas a fazer (tamanho, sabor…) — ${monteAqui}`),
    ...linha(combinar, (lista) => `Isto a loja combina com você: ${lista}. Já deixei na tela dela. 👍`),
  ].join('\n');
}

const PARECIDOS = 4;

/** What there is of the same kind as what there is not; empty where nothing is. */
export function textoDosParecidos(parecidos: readonly BotCatalogItem[]): string {
  // Sold out goods leave before the cut, so five in stock give four names and '…', while four end
  // in a full stop. The Set drops repeats of the same object, not of the same name.
  const tem = [...new Set(parecidos)].filter(({ esgotado }) => !esgotado);
  const ditos = tem.slice(0, PARECIDOS).map(({ nome }) => `*${nome}*`);
  if (ditos.length === 0) return '';
  return `Parecido eu tenho: ${ditos.join(', ')}${tem.length > PARECIDOS ? '…' : '.'}`;
}
