/*
 * Lists the orders of a phone number in a panel of the conversation. When it appears, or the phone
 * changes, it asks the bridge and keeps the answer as a pair of orders and sentence. The sentence
 * covers the wait, an empty answer and a failure.
 */
import { useEffect, useState } from 'preact/hooks';
import { emReais } from '../../../base/reais.ts';
import { respostaDe } from '../../pecas/respostas.ts';
import type { PedidoDoNumero } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';
import { comoEsta, itensDe, tituloDoHistorico } from './pedidos.ts';

type Historico = { pedidos: readonly PedidoDoNumero[]; recado: string };

const PERGUNTANDO: Historico = { pedidos: [], recado: 'Perguntando à loja…' };
const NENHUM =
  'Nenhum pedido deste número ainda. Quando ela pedir — pela conversa, pelo site ou anotado no balcão — aparece aqui.';

/** Everything that this number ever ordered from the shop. */
export function HistoricoDePedidos({ telefone }: { telefone: string }) {
  const { ponte } = useMesa();
  const [{ pedidos, recado }, mudar] = useState(PERGUNTANDO);
  useEffect(() => {
    // The cleanup turns this off, so an answer that comes after the panel closed or the phone
    // changed is dropped and cannot overwrite a newer one.
    let aVista = true;
    const pergunta = ponte.pedidosDoNumero?.(telefone, true);
    if (!pergunta) return;
    respostaDe(pergunta, 'não consegui ler os pedidos').then((resposta) => {
      if (!aVista) return;
      // An empty recado hides the paragraph and leaves the list alone; with no orders the sentence
      // stands in for it.
      if (resposta.ok) mudar({ pedidos: resposta.pedidos, recado: resposta.pedidos.length ? '' : NENHUM });
      else mudar({ pedidos: [], recado: resposta.erro });
    });
    return () => {
      aVista = false;
    };
  }, [telefone]);
  return (
    <section class="historico">
      <h3>{tituloDoHistorico(pedidos)}</h3>
      {recado && <p>{recado}</p>}
      <ul>
        {pedidos.map((pedido) => (
          <li key={pedido.id}>
            <strong>{pedido.numero}</strong>
            <span>{comoEsta(pedido)}</span>
            <b>{emReais(pedido.total)}</b>
            {itensDe(pedido) && <small>{itensDe(pedido)}</small>}
          </li>
        ))}
      </ul>
    </section>
  );
}
