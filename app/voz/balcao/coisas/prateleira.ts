import { abrirPalavrasDaLoja, type PalavrasDaLoja } from '../../../lingua/marcador/palavrasDaLoja.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { nomeInteiro } from '../../nomesInteiros.ts';
import type { TillProduct } from '../../tipos.ts';

/** The till's products as the reader and the search look at them, under the names that people say. */
export interface Prateleira {
  produtos: readonly TillProduct[];
  aVenda: readonly BotCatalogItem[];
  palavras: PalavrasDaLoja;
  porId: ReadonlyMap<string, TillProduct>;
}

/** Thousands of names are read once: between two sentences little more than the stock changes. */
export function criarPrateleira(): (catalogo: readonly TillProduct[]) => Prateleira {
  let aVenda: readonly BotCatalogItem[] = [];
  let escritos: readonly string[] = [];
  let palavras = abrirPalavrasDaLoja([]);
  return (catalogo) => {
    const iguais =
      catalogo.length === aVenda.length &&
      catalogo.every(
        ({ id, nome, preco }, i) =>
          nome === escritos[i] && id === aVenda[i]?.id && preco === aVenda[i]?.preco,
      );
    if (!iguais) {
      escritos = catalogo.map(({ nome }) => nome);
      aVenda = catalogo.map(({ id, nome, preco }) => ({
        ...{ id, nome: nomeInteiro(nome), preco },
        ...{ apelidos: '', categoria: '', em_promocao: false, esgotado: false, com_escolha: false },
      }));
      palavras = abrirPalavrasDaLoja(aVenda.map(({ nome }) => nome));
    }
    const produtos = catalogo.map((produto, i) => ({ ...produto, nome: aVenda[i]?.nome ?? produto.nome }));
    return { produtos, aVenda, palavras, porId: new Map(produtos.map((um) => [um.id, um])) };
  };
}
