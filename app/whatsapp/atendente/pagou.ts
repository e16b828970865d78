import { frases } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import { dizer, semResposta } from './conversa.ts';
import { comALojaAte } from './limites.ts';
import { recente } from './recente.ts';
import type { Decisao, Vez } from './tipos.ts';

/** Behind the code of a PIX most write that they have paid, or send the receipt. */

const MINUTOS_DO_PIX = 60;
/** A photo that comes later may show what is wrong with the food. */
const MINUTOS_DO_COMPROVANTE = 15;
/** Whoever has more to tell has something else to say. */
const PALAVRAS = 9;

const PAGOU = frases(
  'paguei, pago, paga, pagamos, pagou, comprovante, recibo, transferi, transferido, pix feito, fiz o pix, fiz pix, fiz um pix',
  'feito o pix, feito pix, enviei o pix, enviei pix, mandei o pix, mandei pix, pix enviado, pix mandado, pix realizado',
  'fiz o pagamento, pagamento feito, pagamento realizado, pagamento efetuado, fiz a transferência, transferência feita',
);
const DIZEM_QUE_PAGOU: readonly string[] = 'paga conversa fala agradece cumprimenta reclama sim espera'.split(
  ' ',
);
const OUTRA_COISA = /\b(?:n(?:ao)?|mas|cade|errad[oa]|duas vezes|vou|quando|chegou|veio|faltou)\b/;

export function disseQuePagou(vez: Vez, atos: readonly Ato[]): boolean {
  const normal = atos.map((ato) => ato.normal).join(' ');
  return (
    esperaOPix(vez) &&
    atos.every(({ ato, dito }) => DIZEM_QUE_PAGOU.includes(ato) && !dito.includes('?')) &&
    normal.split(' ').length <= PALAVRAS &&
    PAGOU.estaEm(normal) &&
    !OUTRA_COISA.test(normal)
  );
}

/** Her last order has a PIX that may not be paid yet, she is making no other, and nobody of the shop talks with her. */
const esperaOPix = ({ estado, estado: { conversa }, agora }: Vez, minutos = MINUTOS_DO_PIX): boolean =>
  comALojaAte(estado, agora) <= agora &&
  conversa.pedido === null &&
  conversa.ultimoPedido?.pix != null &&
  recente(conversa.ultimoPedido.em, minutos, agora);

/** A photo or a document. */
export const podeSerOComprovante = (vez: Vez): boolean => esperaOPix(vez, MINUTOS_DO_COMPROVANTE);

export function agradecerOPix(vez: Vez): Decisao {
  const { ultimoPedido } = vez.estado.conversa;
  // The receipt often comes in two pages, behind "paguei".
  if (!ultimoPedido || ultimoPedido.pagou) return semResposta(vez, 'menu já foi há pouco');
  const soALojaVe = ultimoPedido.pix === 'loja';
  const texto = soALojaVe
    ? 'Beleza! 🙂 Já avisei a loja: ela confere o pagamento e começa a preparar.'
    : 'Beleza! 🙂 Assim que o pagamento cair, a loja começa a preparar e eu te aviso por aqui.';
  return dizer(
    vez,
    { acao: 'produto', texto, achou: true, ...(soALojaVe && { ficaComALoja: 'chamando' }) },
    { ultimoPedido: { ...ultimoPedido, pagou: true } },
  );
}
