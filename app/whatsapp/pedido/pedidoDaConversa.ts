import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';
import { valorDe } from '../../base/reais.ts';
import { ehRegistro, registroDe, textoDe } from '../../base/valores.ts';
import type { ChatOrderBody, JoinOrderBody, OrderCallResult, ShopCapabilities } from './tipos.ts';

/** A customer waits in the conversation. */
const SEGUNDOS_DE_ESPERA = 20;

/** Null when nobody could be asked, which never means a shop that accepts nothing. */
export async function oQueALojaAceita(conta: ContaDaLoja): Promise<ShopCapabilities | null> {
  const resposta = await chamarPelaLoja(conta, 'pode-pedir-pelo-whatsapp', { segundos: SEGUNDOS_DE_ESPERA });
  if (!resposta.ok || !ehRegistro(resposta.dados)) return null;
  const { dados } = resposta;
  return {
    entrega: Boolean(dados.entrega),
    retirada: Boolean(dados.retirada),
    pagamento_online: Boolean(dados.pagamento_online),
    maquininha: Boolean(dados.maquininha),
    cardapio_publicado: Boolean(dados.cardapio_publicado),
    taxa_do_cliente: valorDe(dados.taxa_do_cliente),
    pedido_minimo: Math.max(0, valorDe(dados.pedido_minimo)),
  };
}

/**
 * Places an order, once. A call that broke half-way may have placed it, and a second one would send the food twice:
 * after a failure a person takes over.
 */
export const mandarOPedido = (corpo: ChatOrderBody, conta: ContaDaLoja): Promise<OrderCallResult> =>
  postar(conta, 'pedido-do-whatsapp', corpo);

/** Adds items to a placed order; once, for the same reason. */
export const somarAoPedido = (
  pedidoId: string,
  corpo: JoinOrderBody,
  conta: ContaDaLoja,
): Promise<OrderCallResult> =>
  postar(conta, `pedidos/${encodeURIComponent(pedidoId)}/somar-do-whatsapp`, corpo);

async function postar(conta: ContaDaLoja, rota: string, corpo: object): Promise<OrderCallResult> {
  const resposta = await chamarPelaLoja(conta, rota, { method: 'POST', corpo, segundos: SEGUNDOS_DE_ESPERA });
  if (resposta.ok) return { ok: true, pedido: registroDe(resposta.dados) };
  if (resposta.status === null) return { ok: false, enviado: resposta.enviado, erro: resposta.erro };
  const { status, dados } = resposta;
  return { ok: false, status, erro: textoDe(registroDe(dados).error) || `HTTP ${status}` };
}

/** Only then may the customer be invited to try again. */
export function comCertezaNaoEntrou(resultado: OrderCallResult): boolean {
  if (resultado.ok) return false;
  if (resultado.status === undefined) return !resultado.enviado;
  return resultado.status >= 400 && resultado.status < 500;
}

const TRADUCOES: readonly [RegExp, (nome: string) => string][] = [
  [/^store is offline/i, () => 'o delivery da loja está fechado agora'],
  [/^insufficient stock for product (.+)$/i, (nome) => `acabou o estoque de ${nome}`],
];
const ESCRITO_PARA_GENTE = /[à-úç]|\b(?:loja|pedido|faltam|atende|cardapio|retirada|entrega)\b/i;

/** Why the shop's own rules refused an order, in words for the customer; empty when it is not for her to read. */
export function motivoDaRecusa(status: number | undefined, erro: string): string {
  const motivo = erro.trim();
  if (status !== 409) return '';
  for (const [ingles, traduzir] of TRADUCOES) {
    const achado = ingles.exec(motivo);
    if (achado) return traduzir(achado[1] ?? '');
  }
  return ESCRITO_PARA_GENTE.test(motivo) ? motivo : '';
}
