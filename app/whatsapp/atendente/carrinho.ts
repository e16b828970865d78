import { somarAoCarrinho, textoDoCarrinho } from '../pedido/carrinhoDaConversa.ts';
import { MAXIMO_POR_ITEM } from '../pedido/dinheiro.ts';
import { fechamentoNovo, tituloDoPagamento } from '../pedido/fechamentoDoPedido.ts';
import type { CartLine } from '../pedido/tipos.ts';
import { textoDaDuvida } from '../produtos/pedidoPorNome.ts';
import { notasDoPedido } from './anotacoes.ts';
import { recente } from './limites.ts';
import type { LastOrderMemo, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

const MINUTOS_PARA_JUNTAR = 60;

export const pedidoNovo = (agora: number, carrinho: readonly CartLine[] = []): PedidoAberto => ({
  desde: agora,
  carrinho,
  entrou: [],
  cortados: [],
  duvidas: [],
  duvidasGuardadas: [],
  perguntando: null,
  respostas: fechamentoNovo(),
  notas: [],
  ofereceuAVitrine: false,
});

/** The order that is being put together; a new one when there is none. */
export function abrirPedido({ estado, agora }: Vez): PedidoAberto {
  estado.pedido ??= pedidoNovo(agora);
  return estado.pedido;
}

/** Whoever adds a product is not answering the question of a closing any longer; her answers stay. */
export function porNoCarrinho(pedido: PedidoAberto, linhas: readonly CartLine[]): void {
  const pedidas = [...pedido.carrinho, ...linhas];
  pedido.carrinho = somarAoCarrinho(pedido.carrinho, linhas);
  pedido.cortados = pedido.carrinho
    .filter((linha) => unidades(pedidas.filter((uma) => mesmaLinha(uma, linha))) > linha.quantidade)
    .map(({ nome }) => nome);
  pedido.entrou = linhas;
  pedido.perguntando = null;
}

const unidades = (linhas: readonly CartLine[]): number =>
  linhas.reduce((total, { quantidade }) => total + quantidade, 0);

export const mesmaLinha = (a: CartLine, b: CartLine): boolean =>
  a.produto === b.produto && a.numero === b.numero;

/** The parts of a reply that are not empty, one blank line apart. */
export const respostaDoPedido = (...partes: readonly string[]): ReplyPlan & { acao: 'pedido' } => ({
  acao: 'pedido',
  texto: partes.filter(Boolean).join('\n\n'),
});

/** The cart with its total, and the one question that stands last: a doubt, or whether that is all. */
export function mostrarOCarrinho(vez: Vez, pedido: PedidoAberto, antes = ''): ReplyPlan & { acao: 'pedido' } {
  const [duvida] = pedido.duvidas;
  const convite = pedido.carrinho.length > 0 ? conviteParaFechar(vez) : '';
  const cortados = pedido.cortados.map((nome) => `*${nome}*`).join(', ');
  pedido.cortados = [];
  return respostaDoPedido(
    antes,
    cortados && `Por aqui eu anoto até ${MAXIMO_POR_ITEM} de cada: deixei ${MAXIMO_POR_ITEM} de ${cortados}.`,
    [textoDoCarrinho(pedido.carrinho), ...oQueJaDisse(vez, pedido)].filter(Boolean).join('\n'),
    duvida ? textoDaDuvida(duvida) : convite,
  );
}

/** So that she need not say it again. */
function oQueJaDisse({ aVenda }: Vez, pedido: PedidoAberto): string[] {
  if (pedido.carrinho.length === 0) return [];
  const { entrega, endereco, pagamento } = pedido.respostas;
  const notas = notasDoPedido(pedido, new Set(aVenda.map(({ nome }) => nome)));
  const linhas = [
    entrega === 'pickup' && '🏪 *Retirada* na loja',
    entrega === 'delivery' && (endereco ? `🛵 *Entrega em:* ${endereco}` : '🛵 *Entrega*'),
    pagamento && `💳 *Pagamento:* ${tituloDoPagamento(pagamento, entrega)}`,
    notas.length > 0 && `📝 ${notas.join('\n📝 ')}`,
  ].filter((linha) => linha !== false && linha !== null);
  return linhas.length > 0 ? ['', ...linhas] : [];
}

/** The question which of several products she meant, when one still waits. */
export function perguntarDeNovo(
  pedido: PedidoAberto,
  antes: string,
): (ReplyPlan & { acao: 'pedido' }) | null {
  pedido.duvidas = [...pedido.duvidas, ...pedido.duvidasGuardadas];
  pedido.duvidasGuardadas = [];
  const [duvida] = pedido.duvidas;
  return duvida ? respostaDoPedido(antes, textoDaDuvida(duvida)) : null;
}

/** The last order, while more can still be added to it. */
export function pedidoParaJuntar({ estado, agora }: Vez): LastOrderMemo | null {
  const { ultimoPedido, naoJuntar } = estado;
  return ultimoPedido && !naoJuntar && recente(ultimoPedido.em, MINUTOS_PARA_JUNTAR, agora)
    ? ultimoPedido
    : null;
}

export const comNumero = ({ numero }: LastOrderMemo): string => (numero ? ` *${numero}*` : '');

function conviteParaFechar(vez: Vez): string {
  const anterior = pedidoParaJuntar(vez);
  const junta = anterior && ` — aí eu pergunto se junta ao seu pedido${comNumero(anterior)}`;
  return `Quer mais alguma coisa? Se acabou, escreva *fechar*${junta ?? ''}.`;
}

/** A shop without a menu has no numbers to ask for. */
export const comoPedir = ({ cardapio }: Vez): string =>
  cardapio.length > 0
    ? 'Me manda os *números* do que você quer, por favor 🙂'
    : 'Me escreve o que você quer, por favor 🙂';
