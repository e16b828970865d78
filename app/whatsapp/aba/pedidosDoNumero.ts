import { type ContaDaLoja, chamarPelaLoja, type RespostaDaLoja } from '../../base/contaDaLoja.ts';
import type { Resposta } from '../../base/resposta.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import type { PedidoDoNumero } from '../../paginas/whatsapp/contrato.ts';

const SEGUNDOS_DE_ESPERA = 20;

/** The open orders that a map pin may still join; with `todos`, everything this number ever ordered. */
export async function pedidosDoNumero(
  conta: ContaDaLoja,
  telefone: string,
  todos: boolean,
): Promise<Resposta<{ pedidos: PedidoDoNumero[] }>> {
  const quais = todos ? 'pedidos-do-numero' : 'pedidos-em-aberto-do-whatsapp';
  const resposta = await chamarPelaLoja(conta, `${quais}?telefone=${encodeURIComponent(telefone)}`, {
    segundos: SEGUNDOS_DE_ESPERA,
  });
  if (!resposta.ok) return recusa(resposta, 'ver os pedidos', 'não consegui ler os pedidos');
  return { ok: true, pedidos: Array.isArray(resposta.dados) ? resposta.dados.filter(ehPedido) : [] };
}

/** All but the id may be missing, and the page reads it so. */
const ehPedido = (valor: unknown): valor is PedidoDoNumero => textoDe(registroDe(valor).id) !== '';

interface Lugar {
  latitude: number;
  longitude: number;
  /** The address that the customer wrote gives way to the one of the map. */
  substituirEndereco: boolean;
}

/** Puts the map pin that a customer sent into her order. The server decides which address is written. */
export async function usarLocalizacaoNoPedido(
  conta: ContaDaLoja,
  pedidoId: string,
  { latitude, longitude, substituirEndereco }: Lugar,
): Promise<Resposta<{ endereco_do_mapa?: string | null }>> {
  const resposta = await chamarPelaLoja(
    conta,
    `pedidos/${encodeURIComponent(pedidoId)}/localizacao-do-whatsapp`,
    {
      method: 'PUT',
      corpo: { latitude, longitude, substituir_endereco: substituirEndereco },
      segundos: SEGUNDOS_DE_ESPERA,
    },
  );
  if (!resposta.ok) return recusa(resposta, 'mexer no pedido', 'não consegui usar a localização');
  return { ...registroDe(resposta.dados), ok: true };
}

function recusa(
  resposta: Exclude<RespostaDaLoja, { ok: true }>,
  para: string,
  padrao: string,
): { ok: false; erro: string } {
  if (resposta.status === null) {
    return {
      ok: false,
      erro: resposta.enviado ? padrao : `entre na sua conta da Vitrine para ${para}`,
    };
  }
  const { error, erro } = registroDe(resposta.dados);
  return { ok: false, erro: textoDe(error) || textoDe(erro) || padrao };
}
