import { simplificar } from '../whatsapp/frases.ts';

export const UNIDADES: ReadonlyMap<string, number> = new Map(
  Object.entries({
    zero: 0,
    um: 1,
    uma: 1,
    dois: 2,
    duas: 2,
    tres: 3,
    quatro: 4,
    cinco: 5,
    seis: 6,
    sete: 7,
    oito: 8,
    nove: 9,
    dez: 10,
    onze: 11,
    doze: 12,
    treze: 13,
    quatorze: 14,
    catorze: 14,
    quinze: 15,
    dezesseis: 16,
    dezessete: 17,
    dezoito: 18,
    dezenove: 19,
    vinte: 20,
    trinta: 30,
    quarenta: 40,
    cinquenta: 50,
    sessenta: 60,
    setenta: 70,
    oitenta: 80,
    noventa: 90,
    cem: 100,
    cento: 100,
    duzentos: 200,
    trezentos: 300,
    quatrocentos: 400,
    quinhentos: 500,
    seiscentos: 600,
    setecentos: 700,
    oitocentos: 800,
    novecentos: 900,
  }),
);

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
  for (const pedaco of pedacos) {
    if (pedaco === 'e') continue;
    const valor = UNIDADES.get(pedaco);
    if (pedaco === 'mil') {
      total += (parte || 1) * 1000;
      parte = 0;
    } else if (valor === undefined) {
      return null;
    } else {
      parte += valor;
    }
    leu = true;
  }
  return leu ? total + parte : null;
}
