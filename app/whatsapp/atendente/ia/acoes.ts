/*
 * Carries out an order already interpreted from an AI's reading: answers about products, changes
 * the cart, shows it or closes it, and returns the reply. `cumprir` picks the path; changing a
 * quantity may lead on into `adicionar` for goods that are not in the cart yet. The open order in
 * `vez.estado` is the state they share, and it is changed in place. A null result leaves the cart
 * as it was, so the caller can let the rules' own plan stand.
 */
import { textoDoCarrinho } from '../../pedido/carrinhoDaConversa.ts';
import { MAXIMO_POR_ITEM } from '../../pedido/dinheiro.ts';
import type { CartLine } from '../../pedido/tipos.ts';
import { comAQuantidadeDeAntes, responde, textoDoQueNaoEntrou } from '../../produtos/pedidoPorNome.ts';
import { linkDosProdutos, responderPergunta } from '../../produtos/perguntaDeProduto.ts';
import type { BotCatalogItem, ProdutoPedido } from '../../produtos/tipos.ts';
import {
  abrirPedido,
  comoPedir,
  mesmaLinha,
  mostrarOCarrinho,
  pedidoNovo,
  porNoCarrinho,
  respostaDoPedido,
} from '../carrinho.ts';
import { mostrarOTotal } from '../fechamento.ts';
import { aprender } from '../girias.ts';
import { ficarCom, linhasChamadas } from '../mudancas.ts';
import { fechar } from '../pedido.ts';
import { lembrarDosItens } from '../porNome.ts';
import { linhaDoCarrinho } from '../pratos.ts';
import { lembrar, oQueOferecer } from '../produto.ts';
import type { DuvidaAberta, ReplyPlan, Vez } from '../tipos.ts';
import type { ItemDaIA, Ordem } from './interpretar.ts';
import { abrirResolver } from './resolver.ts';

/** Null where the rules should answer after all. `jaEntrou` is what they have put in from the same message. */
export function cumprir(
  vez: Vez,
  { acao, itens, tirar }: Ordem,
  jaEntrou: readonly CartLine[],
): ReplyPlan | null {
  switch (acao) {
    case 'perguntar':
      return perguntar(vez, itens);
    case 'adicionar':
      return adicionar(vez, itens, jaEntrou);
    case 'remover':
    case 'quantidade':
      // Only `remover` hands on `tirar`. For `quantidade` the null makes each item's number the
      // new quantity of its line.
      return mexerNoCarrinho(vez, itens, acao === 'remover' ? { tirar } : null);
    case 'ver_carrinho':
      return mostrar(vez);
    case 'fechar':
      return acabar(vez);
  }
}

const emLista = (termos: readonly string[]): string =>
  [...new Set(termos)].map((termo) => `*${termo}*`).join(', ');

function perguntar(vez: Vez, itens: readonly ItemDaIA[]): ReplyPlan | null {
  const [termo, ...outros] = itens.map((item) => item.termo);
  if (!termo) return null;
  const resposta = responderPergunta([termo, ...outros], vez.catalogo, {
    ...oQueOferecer(vez),
    montandoPedido: vez.estado.pedido !== null,
  });
  // Nothing is remembered of an answer that is not given.
  if (!resposta.achou) return null;
  lembrar(vez, resposta);
  return { acao: 'produto', texto: resposta.texto, termo, achou: true };
}

