import { POR_EXTENSO } from '../lingua/numeros.ts';
import { simplificar } from '../whatsapp/frases.ts';

/** 50 · 50,5 · 1.500 · 1 500,00. A blank anywhere else parts two numbers, and nobody knows which one counts. */
const EM_ALGARISMOS = /^(?:([1-9]\d{0,2}[. ]\d{3})(?:,(\d\d?))?|(\d{1,6})(?:[.,](\d\d?))?)$/;
const DINHEIRO = /\b(?:de troco|reais|real|troco|pila|contos?)\b/g;

/** An amount as it was heard; null when it is none that can be told for sure. */
export function valorFalado(texto: string): number | null {
  const escrito = texto
    .toLowerCase()
    .replace(/r\$|reais|real|de troco|troco|\b(?:pila|contos?)\b/g, '')
    // The ear ends its sentences with a dot.
    .replace(/[\s.,;!?…]+$/, '')
    .replace(/\s*,\s*/g, ',')
    .trim();
  const [algarismos, milhares, deMilhares, inteiro, deInteiro] = EM_ALGARISMOS.exec(escrito) ?? [];
  if (algarismos) {
    const reais = (milhares ?? inteiro ?? '').replace(/\D/g, '');
    return Number(`${reais}.${deMilhares ?? deInteiro ?? 0}`);
  }
  const dito = simplificar(texto).replace(DINHEIRO, ' ').trim();
  return dito === '' ? null : porExtenso(dito.split(' '));
}

function porExtenso(pedacos: readonly string[]): number | null {
  let total = 0;
  let parte = 0;
  let leu = false;
  /** What may still be added: after "oitenta" comes a unit, so that "oitenta e cinquenta" are reais and centavos. */
  let cabe = Number.POSITIVE_INFINITY;
  for (const [i, pedaco] of pedacos.entries()) {
    if (pedaco === 'e') continue;
    const valor = POR_EXTENSO.get(pedaco);
    if (pedaco === 'mil') {
      total += (parte || 1) * 1000;
      parte = 0;
      cabe = Number.POSITIVE_INFINITY;
    } else if (valor === undefined) {
      return null;
    } else if (valor >= cabe) {
      const centavos = i === pedacos.length - 1 && valor < 100 ? valor / 100 : null;
      return centavos === null ? null : total + parte + centavos;
    } else {
      parte += valor;
      cabe = valor >= 100 ? 100 : valor >= 20 ? 10 : 0;
    }
    leu = true;
  }
  return leu ? total + parte : null;
}
