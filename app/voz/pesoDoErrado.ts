import { frases, simplificar } from '../lingua/frases.ts';
import { ehSoPergunta, formaDe } from './balcao/decidir.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import type { Ordem } from './balcao/ordem.ts';
import type { Pergunta } from './balcao/pergunta.ts';

/** How sure the till has to be before it does something by itself. */

/**
 * How much worse it is when something is done that nobody has said than when it has to be said again. Found with thousands of
 * sentences that nothing had been learnt from.
 */
const PESO = 90;
/**
 * "Troca a skol por brahma", "tira o gelo": whoever says that the sale is to change looks at it. "Vou tirar outra", of a copy,
 * only tells what somebody does.
 */
const PESO_DA_MUDANCA = 6;
const MANDA_MUDAR = /(?<!\bvou )\b(?:tir|troc|troqu|cancel|mud)\w+\b|\b(?:em vez|no lugar)\b/;
/**
 * What was only told or shown needs no taking back; and whoever has just told which one, or has ordered a payment and nothing
 * else, is not asked once more.
 */
const PESO_DE_NADA = 1;
/** The payment is opened on the screen, and taken there. */
const PESO_DO_PAGAMENTO = 24;
/** "Só isso, pode fechar a conta", "crédito" order it and nothing else; "ele fecha a conta amanhã" only tells of it. */
const COBRA = /\b(?:fech|cobr|finaliz|encerr)ar?\b/;
const SO_COBRAR = frases(
  'fecha, fechar, cobra, cobrar, finaliza, finalizar, encerra, encerrar, pode, só isso, é só isso, mais nada',
  'pix, no pix, débito, no débito, crédito, no crédito, cartão, no cartão, dinheiro, no dinheiro, em dinheiro',
  'a conta, essa conta, a venda, essa venda, a compra, o pedido, tudo, dela, dele, aqui, aí, pra mim, por favor, então',
);
/** "Ele já pagou", "vocês aceitam débito" order no payment. */
const NAO_SE_PAGA = /\bn(?:ão|em)\b|\b(?:ainda|j[áa]|antes|depois|(?:aceit|cancel|estorn)\w+)(?![\wà-ü])/i;

/** "Quer um café?", "vai pagar no pix?": said to a customer, and done only after a yes. "Pode fechar?", "me vê um café, tá?" are not. */
const PESO_DO_QUE_SE_PERGUNTA = 10_000;
const PERGUNTA_AO_CLIENTE =
  /^(?!.*\bquanto\b)(?!\s*pode\b)(?!.*(?:\bn[ée]|\bt[áa]|viu|ok|certo|favor|beleza)\s*\?\s*$).*\?\s*$/i;

const soMostra = (ordem: Ordem): boolean =>
  ehSoPergunta(ordem) || (!ordem.pergunta && ordem.acoes.every(({ tipo }) => tipo === 'ir_para'));

export function pesoDoErrado(
  { ordem, leitura }: Desfecho,
  { pergunta, dita }: { pergunta: Pergunta | null; dita: string },
): number {
  if (soMostra(ordem) || (pergunta && leitura.atos.some(({ ato }) => ato === 'escolhe'))) return PESO_DE_NADA;
  if (PERGUNTA_AO_CLIENTE.test(dita)) return PESO_DO_QUE_SE_PERGUNTA;
  const simples = simplificar(dita);
  const soCobra = ordem.acoes.length > 0 && ordem.acoes.every(({ tipo }) => tipo === 'cobrar');
  if (soCobra && !NAO_SE_PAGA.test(dita))
    return (COBRA.test(simples) || formaDe(simples)) && SO_COBRAR.formam(simples)
      ? PESO_DE_NADA
      : PESO_DO_PAGAMENTO;
  const soMuda = ordem.acoes.every(({ tipo }) => tipo === 'tirar' || tipo === 'trocar');
  return soMuda && MANDA_MUDAR.test(simples) ? PESO_DA_MUDANCA : PESO;
}
