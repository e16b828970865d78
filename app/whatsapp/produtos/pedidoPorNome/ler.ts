import { conjunto, frases } from '../../frases.ts';
import { MAXIMO_POR_ITEM } from '../../pedido/dinheiro.ts';
import { abrirBusca } from '../perguntaDeProduto/busca.ts';
import { abrirLista } from '../perguntaDeProduto/indice.ts';
import { POR_EXTENSO, palavras, palavrasParaProcurar } from '../perguntaDeProduto/palavras.ts';
import { NAO_E_PRODUTO } from '../perguntaDeProduto/reconhecer.ts';
import { paraOferta } from '../perguntaDeProduto/respostaDoCatalogo.ts';
import type { BotCatalogItem, CatalogMatch, NameOrderReading, OrderDoubt, ProdutoPedido } from '../tipos.ts';
import {
  PALAVRA_SOLTA,
  PERGUNTA_NO_MEIO,
  SE_TIVER,
  semPalavrasSoltas,
  soConversa,
  tirarAbertura,
} from './falas.ts';
import { pedacosDoPedido } from './pedacos.ts';
import { DUZIA, lerPeca, NUMERO, type PecaLida, valorDoNumero } from './quantidade.ts';

const MAXIMO_DE_PEDACOS = 30;
const OPCOES_NA_DUVIDA = 6;

/** "Não sei" and "não lembro" take nothing back. */
const NEGACAO =
  /\b(?:tirar?|retirar?|cancelar?|remover?|menos|nao(?! *(?:sei|lembro|tenho certeza|sabia)))\b/;
/** "Não quero não, mano" is a way of beginning a sentence, and says nothing of what is not wanted. */
const SO_NEGA = new Set([
  ...PALAVRA_SOLTA,
  ...conjunto('quero queria mais tira tirar retira retirar cancela cancelar remove remover menos o a os as'),
]);
const SEM_NOME = frases('x, o, a, os, as, do, da, de, por, um, uma, cada');
const EM_VOLTA_DA_CONTA = frases('então, aí, aê, umas, uns, pra mim');
const CONTA = new RegExp(`^(${NUMERO})( de cada)?$`);

/** "5 reais de pão": how much that is only the shop knows. */
const EM_DINHEIRO = /(?:^| )(?:reais|real|contos?) de /;

/** Sold by weight: "Picanha kg", and not the package of "Arroz 5kg". */
const QUILO = conjunto('kg kilo quilo');
const ehPorQuilo = ({ nome }: BotCatalogItem): boolean =>
  palavras(nome).some((palavra) => QUILO.has(palavra));
const EM_QUILOS = new RegExp(`^(${NUMERO}) *(?:kg|kilos?|quilos?) (?:de )?(.+)$`);

/**
 * Reads an order written with product names. It never guesses: a wrong product at the customer's door is worse than a
 * question, so only what finds exactly one product is an item.
 */
export function lerPedidoPorNome(
  mensagem: string,
  catalogo: readonly BotCatalogItem[],
  {
    numerosSaoQuantidade = false,
    aoPeDaLetra = false,
  }: { numerosSaoQuantidade?: boolean; aoPeDaLetra?: boolean } = {},
): NameOrderReading {
  const leitura: NameOrderReading = {
    itens: [],
    duvidas: [],
    esgotados: [],
    naoAchei: [],
    naoAcheiContado: [],
    demais: [],
    numeros: [],
    negados: [],
    comEscolha: [],
  };
  const aberto = abrirLista(catalogo);
  // The id is what travels with the order: a product without one would be missing at the door.
  const aVenda = ({ id }: BotCatalogItem) => id !== '';
  const buscas: Buscas = {
    procurar: abrirBusca(catalogo, { serve: aVenda, aberto, aoPeDaLetra }),
    procurarPorQuilo: abrirBusca(catalogo, {
      serve: (produto) => aVenda(produto) && ehPorQuilo(produto),
      aberto,
      aoPeDaLetra,
    }),
  };
  /** What the customer has just asked about: "tem heineken? se tiver manda 6". */
  let perguntados: string[] = [];

  let lidos = 0;
  const procurar = abrirBusca(catalogo, { aberto, aoPeDaLetra });
  for (const pedaco of pedacosDoPedido(mensagem, { procurar, numerosSaoQuantidade })) {
    if (++lidos > MAXIMO_DE_PEDACOS) break;
    const conta = contaDosPerguntados(pedaco, perguntados.length);
    if (NEGACAO.test(pedaco)) {
      if (negaAlgo(pedaco, buscas)) leitura.negados.push(pedaco);
    } else if (conta > 0) {
      for (const nome of perguntados) lerItem(`${conta} ${nome}`, buscas, leitura);
    } else if (PERGUNTA_NO_MEIO.test(pedaco)) {
      perguntados = nomesPerguntados(pedaco, buscas);
    } else {
      lerItem(pedaco, buscas, leitura);
    }
  }
  leitura.duvidas = leitura.duvidas.filter((duvida) => !foiRepartida(duvida, leitura.itens));
  return leitura;
}

