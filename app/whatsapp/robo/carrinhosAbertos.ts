import { gravarInteiro } from '../../base/arquivos.ts';
import { gravarDentroDe } from '../../base/gravacoes.ts';
import { numeroDe, type Registro, registroDe, textoDe } from '../../base/valores.ts';
import { MINUTOS_MONTANDO_PEDIDO } from '../atendente/limites.ts';
import { MINUTO } from '../atendente/recente.ts';
import type { PedidoAberto } from '../atendente/tipos.ts';
import { fechamentoGuardado } from '../pedido/fechamentoDoPedido.ts';
import { lerCarrinho, lerRegistros } from './doDisco.ts';

const MS_ATE_GRAVAR = 200;
const VALIDADE_MS = MINUTOS_MONTANDO_PEDIDO * MINUTO;

/** What the customer would have to say again. A question that was open is asked once more. */
interface Guardado extends Pick<PedidoAberto, 'carrinho' | 'respostas' | 'notas' | 'fechando'> {
  em: number;
}

export type CarrinhosAbertos = ReturnType<typeof abrirCarrinhos>;

/**
 * The orders that customers are putting together. A program that starts anew in the middle of one would meet her "sim"
 * with silence, and she would wait for food that nobody makes.
 */
export function abrirCarrinhos(arquivo: string, agora: () => number) {
  const deAntes = new Map(
    lerRegistros(arquivo)
      .map((lido) => [textoDe(lido.telefone), lerGuardado(lido)] as const)
      .filter(([, { em, carrinho }]) => carrinho.length > 0 && agora() - em < VALIDADE_MS),
  );
  const abertos = new Map<string, Guardado>(deAntes);
  const gravarEmBreve = gravarDentroDe(MS_ATE_GRAVAR, 'os pedidos em aberto do WhatsApp', () =>
    gravarInteiro(arquivo, JSON.stringify([...abertos].map(([telefone, um]) => ({ telefone, ...um })))),
  );

  return {
    deAntes: deAntes as ReadonlyMap<string, Guardado>,
    /** As it stands after her message. */
    anotar(telefone: string, pedido: PedidoAberto | null): void {
      if (!arquivo || (!pedido && !abertos.has(telefone))) return;
      abertos.delete(telefone);
      if (pedido) {
        const { carrinho, respostas, notas, fechando } = pedido;
        abertos.set(telefone, { em: agora(), carrinho, respostas, notas, fechando });
      }
      for (const [outro, { em }] of abertos) if (agora() - em >= VALIDADE_MS) abertos.delete(outro);
      gravarEmBreve();
    },
  };
}

const lerGuardado = ({ em, carrinho, respostas, notas, fechando }: Registro): Guardado => ({
  em: numeroDe(em) || 0,
  carrinho: lerCarrinho(carrinho),
  respostas: fechamentoGuardado(registroDe(respostas)),
  notas: Array.isArray(notas) ? notas.map(textoDe).filter(Boolean) : [],
  fechando: fechando === true,
});
