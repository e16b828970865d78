import { emReais } from '../../base/reais.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';
import { deQueSeFala } from './assunto.ts';

/** A line costs the customer time. */
const LINHAS_NO_MAXIMO = 400;

/**
 * The shop's products as the AI reads them, one a line behind the number by which it names them. Of a large catalogue
 * it gets what the conversation is about, and then as much of the rest as there is room for.
 */
export function catalogoNumerado(catalogo: readonly BotCatalogItem[], conversa: string): string {
  const escolhidos = new Set(deQueSeFala(catalogo, conversa).slice(0, LINHAS_NO_MAXIMO));
  for (const produto of catalogo) {
    if (escolhidos.size >= LINHAS_NO_MAXIMO) break;
    escolhidos.add(produto);
  }
  const linhas = catalogo.flatMap((produto, lugar) =>
    escolhidos.has(produto) ? linhaDo(produto, lugar + 1) : [],
  );
  if (linhas.length === 0) return 'A lista de produtos não está aqui agora.';
  const resumo = linhas.length < catalogo.length ? ` (${linhas.length} dos ${catalogo.length} da loja)` : '';
  return [`PRODUTOS${resumo}:`, ...linhas].join('\n');
}

function linhaDo(produto: BotCatalogItem, numero: number): string {
  const { nome, preco, categoria, apelidos, em_promocao, esgotado, com_escolha } = produto;
  return [
    String(numero),
    emUmaLinha(nome),
    preco > 0 ? emReais(preco) : 'preço só na loja',
    emUmaLinha(categoria),
    apelidos && `também chamado de ${emUmaLinha(apelidos)}`,
    em_promocao && 'em promoção',
    esgotado && 'ACABOU',
    com_escolha && 'tem opções: só pelo link da loja',
  ]
    .filter(Boolean)
    .join(' | ');
}

export const emUmaLinha = (texto: string): string => texto.replace(/\s+/g, ' ').trim();
