import { comAlgarismos } from '../../../voz/conversa/conferir/numeros.ts';

/** One sentence as the checks read it: its words without accents, every number in digits, "," where it pauses. */
export interface Frase {
  palavras: readonly string[];
  /** The same in one piece. */
  texto: string;
}

const FIM = /(?<=[!?…])\s*|(?<=\.)\s+|\n+/;
const PAUSA = /,(?!\d)|[;()"“”]|:(?!\d)|\s[-–—]\s/;

const frase = (texto: string): Frase => ({ texto, palavras: texto.split(' ') });

export const lerFrases = (escrito: string): Frase[] =>
  arrumar(escrito)
    .split(FIM)
    .map((uma) => emPalavras(uma) + (uma.trim().endsWith('?') ? ' ?' : ''))
    .filter((texto) => /[a-z0-9]/.test(texto))
    .map(frase);

const PERGUNTA =
  /\b(?:quer(?:em|ia)?|posso|podemos|qual|quais|quant[oa]s?|vai querer|que tal|prefere|deseja|gostaria|algo mais|mais algum\w*|onde|como|coloco|anoto|incluo)\b/;

/** What a sentence states: "separei duas, quer mais?" asks only at its end, and "fechou?" asks nothing. */
export function oQueAfirma({ texto }: Frase): Frase | null {
  if (!texto.endsWith(' ?')) return frase(texto);
  const partes = texto.slice(0, -2).split(' , ');
  if (PERGUNTA.test(partes.at(-1) ?? '')) partes.pop();
  return partes.length > 0 ? frase(partes.join(' , ')) : null;
}

/** What would get lost with the accents and the signs. */
const arrumar = (texto: string): string =>
  texto
    .normalize('NFKC')
    .replace(/[\u{FE0F}\u{20E3}]/gu, '')
    .replace(/(?<!\p{L})é(?!\p{L})/giu, 'eh')
    .replace(/\b(av|r|n|dr|sr|sra|tel)\.\s*/gi, '$1 ')
    // Without sugar, and no number.
    .replace(/\bzero\b/gi, 'zerado')
    .replace(/\/(?=\s*(?:kg|quilo|un|l\b))/gi, ' cada ')
    .replace(/%/g, ' porcento ')
    .replace(/R\$\s*/gi, ' r$ ')
    .replace(/(\d)\s*(?<!r)\$/gi, '$1 reais')
    .replace(/(r\$ \d+) ?, ?(\d\d)(?!\d)/g, '$1,$2')
    .replace(/(\d):(\d\d)(?!\d)/g, '$1h$2')
    .replace(/(\d{1,3})\.(\d\d)(?![\d.])/g, '$1,$2')
    .replace(/m³/g, 'm3');

const emPalavras = (frase: string): string =>
  frase
    .split(PAUSA)
    .map((parte) => comCentavos(comMedidas(comAlgarismos(parte))))
    .filter(Boolean)
    .join(' , ');

const comMedidas = (texto: string): string =>
  texto
    .replace(/(?<![\d,]|r\$ )(\d+(?:,\d)?) (?:litros?|lts?|l)\b/g, '$1l')
    .replace(/\b(\d+) (?:mililitros?|ml)\b/g, '$1ml')
    .replace(/(?<![\d,]|r\$ )(\d+(?:,\d)?) (?:quilos?|kgs?)\b(?! (?:d[aeo]|sai|fica))/g, '$1kg')
    .replace(/\b(\d+) (?:gramas?|g)\b/g, '$1g');

/** "79 e 90", "4 reais e 50 centavos". Minutes and people come in pairs too. */
const comCentavos = (texto: string): string =>
  texto
    .replace(
      /\b(\d+) rea(?:l|is) e (\d\d?) centavos?\b/g,
      (_, reais, centavos) => `r$ ${reais},${centavos.padStart(2, '0')}`,
    )
    .replace(/\b(\d\d?) centavos?\b/g, (_, centavos) => `r$ 0,${centavos.padStart(2, '0')}`)
    .replace(/(?<!entre )\b(\d{1,4}) e ([1-9]\d)\b(?! (?:min|minutos|anos|km|porcento|rea))/g, 'r$ $1,$2');