/** "10 pastéis, 5 de carne e 5 de queijo" are ten. */
function foiRepartida(duvida: OrderDoubt, itens: readonly ProdutoPedido[]): boolean {
  const partes = itens.filter(({ produto }) => duvida.opcoes.some((opcao) => opcao.produto === produto));
  return (
    partes.length > 1 && partes.reduce((soma, { quantidade }) => soma + quantidade, 0) === duvida.quantidade
  );
}

interface Buscas {
  procurar: (termo: string) => CatalogMatch[];
  procurarPorQuilo: (termo: string) => CatalogMatch[];
}

const MANDA_TIRAR = /^(?:tirar?|retira|cancelar?|remover?|menos)\b/;

/** "Não consigo abrir o link" and "vou retirar na loja" take nothing back. */
function negaAlgo(pedaco: string, { procurar }: Buscas): boolean {
  const oQue = pedaco.split(' ').filter((palavra) => !SO_NEGA.has(palavra));
  if (oQue.length === 0) return false;
  if (MANDA_TIRAR.test(pedaco)) return true;
  return procurar(oQue.join(' ')).some(({ por_aproximacao }) => !por_aproximacao);
}

/** "1 x bacon" is an "X-Bacon" where there is one, as "2 x coxinha" are two. */
function comOXDoNome(pedaco: string, peca: PecaLida, { procurar }: Buscas): PecaLida {
  const termo = `x ${peca.termo}`;
  const ehDoNome =
    /^(?:mais )?\d+ x /.test(pedaco) && procurar(termo).some(({ por_aproximacao }) => !por_aproximacao);
  return ehDoNome ? { ...peca, termo } : peca;
}

/** Everything but talk ends in exactly one list of the reading. */
function lerItem(pedaco: string, buscas: Buscas, leitura: NameOrderReading): void {
  const peca = comOXDoNome(pedaco, lerPeca(pedaco), buscas);
  const { termo, contada, mais } = peca;
  if (termo === '' || peca.quantidade === 0) return;
  if (soNumeros(termo)) {
    leitura.numeros.push(pedaco);
    return;
  }
  // "H4" names a lamp.
  if (!/[a-z][a-z\d]/.test(SEM_NOME.tirar(termo))) return;
  // "Entrega no centro, pago no pix" is for the shop, "2 taxas de rolha" are not.
  const recado = contada ? -1 : termo.split(' ').findIndex((palavra) => NAO_E_PRODUTO.has(palavra));
  if (recado >= 0) {
    // "Um suco pode ser entrega na rua…" is a juice all the same.
    const antes = semPalavrasSoltas(termo.split(' ').slice(0, recado).join(' '));
    if (buscas.procurar(antes).some(({ por_aproximacao }) => !por_aproximacao))
      lerItem(antes, buscas, leitura);
    return;
  }

  const { achados, quantidade } = semONumeroDoNome(peca, acharItem(peca, buscas));
  const [primeiro] = achados;
  const aVenda = achados.filter(({ esgotado }) => !esgotado);
  const [primeiroAVenda] = aVenda;
  const [produto, ...outros] = aVenda.filter(({ com_escolha }) => !com_escolha);
  // "10 pão francês" are no 10 kg.
  const aGranel = peca.quantidade > 1 && produto !== undefined && ehPorQuilo(produto);

  if (quantidade > MAXIMO_POR_ITEM) {
    leitura.demais.push(termo);
  } else if (!primeiro) {
    if (soConversa(termo)) return;
    leitura.naoAchei.push(termo);
    if (contada) leitura.naoAcheiContado.push(termo);
  } else if (!primeiroAVenda) {
    leitura.esgotados.push(primeiro.nome);
  } else if (!produto) {
    leitura.comEscolha.push(primeiroAVenda.nome);
  } else if (outros.length === 0 && !produto.pela_categoria && !produto.por_aproximacao && !aGranel) {
    somar(leitura.itens, produto, quantidade, mais);
  } else {
    const opcoes = [produto, ...outros];
    leitura.duvidas.push({
      termo,
      quantidade,
      aGranel,
      palpite: opcoes.every(({ por_aproximacao }) => por_aproximacao),
      opcoes: opcoes.slice(0, OPCOES_NA_DUVIDA).map(paraOferta),
    });
  }
}

