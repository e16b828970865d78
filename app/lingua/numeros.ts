/** Numbers as people say and write them. */

export const POR_EXTENSO: ReadonlyMap<string, number> = new Map(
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
    duzentas: 200,
    trezentos: 300,
    trezentas: 300,
    quatrocentos: 400,
    quatrocentas: 400,
    quinhentos: 500,
    quinhentas: 500,
    seiscentos: 600,
    seiscentas: 600,
    setecentos: 700,
    setecentas: 700,
    oitocentos: 800,
    oitocentas: 800,
    novecentos: 900,
    novecentas: 900,
  }),
);

const MEDE =
  /^(?:reais|litros?|gramas?|quilos?|metros?|watts?|amperes?|volts?|gigas?|milimetros|centavos|mili|cores|folhas|comprimidos|pecas|polegadas|centimetros|rolos|horas)$/;

/** "É a de trinta e cinco que ela quer", "o de vinte e dois pra ele": these count nothing. */
const NADA_CONTADO =
  /^(?:que|p[ra]+|pr[ao]s?|para|por|com|sem|el[ae]s?|ess[ae]s?|mesm[oa]|aqui|tambem|ta|quer|foi|era|nao|n[ao]s?)$/;

interface NumeroLido {
  valor: number;
  /** How many words it takes. */
  palavras: number;
}

/**
 * The number that begins at a place of some words, and how many words it takes: "vinte e cinco" is one of three. "Um"
 * is an article as often as a number, so alone it is left to who knows what follows.
 */
export function numeroEm(palavras: readonly string[], lugar: number): NumeroLido | null {
  const antes =
    ateMil(palavras, lugar) ?? (palavras[lugar + 1] === 'mil' ? emAlgarismos(palavras[lugar]) : null);
  const mil = lugar + (antes?.palavras ?? 0);
  if (palavras[mil] !== 'mil') return antes;
  const depois = palavras[mil + 1] === 'e' ? mil + 2 : mil + 1;
  const resto = ateMil(palavras, depois) ?? emAlgarismos(palavras[depois]);
  // "Mil folhas" is a cake.
  if (!antes && !resto) return null;
  return {
    valor: (antes?.valor ?? 1) * 1000 + (resto?.valor ?? 0),
    palavras: (resto ? depois + resto.palavras : mil + 1) - lugar,
  };
}

/** "2 mil", "mil e 200". */
const emAlgarismos = (escrito = ''): NumeroLido | null =>
  /^\d{1,3}$/.test(escrito) ? { valor: Number(escrito), palavras: 1 } : null;

function ateMil(palavras: readonly string[], lugar: number): NumeroLido | null {
  const primeiro = POR_EXTENSO.get(palavras[lugar] ?? '');
  if (primeiro === undefined || primeiro < 2) return null;
  let valor = primeiro;
  let ultimo = primeiro;
  let quantas = 1;
  for (;;) {
    const seguinte = POR_EXTENSO.get(palavras[lugar + quantas + 1] ?? '');
    // Only a smaller kind follows: "cento e dez", and not "dois e três".
    // "Cem e cinquenta" are reais and centavos: whoever means one number says "cento".
    const inteira = palavras[lugar] !== 'cem';
    const cabe = ultimo >= 100 && inteira ? 100 : ultimo >= 20 ? 10 : 0;
    if (palavras[lugar + quantas] !== 'e' || !seguinte || seguinte >= cabe)
      return { valor, palavras: quantas };
    // "Chopp de quinhentos e uma batata": a size, and then another thing.
    const contada = palavras[lugar + quantas + 2] ?? '';
    const ehContada =
      /^(?:[a-z]{3,}|de)$/.test(contada) && !MEDE.test(contada) && !NADA_CONTADO.test(contada);
    if (palavras[lugar - 1] === 'de' && ehContada) return { valor, palavras: quantas };
    valor += seguinte;
    ultimo = seguinte;
    quantas += 2;
  }
}
