/*
 * Takes payments and changes what the sale comes to, by discount or surcharge. Each method builds
 * a script, runs it through `mexerNaVenda` or `mudarOTotal`, and hands the pending answer to
 * `contar`, which words either the success or the refusal. The amounts told come from the script's
 * answer, not from the request, except for the cash received. They are repeated in `valores` as
 * plain numbers next to the text.
 */
import { jsDoAcrescimo, jsDoDesconto } from '../../caixa/ajustes.ts';
import { jsDePagarPelaVoz } from '../../caixa/pagamento.ts';
import { jsDoPagamentoAvulso } from '../../caixa/valorLivre.ts';
import { reaisDaVoz } from '../../dinheiroFalado.ts';
import { mexerNaVenda, mudarOTotal } from '../../fazer/programa.ts';
import type { Acao, ActionOutcome } from '../tipos.ts';
import { oCliente } from './fiado.ts';
import type { Maos } from './maos.ts';
import { contar, FALTA_CONFIRMAR, naoDeu, SEM_CAIXA } from './resultado.ts';

/**
 * The optional flags tell how far the payment got. With none of them set, it is merely open on the
 * screen.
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
  // A customer is looked up just for `Fiado` with a name given. Otherwise the name stays empty,
  // which later skips the sentence about the account.
  const achado = forma === 'Fiado' && acao.cliente ? await oCliente(acao.cliente, maos) : { cliente: '' };
  // A `texto` here means that no customer was settled on. Returning now keeps the sale untouched.
  if (achado.texto !== undefined) return naoDeu(achado.texto);
  const { cliente } = achado;
  return contar<Pago>(
    mexerNaVenda(maos, jsDePagarPelaVoz({ forma, cliente, recebido, finalizar })),
    SEM_CAIXA,
    ({ total, pix, tef, finalizada }) => {
      const [valor, valores] = [reaisDaVoz(total), [total]];
      // PIX and card come before the test of `finalizada`: an answer still waiting for either
      // would otherwise be told as a payment to confirm on the screen.
      if (pix) return { texto: `O QR Code do PIX está na tela: ${valor}.`, valores };
      if (tef) {
        const texto = `Passa o cartão na maquininha: ${valor}.`;
        return { texto, valores, dizer: 'Passa o cartão na maquininha.' };
      }
      if (!finalizada)
        return { texto: `Abri o pagamento: ${valor}. Confirme na tela.`, valores, dizer: FALTA_CONFIRMAR };
      if (cliente) return { texto: `Lancei ${valor} no fiado de ${cliente}.`, valores };
      // Change is told just for cash that covers the total. Exact cash passes this test and is
      // told as a change of zero.
      if (forma !== 'Dinheiro' || recebido === null || recebido < total)
        return { texto: `Venda fechada: ${valor}.`, valores };
      // Subtracting decimals leaves crumbs: 10 received for 9.9 gives 0.09999999999999964, which
      // becomes 0.1 once rounded to cents.
      const troco = Math.round((recebido - total) * 100) / 100;
      return {
        texto: `Venda fechada. O troco é ${reaisDaVoz(troco)}.`,
        valores: [total, troco, recebido],
      };
    },
  );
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
 * Without a `produto` the script gets an empty code. When the answer names no `item`, the sentence
 * leaves out the part with `na`.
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

export const porAcrescimo = (quanto: Acao<'acrescimo'>, maos: Maos): Promise<ActionOutcome> =>
  contar<{ acrescimo: number; total: number }>(
    mudarOTotal(maos, jsDoAcrescimo(quanto)),
    'Não consegui pôr o acréscimo.',
    ({ acrescimo, total }) => ({
      texto: `Pus ${reaisDaVoz(acrescimo)} de acréscimo. A venda ficou em ${reaisDaVoz(total)}.`,
      valores: [acrescimo, total],
    }),
  );