function adicionar(vez: Vez, itens: readonly ItemDaIA[], jaEntrou: readonly CartLine[]): ReplyPlan | null {
  const { estado } = vez;
  const linhas: ProdutoPedido[] = [];
  const duvidas: DuvidaAberta[] = [];
  const comEscolha: BotCatalogItem[] = [];
  const naoAchei: string[] = [];
  const esgotados: string[] = [];
  const demais: string[] = [];
  // Worked out now for the questions, but stored only once an order is really opened, so the early
  // returns below do not use up a number.
  const leitura = estado.leitura + 1;
  const resolver = abrirResolver(vez);

  // The order of the checks matters: sold-out goods and goods with options are reported as such
  // whatever the quantity, and too large a quantity is refused before it can become an open
  // question.
  for (const { termo, quantidade } of itens) {
    const resolvido = resolver(termo);
    if (resolvido.achou === 'nada') naoAchei.push(termo);
    else if (resolvido.achou === 'esgotado') esgotados.push(resolvido.produto.nome);
    else if (resolvido.achou === 'comEscolha') comEscolha.push(resolvido.produto);
    else if (quantidade > MAXIMO_POR_ITEM) demais.push(termo);
    else if (resolvido.achou === 'varios') {
      const { opcoes, palpite } = resolvido;
      duvidas.push({ termo, quantidade, opcoes, palpite, leitura });
    } else {
      const { id, nome, preco } = resolvido.produto;
      linhas.push({ produto: id, nome, preco, quantidade });
    }
  }
  // Unknown and sold-out goods alone are not enough to answer here: "sabre de luz" gives null,
  // while a sabre beside a coxinha is mentioned in the notice.
  if (linhas.length + duvidas.length + comEscolha.length + demais.length === 0) return null;

  const aviso = [
    naoAchei.length > 0 && `Não achei: ${emLista(naoAchei)} 🤔`,
    ...comEscolha.map((produto) => monteNaVitrine(vez, produto)),
    textoDoQueNaoEntrou({ esgotados, demais }),
  ];
  const texto = aviso.filter(Boolean).join('\n\n');
  // With nothing to add or ask, the notice goes out without opening an order that would be empty.
  if (!estado.pedido && linhas.length + duvidas.length === 0) return respostaDoPedido(texto);

  const pedido = abrirPedido(vez);
  estado.leitura = leitura;
  // Has to run before `pedido.duvidas` is replaced below, since it compares the new lines with the
  // questions still open from before.
  const novas = semRepetir(linhas, jaEntrou, pedido.duvidas);
  pedido.duvidasGuardadas = pedido.duvidas;
  pedido.duvidas = duvidas;
  const [unica, ...outras] = novas.map(linhaDoCarrinho);
  if (unica) porNoCarrinho(pedido, [unica, ...outras]);
  lembrarDosItens(vez, pedido, novas);
  const certo = outras.length + naoAchei.length === 0 ? unica?.produto : null;
  const aprendido = certo && aprender(vez, { naoAchei: [], certo });
  return { ...mostrarOCarrinho(vez, pedido, texto), ...(aprendido && { aprendido }) };
}

/**
 * The rules may have read the same message: what they have put in stands, and what they ask about is not chosen for
 * the customer. In a later message the name of one of several products is the answer.
 */
function semRepetir(
  linhas: readonly ProdutoPedido[],
  jaEntrou: readonly CartLine[],
  duvidas: readonly DuvidaAberta[],
): ProdutoPedido[] {
  // Nothing was put in from this message, so a line may answer an earlier question and take its
  // quantity: 2 coca asked about, then "a de 2 litros", gives 2x.
  if (jaEntrou.length === 0) return comAQuantidadeDeAntes(linhas, duvidas);
  // With 2 coxinha already in and coca being asked about, a reading of coxinha, a can of coca and
  // an amstel leaves just the amstel. A question that has a `palpite` does not hold its line back.
  return linhas.filter(
    (linha) =>
      !duvidas.some((duvida) => !duvida.palpite && responde(linha, duvida)) &&
      !jaEntrou.some((outra) => mesmaLinha(outra, linhaDoCarrinho(linha))),
  );
}

function monteNaVitrine({ linkDaVitrine, catalogo }: Vez, produto: BotCatalogItem): string {
  // An empty link to the product falls back to the storefront's; where that is missing too, the
  // customer is told that it cannot be noted here.
  const link = linkDosProdutos(linkDaVitrine, [produto], catalogo) || linkDaVitrine;
  const onde = link ? `monte pela vitrine: ${link}` : 'esse eu não consigo anotar por aqui 😕';
  return `*${produto.nome}* tem opções para escolher — ${onde}`;
}

