import { separarPedido, textoDoQueFaltou } from '../pedido/carrinhoDaConversa.ts';
import {
  comAQuantidadeDeAntes,
  entendeuAlgo,
  lerPedidoPorNome,
  pareceUmPedido,
  responde,
  textoDoQueNaoEntrou,
} from '../produtos/pedidoPorNome.ts';
import type { NameOrderReading, ProdutoPedido } from '../produtos/tipos.ts';
import { abrirPedido, mostrarOCarrinho, porNoCarrinho } from './carrinho.ts';
import { aprender } from './girias.ts';
import { linhaDoCarrinho } from './pratos.ts';
import { responderPedidoComoPergunta } from './produto.ts';
import type { MensagemRecebida, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/** A message outside an order that begins one. It must say more than one inside. */
export function abrirPeloNome(vez: Vez, mensagem: MensagemRecebida): ReplyPlan | null {
  const { texto } = mensagem;
  if (vez.aVenda.length === 0 || !pareceUmPedido(texto)) return null;
  if (!vez.pedidos) return responderPedidoComoPergunta(vez, mensagem);
  const lido = lerPeloNome(vez, texto);
  // A quantity is the sign of an order: "quero 2 palitinho", and not "quero uma informação".
  const contados = [...lido.naoAcheiContado, ...lido.demais];
  const ehPedido = entendeuAlgo(lido, { paraAbrir: true }) || contados.length > 0;
  return ehPedido ? somarPeloNome(vez, abrirPedido(vez), lido) : null;
}

/** Inside an order a name is enough. */
export function maisPeloNome(vez: Vez, pedido: PedidoAberto, texto: string): ReplyPlan | null {
  if (vez.aVenda.length === 0 || !pareceUmPedido(texto, { dentroDoPedido: true })) return null;
  const lido = lerPeloNome(vez, texto);
  const temOQueDizer =
    entendeuAlgo(lido) ||
    [lido.esgotados, lido.demais, lido.negados, lido.comEscolha].some(({ length }) => length > 0) ||
    // "Beleza" and "sem cebola" are no products that nobody found.
    (lido.naoAchei.length > 0 && pareceUmPedido(texto));
  return temOQueDizer ? somarPeloNome(vez, pedido, lido) : null;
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
  const linhas = [...pratos.itens, ...itens.map(linhaDoCarrinho)];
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

  const faltou = [textoDoQueFaltou(pratos), textoDoQueNaoEntrou(lido, { link: linkDaVitrine })];
  const soNaoAchei = naoAchei.length > 0 && !unico && duvidas.length === 0;
  return {
    ...mostrarOCarrinho(vez, pedido, faltou.filter(Boolean).join('\n')),
    ...(naoAchei.length > 0 && { naoAchei }),
    ...(soNaoAchei && { naoEntendeu: true }),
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
