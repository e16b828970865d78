/*
 * Puts the state of the shop's InfinitePay into words and checks a tag before it is stored.
 * `previaDaTag` first brings the text to its stored form and then has `erroDaTag` judge that form,
 * so the tag and the reason belong together.
 */
import type { Tom } from '../pecas/selo.tsx';
import type { InfinitePayState } from './contrato.ts';

export const SITUACAO_DA_INFINITEPAY: Record<InfinitePayState['situacao'], { texto: string; tom: Tom }> = {
  sem_tag: { texto: 'Não configurada', tom: 'neutro' },
  aguardando_verificacao: { texto: 'Aguardando verificação', tom: 'ruim' },
  ativo: { texto: 'Ativa — recebendo os pedidos online', tom: 'bom' },
  guardado: { texto: 'Desligada — o cliente não vê a opção', tom: 'neutro' },
};

/**
 * Two to 40 characters: a letter or digit, then 1 to 39 more, so 'a' is refused.
 */
const FORMA_DA_TAG = /^[a-z0-9][a-z0-9._-]{1,39}$/;

/** How the tag will be stored, or what is wrong with it. The server decides by the same rule. */
export function previaDaTag(escrita: string): { tag: string; erro: string } {
  // ' $SuaLoja ' becomes 'sualoja'. The second trim takes the space left in '$ loja'; one sign is
  // removed, so '$$loja' keeps one and is refused.
  const tag = escrita.trim().toLowerCase().replace(/^\$/, '').trim();
  return { tag, erro: erroDaTag(tag) };
}

function erroDaTag(tag: string): string {
  if (!tag) return 'Digite a sua InfiniteTag.';
  // Comes before the general form, which would refuse a space too, but with a vaguer reason.
  if (/\s/.test(tag)) return 'A InfiniteTag não tem espaço no meio.';
  if (tag.includes('$')) return 'A InfiniteTag tem um $ só, no começo.';
  return FORMA_DA_TAG.test(tag) ? '' : 'Use só letras sem acento, números, ponto, traço ou sublinhado.';
}

/** The web panel says the same four sentences, word for word. */
export function textoDoInterruptor({
  recebe_online,
  tem_mercadopago,
}: Pick<InfinitePayState, 'recebe_online' | 'tem_mercadopago'>): string {
  if (recebe_online) {
    return tem_mercadopago
      ? 'O cliente escolhe: PIX ou cartão pelo Mercado Pago, ou a página da InfinitePay. Cada pedido é conferido onde foi pago.'
      : 'O cliente vê a opção “Pagar pela InfinitePay” no pedido.';
  }
  return tem_mercadopago
    ? 'Desligada: o cliente paga online só pelo Mercado Pago.'
    : 'Desligada: a loja não oferece pagamento online — só na entrega ou no balcão.';
}
