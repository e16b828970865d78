/*
 * Sorts what a customer asked for into what enters the cart, what must be asked and what stays
 * out. `arrumar` first lets `repartir` settle wholes against their parts, then has `contar` turn
 * each count into products and a quantity, and a chain of tests picks the list. `repartir` copies
 * the list but writes new counts into the `Pedida` objects themselves, so the caller's objects
 * change.
 */
import { MAXIMO_POR_ITEM } from '../../pedido/dinheiro.ts';
import type { PedidoLido } from '../pedidoLido.ts';
import type { AddOffer, BotCatalogItem, OrderDoubt, ProdutoPedido } from '../tipos.ts';
import { contagem, type Pedida } from './mesa.ts';
import { contar } from './quantas.ts';

const OPCOES_NA_DUVIDA = 6;

const quantasDe = ({ quantia }: Pedida): number => quantia?.valor ?? 1;

/** "2 pizzas, uma de calabresa e uma de queijo" are two, and "uma batata, a grande" is one. */
function repartir(pedidas: readonly Pedida[]): Pedida[] {
  const repartidas = [...pedidas];
  for (const todo of pedidas) {
    const partes = pedidas.filter(({ parteDe }) => parteDe === todo);
    const [unica, outra] = partes;
    // What was surely one thing stays: "uma coca lata e uma de 2 litros".
    if (!unica || (todo.como === 'certo' && todo.achados.length === 1)) continue;
    const ditas = quantasDe(todo);
    // A half is a share of the whole's count, so it must become units before the sum: 0.5 of 4
    // makes 2.
    for (const uma of partes) if (uma.quantia?.metade) uma.quantia = contagem(ditas * uma.quantia.valor);
    const total = partes.reduce((soma, uma) => soma + quantasDe(uma), 0);
    // A lone part without a count takes the whole's. For 3 pizzas with one of calabresa the sum 1
    // is below 3, so the whole stays with 2. When parts exceed a whole of several, both stay as
    // they are.
    if (!outra && !unica.quantia) unica.quantia = todo.quantia;
    else if (total < ditas) {
      if (todo.quantia) todo.quantia = { ...todo.quantia, valor: ditas - total };
      continue;
    } else if (total > ditas && ditas > 1) continue;
    // Here the parts account for the whole, which leaves so that it is not ordered twice.
    repartidas.splice(repartidas.indexOf(todo), 1);
  }
  return repartidas;
}

interface Arrumadas
  extends Omit<PedidoLido, 'entram' | 'mudam' | 'respondidas' | 'naoEstavam' | 'perguntados'> {
  /** `soma`: on top of what there is, whatever she said before. */
  entram: readonly (ProdutoPedido & { soma: boolean })[];
}

const paraOferta = ({ id, nome, preco }: BotCatalogItem): AddOffer => ({ produto: id, nome, preco });

/** Everything that she asked for ends in exactly one list. */
export function arrumar(todas: readonly Pedida[]): Arrumadas {
  const entram: (ProdutoPedido & { soma: boolean })[] = [];
  const duvidas: OrderDoubt[] = [];
  const esgotados: string[] = [];
  const naoAchei: string[] = [];
  const parecidos: BotCatalogItem[] = [];
  const comEscolha: string[] = [];
  const demais: string[] = [];
  const combinar: string[] = [];
  const notas: string[] = [];
  for (const pedida of repartir(todas)) {
    const { dita, como, jeitos, quantia, mais, confirmada } = pedida;
    const aVenda = pedida.achados.filter(({ esgotado }) => !esgotado);
    const contados = contar(quantia, aVenda.length > 0 ? aVenda : pedida.achados);
    const { achados = [], quantidade = 0, aGranel, palpite = como === 'palpite' } = contados ?? {};
    // What needs choices gives way to what does not; `comEscolha` is reached only when nothing
    // else is left.
    const [produto, ...outros] = achados.filter(({ com_escolha }) => !com_escolha);
    if (jeitos.length > 0 && como !== 'nada')
      notas.push(`${outros.length > 0 ? dita : (produto?.nome ?? dita)}: ${jeitos.join(', ')}`);
    // The order matters: without `contados` the quantity is 0 and `achados` is empty, so that case
    // is caught before the tests that read them.
    if (como === 'nada' || !pedida.achados[0]) {
      naoAchei.push(dita);
      parecidos.push(...pedida.parecidos);
    } else if (!aVenda[0]) esgotados.push(pedida.achados[0].nome);
    else if (!contados) combinar.push(dita);
    else if (quantidade > MAXIMO_POR_ITEM) demais.push(dita);
    else if (!produto) comEscolha.push(aVenda[0].nome);
    else if (outros.length > 0 || ((palpite || aGranel) && !confirmada)) {
      // `confirmada` settles a guess or a weighed product, but several candidates are still asked
      // about.
      const opcoes = [produto, ...outros].slice(0, OPCOES_NA_DUVIDA).map(paraOferta);
      duvidas.push({ termo: dita, quantidade, palpite, ...(aGranel && { aGranel }), opcoes });
    } else {
      // 2 and then 3 of one product make a single entry of 5, which keeps the `soma` of the first.
      const ja = entram.find((item) => item.produto === produto.id);
      if (ja) ja.quantidade += quantidade;
      else
        entram.push({
          ...paraOferta(produto),
          quantidade,
          soma: mais || (quantidade === 1 && quantia?.contada === true),
        });
    }
  }
  return { entram, duvidas, esgotados, naoAchei, parecidos, comEscolha, demais, combinar, notas };
}
