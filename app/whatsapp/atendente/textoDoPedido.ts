import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import { textoDoCarrinho } from '../pedido/carrinhoDaConversa.ts';
import { tituloDoPagamento } from '../pedido/fechamentoDoPedido.ts';
import { textoDaDuvida } from '../produtos/duvidas.ts';
import { notasDoPedido } from './anotacoes.ts';
import { comNumero, pedidoParaJuntar } from './juntar.ts';
import type { PedidoAberto, Vez } from './tipos.ts';

/** The open order as she reads it, with the question below it. */

/** The cart with its total, and what she has said of the order, so that she need not say it again. */
export function textoDoPedido({ aVenda }: Vez, pedido: PedidoAberto): string {
  if (pedido.carrinho.length === 0) return '';
  const { entrega, endereco, pagamento } = pedido.respostas;
  const notas = notasDoPedido(pedido, aVenda);
  const dito = [
    entrega === 'pickup' && '🏪 *Retirada* na loja',
    entrega === 'delivery' && (endereco ? `🛵 *Entrega em:* ${endereco}` : '🛵 *Entrega*'),
    pagamento && `💳 *Pagamento:* ${tituloDoPagamento(pagamento, entrega)}`,
    notas.length > 0 && `📝 ${notas.join('\n📝 ')}`,
  ].filter((linha) => linha !== false && linha !== null);
  return [textoDoCarrinho(pedido.carrinho), ...(dito.length > 0 ? ['', ...dito] : [])].join('\n');
}

/** A shop without a menu has no numbers to ask for. */
export const comoPedir = ({ cardapio }: Vez): string =>
  cardapio.length > 0
    ? 'Me manda os *números* do que você quer, por favor 🙂'
    : 'Me escreve o que você quer, por favor 🙂';

/** What stands below a cart that may still grow: a doubt, or whether that is all. */
export function perguntaDoCarrinho(vez: Vez, { duvidas: [duvida], junta }: PedidoAberto): string {
  if (duvida) return textoDaDuvida(duvida);
  const anterior = pedidoParaJuntar(vez, junta);
  const depois =
    anterior && ` — aí eu ${junta ? 'junto' : 'pergunto se junta'} ao seu pedido${comNumero(anterior)}`;
  return `Quer mais alguma coisa? Se acabou, escreva *fechar*${depois ?? ''}.`;
}

/** The same question, by its name. */
export const oQuePergunta = ({ duvidas: [duvida] }: PedidoAberto): PerguntaNoAr =>
  duvida ? (duvida.palpite && duvida.opcoes.length === 1 ? 'palpite' : 'qual') : 'mais';

export const emLista = (termos: readonly string[]): string =>
  [...new Set(termos)].map((termo) => `*${termo}*`).join(', ');
