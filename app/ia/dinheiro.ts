import { semAcentos } from '../whatsapp/frases.ts';

const INTEIRO = String.raw`\d{1,3}(?:\.\d{3})+|\d+`;
const COM_CIFRAO = new RegExp(String.raw`R\$\s*(${INTEIRO})(?:,(\d{1,2}))?`, 'g');
const SOLTO = new RegExp(String.raw`(?<![\d.,])(${INTEIRO}),(\d{2})(?![\d,])`, 'g');

/** Every amount of money that a text names, in cents: those after "R$" first, then the loose ones such as "9,90". */
export function valoresNoTexto(texto: string): number[] {
  const comCifrao = [...texto.matchAll(COM_CIFRAO)];
  const dentro = comCifrao.map(({ index, 0: tudo }) => [index, index + tudo.length] as const);
  const soltos = [...texto.matchAll(SOLTO)].filter(
    ({ index }) => !dentro.some(([inicio, fim]) => index >= inicio && index < fim),
  );
  return [...comCifrao, ...soltos].map(([, inteiro = '', decimais = '']) => emCentavos(inteiro, decimais));
}

const emCentavos = (inteiro: string, decimais: string): number =>
  Number(inteiro.replaceAll('.', '')) * 100 + Number(decimais.padEnd(2, '0'));

const NOME_DO_DINHEIRO = '(?:reais|real|conto|contos|pila|pilas)';
const EM_REAIS = new RegExp(String.raw`(${INTEIRO})(?:,(\d{1,2}))?\s*${NOME_DO_DINHEIRO}\b`, 'g');
const POR_EXTENSO = new RegExp(
  String.raw`\b(?:um|uma|dois|duas|tres|quatro|cinco|seis|sete|oito|nove|dez|onze|doze|treze|quatorze|catorze|quinze|dezesseis|dezessete|dezoito|dezenove|vinte|trinta|quarenta|cinquenta|sessenta|setenta|oitenta|noventa|cem|cento|duzentos|mil) ${NOME_DO_DINHEIRO}\b`,
);
const DESCONTO = /\d\s*% (?:de )?(?:desconto|off)\b|\bdesconto de \d/;

/**
 * The same for a text that must not promise anything: also "5 reais" and "12.90". Null when it names money in a way
 * that cannot be compared with a price, such as "cinco reais" or "10% de desconto".
 */
export function valoresPrometidos(texto: string): number[] | null {
  const simples = semAcentos(texto).replace(/\s+/g, ' ');
  if (POR_EXTENSO.test(simples) || DESCONTO.test(simples)) return null;
  const escrito = comoNoCaixa(texto);
  const emReais = [...escrito.toLowerCase().matchAll(EM_REAIS)].map(([, inteiro = '', decimais = '']) =>
    emCentavos(inteiro, decimais),
  );
  return [...valoresNoTexto(escrito), ...emReais];
}

/** "R$" in capitals, a comma before the cents, and no other commas beside an amount. */
const comoNoCaixa = (texto: string): string =>
  texto
    .replaceAll('r$', 'R$')
    .replace(/,(?!\d)/g, ' ')
    .replace(/(?<![\d.,])(\d+)\.(\d\d)(?!\d|[.,]\d)/g, '$1,$2');
