import { medidaQueSepara } from '../../../lingua/medidas.ts';
import { frases, POR_FAVOR, simplificar } from '../../frases.ts';
import { emReais, MAXIMO_POR_ITEM } from '../../pedido/dinheiro.ts';
import type {
  BotCatalogItem,
  NameOrderReading,
  OfferAcceptance,
  OrderDoubt,
  ProdutoPedido,
} from '../tipos.ts';
import { MEDIDA, normal, semFecho } from './falas.ts';
import { lerPedidoPorNome } from './ler.ts';
import { NUMERO, valorDoNumero } from './quantidade.ts';

/** What the customer reads about an order, and the short answers to it. Nothing is ever chosen for the customer. */

/** The words of a whole yes: an answer that they form, with nothing else in it. */
export const CONFIRMA = frases(
  'sim, s, ss, sss, isso, isso mesmo, isso aí, é isso, é isso aí, é, eh, essa, esse, é essa, é esse, essa mesma',
  'esse mesmo, pode, pode ser, pode crer, pode pá, pode fechar, claro, com certeza, certo, tá certo, correto, exato',
  'isso msm, beleza, blz, fechou, fechado, ok, okay, bora, manda, manda ver, confirmo, confirma, confirmado',
  'positivo, uhum, aham, yes, tudo certo, tá, tá bom, perfeito, show, top, joia, massa, demorou, valeu, vlw',
  'pode mandar, manda aí, pode confirmar, pode finalizar, está certo, está tudo certo, tudo certinho, só isso, é só isso',
);

/** Neither "ok" nor "beleza": they thank for a price. "Fechado" closes the order. */
const ACEITE = frases(
  'sim, s, ss, isso, isso mesmo, esse, essa, este, esta, pode, pode ser, pode sim, claro, com certeza, quero',
  'quero sim, eu quero, vou querer, pode colocar, pode pôr, pode botar, pode adicionar, pode anotar, pode mandar',
  'coloca, coloque, colocar, põe, bota, bote, adiciona, adicione, adicionar, add, acrescenta, acrescente, inclui',
  'pode fazer, pode preparar, pode trazer, pode separar, pode reservar, pode incluir, faz, prepara, separa, reserva, traz',
  'inclua, anota, anote, manda, mande, me manda, me vê, me dá',
);
const PARA_ONDE = /\b(?:(?:no|pro|para o|pra o|pra|para|em) )?(?:(?:meu|o) )?(?:carrinho|pedido|sacola)\b/g;
const EM_VOLTA_DO_ACEITE = frases('pra mim, para mim', POR_FAVOR);
const UNIDADES = frases('unidade, unidades, un, und, dele, dela, desse, dessa');

/** "4", "o 4", "a número 4". */
const SO_UM_NUMERO = new RegExp(`^(?:o|a|numero|n)? *(${NUMERO})$`);
/** "2 do 4": two of the fourth. */
const TANTOS_DO = new RegExp(`^(${NUMERO}) (?:do|da|x|de) (?:numero )?(\\d+)$`);

export function textoDaDuvida({ termo, quantidade, palpite, opcoes }: OrderDoubt): string {
  const unidades = quantidade > 1 ? ` (${quantidade} unidades)` : '';
  const [unica, ...outras] = opcoes;
  if (unica && outras.length === 0 && quantidade > MAXIMO_POR_ITEM) {
    return `Só para eu não errar: é a *${unica.nome}* — ${emReais(unica.preco)} cada — e são *${quantidade}* mesmo? Responda *sim* para colocar.`;
  }
  if (unica && outras.length === 0 && palpite) {
    return `*${termo}* é a *${unica.nome}* — ${emReais(unica.preco)}${unidades}? Responda *sim* para colocar.`;
  }
  const linhas = opcoes.map(({ nome, preco }, i) => `*${i + 1}.* ${nome} — ${emReais(preco)}`);
  const pergunta = palpite
    ? `*${termo}* é algum destes${unidades}? 🤔`
    : `Qual *${termo}* você quer${unidades}?`;
  return `${pergunta}\n\n${linhas.join('\n')}\n\nResponda com o *número*.`;
}

type NaoEntrou = {
  readonly [lista in 'esgotados' | 'naoAchei' | 'demais' | 'comEscolha' | 'negados']?: readonly string[];
};

