/*
 * Reads the sizes, weights, volumes and counts written in product names as numbers that can be
 * compared, and finds the one kind of measure by which a set of names differs. Tables and patterns
 * are built once at load, the unit pattern from the unit table. Each name is then read by itself
 * into a map, and the maps are compared across all names: first what they hold, then kind by kind
 * in a fixed order, and last by bare numbers.
 */
import { semAcentos } from './frases.ts';

type Tipo =
  | 'area'
  | 'volume3d'
  | 'dimensao'
  | 'volume'
  | 'memoria'
  | 'peso'
  | 'comprimento'
  | 'tamanho'
  | 'unidades'
  | 'potencia'
  | 'refrigeracao'
  | 'carga'
  | 'numeracao'
  | 'aro';

/** By kind, in the kind's smallest unit. */
export type NameMeasures = ReadonlyMap<Tipo, number>;

/**
 * `fator` turns a written number into the unit whose factor is 1, so "1,5 l" and "1500 ml" both
 * give 1500.
 */
const UNIDADES_DE_MEDIDA = new Map<string, { tipo: Tipo; fator: number }>();
function unidades(tipo: Tipo, fator: number, grafias: string): void {
  for (const grafia of grafias.split(' ')) UNIDADES_DE_MEDIDA.set(grafia, { tipo, fator });
}
unidades('volume', 1, 'ml');
unidades('volume', 1000, 'l lt lts litro litros');
unidades('peso', 0.001, 'mg');
unidades('peso', 1, 'g gr grs grama gramas');
unidades('peso', 1000, 'kg kgs kilo kilos quilo quilos');
unidades('comprimento', 1, 'mm');
unidades('comprimento', 10, 'cm');
unidades('comprimento', 1000, 'm mt mts metro metros');
unidades('comprimento', 25.4, 'pol polegada polegadas');
unidades('memoria', 1, 'mb');
unidades('memoria', 1024, 'gb');
unidades('memoria', 1024 * 1024, 'tb');
unidades('potencia', 1, 'w watt watts');
unidades('potencia', 1000, 'kw');
unidades('refrigeracao', 1, 'btu btus');
unidades('carga', 1, 'mah');

/** Clothes and pizzas carry no number. */
const REGUA_DE_TAMANHO = new Map(
  [
    'mini pp xs broto',
    'p s pequena pequeno',
    'm media medio',
    'g l grande',
    'gg xl gigante familia',
    'xg xgg eg egg xxl',
  ].flatMap((grafias, degrau) => grafias.split(' ').map((grafia) => [grafia, degrau + 1] as const)),
);

/** Memory before weight: the "5G" in a phone's name reads as five grams. */
const ORDEM_DAS_MEDIDAS: readonly Tipo[] = [
  'area',
  'volume3d',
  'dimensao',
  'volume',
  'memoria',
  'peso',
  'comprimento',
  'tamanho',
  'unidades',
  'potencia',
  'refrigeracao',
  'carga',
  'numeracao',
  'aro',
];

const NUMERO = '(\\d+(?:[.,]\\d+)?)';
const METRO = '(?: ?(mm|cm|metros|metro|mts|mt|m))?';
const VEZES = ' ?[x×] ?';
const DIMENSAO = new RegExp(
  `${NUMERO}${METRO}${VEZES}${NUMERO}${METRO}(?:${VEZES}${NUMERO}${METRO})?(?![a-z0-9])`,
  'g',
);
/**
 * Taken from the table as it stands here, so every call of `unidades` has to come above; a later
 * spelling would never be matched.
 */
const GRAFIAS = [...UNIDADES_DE_MEDIDA.keys()].sort((a, b) => b.length - a.length).join('|');
const MEDIDA_SOLTA = new RegExp(`${NUMERO} ?(${GRAFIAS})(?![a-z0-9])`, 'g');
const COMECA_COM_UNIDADE = new RegExp(`^ ?(?:${GRAFIAS})(?![a-z0-9])`);
const NO_PACOTE = [
  /\bc ?\/ ?(\d+)/,
  /\bcom (\d+)/,
  /(\d+) ?(?:unidades?|unid|und|un|pcs|pc|pecas?|comprimidos?|capsulas?|drageas?|rolos?|folhas?)\b/,
];
const NUMERACAO = /\b(?:tamanho|tam|numero|num|n) ?[.º°o]? ?(\d{1,3})\b/;
const ARO = /\baro (\d{1,2})\b/;

const valorDe = (numero: string): number => Number(numero.replace(',', '.'));

/** What a drink holds whose name tells only in what it comes. */
const DE_COSTUME: readonly (readonly [RegExp, number])[] = [
  [/\b(?:lata|latinha)\b/, 350],
  [/\blatao\b/, 473],
  [/\blong neck\b/, 330],
];

