import { simplificar } from '../../lingua/frases.ts';
import type { BotCatalogItem, CartLine, ProdutoPedido } from '../../produtos/tipos.ts';
import { cardapioNumerado } from '../pedido/carrinhoDaConversa.ts';
import type { MenuDish } from '../pedido/tipos.ts';

/** Today's dishes are ordered by their names too: "não achei: feijoada" right below the menu would be a lie. */

/** In the place of a product's id: the number and the code of a dish. */
const PRATO = /^prato (\d+) (.*)$/;
export const idDoPrato = (numero: number, codigo: string): string => `prato ${numero} ${codigo}`;
export const ehPrato = (id: string): boolean => PRATO.test(id);

/** All that can be asked for by name. What the web store has as well is the web store's. */
export function comOsPratos(
  catalogo: readonly BotCatalogItem[],
  cardapio: readonly MenuDish[],
): readonly BotCatalogItem[] {
  if (cardapio.length === 0) return catalogo;
  const daVitrine = new Set(catalogo.map(({ nome }) => simplificar(nome)));
  const pratos = cardapioNumerado(cardapio)
    .filter(({ nome }) => !daVitrine.has(simplificar(nome)))
    .map(({ numero, codigo, nome, preco, esgotado }) => ({
      id: idDoPrato(numero, codigo),
      nome,
      preco,
      esgotado,
      em_promocao: false,
      apelidos: '',
      categoria: '',
      com_escolha: false,
    }));
  return [...pratos, ...catalogo];
}

export function linhaDoCarrinho(item: ProdutoPedido): CartLine {
  const { produto, nome, preco, quantidade } = item;
  const [, numero, codigo = ''] = PRATO.exec(produto) ?? [];
  return numero ? { numero: Number(numero), codigo, nome, preco, quantidade } : item;
}
