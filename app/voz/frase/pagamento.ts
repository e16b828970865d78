import { frases } from '../../whatsapp/frases.ts';
import { valorFalado } from '../numeros.ts';
import type { FormaDita, Pagamento } from '../tipos.ts';
import { depoisDe, NUMERO_DITO } from './inicio.ts';

const FALA_EM_PAGAR =
  /\b(?:pagar|paga|pago|pagamento|vai ser|vai no|fecha|fechar|passa|passar|cobra|cobrar|recebe|receber|finaliza|finalizar)\b/;
const PERGUNTA_OU_RELATORIO = /\b(?:quanto|qto|quais|qual|hoje|ontem|semana|mes|entrou)\b/;
const ANTES_DA_FORMA = frases(`
  e, ai, vai, vai ser, sera, faz, fazer, manda, gera, pode ser, no, na, em, com, pelo, pela, o, a, de
`);
/** "Em dinheiro, ele tá me dando cem reais." */
const SO_A_FORMA =
  /^(?:pix|cartao|credito|debito|dinheiro|especie)(?: (?:de )?(?:credito|debito))?(?: (?:(?:ele|ela|o cliente|a cliente) )?(?:(?:ta|esta) )?(?:me )?(?:dando|deu|da|entregou|passou|pagando|com|de|nota de|uma nota de|troco pra|troco para) .+)?$/;

/** A debit card is a card too. */
const FORMAS: readonly (readonly [FormaDita, RegExp])[] = [
  ['PIX', /\bpix\b/],
  ['Débito', /\bdebito\b/],
  ['Cartão', /\bcredito\b|^(?!.*\bdebito\b).*\bcartao\b/],
  ['Dinheiro', /\b(?:dinheiro|especie|cash)\b/],
];
const POR_EDUCACAO = frases('por favor, faz favor, mesmo, pra mim, ai, viu');

/** Opens the payment screen in the form that was said; the shopkeeper confirms there. */
export function oPagamentoDaFrase(t: string, texto: string): Pagamento | null {
  if (!FALA_EM_PAGAR.test(t) && !depoisDe(ANTES_DA_FORMA, SO_A_FORMA, POR_EDUCACAO.tirar(t))) return null;
  if (PERGUNTA_OU_RELATORIO.test(t)) return null;
  const [forma, outra] = FORMAS.flatMap(([forma, dita]) => (dita.test(t) ? forma : []));
  if (!forma) return null;
  // "Metade no PIX e metade em dinheiro": on the screen.
  if (outra) return { tipo: 'pagamento' };
  const recebido = forma === 'Dinheiro' ? dinheiroEntregue(t, texto) : null;
  return { tipo: 'pagamento', forma, ...(recebido && { recebido }) };
}

const EM_ALGARISMOS = /(?<![\d.,])(?:[1-9]\d{0,2}\.\d{3}(?:,\d\d?)?|\d{1,5}(?:[.,]\d\d?)?)(?![.,]?\d)/g;
const DE_MESA = /\b(?:mesa|comanda)\s+(?:n[uú]mero\s+)?$/i;
const ENTREGOU = /\b(?:com|de|da|dando|deu|entregou|passou|troco pra|troco para) /g;
const VARIAS_NOTAS = new RegExp(
  `\\b(?!uma? )(?:${NUMERO_DITO}) (?:(?:notas?|cedulas?|moedas?)\\b|de (?:${NUMERO_DITO})\\b)`,
);

function dinheiroEntregue(t: string, texto: string): number | null {
  // "Duas notas de cinquenta": the till does that sum.
  if (VARIAS_NOTAS.test(t)) return null;
  for (const { 0: numero, index } of texto.matchAll(EM_ALGARISMOS)) {
    if (!DE_MESA.test(texto.slice(0, index))) return valorFalado(numero);
  }
  for (const { 0: verbo, index } of t.matchAll(ENTREGOU)) {
    const [dito = '', centavos] = t.slice(index + verbo.length).split(/ (?:reais|real)\b/);
    const valor = valorFalado(dito.replace(/\b(?:dinheiro|especie)\b/g, ' ').trim());
    // "Cem reais e cinquenta": half an amount would give the wrong change.
    if (valor !== null) return centavos?.startsWith(' e ') ? null : valor;
  }
  return null;
}

const ANTES_DE_FECHAR = frases('e, ai, entao, pode, vamo, vamos, bora, faz, fazer, faca');
const FECHA_A_VENDA =
  /^(?:(?:o|a) )?(?:fecha|fechar|finaliza|finalizar|cobra|cobrar|receber|recebe|pagamento|pagar)(?: (?:(?:a|o) )?(?:venda|conta|compra|pedido))?(?: (?:ai|ae|la|pra mim|por favor|dele|dela|isso|essa|esse))*$/;
const ANTES_DE_PASSAR = frases('e, ai, entao, pode');
const PASSA_NO =
  /^(?:passa|passar|paga|pagar|cobra|cobrar|fecha|fechar) (?:(?:no|na|em|com|o|a) )*(?:cartao|credito|debito|pix|dinheiro)\b/;

/** Wants to be paid, and the form is chosen on the screen. */
export const querFecharAVenda = (t: string): boolean =>
  Boolean(depoisDe(ANTES_DE_FECHAR, FECHA_A_VENDA, t) ?? depoisDe(ANTES_DE_PASSAR, PASSA_NO, t));