/** What did not enter the cart; empty when all did. */
export function textoDoQueNaoEntrou(
  { esgotados = [], naoAchei = [], demais = [], comEscolha = [], negados = [] }: NaoEntrou,
  { link = '' }: { link?: string } = {},
): string {
  const linha = (quais: readonly string[], texto: (lista: string) => string) =>
    quais.length > 0 ? [texto([...new Set(quais)].join(', '))] : [];
  const monteAqui = link ? `monte aqui: ${link}` : 'esse eu não consigo anotar por aqui 😕';
  return [
    ...linha(esgotados, (lista) => `Acabou: ${lista}. 😕`),
    ...linha(naoAchei, (lista) => `Não achei: ${lista}. Pode escrever de outro jeito?`),
    ...linha(demais, (lista) => `Quantidade grande demais para anotar por aqui: ${lista}.`),
    ...linha(comEscolha, (lista) => `${lista} tem escolhas a fazer (tamanho, sabor…) — ${monteAqui}`),
    ...linha(negados, () => 'Para tirar alguma coisa, escreva *limpar* e me mande o pedido de novo.'),
  ].join('\n');
}

/** The option that an answer picks; null when it is not clearly one of them. */
export function escolhaDaDuvida(
  mensagem: string,
  duvida: OrderDoubt | null | undefined,
): ProdutoPedido | null {
  const texto = normal(mensagem);
  // "-1" is not the first one.
  if (!duvida || mensagem.trimStart().startsWith('-')) return null;
  const { opcoes, quantidade } = duvida;
  const [, numero] = /^(?:o|a|numero|n)? *(\d+)$/.exec(semFecho(texto)) ?? [];
  const escolhida = opcoes.length === 1 && CONFIRMA.formam(texto) ? opcoes[0] : opcoes[Number(numero) - 1];
  return escolhida ? { ...escolhida, quantidade } : null;
}

const ORDINAIS: readonly (readonly [RegExp, number])[] = [
  [/^(?:(?:quero|pode ser|manda|me ve) )?(?:[oa] )?(?:primeir[oa]|de cima)\b/, 0],
  [/^(?:(?:quero|pode ser|manda|me ve) )?(?:[oa] )?segund[oa]\b/, 1],
  [/^(?:(?:quero|pode ser|manda|me ve) )?(?:[oa] )?terceir[oa]\b/, 2],
  [/^(?:(?:quero|pode ser|manda|me ve) )?(?:[oa] )?(?:ultim[oa]|de baixo)\b/, -1],
];
const TODAS =
  /^(?:(?:quero|pode ser|manda|me ve|coloca|poe|bota|pode mandar|e|vou querer) )*(?:[oa]s (?:2|3|4|dois|duas|tres)|ambos|ambas|tod[oa]s(?: eles| elas)?|tudo|(?:um|uma|1) de cada)\b/;
const QUALQUER = /\b(?:tanto faz|qualquer|tanto fez|voce (?:escolhe|que sabe)|o que tiver|a que tiver)\b/;
const NORMAL = /^(?:(?:a|o|quero|pode ser|e|da|do) )*(?:normal|comum|simples|tradicional|padrao)\b/;
const TAMANHO = /\b(maior|menor|grande|grandona|gigante|pequen[ao]|pequenininh[ao]|menorzinh[ao])\b/;
const BARATA = /\b(?:mais barat[oa]|mais em conta|menor preco|baratinh[oa])\b/;
const CARA = /\b(?:mais car[oa]|melhor de tod[oa]s)\b/;

/** An answer that picks by place or by price, or takes them all; null for any other. */
export function escolhasDaDuvida(
  texto: string,
  { opcoes, quantidade }: Pick<OrderDoubt, 'opcoes' | 'quantidade'>,
): Pick<NameOrderReading, 'itens' | 'duvidas'> | null {
  const so = (qual: (typeof opcoes)[number] | undefined) =>
    qual ? { itens: [{ ...qual, quantidade }], duvidas: [] } : null;
  const porPreco = opcoes.toSorted((a, b) => a.preco - b.preco);
  const [, lugar] = ORDINAIS.find(([forma]) => forma.test(texto)) ?? [];
  if (lugar !== undefined) return so(opcoes.at(lugar));
  // Two of them for "2 detergentes" is one of each.
  const cada = quantidade === opcoes.length ? 1 : quantidade;
  if (TODAS.test(texto))
    return { itens: opcoes.map((opcao) => ({ ...opcao, quantidade: cada })), duvidas: [] };
  if (NORMAL.test(texto)) {
    const [curta, outra] = opcoes.toSorted((a, b) => a.nome.split(' ').length - b.nome.split(' ').length);
    if (curta?.nome.split(' ').length !== outra?.nome.split(' ').length) return so(curta);
  }
  // "A grande", of a bottle and a can.
  const [, qual = ''] = TAMANHO.exec(texto) ?? [];
  if (qual && !opcoes.some(({ nome }) => simplificar(nome).includes(qual.slice(0, 5)))) {
    const medidas = medidaQueSepara(opcoes.map(({ nome }) => nome)) ?? [];
    const queremos = /^(?:maior|grand|gigan)/.test(qual) ? Math.max(...medidas) : Math.min(...medidas);
    const [unica, outra] = opcoes.filter((_, i) => medidas[i] === queremos);
    if (unica && !outra) return so(unica);
  }
  if (BARATA.test(texto)) return so(porPreco[0]);
  if (CARA.test(texto)) return so(porPreco.at(-1));
  return QUALQUER.test(texto) ? so(opcoes[0]) : null;
}

