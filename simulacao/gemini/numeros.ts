const PALAVRAS = [
  'zero um dois tres quatro cinco seis sete oito nove dez onze doze treze quatorze quinze dezesseis dezessete dezoito dezenove',
  'vinte trinta quarenta cinquenta sessenta setenta oitenta noventa',
  'cento duzentos trezentos quatrocentos quinhentos seiscentos setecentos oitocentos novecentos',
].map((linha) => linha.split(' '));

const VALORES = new Map([
  ...PALAVRAS.flatMap((linha, casa) =>
    linha.map((palavra, i): [string, number] => [palavra, [i, 20 + 10 * i, 100 + 100 * i][casa] ?? 0]),
  ),
  ['uma', 1],
  ['duas', 2],
  ['cem', 100],
]);

export const ehNumero = (palavra: string): boolean => VALORES.has(palavra);

/** "Cento e vinte e cinco e cinquenta" is "125 e 50". For texts without accents. */
export function emAlgarismos(dito: string): string {
  const lidas: (string | number)[] = [];
  /** What is smaller than this still belongs to the number before it. */
  let cabe = 0;
  for (const palavra of dito.split(' ')) {
    const valor = VALORES.get(palavra);
    const antes = lidas.at(-2);
    if (
      valor !== undefined &&
      valor > 0 &&
      valor < cabe &&
      lidas.at(-1) === 'e' &&
      typeof antes === 'number'
    ) {
      lidas.splice(-2, 2, antes + valor);
    } else lidas.push(valor ?? palavra);
    if (valor !== undefined) cabe = valor >= 100 ? 100 : valor >= 20 ? 10 : 0;
  }
  return lidas.join(' ');
}

/** The amount that a phrase in digits names first: "6 e 50", "12,50", "100 reais", "50 centavos". */
export function valorDe(dito: string): number | null {
  const [, reais = '', escritos, ditos, soCentavos] =
    /(\d+)(?:[.,](\d\d?))?(?!\d| centavos?)(?: rea(?:l|is))?(?: e (\d\d)\b)?|(\d\d?) centavos?/.exec(dito) ??
    [];
  if (soCentavos) return Number(soCentavos) / 100;
  return reais ? Number(`${reais}.${(escritos ?? ditos ?? '0').padEnd(2, '0')}`) : null;
}
