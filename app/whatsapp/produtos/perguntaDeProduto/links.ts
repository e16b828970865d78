import type { CartLine } from '../../../produtos/tipos.ts';
import { MAXIMO_NA_RESPOSTA } from './linhas.ts';

/**
 * Links that open the web store on products or with a cart. The store's page reads them: it knows this many letters
 * of an id, and the same limit of units. A link that cannot be right is empty, and the caller has another way.
 */
export const LETRAS_DO_ID_NO_LINK = 8;
const MAXIMO_POR_ITEM_NO_LINK = 50;

const ID = /^[a-z0-9-]{4,64}$/i;

type ComId = { id: string };

export function linkDosProdutos(
  link: string,
  produtos: readonly ComId[],
  catalogo: readonly ComId[],
): string {
  const ids = produtos
    .slice(0, MAXIMO_NA_RESPOSTA)
    .map(({ id }) => id.trim())
    .filter((id) => ID.test(id));
  const pedacos = new Set(ids.map((id) => pedacoDoId(id, catalogo)));
  return pedacos.size > 0 ? comParametro(link, 'p', [...pedacos]) : '';
}

/** Never a part of the cart: the customer would pay without noticing what is missing. */
export function linkDoCarrinho(
  link: string,
  carrinho: readonly CartLine[],
  catalogo: readonly ComId[],
): string {
  const unidades = new Map<string, number>();
  for (const { produto = '', quantidade } of carrinho) {
    const id = produto.trim();
    if (!ID.test(id) || !Number.isInteger(quantidade) || quantidade < 1) return '';
    unidades.set(id, (unidades.get(id) ?? 0) + quantidade);
  }
  if (unidades.size === 0 || Math.max(...unidades.values()) > MAXIMO_POR_ITEM_NO_LINK) return '';
  // A full stop: WhatsApp makes what stands between asterisks bold, and cuts the link there.
  const itens = Array.from(unidades, ([id, quantas]) => `${pedacoDoId(id, catalogo)}.${quantas}`);
  return comParametro(link, 'c', itens);
}

/** Short enough not to look like a fraud; whole when the short form would also mean another product. */
function pedacoDoId(id: string, catalogo: readonly ComId[]): string {
  const pedaco = id.slice(0, LETRAS_DO_ID_NO_LINK);
  return catalogo.filter((produto) => produto.id.startsWith(pedaco)).length > 1 ? id : pedaco;
}

/** By hand, since `URL` would escape the commas. What follows an anchor would be read as part of it. */
function comParametro(link: string, chave: string, valores: readonly string[]): string {
  const inteiro = link.trim();
  if (inteiro === '') return '';
  const [endereco = ''] = inteiro.split('#');
  const ancora = inteiro.slice(endereco.length);
  return `${endereco}${endereco.includes('?') ? '&' : '?'}${chave}=${valores.join(',')}${ancora}`;
}
