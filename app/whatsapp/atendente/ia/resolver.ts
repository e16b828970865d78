/*
 * Finds which product of the shop a term stands for, or says why there is no single one. Opening
 * it builds two searches, one over what was last shown and one over all that is for sale. The
 * returned function asks the shown ones first, then the whole list, and goes from a single certain
 * match through a list of options down to sold out or nothing.
 */
import { simplificar } from '../../frases.ts';
import { abrirBusca } from '../../produtos/perguntaDeProduto.ts';
import type { AddOffer, BotCatalogItem, CatalogMatch } from '../../produtos/tipos.ts';
import type { Vez } from '../tipos.ts';

/** What a term of the AI means in the shop's own catalogue. */
export type Resolvido =
  | { achou: 'produto' | 'comEscolha' | 'esgotado'; produto: BotCatalogItem }
  | { achou: 'varios'; opcoes: AddOffer[]; palpite: boolean }
  | { achou: 'nada' };

const OPCOES_NO_MAXIMO = 8;

/**
 * An empty id or a price of 0 keeps a product out of every offer.
 */
const vendeAqui = ({ id, esgotado, preco }: BotCatalogItem): boolean => id !== '' && !esgotado && preco > 0;
const semPalpite = ({ por_aproximacao, pela_categoria }: CatalogMatch): boolean =>
  !por_aproximacao && !pela_categoria;

/** Between two products nobody chooses for the customer. To be opened once for all that a message asks. */
export function abrirResolver({ estado, aVenda }: Vez): (termo: string) => Resolvido {
  const ids = new Set(estado.mostrados.produtos.map(({ produto }) => produto));
  const entreOsMostrados = abrirBusca(aVenda.filter((produto) => ids.has(produto.id) && vendeAqui(produto)));
  const procurar = abrirBusca(aVenda);

  return (termo) => {
    // Two matches among the shown products settle nothing, and the whole list is asked.
    const [mostrado, outroMostrado] = entreOsMostrados(termo).filter(semPalpite);
    if (mostrado && !outroMostrado) return comOuSemEscolha(mostrado);

    // Kept whole, since the sold-out ones are needed again at the end.
    const todos = procurar(termo);
    const achados = todos.filter(vendeAqui);
    const certos = achados.filter(semPalpite);
    const comEsteNome = certos.filter(({ nome }) => simplificar(nome) === simplificar(termo));
    // One product with exactly this name beats longer names that also match. Two of the same name
    // leave all certain matches standing, and she is asked.
    const [unico, outro] = comEsteNome.length === 1 ? comEsteNome : certos;
    if (unico && !outro) return comOuSemEscolha(unico);

    // Guesses are listed only when nothing certain was found, and palpite says so.
    const opcoes = (certos.length > 0 ? certos : achados)
      .filter(({ com_escolha }) => !com_escolha)
      .slice(0, OPCOES_NO_MAXIMO)
      .map(({ id, nome, preco }) => ({ produto: id, nome, preco }));
    if (opcoes.length > 0) return { achou: 'varios', opcoes, palpite: certos.length === 0 };
    // Reached with a product only when every certain match has choices to make; the first of them
    // is taken.
    if (unico) return { achou: 'comEscolha', produto: unico };
    // A sold-out product that was merely guessed counts as not found.
    const acabou = todos.find((achado) => semPalpite(achado) && achado.esgotado);
    return acabou ? { achou: 'esgotado', produto: acabou } : { achou: 'nada' };
  };
}

const comOuSemEscolha = (produto: BotCatalogItem): Resolvido => ({
  achou: produto.com_escolha ? 'comEscolha' : 'produto',
  produto,
});