/** The measures written in a product's name as it is registered. */
export function medidasDoNome(nome: string): NameMeasures {
  // The first value noted for a kind stays, so the order of the steps below decides which reading
  // wins.
  const medidas = new Map<Tipo, number>();
  const anotar = (tipo: Tipo, valor: number) => {
    if (Number.isFinite(valor) && !medidas.has(tipo)) medidas.set(tipo, valor);
  };

  // Inch marks become a unit before the patterns run: 50" turns into "50 pol" and is noted as 1270
  // mm.
  const texto = semAcentos(nome)
    .replace(/\s+/g, ' ')
    .replace(/(\d) ?(?:"|''|”)/g, '$1 pol ')
    .replace(DIMENSAO, (achada: string, ...resto: (string | number | undefined)[]) => {
      // The groups come as number and unit in turn, then the place and the whole text. The last
      // side's unit holds for all sides: "60x40cm" is 600 × 400 = 240000.
      const [a, , b, unidadeDeB, c, unidadeDeC, lugar, inteiro] = resto;
      const lados = [a, b, c].filter((lado) => typeof lado === 'string');
      const unidade = c === undefined ? unidadeDeB : unidadeDeC;
      const depois = String(inteiro).slice(Number(lugar) + achada.length);
      // "12 x 350 ml" is a pack of twelve.
      if (unidade === undefined && COMECA_COM_UNIDADE.test(depois)) return lados.at(-1) ?? '';
      const fator = UNIDADES_DE_MEDIDA.get(String(unidade))?.fator ?? 1;
      const tipo = unidade === undefined ? 'dimensao' : lados.length === 3 ? 'volume3d' : 'area';
      anotar(
        tipo,
        lados.reduce((produto, lado) => produto * valorDe(lado) * fator, 1),
      );
      // What was read is taken out, so that its digits and letters are not read again: "com 500
      // ml" is no pack of 500, and the "g" of "500 g" is no size.
      return ' ';
    })
    .replace(MEDIDA_SOLTA, (_, numero: string, grafia: string) => {
      const unidade = UNIDADES_DE_MEDIDA.get(grafia);
      if (unidade) anotar(unidade.tipo, valorDe(numero) * unidade.fator);
      return ' ';
    });

  const anotarAchado = (tipo: Tipo, formas: readonly RegExp[]) => {
    // The order of the patterns decides, not the place in the text.
    const achado = formas.map((forma) => forma.exec(texto)?.[1]).find((numero) => numero !== undefined);
    if (achado !== undefined) anotar(tipo, Number(achado));
  };
  // Comes after the written volumes, so that "lata 269 ml" keeps 269 and only a bare "lata" gets
  // 350.
  for (const [forma, volume] of DE_COSTUME) if (forma.test(texto)) anotar('volume', volume);
  anotarAchado('unidades', NO_PACOTE);
  anotarAchado('numeracao', [NUMERACAO]);
  anotarAchado('aro', [ARO]);
  const [tamanho, outro] = texto
    .split(/[^a-z0-9]+/)
    .map((palavra) => REGUA_DE_TAMANHO.get(palavra))
    .filter((degrau) => degrau !== undefined);
  // Two size words leave the size open, even when they mean the same step.
  if (tamanho !== undefined && outro === undefined) anotar('tamanho', tamanho);
  return medidas;
}

/** The values of the first kind of measure that every name has and that tells them apart; null when none does. */
export function medidaQueSepara(nomes: readonly string[]): number[] | null {
  // The answer keeps the order of the names. Values may repeat as long as two differ, so no name
  // or a single one gives null.
  const medidas = nomes.map(medidasDoNome);
  const conteudos = conteudosDe(nomes, medidas);
  if (conteudos) return conteudos;
  for (const tipo of ORDEM_DAS_MEDIDAS) {
    const valores = medidas.map((medida) => medida.get(tipo)).filter((valor) => valor !== undefined);
    if (valores.length === nomes.length && new Set(valores).size > 1) return valores;
  }
  // "CHOPP 300" and "CHOPP 500" need no unit, and "Escada 5 Degraus" has one of its own.
  // "CALDO 300" stands beside "CALDO 1L".
  const numeros = nomes.flatMap(
    (nome, i) =>
      / (\d{3,4})$/.exec(nome)?.[1] ?? medidas[i]?.get('volume')?.toString() ?? soMudaONumero(nomes, nome),
  );
  // A name without a number adds nothing, which makes the list too short and the answer null.
  return numeros.length === nomes.length && new Set(numeros).size > 1 ? numeros.map(Number) : null;
}

const NA_EMBALAGEM = / (?:com|c\/) ?\d+.*$/;
/** "AGUA 1,5", "REFRI COCA 2". */
const EM_LITROS = /^(?:[1-3]|\d[.,]\d+)$/;

/** What each of them holds, where some names leave the unit out: "AGUA 1,5" is more than "AGUA 500". */
function conteudosDe(nomes: readonly string[], medidas: readonly NameMeasures[]): number[] | null {
  const conteudos: number[] = [];
  let emLitros = false;
  let emMl = false;
  for (const [i, nome] of nomes.entries()) {
    const medido = medidas[i]?.get('volume') ?? medidas[i]?.get('peso');
    const [, solto = ''] = / (\d+(?:[.,]\d+)?)$/.exec(semAcentos(nome).replace(NA_EMBALAGEM, '')) ?? [];
    const litros = medido === undefined && EM_LITROS.test(solto);
    const conteudo = medido ?? (litros ? valorDe(solto) * 1000 : valorDe(solto));
    // One name without any content is enough to give up on all of them.
    if (solto === '' && medido === undefined) return null;
    emLitros ||= litros;
    emMl ||= !litros && conteudo >= 100;
    conteudos.push(conteudo);
  }
  // Both scales must appear: "AGUA 1,5" and "AGUA 500" give 1500 and 500, while "AGUA 1" and "AGUA
  // 2" are left to the later steps.
  return emLitros && emMl && new Set(conteudos).size > 1 ? conteudos : null;
}

/**
 * Gives the name's only number if the name equals the first one but for digits: "Escada 5 Degraus"
 * and "Escada 7 Degraus" both become "Escada # Degraus". "1,5" counts as two numbers and gives
 * nothing.
 */
const soMudaONumero = ([primeiro = '']: readonly string[], nome: string): string[] => {
  const semNumero = (um: string) => um.replace(/\d+/g, '#');
  const numeros = nome.match(/\d+/g) ?? [];
  return semNumero(primeiro) === semNumero(nome) && numeros.length === 1 ? numeros : [];
};
