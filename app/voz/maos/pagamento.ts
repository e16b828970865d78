/*
 * Takes payments and changes what a sale comes to. `pagar` can go all the way to a closed sale,
 * while `cobrar` opens the payment and leaves the confirmation to the screen. Payments go through
 * `mexerNaVenda`, and discounts and surcharges through `mudarOTotal`. The spoken amounts come from
 * the page's reply, and most outcomes repeat them as numbers in `valores`.
 */
import { jsDoAcrescimo, jsDoDesconto } from '../caixa/ajustes.ts';
import { jsDePagarPelaVoz, jsDoPagamento } from '../caixa/pagamento.ts';
import { jsDoPagamentoAvulso } from '../caixa/valorLivre.ts';
import { emReaisFalado, reaisDaVoz } from '../dinheiroFalado.ts';
import { oCliente } from './fiado.ts';
import type { Maos } from './maos.ts';
import { mexerNaVenda, mudarOTotal, SEM_CAIXA as SEM_CAIXA_ABERTO } from './programa.ts';
import { contar, FALTA_CONFIRMAR, naoDeu, SEM_CAIXA } from './resultado.ts';
import type { Acao, ActionOutcome, FormaDePagar } from './tipos.ts';
import { lerOCarrinho } from './venda.ts';

/**
 * The reply to a payment. The optional flags tell how far it got: a code on the screen, a terminal
 * waiting, or a finished sale; with none of them, the payment is merely open.
 */
interface Pago {
  total: number;
  pix?: true;
  /** The terminal waits for the card. */
  tef?: true;
  finalizada?: true;
}

export async function pagar(acao: Acao<'pagar'>, maos: Maos): Promise<ActionOutcome> {
  const { forma, finalizar, recebido } = acao;
  // The customer is looked up only for Fiado with a name. Other payments carry an empty name,
  // which also keeps them out of the account sentence below.
  const achado = forma === 'Fiado' && acao.cliente ? await oCliente(acao.cliente, maos) : { cliente: '' };
  if (achado.texto !== undefined) return naoDeu(achado.texto);
  const { cliente } = achado;
  return contar<Pago>(
    mexerNaVenda(maos, jsDePagarPelaVoz({ forma, cliente, recebido, finalizar })),
    SEM_CAIXA,
    ({ total, pix, tef, finalizada }) => {
      const [valor, valores] = [reaisDaVoz(total), [total]];
      // The waiting states come first: with a code or a terminal pending, nothing may be told as
      // closed.
      if (pix) return { texto: `O QR Code do PIX está na tela: ${valor}.`, valores };
      if (tef) {
        const texto = `Passa o cartão na maquininha: ${valor}.`;
        return { texto, valores, dizer: 'Passa o cartão na maquininha.' };
      }
      if (!finalizada)
        return { texto: `Abri o pagamento: ${valor}. Confirme na tela.`, valores, dizer: FALTA_CONFIRMAR };
      if (cliente) return { texto: `Lancei ${valor} no fiado de ${cliente}.`, valores };
      // Change is told only for cash with a known amount that covers the total; an exact amount
      // gives a change of zero.
      if (forma !== 'Dinheiro' || recebido === null || recebido < total)
        return { texto: `Venda fechada: ${valor}.`, valores };
      // Rounding to cents removes what binary fractions leave behind: 50 for a sale of 30.51 gives
      // 19.49.
      const troco = Math.round((recebido - total) * 100) / 100;
      return {
        texto: `Venda fechada. O troco é ${reaisDaVoz(troco)}.`,
        valores: [total, troco, recebido],
      };
    },
  );
}

/**
 * Completes "Cobro ..." in the confirming question and "Abri o pagamento ..." below, so each entry
 * needs its own preposition.
 */
export const NA_FORMA: Record<FormaDePagar, string> = {
  PIX: 'no PIX',
  Cartão: 'no cartão de crédito',
  Débito: 'no débito',
  Dinheiro: 'em dinheiro',
  Fiado: 'no fiado',
};

