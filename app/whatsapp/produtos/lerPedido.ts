import type { Ato, Coisa } from '../../lingua/leitura.ts';
import { MAXIMO_POR_ITEM } from '../pedido/dinheiro.ts';
import type { CartLine } from '../pedido/tipos.ts';
import type { ContextoDoPedido, MudancaDaLinha, PedidoLido } from './pedidoLido.ts';
import { abrirBusca } from './perguntaDeProduto.ts';
import type { AddOffer, BotCatalogItem, CatalogMatch, OrderDoubt, ProdutoPedido } from './tipos.ts';

const OPCOES_NA_DUVIDA = 6;

/** One thing that the message asks for. */
interface Pedida {
  dita: string;
  achados: readonly CatalogMatch[];
  quantidade: number;
  contada: boolean;
  jeitos: readonly string[];
}

/** From what a message does with goods to what changes in the cart, and what has to be asked about. */
export function lerPedido(atos: readonly Ato[], contexto: ContextoDoPedido): PedidoLido {
  const { aVenda, carrinho, entraram, mostrados, duvidas } = contexto;
  const procurar = abrirBusca(aVenda, { serve: ({ id }) => id !== '', aoPeDaLetra: true });
  const pedidas: Pedida[] = [];
  const mudam = new Map<CartLine, number>();
  const perguntados: { dita: string; achados: readonly BotCatalogItem[] }[] = [];
  const respondidas: OrderDoubt[] = [];
  const naoEstavam: string[] = [];
  const notas: string[] = [];
  /** What the last thing that left the cart had: what comes in its place has as many. */
  let saiu = 0;

  const por = ({ dita, quantia, jeitos }: Coisa, achados: readonly CatalogMatch[], quantas = 1) =>
    pedidas.push({ dita, achados, jeitos, quantidade: quantia?.valor ?? quantas, contada: !!quantia });

  const oferecidos = (opcoes: readonly AddOffer[]): CatalogMatch[] =>
    opcoes.flatMap(({ produto }) =>
      aVenda
        .filter(({ id }) => id === produto)
        .map((um) => ({ ...um, pelo_apelido: false, pela_categoria: false, por_aproximacao: false })),
    );

  /** "Manda 2", "mais uma", "2 de cada": of what is being spoken of. */
  function querSemNome(coisa: Coisa): void {
    const { quantia, jeitos } = coisa;
    const ultima = pedidas.at(-1);
    const perguntado = perguntados.at(-1);
    if (quantia?.deCada && pedidas.length > 0) for (const uma of pedidas) uma.quantidade = quantia.valor;
    else if (perguntado) por({ ...coisa, dita: perguntado.dita }, procurar(perguntado.dita));
    else if (ultima && !quantia) ultima.jeitos = [...ultima.jeitos, ...jeitos];
    else if (ultima) por({ ...coisa, dita: ultima.dita }, ultima.achados);
    else if (mostrados.length > 0 && !quantia?.deCada) {
      const dita = mostrados[0]?.nome ?? '';
      por({ ...coisa, dita }, oferecidos(mostrados));
    } else
      for (const { nome, produto = '', preco } of entraram)
        por({ ...coisa, dita: nome }, oferecidos([{ produto, nome, preco }]));
  }

  function escolhe(coisa: Coisa): void {
    const [duvida] = duvidas;
    const opcoes = duvida?.opcoes ?? mostrados;
    const numero = Number(
      /^\d+$/.exec(coisa.termo)?.[0] ?? (coisa.termo ? Number.NaN : coisa.quantia?.valor),
    );
    const peloNome = abrirBusca(opcoes.map((um) => ({ ...um, id: um.produto })))(coisa.termo);
    const escolhidas = opcoes[numero - 1]
      ? opcoes.slice(numero - 1, numero)
      : peloNome.length > 0
        ? peloNome
        : opcoes;
    if (duvida) respondidas.push(duvida);
    por({ ...coisa, quantia: null }, oferecidos(escolhidas), duvida?.quantidade);
  }

  function tira({ dita, termo, quantia }: Coisa): void {
    const linhas = carrinho.map((linha, lugar) => ({ id: String(lugar), nome: linha.nome }));
    const [achada] = termo ? abrirBusca(linhas)(termo) : [];
    const linha = termo ? carrinho[Number(achada?.id ?? Number.NaN)] : (entraram.at(-1) ?? carrinho.at(-1));
    if (!linha) {
      naoEstavam.push(dita);
      return;
    }
    const tinha = mudam.get(linha) ?? linha.quantidade;
    saiu = quantia?.contada ? Math.min(tinha, quantia.valor) : tinha;
    mudam.set(linha, tinha - saiu);
  }

  function corrige(coisa: Coisa): void {
    const ultima = pedidas.at(-1);
    const linha = entraram.at(-1) ?? carrinho.at(-1);
    if (ultima) {
      if (coisa.termo) ultima.achados = procurar(coisa.termo);
      if (coisa.quantia) ultima.quantidade = coisa.quantia.valor;
    } else if (coisa.termo) por(coisa, procurar(coisa.termo));
    else if (linha && coisa.quantia) mudam.set(linha, coisa.quantia.valor);
  }

  for (const { ato, coisas } of atos) {
    if (ato === 'sim' && pedidas.length === 0 && (duvidas[0]?.palpite || mostrados.length > 0))
      escolhe({ dita: '', termo: '', quantia: null, jeitos: [], certeza: 1 });
    if (ato === 'nao' && duvidas[0]) respondidas.push(duvidas[0]);
    for (const coisa of coisas) {
      if (ato === 'tira') tira(coisa);
      else if (ato === 'escolhe' && (duvidas.length > 0 || mostrados.length > 0)) escolhe(coisa);
      else if (ato === 'corrige') corrige(coisa);
      else if (ato === 'pergunta' && coisa.termo)
        perguntados.push({ dita: coisa.dita, achados: procurar(coisa.termo) });
      else if ((ato === 'quer' || ato === 'entra') && coisa.termo) {
        por(coisa, procurar(coisa.termo), ato === 'entra' ? saiu || 1 : 1);
      } else if (ato === 'quer') querSemNome(coisa);
    }
  }
  return {
    ...arrumar(pedidas, notas),
    mudam: [...mudam].map(([linha, quantidade]): MudancaDaLinha => ({ linha, quantidade })),
    respondidas,
    naoEstavam,
    perguntados,
  };
}