const SO_O_TAMANHO = new RegExp(`^(?:[ao] )?(?:de )?(?:\\d{3,}|\\d+ *${MEDIDA})$`);

/**
 * "A de 2 litros", "uma lata e uma garrafa": an answer in words, looked for among the products of the question alone.
 * Null for a message about anything else, and for one that leaves as many to choose from as before.
 */
export function respostaPeloNome(
  mensagem: string,
  duvida: OrderDoubt,
  catalogo: readonly BotCatalogItem[],
): Pick<NameOrderReading, 'itens' | 'duvidas'> | null {
  const { termo, quantidade, opcoes } = duvida;
  const perguntados = catalogo.filter(({ id }) => opcoes.some(({ produto }) => produto === id));
  const ler = (texto: string) => lerPedidoPorNome(texto, perguntados, { numerosSaoQuantidade: true });
  const lido = ler(mensagem);
  const [tamanho = ''] = lido.numeros;
  const { itens, duvidas, ...resto } = SO_O_TAMANHO.test(tamanho) ? ler(`${termo} ${tamanho}`) : lido;
  if (itens.length + duvidas.length === 0 || Object.values(resto).some(({ length }) => length > 0))
    return null;
  if (duvidas.some((outra) => outra.palpite || outra.opcoes.length >= opcoes.length)) return null;
  const [unica, ...outras] = duvidas;
  return {
    itens: comAQuantidadeDeAntes(itens, [duvida]),
    duvidas:
      unica?.quantidade === 1 && itens.length + outras.length === 0
        ? [{ ...unica, termo, quantidade }]
        : duvidas,
  };
}

/** The name of one of several products only says which: how many was said before the question. */
export function comAQuantidadeDeAntes<T extends ProdutoPedido>(
  itens: readonly T[],
  duvidas: readonly OrderDoubt[],
): T[] {
  return itens.map((item) => {
    const duvida = duvidas.find((uma) => responde(item, uma));
    const sozinho = duvida && itens.filter((outro) => responde(outro, duvida)).length === 1;
    return sozinho && item.quantidade === 1 ? { ...item, quantidade: duvida.quantidade } : item;
  });
}

export const responde = ({ produto }: ProdutoPedido, { opcoes }: OrderDoubt): boolean =>
  opcoes.some((opcao) => opcao.produto === produto);

/** The answer to an offer of products just shown; null when the message says anything else. */
export function aceiteDaOferta(
  mensagem: string,
  { length: quantas }: readonly unknown[],
): OfferAcceptance | null {
  if (quantas === 0) return null;
  const dito = EM_VOLTA_DO_ACEITE.tirar(
    semFecho(normal(mensagem).replace(/[,;+\n ]+/g, ' ')).replace(PARA_ONDE, ' '),
  );
  const [semAceite = ''] = ACEITE.restos(dito);
  const resto = UNIDADES.tirar(semAceite);
  if (resto === '') return semAceite === dito ? null : { indice: quantas === 1 ? 0 : null, quantidade: 1 };

  const [, tantos, qual] = TANTOS_DO.exec(resto) ?? [];
  if (quantas > 1 && tantos && qual) return aceitar(Number(qual) - 1, valorDoNumero(tantos));
  const [, numero = ''] = SO_UM_NUMERO.exec(resto) ?? [];
  if (numero === '') return null;
  if (quantas === 1) return aceitar(0, valorDoNumero(numero));
  // "Quero um" of several is not the first one.
  return /^uma?$/.test(numero) ? { indice: null, quantidade: 1 } : aceitar(valorDoNumero(numero) - 1, 1);

  function aceitar(indice: number, quantidade: number): OfferAcceptance | null {
    const vale = indice >= 0 && indice < quantas && quantidade >= 1 && quantidade <= MAXIMO_POR_ITEM;
    return vale ? { indice, quantidade } : null;
  }
}
