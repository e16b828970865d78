import { dizer } from '../conversa.ts';
import { fechar } from '../fechamento.ts';
import { oQuePergunta, perguntaDoCarrinho, textoDoPedido } from '../textoDoPedido.ts';
import type { Decisao, Vez } from '../tipos.ts';
import type { AiSuggestion } from './tipos.ts';

/** An AI's own words. The cart that the rules have filled stands below them, with the question that waits. */
export function falar(vez: Vez, texto: string, sugeridos: readonly AiSuggestion[]): Decisao {
  const { pedido } = vez.estado.conversa;
  // A yes takes what it has offered.
  const mostrados = sugeridos.flatMap(({ termo, quantidade }) => {
    const { id, preco } = vez.aVenda.find(({ nome, esgotado }) => nome === termo && !esgotado) ?? {};
    return id && preco ? [{ produto: id, nome: termo, preco, dita: termo, quantidade }] : [];
  });
  if (pedido?.fechando) {
    const { plano, depois } = fechar(vez, pedido, { antes: [texto] });
    return { plano: 'texto' in plano ? { acao: 'conversa', texto: plano.texto } : plano, depois };
  }
  const aberto = pedido && pedido.carrinho.length + pedido.duvidas.length > 0 ? pedido : null;
  const partes = aberto ? [texto, textoDoPedido(vez, aberto), perguntaDoCarrinho(vez, aberto)] : [texto];
  const pergunta = mostrados.length > 0 ? 'palpite' : aberto ? oQuePergunta(aberto) : '';
  return dizer(
    vez,
    { acao: 'conversa', texto: partes.filter(Boolean).join('\n\n') },
    { pergunta, mostrados },
  );
}