export const cobrar = ({ forma, recebido }: Acao<'cobrar'>, maos: Maos): Promise<ActionOutcome> =>
  contar<{ total: number }>(
    mexerNaVenda(maos, jsDoPagamento(forma, recebido)),
    SEM_CAIXA_ABERTO,
    ({ total }) => {
      // Without a form of payment the window opens for the choice to be made there, and no amount
      // is told.
      if (!forma) return { texto: 'Abri o pagamento. Confirme na tela.' };
      const aberto = `Abri o pagamento ${NA_FORMA[forma]}`;
      if (recebido === null) return { texto: `${aberto}: ${emReaisFalado(total)}. Confirme na tela.` };
      // Negative when the money doesn't cover the bill: 20 for 25 gives −5, and the sentence then
      // says so instead of naming change.
      const troco = Math.round((recebido - total) * 100) / 100;
      return {
        texto:
          troco < 0
            ? `${aberto}, mas ${emReaisFalado(recebido)} não cobre a conta de ${emReaisFalado(total)}. Confirme na tela.`
            : `${aberto}: recebendo ${emReaisFalado(recebido)}, o troco é ${emReaisFalado(troco)}. Confirme na tela.`,
      };
    },
  );

/** "Faz por vinte": the discount follows from what the sale comes to. */
export async function fazerPor({ valor }: Acao<'fazer_por'>, maos: Maos): Promise<ActionOutcome> {
  const carrinho = await lerOCarrinho(maos);
  if (!carrinho) return naoDeu(SEM_CAIXA_ABERTO);
  // The discount is the gap to the wanted price: a sale of 25.50 for 20 gives 5.50. At zero or
  // below, the price asked is not lower than the sale, and nothing is changed.
  const desconto = Math.round((carrinho.total - valor) * 100) / 100;
  return desconto > 0
    ? darDesconto({ tipo: 'desconto', valor: desconto }, maos)
    : naoDeu(`Não dei desconto: a venda está em ${reaisDaVoz(carrinho.total)}.`);
}

/** An amount without any product. */
export const pagarAvulso = (
  { valor, forma, texto }: Acao<'pix_avulso'>,
  maos: Maos,
): Promise<ActionOutcome> =>
  contar<{ valor: number; pix?: true }>(
    mexerNaVenda(maos, jsDoPagamentoAvulso({ valor, forma, descricao: texto })),
    'Não consegui abrir o pagamento.',
    ({ valor, pix }) =>
      pix
        ? { texto: `Gerei o PIX de ${reaisDaVoz(valor)}. O QR Code está na tela.`, valores: [valor] }
        : {
            texto: `Abri o pagamento de ${reaisDaVoz(valor)} no ${forma}. Confirme na tela.`,
            valores: [valor],
            dizer: FALTA_CONFIRMAR,
          },
  );

/**
 * An empty `codigo` stands for a discount without a product. `item` decides the wording: when it
 * is empty, the "na ..." part drops out.
 */
export const darDesconto = ({ produto, ...quanto }: Acao<'desconto'>, maos: Maos): Promise<ActionOutcome> =>
  contar<{ desconto: number; descontoTotal: number; total: number; item: string }>(
    mudarOTotal(maos, jsDoDesconto({ ...quanto, codigo: produto?.id ?? '' })),
    'Não consegui dar o desconto.',
    ({ desconto, descontoTotal, total, item }) => ({
      texto: `Dei ${reaisDaVoz(desconto)} de desconto${item && ` na ${item}`}. A venda ficou em ${reaisDaVoz(total)}.`,
      valores: [desconto, descontoTotal, total],
    }),
  );

/**
 * Tells the surcharge and the new total from the page's reply, so a percentage is spoken as the
 * money it came to.
 */
export const porAcrescimo = (quanto: Acao<'acrescimo'>, maos: Maos): Promise<ActionOutcome> =>
  contar<{ acrescimo: number; total: number }>(
    mudarOTotal(maos, jsDoAcrescimo(quanto)),
    'Não consegui pôr o acréscimo.',
    ({ acrescimo, total }) => ({
      texto: `Pus ${reaisDaVoz(acrescimo)} de acréscimo. A venda ficou em ${reaisDaVoz(total)}.`,
      valores: [acrescimo, total],
    }),
  );