/** `tirando` takes out so many of the one line, or all of it; without it the quantity of the line is a new one. */
function mexerNoCarrinho(
  vez: Vez,
  itens: readonly ItemDaIA[],
  tirando: { tirar: number | null } | null,
): ReplyPlan | null {
  const { pedido } = vez.estado;
  if (itens.length === 0) return null;
  // This holds for a new quantity as well: goods not yet in the cart are added only beside others
  // that are.
  if (!pedido || pedido.carrinho.length === 0) return vazio(vez);

  // Each item sees what the ones before it changed; the order itself gets the result only after
  // the loop.
  let carrinho = pedido.carrinho;
  const mudou: string[] = [];
  const naoAchei: string[] = [];
  const novos: ItemDaIA[] = [];
  for (const item of itens) {
    const { termo, quantidade } = item;
    const [linha, outra] = linhasChamadas(termo, carrinho);
    if (!linha) {
      // "Só uma skol" orders one where there is none yet.
      if (tirando) naoAchei.push(termo);
      else novos.push(item);
      continue;
    }
    if (outra) {
      mudou.push(`Tem mais de um *${termo}* no seu carrinho: me diga qual.`);
      continue;
    }
    // Of 8, `tirar` 1 leaves 7, while null leaves 0. Taking out more than there is gives a
    // negative number, which also removes the line.
    const ficam = tirando ? linha.quantidade - (tirando.tirar ?? linha.quantidade) : quantidade;
    if (ficam > MAXIMO_POR_ITEM) {
      mudou.push(textoDoQueNaoEntrou({ demais: [linha.nome] }));
      continue;
    }
    carrinho = carrinho.flatMap((uma) =>
      uma.nome !== linha.nome ? uma : ficam > 0 ? { ...uma, quantidade: ficam } : [],
    );
    if (ficam <= 0) mudou.push(`Tirei *${linha.nome}*.`);
    else {
      // `tirar` is a number here: null would have left 0 and gone the other way.
      const tirei = tirando ? `Tirei ${tirando.tirar}. ` : '';
      mudou.push(`${tirei}Agora são *${ficam}x ${linha.nome}*.`);
    }
  }

  // Has words only while taking out, and `novos` is filled only while not, so the reply built on
  // `somado` loses no notice.
  const faltou = naoAchei.length > 0 ? `Não achei ${emLista(naoAchei)} no seu carrinho.` : '';
  // Reached when every item was to be taken out and none is in the cart, which is then shown
  // unchanged.
  if (mudou.length === 0 && novos.length === 0) {
    return respostaDoPedido(faltou, textoDoCarrinho(carrinho));
  }
  // Must come before `adicionar`, which works on the order in `vez.estado` and shows the cart with
  // these changes in it.
  pedido.carrinho = carrinho;
  const somado = novos.length > 0 ? adicionar(vez, novos, []) : null;
  if (somado && 'texto' in somado) return { ...somado, texto: [...mudou, somado.texto].join('\n\n') };
  // Every item was new and none could be added, so nothing has changed and the rules may answer.
  if (mudou.length === 0) return null;
  return ficarCom(vez, pedido, carrinho, [...mudou, faltou].filter(Boolean).join('\n\n'));
}

const vazio = (vez: Vez): ReplyPlan => respostaDoPedido(`Seu carrinho está vazio. ${comoPedir(vez)}`);

function mostrar(vez: Vez): ReplyPlan {
  const { pedido } = vez.estado;
  return pedido && pedido.carrinho.length > 0 ? mostrarOTotal(vez, pedido) : vazio(vez);
}

/**
 * Without an open order `fechar` gets a fresh one, which is not stored here, and can say that
 * nothing was chosen yet.
 */
const acabar = (vez: Vez): ReplyPlan => fechar(vez, vez.estado.pedido ?? pedidoNovo(vez.agora));
