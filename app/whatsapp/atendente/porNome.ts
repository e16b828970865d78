import type { Leitura } from '../leitura/atos.ts';
import { separarPedido, textoDoQueFaltou } from '../pedido/carrinhoDaConversa.ts';
import {
  comAQuantidadeDeAntes,
  entendeuAlgo,
  lerPedidoPorNome,
  PERGUNTA_NO_MEIO,
  pareceUmPedido,
  responde,
  textoDoQueNaoEntrou,
} from '../produtos/pedidoPorNome.ts';
import type { NameOrderReading, ProdutoPedido } from '../produtos/tipos.ts';
import { anotar, porANota } from './anotacoes.ts';
import { abrirPedido, mostrarOCarrinho, porNoCarrinho } from './carrinho.ts';
import { aprender } from './girias.ts';
import { linhaDoCarrinho } from './pratos.ts';
import { responderPedidoComoPergunta } from './produto.ts';
import type { MensagemRecebida, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/** A message outside an order that begins one. It must say more than one inside. */
export function abrirPeloNome(
  vez: Vez,
  mensagem: MensagemRecebida,
  dito: Leitura,
  { comItens = false } = {},
): ReplyPlan | null {
  const { resto } = dito;
  if (vez.aVenda.length === 0 || resto === '') return null;
  // "Galão de água por favor".
  const parece = pareceUmPedido(resto) || (!dito.pergunta && /\bpor (?:favor|gentileza)\b/.test(dito.normal));
  if (!parece && (dito.pergunta || !(ehLista(resto) || dito.tem('entrega', 'endereco', 'paga')))) return null;
  if (!vez.pedidos)
    return parece && !comItens ? responderPedidoComoPergunta(vez, { ...mensagem, texto: resto }) : null;
  const lido = lerPeloNome(vez, resto);
  // A quantity is the sign of an order: "quero 2 palitinho", and not "quero uma informação".
  const contados = [...lido.naoAcheiContado, ...lido.demais];
  const ehPedido = parece
    ? entendeuAlgo(lido, { paraAbrir: true }) ||
      ((contados.length > 0 || (lido.duvidas.length > 0 && /(?:^|[ ,])\d{1,2}x? [a-z]/.test(resto))) &&
        !comItens)
    : entendeuTudo(lido, resto) ||
      // "Combo casal, pra entregar na rua Chile 30": nobody says that of what she only asks about.
      (lido.itens.length > 0 && lido.naoAchei.length === 0 && dito.tem('entrega', 'endereco', 'paga'));
  if (!ehPedido) return null;
  const pedido = abrirPedido(vez);
  anotar(vez, pedido, dito);
  return somarPeloNome(vez, pedido, lido);
}

/** A count somewhere, or several things one after the other. */
const ehLista = (resto: string): boolean =>
  /(?:^|[ ,])\d{1,2}x? [a-z]|[a-z] \d{1,2}(?:$| ,)|[a-z](?: ?[,+\n]| e ) ?[a-z]| [a-z]+ [a-z]/.test(resto);

/** Nothing in it is left over, and one thing at least is sure. Two things are a list; one may only be spoken of. */
function entendeuTudo(
  { itens, duvidas, naoAchei, negados, demais }: NameOrderReading,
  resto: string,
): boolean {
  const certas = duvidas.filter(({ palpite }) => !palpite);
  const contou = /(?:^|[ ,])\d{1,2}x? [a-z]|[a-z] \d{1,2}(?:$| ,)/.test(resto);
  return (
    naoAchei.length + negados.length === 0 &&
    itens.length > 0 &&
    (itens.length + certas.length + demais.length > 1 || contou)
  );
}

/** "Ontem pedi 2 x-bacon e amei": praise orders nothing. */
const DO_PASSADO = /\b(?:comprei|compramos|ontem|semana passada|outro dia|pedi|pedimos)\b/;

/** Inside an order a name is enough. */
export function maisPeloNome(vez: Vez, pedido: PedidoAberto, dito: string): ReplyPlan | null {
  if (DO_PASSADO.test(dito)) return null;
  const texto = dito
    .split(/(?<=[?.!,])/)
    // "Tem coca? Se tiver quero 2" needs its question.
    .filter(
      (parte) =>
        !parte.endsWith('?') || PERGUNTA_NO_MEIO.test(parte.trim()) || pareceUmPedido(parte.slice(0, -1)),
    )
    .join('');
  if (vez.aVenda.length === 0 || !pareceUmPedido(texto, { dentroDoPedido: true })) return null;
  const lido = semRepetir(pedido, maisDoMesmo(pedido, lerPeloNome(vez, texto), texto), texto);
  if (soRepete(pedido, lido, texto)) {
    for (const nota of lido.notas) porANota(pedido, nota);
    return mostrarOCarrinho(vez, pedido);
  }
  const temOQueDizer =
    entendeuAlgo(lido) ||
    [lido.esgotados, lido.demais, lido.negados, lido.comEscolha].some(({ length }) => length > 0) ||
    // "Quero o 4, sem couve".
    (lido.numeros.length > 0 &&
      lido.naoAchei.length === 0 &&
      vez.cardapio.length > 0 &&
      pareceUmPedido(texto)) ||
    // "Beleza" and "sem cebola" are no products that nobody found.
    (lido.naoAchei.length > 0 && pareceUmPedido(texto));
  return temOQueDizer ? somarPeloNome(vez, pedido, lido) : null;
}

/** "Mais uma coca" is another of the one that she has. */
function maisDoMesmo(pedido: PedidoAberto, lido: NameOrderReading, texto: string): NameOrderReading {
  if (!/\b(?:mais|outr[oa])\b/.test(texto)) return lido;
  const itens = [...lido.itens];
  const duvidas = lido.duvidas.filter(({ opcoes, quantidade, palpite, aGranel }) => {
    const [ja, outra] = opcoes.filter(({ produto }) =>
      pedido.carrinho.some((linha) => linha.produto === produto),
    );
    if (!ja || outra || palpite || aGranel) return true;
    itens.push({ ...ja, quantidade });
    return false;
  });
  return { ...lido, itens, duvidas };
}

/**
 * People repeat themselves while they talk: what has entered a moment ago and is named again is no second one. Only
 * "mais" adds up.
 */
function semRepetir({ entrou }: PedidoAberto, lido: NameOrderReading, texto: string): NameOrderReading {
  if (/\b(?:mais|outr[oa]|tambem)\b/.test(texto)) return lido;
  // "2 hot dog", and then "um simples e um completo".
  const [unica, outra] = entrou;
  const soma = lido.itens.reduce((total, { quantidade }) => total + quantidade, 0);
  if (
    unica &&
    !outra &&
    unica.quantidade > 1 &&
    soma === unica.quantidade &&
    lido.itens.length > 1 &&
    lido.itens.some(({ produto }) => produto === unica.produto)
  ) {
    return {
      ...lido,
      itens: lido.itens.map((item) =>
        item.produto === unica.produto ? { ...item, quantidade: item.quantidade - unica.quantidade } : item,
      ),
    };
  }
  const itens = lido.itens.map((item) => {
    const ja = entrou.find((linha) => linha.produto === item.produto)?.quantidade ?? 0;
    return { ...item, quantidade: Math.max(0, item.quantidade - ja) };
  });
  return { ...lido, itens };
}

/** "A de 4 queijos", when just that one has entered: she says which, and wants no second. */
function soRepete(
  { entrou }: PedidoAberto,
  { itens, duvidas, naoAchei }: NameOrderReading,
  texto: string,
): boolean {
  if (itens.length + duvidas.length === 0 || naoAchei.length > 0 || pareceUmPedido(texto)) return false;
  const entrouAgora = ({ produto }: { produto: string }) => entrou.some((linha) => linha.produto === produto);
  return (
    [...itens, ...duvidas].every(({ quantidade }) => quantidade === 1) &&
    itens.every(entrouAgora) &&
    duvidas.every(({ opcoes }) => opcoes.some(entrouAgora))
  );
}

/** In a shop with a menu a bare number is a dish; elsewhere it counts what comes next. */
export const lerPeloNome = ({ aVenda, cardapio }: Vez, texto: string): NameOrderReading =>
  lerPedidoPorNome(texto, aVenda, { numerosSaoQuantidade: cardapio.length === 0 });

/** Puts in what was read, and says first what did not enter. */
export function somarPeloNome(
  vez: Vez,
  pedido: PedidoAberto,
  lido: NameOrderReading,
): ReplyPlan & { acao: 'pedido' } {
  const { estado, cardapio, linkDaVitrine } = vez;
  const { duvidas, naoAchei, numeros } = lido;
  const itens = comAQuantidadeDeAntes(lido.itens, pedido.duvidasGuardadas);
  const pratos = separarPedido(cardapio.length > 0 ? numeros.join(', ') : '', cardapio);
  const linhas = [...pratos.itens, ...itens.map(linhaDoCarrinho)].filter((linha) => linha.quantidade !== 0);
  const [unico, outro] = linhas;

  estado.leitura += 1;
  const { leitura } = estado;
  const certo = unico && !outro ? (unico.produto ?? null) : null;
  const aprendido = aprender(vez, { naoAchei, certo });
  pedido.duvidas = duvidas.map((duvida) => ({
    ...duvida,
    leitura,
    // Ten rolls are nobody's ten kilos.
    quantidade: duvida.aGranel ? 1 : duvida.quantidade,
  }));
  porNoCarrinho(pedido, linhas);
  lembrarDosItens(vez, pedido, itens);
  for (const nota of lido.notas) porANota(pedido, nota);

  const faltou = [textoDoQueFaltou(pratos), textoDoQueNaoEntrou(lido, { link: linkDaVitrine })];
  const soNaoAchei = naoAchei.length > 0 && !unico && duvidas.length === 0;
  return {
    ...mostrarOCarrinho(vez, pedido, faltou.filter(Boolean).join('\n')),
    ...(naoAchei.length > 0 && { naoAchei }),
    ...(soNaoAchei && { naoEntendeu: true }),
    ...(pedido.duvidas.length > 0 && { duvida: true }),
    ...(aprendido && { aprendido }),
  };
}

/** The customer said which of several products she meant; `duvidas` are what she still has to choose. */
export function porOsEscolhidos(
  vez: Vez,
  pedido: PedidoAberto,
  { itens, duvidas }: Pick<NameOrderReading, 'itens' | 'duvidas'>,
): ReplyPlan {
  const [{ leitura = 0 } = {}, ...outras] = pedido.duvidas;
  const linhas = itens.map(linhaDoCarrinho);
  const [unico, outro] = linhas;
  const certo = unico && !outro ? (unico.produto ?? null) : null;
  const aprendido = aprender(vez, { naoAchei: [], certo, leituraDaDuvida: leitura });
  pedido.duvidas = [...duvidas.map((duvida) => ({ ...duvida, leitura })), ...outras];
  porNoCarrinho(pedido, linhas);
  lembrarDosItens(vez, pedido, itens);
  return { ...mostrarOCarrinho(vez, pedido), ...(aprendido && { aprendido }) };
}

/** Doubts that were set aside and are not answered yet stand behind the new ones, which make the same question once. */
export function lembrarDosItens(
  { estado }: Vez,
  pedido: PedidoAberto,
  itens: readonly ProdutoPedido[],
): void {
  estado.oferta = null;
  const mostrados = itens
    .map(linhaDoCarrinho)
    .flatMap(({ produto, nome, preco }) => (produto ? { produto, nome, preco, esgotado: false } : []));
  if (mostrados.length > 0) estado.mostrados.produtos = mostrados;
  const termos = new Set(pedido.duvidas.map(({ termo }) => termo));
  const deAntes = pedido.duvidasGuardadas.filter(
    (duvida) => !termos.has(duvida.termo) && !itens.some((item) => responde(item, duvida)),
  );
  pedido.duvidas = [...pedido.duvidas, ...deAntes];
  pedido.duvidasGuardadas = [];
}
