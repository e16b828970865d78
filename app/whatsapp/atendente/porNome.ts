import { separarPedido, textoDoQueFaltou } from '../pedido/carrinhoDaConversa.ts';
import {
  entendeuAlgo,
  lerPedidoPorNome,
  pareceUmPedido,
  textoDoQueNaoEntrou,
} from '../produtos/pedidoPorNome.ts';
import type { NameOrderReading, ProdutoPedido } from '../produtos/tipos.ts';
import { abrirPedido, mostrarOCarrinho, porNoCarrinho } from './carrinho.ts';
import { aprender } from './girias.ts';
import { responderPedidoComoPergunta } from './produto.ts';
import type { DuvidaAberta, MensagemRecebida, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/** A message outside an order that begins one. It must say more than one inside. */
export function abrirPeloNome(vez: Vez, mensagem: MensagemRecebida): ReplyPlan | null {
  const { texto } = mensagem;
  if (vez.catalogo.length === 0 || !pareceUmPedido(texto)) return null;
  if (!vez.pedidos) return responderPedidoComoPergunta(vez, mensagem);
  const lido = lerPeloNome(vez, texto);
  // A quantity is the sign of an order: "quero 2 palitinho", and not "quero uma informação".
  const contados = [...lido.naoAcheiContado, ...lido.demais];
  const ehPedido = entendeuAlgo(lido, { paraAbrir: true }) || contados.length > 0;
  return ehPedido ? somarPeloNome(vez, abrirPedido(vez), lido) : null;
}

/** Inside an order a name is enough. */
export function maisPeloNome(vez: Vez, pedido: PedidoAberto, texto: string): ReplyPlan | null {
  if (vez.catalogo.length === 0 || !pareceUmPedido(texto, { dentroDoPedido: true })) return null;
  const lido = lerPeloNome(vez, texto);
  const temOQueDizer =
    entendeuAlgo(lido) ||
    [lido.esgotados, lido.demais, lido.negados, lido.comEscolha].some(({ length }) => length > 0) ||
    // "Beleza" and "sem cebola" are no products that nobody found.
    (lido.naoAchei.length > 0 && pareceUmPedido(texto));
  return temOQueDizer ? somarPeloNome(vez, pedido, lido) : null;
}

/** In a shop with a menu a bare number is a dish; elsewhere it counts what comes next. */
export const lerPeloNome = ({ catalogo, cardapio }: Vez, texto: string): NameOrderReading =>
  lerPedidoPorNome(texto, catalogo, { numerosSaoQuantidade: cardapio.length === 0 });

/** Puts in what was read, and says first what did not enter. */
export function somarPeloNome(
  vez: Vez,
  pedido: PedidoAberto,
  lido: NameOrderReading,
): ReplyPlan & { acao: 'pedido' } {
  const { estado, cardapio, linkDaVitrine } = vez;
  const { itens, duvidas, naoAchei, numeros } = lido;
  const pratos = separarPedido(cardapio.length > 0 ? numeros.join(', ') : '', cardapio);
  const [unico, outro] = [...itens, ...pratos.itens];

  estado.leitura += 1;
  const { leitura } = estado;
  const certo = unico && !outro ? (unico.produto ?? null) : null;
  const aprendido = aprender(vez, { naoAchei, certo });
  pedido.duvidas = duvidas.map((duvida) => ({ ...duvida, leitura }));
  porNoCarrinho(pedido, [...pratos.itens, ...itens]);
  lembrarDosItens(vez, pedido, itens);

  const faltou = [textoDoQueFaltou(pratos), textoDoQueNaoEntrou(lido, { link: linkDaVitrine })];
  const soNaoAchei = naoAchei.length > 0 && !unico && duvidas.length === 0;
  return {
    ...mostrarOCarrinho(vez, pedido, faltou.filter(Boolean).join('\n')),
    ...(naoAchei.length > 0 && { naoAchei }),
    ...(soNaoAchei && { naoEntendeu: true }),
    ...(aprendido && { aprendido }),
  };
}

/** The customer said which one of several products she meant. */
export function porOEscolhido(
  vez: Vez,
  pedido: PedidoAberto,
  escolhido: ProdutoPedido,
  { leitura }: DuvidaAberta,
): ReplyPlan {
  const aprendido = aprender(vez, { naoAchei: [], certo: escolhido.produto, leituraDaDuvida: leitura });
  pedido.duvidas = pedido.duvidas.slice(1);
  porNoCarrinho(pedido, [escolhido]);
  lembrarDosItens(vez, pedido, [escolhido]);
  return { ...mostrarOCarrinho(vez, pedido), ...(aprendido && { aprendido }) };
}

/** Doubts that were set aside stand behind the new ones, which make the same question once. */
export function lembrarDosItens(
  { estado }: Vez,
  pedido: PedidoAberto,
  itens: readonly ProdutoPedido[],
): void {
  estado.oferta = null;
  if (itens.length > 0) {
    estado.mostrados.produtos = itens.map(({ produto, nome, preco }) => ({
      produto,
      nome,
      preco,
      esgotado: false,
    }));
  }
  const termos = new Set(pedido.duvidas.map(({ termo }) => termo));
  const deAntes = pedido.duvidasGuardadas.filter(({ termo }) => !termos.has(termo));
  pedido.duvidas = [...pedido.duvidas, ...deAntes];
  pedido.duvidasGuardadas = [];
}
