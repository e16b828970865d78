import { emReais } from '../../../base/reais.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { type CardapioAberto, type MenuMatch, palavrasDe } from './cardapio.ts';

/** The lines of a reply that lists products or dishes. */
export const MAXIMO_NA_RESPOSTA = 8;

/** The first ones, each on its line, and how many more there are. */
export const listar = <T>(achados: readonly T[], linha: (um: T) => string, fim = '.'): string => {
  const faltam = achados.length - MAXIMO_NA_RESPOSTA;
  return [
    ...achados.slice(0, MAXIMO_NA_RESPOSTA).map(linha),
    ...(faltam > 0 ? [`…e mais ${faltam}${fim}`] : []),
  ].join('\n');
};

interface OpcoesDaLinha {
  cardapio: CardapioAberto;
  /** What the customer asked for, to show the alias that it was found by. */
  termos?: readonly string[];
  avisarQueAcabou?: boolean;
  marcarPromocao?: boolean;
}

export function linhaDoProduto(
  produto: BotCatalogItem,
  { cardapio, termos = [], avisarQueAcabou = true, marcarPromocao = true }: OpcoesDaLinha,
): string {
  const { nome, preco, em_promocao, esgotado } = produto;
  const apelido = apelidoQueCasou(produto, termos);
  const numero = !esgotado && cardapio.numeroDe(nome);
  return [
    `• ${nome}`,
    apelido && `(${apelido})`,
    // "R$ 0,00" would be a promise.
    preco > 0 ? `— ${emReais(preco)}` : '(consulte o preço)',
    marcarPromocao && em_promocao && '🔥 em promoção',
    avisarQueAcabou && esgotado && '(acabou por enquanto)',
    numero && `— é o *${numero}* do cardápio`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** Who asked by the shop's alias recognises the product by it. */
function apelidoQueCasou({ nome, apelidos }: BotCatalogItem, termos: readonly string[]): string | undefined {
  const ditas = new Set(termos.flatMap(palavrasDe));
  const diz = (texto: string) => palavrasDe(texto).some((palavra) => ditas.has(palavra));
  return diz(nome)
    ? undefined
    : apelidos
        .split(',')
        .map((apelido) => apelido.trim())
        .find(diz);
}

export function linhaDoPrato(prato: MenuMatch): string {
  const { numero, nome, preco, esgotado, descricao, pela_descricao } = prato;
  const linha = [`• *${numero}* — ${nome}`, preco > 0 && `— ${emReais(preco)}`, esgotado && '(acabou hoje)']
    .filter(Boolean)
    .join(' ');
  // Tells why this dish answers, when its name does not.
  return pela_descricao ? `${linha}\n   _${descricao}_` : linha;
}