type Arrumadas = Pick<
  PedidoLido,
  'entram' | 'duvidas' | 'esgotados' | 'naoAchei' | 'comEscolha' | 'demais' | 'notas'
>;

/** Everything that she asked for ends in exactly one list. */
function arrumar(pedidas: readonly Pedida[], notas: string[]): Arrumadas {
  const entram: ProdutoPedido[] = [];
  const duvidas: OrderDoubt[] = [];
  const esgotados: string[] = [];
  const naoAchei: string[] = [];
  const comEscolha: string[] = [];
  const demais: string[] = [];
  for (const { dita, achados, quantidade, jeitos } of pedidas) {
    const aVenda = achados.filter(({ esgotado }) => !esgotado);
    const [produto, ...outros] = aVenda.filter(({ com_escolha }) => !com_escolha);
    const palpite = achados.every(({ por_aproximacao }) => por_aproximacao);
    if (jeitos.length > 0)
      notas.push(`${outros.length > 0 ? dita : (produto?.nome ?? dita)}: ${jeitos.join(', ')}`);
    if (!achados[0]) naoAchei.push(dita);
    else if (quantidade > MAXIMO_POR_ITEM) demais.push(dita);
    else if (!aVenda[0]) esgotados.push(achados[0].nome);
    else if (!produto) comEscolha.push(aVenda[0].nome);
    else if (outros.length > 0 || palpite) {
      const opcoes = [produto, ...outros].slice(0, OPCOES_NA_DUVIDA);
      duvidas.push({
        termo: dita,
        quantidade,
        palpite,
        opcoes: opcoes.map(({ id, nome, preco }) => ({ produto: id, nome, preco })),
      });
    } else {
      const ja = entram.find((item) => item.produto === produto.id);
      if (ja) ja.quantidade += quantidade;
      else entram.push({ produto: produto.id, nome: produto.nome, preco: produto.preco, quantidade });
    }
  }
  return { entram, duvidas, esgotados, naoAchei, comEscolha, demais, notas };
}
