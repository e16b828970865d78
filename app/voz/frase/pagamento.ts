import { frases, simplificar } from '../../whatsapp/frases.ts';
import { produtosDitos } from '../cadastro.ts';
import { valorFalado } from '../numeros.ts';
import type { FormaDita, Pagamento } from '../tipos.ts';
import { depoisDe, NUMERO_DITO } from './inicio.ts';

const FALA_EM_PAGAR =
  /\b(?:pagar|paga|pago|pagou|pagaram|pagando|recebi|pagamento|(?:vai |vou |quer )?(?:fazer|mandar|passar) (?:um |o |por |no )?pix|vai de|(?:poe|coloca|bota|joga) (?:no|na|em) (?=pix|cart|cred|deb|dinh)|metade|o resto|vai ser|muda pra|vai no|fecha|fechar|passa|passar|cobra|cobrar|recebe|receber|finaliza|finalizar)\b/;
const PERGUNTA_OU_RELATORIO = /\b(?:quanto|qto|quais|qual|hoje|ontem|semana|mes|entrou)\b/;
const ANTES_DA_FORMA = frases(`
  e, ai, entao, bom, nao, vai, vai ser, sera, faz, fazer, manda, gera, pode ser, no, na, em, com, pelo, pela, o, a, de
`);
/** "Em dinheiro, ele tá me dando cem reais." */
const SO_A_FORMA =
  /^(?:pix|cartao|credito|debito|dinheiro|especie)(?: (?:de )?(?:credito|debito))?(?: (?:(?:ele|ela|o cliente|a cliente) )?(?:(?:ta|esta) )?(?:me )?(?:dando|deu|da|entregou|passou|pagando|com|de|nota de|uma nota de|troco pra|troco para) .+)?$/;

/** "Cem reais em dinheiro." */
const VALOR_NA_FORMA =
  /^\d+(?: \d\d?)?(?: reais)? (?:em|no) (?:dinheiro|especie)$|^(?:em |no )?(?:dinheiro|especie) \d+(?: \d\d?)?(?: reais)?$/;
const FORMA = '(?:pix|cartao|credito|debito|dinheiro|especie)';
const NEGADA = new RegExp(
  `\\bnao (?:(?:eh|vai ser|foi|quero|quer) )?(?:(?:n[oa]|em|com|de|o) )?${FORMA}\\b|\\b${FORMA} (?:del[ea] )?(?:nao|recusou|falhou|deu erro|foi recusado)\\b`,
  'g',
);
/** "Cartão de memória", and whatever else the shop calls by such a word. */
const CHAMADA = /\b(?:cartao|credito|debito|dinheiro|pix) (?:(?:de|da|do) )?[a-z0-9]+/g;
const DE_PAGAR = /^(?:cartao )?(?:de )?(?:credito|debito)$/;
/** Nobody hands over a note for a PIX. */
const EM_NOTAS = /\b(?:notas?|cedulas?) de \d|\btroco (?:pra|para) \d/;

/** A debit card is a card too. */
const FORMAS: readonly (readonly [FormaDita, RegExp])[] = [
  ['PIX', /\bpix\b/],
  ['Débito', /\bdebito\b/],
  ['Cartão', /\bcredito\b|^(?!.*\bdebito\b).*\bcartao\b/],
  ['Dinheiro', /\b(?:dinheiro|especie|cash)\b/],
];
const POR_EDUCACAO = frases('por favor, faz favor, mesmo, pra mim, ai, viu');

/** Opens the payment screen in the form that was said; the shopkeeper confirms there. */
export function oPagamentoDaFrase(
  normal: string,
  texto: string,
  catalogo: readonly { id: string; nome: string }[] = [],
): Pagamento | null {
  // "Vai ser PIX?" is asked of the customer.
  if (/\?\s*$/.test(normal)) return null;
  const t = simplificar(normal.replace(NEGADA, ' ').replace(/\beh\b/g, 'e')).replace(CHAMADA, (dito) => {
    const resto = dito.replace(/^\w+ /, '');
    const chama = /^(?:cartao) d[eao] /.test(dito) || produtosDitos(dito, catalogo).length > 0;
    return chama && !DE_PAGAR.test(resto) ? ' ' : dito;
  });
  const soAForma = POR_EDUCACAO.tirar(t);
  if (
    !FALA_EM_PAGAR.test(t) &&
    !VALOR_NA_FORMA.test(soAForma) &&
    !depoisDe(ANTES_DA_FORMA, SO_A_FORMA, soAForma)
  )
    return null;
  if (PERGUNTA_OU_RELATORIO.test(t)) return null;
  const ditas = FORMAS.flatMap(([forma, dita]) => (dita.test(t) ? forma : []));
  const [forma, outra] = ditas.length === 0 && EM_NOTAS.test(t) ? (['Dinheiro'] as const) : ditas;
  if (!forma) return null;
  // "Metade no PIX e metade em dinheiro": on the screen.
  if (outra) return { tipo: 'pagamento' };
  const recebido = forma === 'Dinheiro' ? dinheiroEntregue(t, texto) : null;
  return { tipo: 'pagamento', forma, ...(recebido && { recebido }) };
}

const EM_ALGARISMOS = /(?<![\d.,])(?:[1-9]\d{0,2}\.\d{3}(?:,\d\d?)?|\d{1,5}(?:[.,]\d\d?)?)(?![.,]?\d)/g;
const DE_MESA = /\b(?:mesa|comanda)\s+(?:n[uú]mero\s+)?$/i;
const ENTREGOU =
  /\b(?:com|de|da|dando|deu|entregou|passou|recebi|pagou|dinheiro|especie|troco pra|troco para) |^(?=\d)/g;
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
    const valor = valorFalado(
      dito.replace(/\b(?:(?:em |no )?(?:dinheiro|especie)|uma? notas? de|notas? de)\b/g, ' ').trim(),
    );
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
