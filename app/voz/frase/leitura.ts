import { lerPedidoPorNome } from '../../whatsapp/produtos/pedidoPorNome.ts';
import type { BotCatalogItem, NameOrderReading } from '../../whatsapp/produtos/tipos.ts';
import { lidoUmaVez } from '../cadastro.ts';
import type { TillProduct } from '../tipos.ts';

const paraLer = lidoUmaVez((catalogo: readonly TillProduct[]): BotCatalogItem[] =>
  catalogo.map(({ id, nome, preco }) => ({
    id,
    nome,
    preco,
    em_promocao: false,
    apelidos: '',
    categoria: '',
    // What stands on the counter can be sold, whatever the count says.
    esgotado: false,
    com_escolha: false,
  })),
);

/** The products that a phrase asks for. What was asked for in too great a number counts as not found, too. */
export function lerProdutos(
  texto: string,
  catalogo: readonly TillProduct[],
): Pick<NameOrderReading, 'itens' | 'duvidas' | 'naoAchei'> {
  const { itens, duvidas, naoAchei, demais } = lerPedidoPorNome(texto, paraLer(catalogo), {
    numerosSaoQuantidade: true,
  });
  return { itens, duvidas, naoAchei: [...naoAchei, ...demais] };
}
