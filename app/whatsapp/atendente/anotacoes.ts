import type { Leitura } from '../leitura/atos.ts';
import { responder } from '../pedido/fechamentoDoPedido.ts';
import { FALA_DO_PREPARO, PARA_A_LOJA, tirarAbertura } from '../produtos/pedidoPorNome.ts';
import type { PedidoAberto, Vez } from './tipos.ts';

/** What she says of her order beside its products, asked or not: nothing of it is asked a second time. */

/** As the closing understands them, so that a shop without delivery notes none. */
const PALAVRA = {
  delivery: 'entrega',
  pickup: 'retirada',
  cash: 'dinheiro',
  cartao_na_entrega: 'cartão',
  pix: 'pix',
} as const;

/** Whether there was anything new. */
export function anotar({ loja }: Vez, pedido: PedidoAberto, dito: Leitura): boolean {
  const antes = pedido.respostas;
  const notas = pedido.notas.length;
  const preencher = (campo: 'entrega' | 'pagamento', qual: keyof typeof PALAVRA) => {
    const { fechamento } = responder(pedido.respostas, campo, { texto: PALAVRA[qual], tipo: 'texto' }, loja);
    if (fechamento[campo] !== pedido.respostas[campo]) pedido.respostas = fechamento;
  };
  const como = dito.ato('entrega')?.como;
  if (como) preencher('entrega', como);
  const [forma, outra] = dito.ato('paga')?.formas ?? [];
  if (forma && !outra) preencher('pagamento', forma);
  const endereco = dito.ato('endereco');
  if (endereco && pedido.respostas.entrega !== 'pickup') porOEndereco(pedido, endereco.texto, endereco.certo);
  for (const ato of dito.atos) if (ato.ato === 'nota') porANota(pedido, ato.texto);
  return pedido.respostas !== antes || pedido.notas.length > notas;
}

/** A street takes the place of another; "apto 12" belongs to the street that there is. */
export function porOEndereco(pedido: PedidoAberto, texto: string, certo: boolean): void {
  const { endereco } = pedido.respostas;
  if (endereco.toLowerCase().includes(texto.toLowerCase())) return;
  const novo = certo || !endereco ? texto : `${endereco}, ${texto}`;
  // Where the house stands in no street that anybody knows is only a note.
  if (!certo && !endereco) porANota(pedido, texto);
  else pedido.respostas = { ...pedido.respostas, endereco: novo };
}

export function porANota(pedido: PedidoAberto, texto: string): void {
  const nota = texto.trim().slice(0, 200);
  if (nota && !pedido.notas.includes(nota) && pedido.notas.length < 20)
    pedido.notas = [...pedido.notas, nota];
}

/** How she wants it, in a message of its own: "um deles sem queijo". */
export function anotarNotas(pedido: PedidoAberto, dito: Leitura): boolean {
  const resto = tirarAbertura(dito.resto);
  if (dito.pergunta || pedido.carrinho.length === 0 || resto === '') return false;
  if (!FALA_DO_PREPARO.test(resto) && !PARA_A_LOJA.test(resto)) return false;
  const [unica, outra] = pedido.entrou;
  porANota(pedido, unica && !outra ? `${unica.nome}: ${dito.restoEscrito}` : dito.restoEscrito);
  return true;
}

/** As the shop reads them. What belonged to a product that has left the cart is gone with it. */
export const notasDoPedido = ({ notas, carrinho }: PedidoAberto, nomes: ReadonlySet<string>): string[] =>
  notas.filter((nota) => {
    const [, nome = ''] = /^([^:]+): /.exec(nota) ?? [];
    return !nomes.has(nome) || carrinho.some((linha) => linha.nome === nome);
  });
