/**
 * Turns the numbers in a text into Portuguese words by running a fixed table of patterns over it,
 * one after the other. What a pattern captures goes to a function that answers with the
 * replacement: amounts go through porExtenso, and codes are read digit by digit. The order of the
 * table matters, since prices, hours and measures are taken first and the plain-number patterns at
 * its end meet only the digits left over. Spaces are added where a replacement would otherwise
 * melt into a neighbouring letter.
 */
const palavras = (lista: string) => lista.split(' ');

const UNIDADES = palavras(
  'zero um dois três quatro cinco seis sete oito nove dez onze doze treze catorze quinze dezesseis dezessete dezoito dezenove',
);
const DEZENAS = palavras('vinte trinta quarenta cinquenta sessenta setenta oitenta noventa');
const CENTENAS = palavras(
  'cento duzentos trezentos quatrocentos quinhentos seiscentos setecentos oitocentos novecentos',
);
/**
 * Stems without their gender; ordinalFalado adds "o" or "a". The stem of n stands at n - 1.
 */
const ORDINAIS = palavras('primeir segund terceir quart quint sext sétim oitav non décim');
const MESES = palavras(
  'janeiro fevereiro março abril maio junho julho agosto setembro outubro novembro dezembro',
);

/**
 * Keys are in lower case because medidaFalada lowers the unit before looking it up.
 */
const UNIDADES_DE_MEDIDA: Readonly<Record<string, { plural: string; singular?: string }>> = {
  ml: { plural: 'mililitros' },
  l: { plural: 'litros', singular: 'litro' },
  lt: { plural: 'litros', singular: 'litro' },
  kg: { plural: 'quilos', singular: 'quilo' },
  g: { plural: 'gramas', singular: 'grama' },
  cm: { plural: 'centímetros', singular: 'centímetro' },
  km: { plural: 'quilômetros', singular: 'quilômetro' },
};

const TERMINA_FEMININA = /(?:as?|ção|ções|dades?|gem|gens)$/;
/**
 * These end like feminine words but are masculine, so they are checked before the ending: "2 dias"
 * is "dois dias".
 */
const MASCULINAS_EM_A = new Set(
  palavras('dia dias mapa mapas problema problemas sistema programa programas clima tema temas sofá pijama'),
);

const ehFeminina = (palavra: string): boolean => {
  const minuscula = palavra.toLowerCase();
  return !MASCULINAS_EM_A.has(minuscula) && TERMINA_FEMININA.test(minuscula);
};

/** Up to 999,999,999; null for what is no such number. */
export function porExtenso(numero: number, { feminino = false } = {}): string | null {
  if (!Number.isInteger(numero) || numero < 0 || numero > 999_999_999) return null;
  if (numero === 0) return 'zero';
  const milhoes = Math.floor(numero / 1_000_000);
  // 1,234,567 splits into 1 million, 234 thousands and a rest of 567.
  const milhares = Math.floor(numero / 1000) % 1000;
  const resto = numero % 1000;
  // One thousand is "mil" without "um". Millions stay masculine whatever is counted, while
  // thousands follow the gender: 202,000 is "duzentas e duas mil".
  const grandes = [
    milhoes > 0 && (milhoes === 1 ? 'um milhão' : `${ateMil(milhoes, false)} milhões`),
    milhares > 0 && (milhares === 1 ? 'mil' : `${ateMil(milhares, feminino)} mil`),
  ].filter((grupo) => grupo !== false);
  if (resto === 0) return grandes.join(' ');
  // The last group is joined with "e" only when it is below 100 or a round hundred: 1020 is "mil e
  // vinte", 1101 is "mil cento e um".
  const ligacao = resto < 100 || resto % 100 === 0 ? ' e ' : ' ';
  // Below 1000 the first part is empty; filtering it out avoids a leading "e".
  return [grandes.join(' '), ateMil(resto, feminino)].filter(Boolean).join(ligacao);
}

