import { textoDe } from '../../base/valores.ts';
import { daUltimaHora } from '../atendente/limites.ts';
import { chaveDoAviso, type OrderForNotice, podeAvisar, textoDoAviso } from '../pedido/avisoDeStatus.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';
import type { UltimosPedidos } from './ultimosPedidos.ts';

export interface NoticeOutcome {
  enviado: boolean;
  /** Why it did not go, for whoever looks into it; empty when WhatsApp was asked to send it. */
  motivo: string;
}

const AVISOS_LEMBRADOS = 5000;

interface Opcoes {
  conexao(): ConexaoDoRobo;
  ultimosPedidos: UltimosPedidos;
  agora(): number;
}

/**
 * Customers hear how their order is getting on, once for each step, and only those who wrote to the shop: messages that
 * nobody asked for get a number banned.
 */
export function criarAvisosDoPedido({ conexao, ultimosPedidos, agora }: Opcoes) {
  const jaAvisados = new Set<string>();
  let envios: number[] = [];

  const recusar = (motivo: string): NoticeOutcome => ({ enviado: false, motivo });

  return async function avisarOStatus(pedido: OrderForNotice, momento: string): Promise<NoticeOutcome> {
    const telefone = textoDe(pedido.cliente_telefone);
    if (!telefone) return recusar('pedido sem telefone');
    const daConversa = pedido.origem === 'whatsapp';
    if (!daConversa && !conexao().caixaDeEntrada.podeResponder(telefone)) {
      return recusar('pedido que não veio da conversa, e o número nunca escreveu para a loja');
    }
    if (daConversa && momento === 'recebido') return recusar('a conversa já confirmou o pedido');
    // Also when nothing is said now: she may ask later.
    ultimosPedidos.anotar(telefone, pedido);

    const pedidoId = textoDe(pedido.id) || textoDe(pedido.numero_exibicao);
    const entregue = chaveDoAviso(pedidoId, 'delivered');
    const desfaz = momento === 'entrega_desfeita';
    if (desfaz && !jaAvisados.has(entregue)) return recusar('o cliente não chegou a receber o entregue');
    const texto = textoDoAviso(pedido, momento);
    if (!texto) return recusar('momento sem mensagem');

    const agoraMesmo = agora();
    envios = daUltimaHora(envios, agoraMesmo);
    // A correction is news after each delivery that was marked by mistake.
    const outros = desfaz ? new Set<string>() : jaAvisados;
    const { pode, motivo } = podeAvisar({ pedidoId, momento, jaAvisados: outros, envios, agora: agoraMesmo });
    if (!pode) return recusar(motivo);

    // Before the first wait: the panel may ask twice in one moment.
    const chave = chaveDoAviso(pedidoId, momento);
    jaAvisados.add(chave);
    if (desfaz) jaAvisados.delete(entregue);
    envios.push(agoraMesmo);
    const { ok } = await conexao().enviar(telefone, texto);
    if (!ok) {
      // It never left, so it may still go, and costs nothing.
      jaAvisados.delete(chave);
      if (desfaz) jaAvisados.add(entregue);
      const lugar = envios.indexOf(agoraMesmo);
      if (lugar >= 0) envios.splice(lugar, 1);
    }
    for (const antiga of jaAvisados) {
      if (jaAvisados.size <= AVISOS_LEMBRADOS) break;
      jaAvisados.delete(antiga);
    }
    return { enviado: ok, motivo: '' };
  };
}