/** "Quatro", "o 5", "um quilo": it names nothing. */
function soNumeros(termo: string): boolean {
  if ((POR_EXTENSO.get(termo) ?? 1) > 1) return true;
  const procuradas = palavrasParaProcurar(termo);
  return procuradas.length > 0 && procuradas.every((palavra) => /^\d+(?:m?l|k?g)?$/.test(palavra));
}

interface ItemAchado {
  achados: CatalogMatch[];
  quantidade: number;
}

/** "Três corações" is one coffee of that brand. */
function semONumeroDoNome({ termo, contada }: PecaLida, item: ItemAchado): ItemAchado {
  const [primeira = ''] = palavras(termo);
  const ehDoNome = ({ nome }: CatalogMatch) => {
    const doNome = palavras(nome);
    const lugar = doNome.indexOf(primeira);
    const antes = doNome[lugar - 1] ?? '';
    return (POR_EXTENSO.get(antes) ?? Number(antes || Number.NaN)) === item.quantidade;
  };
  return contada && item.achados.length > 0 && item.achados.every(ehDoNome)
    ? { ...item, quantidade: 1 }
    : item;
}

/** The products of a piece, and how many: a measure that no name holds ("2 quilos de picanha") is a quantity. */
function acharItem({ termo, quantidade }: PecaLida, { procurar, procurarPorQuilo }: Buscas): ItemAchado {
  const comAlgarismos = termo
    .split(' ')
    .map((palavra) => POR_EXTENSO.get(palavra) ?? palavra)
    .join(' ');
  // The name may stand amid talk: "dois paulistinha solto pro churrasco". Another count there may be the one meant.
  const outraConta = termo
    .split(' ')
    .some((palavra) => ![undefined, 1, quantidade].includes(POR_EXTENSO.get(palavra)));
  const semConversa = outraConta || EM_DINHEIRO.test(termo) ? '' : semPalavrasSoltas(termo);
  for (const escrito of [termo, comAlgarismos, semConversa]) {
    const achados = procurar(escrito);
    if (achados.length > 0) return { achados, quantidade };
  }

  const [, meia, porDuzia] = DUZIA.exec(termo) ?? [];
  if (porDuzia) {
    const avulsos = procurar(porDuzia).filter(({ nome }) => !palavras(nome).includes('duzia'));
    return { achados: avulsos, quantidade: quantidade * (meia ? 6 : 12) };
  }

  const [, quilos, peso] = EM_QUILOS.exec(termo) ?? [];
  // "3 2kg de picanha" says two quantities, and nobody guesses which one counts.
  if (!quilos || !peso || quantidade !== 1) return { achados: [], quantidade };
  return { achados: procurarPorQuilo(peso), quantidade: valorDoNumero(quilos) };
}

/** Keeps one line a product. People repeat themselves while they talk: only "mais" adds up. */
function somar(itens: ProdutoPedido[], produto: BotCatalogItem, quantidade: number, mais = false): void {
  const linha = itens.find((item) => item.produto === produto.id);
  if (!linha) itens.push({ ...paraOferta(produto), quantidade });
  else if (mais) linha.quantidade += quantidade;
  else linha.quantidade = Math.max(linha.quantidade, quantidade);
}

/** "Manda 6", "2 de cada". Nobody chooses for the customer which of two names a bare count means. */
function contaDosPerguntados(pedaco: string, quantos: number): number {
  if (quantos === 0) return 0;
  const dito = EM_VOLTA_DA_CONTA.tirar(tirarAbertura(pedaco.replace(SE_TIVER, '')));
  const [, numero, deCada] = CONTA.exec(dito) ?? [];
  const conta = numero && (deCada || quantos === 1) ? valorDoNumero(numero) : 0;
  return conta <= MAXIMO_POR_ITEM ? conta : 0;
}

/** Those of a question that the shop has. "Tem troco?" asks for nothing that can be counted. */
const nomesPerguntados = (pedaco: string, { procurar }: Buscas): string[] =>
  pedaco
    .replace(PERGUNTA_NO_MEIO, '')
    .split(' e ')
    .map((nome) => semPalavrasSoltas(nome.trim()))
    .filter((nome) => procurar(nome).some(({ por_aproximacao }) => !por_aproximacao));