function ateMil(numero: number, feminino: boolean): string {
  // Exactly 100 is "cem"; from 101 on the hundred is "cento", the first entry of CENTENAS.
  if (numero === 100) return 'cem';
  const dezenas = numero % 100;
  const unidades = dezenas < 20 ? dezenas : dezenas % 10;
  // A group that is absent gives a negative index, hence undefined, and is dropped. For 15 both
  // the hundreds and the tens fall away and UNIDADES[15] remains; 221 gives "duzentos", "vinte"
  // and "um".
  const partes = [
    CENTENAS[Math.floor(numero / 100) - 1],
    DEZENAS[Math.floor(dezenas / 10) - 2],
    unidades > 0 ? UNIDADES[unidades] : undefined,
  ].filter((parte) => parte !== undefined);
  return partes.map((parte) => (feminino ? noFeminino(parte) : parte)).join(' e ');
}

function noFeminino(palavra: string): string {
  if (palavra === 'um') return 'uma';
  // Hundreds from 200 on change their ending, "duzentos" to "duzentas"; "cento" does not match and
  // stays.
  return palavra === 'dois' ? 'duas' : palavra.replace(/entos$/, 'entas');
}

const digitoADigito = (algarismos: string): string =>
  [...algarismos].map((algarismo) => UNIDADES[Number(algarismo)]).join(' ');

const semPontos = (milhares: string): string => milhares.replaceAll('.', '');
/**
 * The points must go first, or Number would read "1.234" as a fraction.
 */
const valorDe = (escrito: string): number => Number(semPontos(escrito));

/** Of something that is counted or measured, so no code however long it is. */
const quantia = (escrita: string, feminino = false): string =>
  porExtenso(valorDe(escrita), { feminino }) ?? digitoADigito(semPontos(escrita));

/** Nobody says what it counts: a long one is a code. */
const numeroSolto = (algarismos: string, feminino = false): string =>
  /^0\d|\d{5}/.test(algarismos) ? digitoADigito(algarismos) : quantia(algarismos, feminino);

/**
 * Decimals are read by numeroSolto because a leading zero counts there: "1,05" is "um vírgula zero
 * cinco", "2,50" is "dois vírgula cinquenta".
 */
const comDecimais = (inteiro: string, decimais?: string, feminino = false): string =>
  quantia(inteiro, feminino) + (decimais ? ` vírgula ${numeroSolto(decimais)}` : '');

/**
 * A single decimal means tens of centavos, so "17,5" is padded to 50. A part worth zero is left
 * out, which makes "0,50" just "cinquenta centavos"; when both are zero the fallback speaks.
 */
function reaisFalados(reais: string, decimais = ''): string {
  const partes = [
    [reais, 'real', 'reais'],
    [decimais.padEnd(2, '0'), 'centavo', 'centavos'],
  ] as const;
  const ditas = partes
    .filter(([valor]) => valorDe(valor) > 0)
    .map(([valor, um, varios]) => `${quantia(valor)} ${valorDe(valor) === 1 ? um : varios}`);
  return ditas.join(' e ') || 'zero reais';
}

function medidaFalada(inteiro: string, decimais: string | undefined, unidade: string): string {
  // A unit already written as a word, such as "quilos", is not in the table and is spoken as it
  // stands.
  const { plural = unidade, singular = plural } = UNIDADES_DE_MEDIDA[unidade.toLowerCase()] ?? {};
  // Any decimals call for the plural: "1,5 kg" is "um vírgula cinco quilos".
  const nome = valorDe(inteiro) === 1 && !decimais ? singular : plural;
  return `${comDecimais(inteiro, decimais, ehFeminina(singular))} ${nome}`;
}

/**
 * A missing year is undefined and filtered out, so no "de" is left hanging.
 */
const dataFalada = (dia: string, mes: string, ano?: string): string =>
  [Number(dia) === 1 ? 'primeiro' : quantia(dia), MESES[Number(mes) - 1], ano && quantia(ano)]
    .filter(Boolean)
    .join(' de ');

/**
 * Each separator becomes a comma, a pause between the groups of digits.
 */
const codigoFalado = (codigo: string): string => codigo.split(/\D/).map(digitoADigito).join(', ');

function ordinalFalado(algarismos: string, marca: string): string {
  // Only 1 to 10 have a stem; 11º falls through to the plain "onze", and 0º to "zero".
  const raiz = ORDINAIS[Number(algarismos) - 1];
  return raiz ? raiz + (marca === 'ª' ? 'a' : 'o') : numeroSolto(algarismos);
}

/** "2x coxinha" is "duas coxinha". */
const contagemFalada = (algarismos: string, meio: string, contado: string): string =>
  numeroSolto(algarismos, ehFeminina(contado)) + meio.replace(/[x×]/, '');

