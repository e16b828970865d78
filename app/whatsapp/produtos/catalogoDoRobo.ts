import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';
import { valorDe } from '../../base/reais.ts';
import { ehRegistro, type Registro, registroDe, textoDe } from '../../base/valores.ts';
import type { BotCatalog, BotCatalogItem } from '../../produtos/tipos.ts';

const SEGUNDOS_DE_ESPERA = 20;

/**
 * What the web store sells today, for the robot to answer from. Null when nobody could ask, which is no empty
 * catalogue: customers would be told that the shop has nothing.
 */
export async function catalogoParaORobo(conta: ContaDaLoja): Promise<BotCatalog | null> {
  const resposta = await chamarPelaLoja(conta, 'catalogo-para-o-robo', { segundos: SEGUNDOS_DE_ESPERA });
  return resposta.ok ? lerCatalogo(resposta.dados) : null;
}

function lerCatalogo(cru: unknown): BotCatalog | null {
  const { link, produtos, com_escolha } = registroDe(cru);
  if (!Array.isArray(produtos)) return null;
  const escolhas = new Set(Array.isArray(com_escolha) ? com_escolha.map(textoDe) : []);
  return {
    link: textoDe(link).trim(),
    produtos: produtos
      .filter(ehRegistro)
      .map((produto) => lerProduto(produto, escolhas))
      .filter(({ nome }) => nome !== ''),
  };
}

function lerProduto(produto: Registro, escolhas: ReadonlySet<string>): BotCatalogItem {
  const id = textoDe(produto.id);
  return {
    id,
    nome: textoDe(produto.nome).trim(),
    preco: valorDe(produto.preco),
    em_promocao: Boolean(produto.em_promocao),
    apelidos: textoDe(produto.apelidos),
    categoria: textoDe(produto.categoria),
    esgotado: Boolean(produto.esgotado),
    com_escolha: id !== '' && escolhas.has(id),
  };
}
