import { frases } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import { dizer } from './conversa.ts';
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

/** Her last order has a PIX that may not be paid yet, and she is making no other. */
const esperaOPix = ({ estado: { conversa }, agora }: Vez, minutos = MINUTOS_DO_PIX): boolean =>
  conversa.pedido === null &&
  conversa.ultimoPedido?.pix != null &&
  recente(conversa.ultimoPedido.em, minutos, agora);

/** A photo or a document. */
export const podeSerOComprovante = (vez: Vez): boolean => esperaOPix(vez, MINUTOS_DO_COMPROVANTE);

export function agradecerOPix(vez: Vez): Decisao {
  const texto = 'Beleza! 🙂 Assim que o pagamento cair, a loja começa a preparar e eu te aviso por aqui.';
  // What goes to the shop's own key nobody else can see.
  return vez.estado.conversa.ultimoPedido?.pix === 'loja'
    ? dizer(vez, {
        acao: 'produto',
        texto: 'Beleza! 🙂 Já avisei a loja: ela confere o pagamento e começa a preparar.',
        achou: true,
        ficaComALoja: 'chamando',
      })
    : dizer(vez, { acao: 'produto', texto, achou: true });
}