const HORA = String.raw`\b(2[0-3]|[01]?\d)`;
/**
 * The form with points is tried first, so that "1.234" is taken whole and not as a bare "1".
 */
const INTEIRO = String.raw`(\d{1,3}(?:\.\d{3})+|\d+)`;
const DUAS_LETRAS = /^\p{L}{2}$/u;
/**
 * Used in place of \b, which knows only ASCII letters and would see the end of a word after the
 * "g" of "2 gás", making it grams.
 */
const FIM = String.raw`(?![\p{L}\d_])`;

/**
 * String.raw keeps the backslashes of the patterns, "u" is needed for \p{L}, and "g" makes replace
 * go through the whole text.
 */
const escrito = (partes: TemplateStringsArray, ...outras: string[]): RegExp =>
  new RegExp(String.raw(partes, ...outras), 'gu');

/** How numbers are written, and how each is said. A later line sees what the earlier ones left. */
const LEITURAS: readonly (readonly [RegExp, (...partes: string[]) => string])[] = [
  [escrito`R\$\s*${INTEIRO}(?:[.,](\d{1,2}))?(?!\d)`, reaisFalados],
  [
    escrito`${HORA}[hH:]([0-5]\d)(?:min)?${FIM}`,
    (hora, minutos) => `${quantia(hora, true)} e ${quantia(minutos)}`,
  ],
  [escrito`${HORA}[hH]${FIM}`, (hora) => `${quantia(hora, true)} ${Number(hora) === 1 ? 'hora' : 'horas'}`],
  [escrito`(?<![\d/])([12]\d|3[01]|0?[1-9])/(0[1-9]|1[0-2])(?:/(\d{4}|\d\d))?(?![\d/])`, dataFalada],
  // Phones, post codes and tax numbers.
  [escrito`(?<![\d.,])(\d[\d./]{3,}-\d{2,4}|\d{5} \d{4})(?!\d)`, codigoFalado],
  [escrito`${INTEIRO}(?:,(\d+))?\s*%`, (inteiro, decimais) => `${comDecimais(inteiro, decimais)} por cento`],
  [escrito`${INTEIRO}(?:,(\d+))?\s*((?i:ml|lt?|litros?|kg|quilos?|g|gramas?|cm|km))${FIM}`, medidaFalada],
  [escrito`${INTEIRO},(\d\d)(?!\d)`, (reais, centavos) => `${quantia(reais)} e ${quantia(centavos)}`],
  [escrito`${INTEIRO},(\d+)`, (numero, decimais) => `${quantia(numero)} vírgula ${digitoADigito(decimais)}`],
  [escrito`${INTEIRO}(?=\s+(?i:real|reais)${FIM})`, (reais) => quantia(reais)],
  [escrito`\b(\d{1,3}(?:\.\d{3})+)\b`, semPontos],
  [escrito`(\d+)\s*([ºª°])`, ordinalFalado],
  [escrito`(\d+)(\s*(?:[x×](?=\s)\s*)?)(?=([\p{L}-]*))`, contagemFalada],
];

/** The text with all its numbers in words: the voice reads no digits. */
export const paraFalar = (texto: string): string =>
  LEITURAS.reduce(
    (escrita, [numero, falado]) =>
      escrita.replace(numero, (achado, ...resto) => {
        // The callback of replace gets the groups, then the position, then the whole text. A named
        // group in a pattern would add one more argument and shift this count.
        const partes = resto.slice(0, -2);
        const onde = Number(resto.at(-2));
        // At the start of the text charAt(-1) is empty, so no space is added there.
        return soltar(falado(...partes), escrita.charAt(onde - 1), escrita.charAt(onde + achado.length));
      }),
    texto,
  );

/** What is said in place of a number stands by itself: "30min" is no "trintamin". */
function soltar(dito: string, antes: string, depois: string): string {
  // Only a letter meeting a letter needs a space: "AA4" becomes "AA quatro", while "(11" keeps its
  // bracket close.
  const comeco = DUAS_LETRAS.test(antes + dito.charAt(0)) ? ' ' : '';
  const fim = DUAS_LETRAS.test(dito.slice(-1) + depois) ? ' ' : '';
  return comeco + dito + fim;
}
