import { conjunto, semAcentos } from '../../lingua/frases.ts';
import { numeroEm } from '../../lingua/numeros.ts';
import { noSingular } from './plural.ts';

type Grandeza = 'volume' | 'peso' | 'conta' | 'comprimento' | 'corrente' | 'potencia' | 'tensao' | 'forca';

/** A word of a product's name, or of what somebody calls it. */
export interface Palavra {
  /** In the singular and without accents; of a measure or a number, its value. */
  palavra: string;
  /** What joins it to the thing: "com bacon", "sem gás", "para gato". */
  liga: '' | 'de' | 'com' | 'sem' | 'para';
  /** Of numbers and measures, as it was written: "a de 2" is the bottle of two litres. */
  numero?: number;
  medida?: { grandeza: Grandeza; valor: number };
}

const UNIDADES = new Map<string, { grandeza: Grandeza; fator: number }>(
  (
    [
      ['volume', 1, 'ml mls'],
      ['volume', 1000, 'l lt lts litro litros'],
      ['peso', 0.001, 'mg miligrama miligramas'],
      ['peso', 1, 'g gr grs grama gramas'],
      ['peso', 1000, 'kg kgs kilo kilos quilo quilos'],
      [
        'conta',
        1,
        'un und unid unidade unidades rolos comprimidos capsulas drageas pecas folhas fls cp cps comp caps pcs',
      ],
      ['conta', 12, 'dz duzia duzias'],
      ['comprimento', 1, 'mm milimetro milimetros'],
      ['comprimento', 10, 'cm centimetro centimetros'],
      ['comprimento', 1000, 'm mt mts metro metros'],
      // "CAD UNIV 10M" has ten subjects, and no notebook is ten metres long.
      ['comprimento', 1000, 'mat materia materias'],
      ['corrente', 1, 'a ah amp ampere amperes'],
      ['potencia', 1, 'w watt watts'],
      ['tensao', 1, 'v volt volts'],
      ['forca', 1, 'vol volume volumes'],
    ] as const
  ).flatMap(([grandeza, fator, grafias]) =>
    grafias.split(' ').map((grafia) => [grafia, { grandeza, fator }] as const),
  ),
);
/** Such letters are a unit only where they touch the number: "CAMISA 42 M" has no metres. */
const SO_COLADAS = conjunto('a m v w');

const LIGAS: ReadonlyMap<string, Palavra['liga']> = new Map([
  ...'de do da dos das du di d'.split(' ').map((uma) => [uma, 'de'] as const),
  ...'com cum cm c ao a'.split(' ').map((uma) => [uma, 'com'] as const),
  ...'sem s'.split(' ').map((uma) => [uma, 'sem'] as const),
  ...'para pra pro pras pros'.split(' ').map((uma) => [uma, 'para'] as const),
]);
const CALADAS = conjunto(
  'o os as um uma uns umas e ou no na nos nas em por meu minha aquele aquela daquele daquela daqueles daquelas que ai ja pf',
);

/** "IMG S JORGE" is of a saint, and lacks nothing. */
const SANTOS: ReadonlyMap<string, string> = new Map(
  (
    [
      [
        'sao',
        'jorge jose joao francisco franc bento sebastiao judas pedro paulo miguel cosme cristovao lazaro roque benedito geraldo gabriel rafael vicente luis luiz bras marcos mateus lucas',
      ],
      ['santo', 'antonio expedito onofre amaro inacio agostinho'],
      ['santa', 'luzia rita barbara clara cecilia edwiges teresa terezinha catarina ana'],
    ] as const
  ).flatMap(([titulo, nomes]) => nomes.split(' ').map((nome) => [nome, titulo] as const)),
);

/** Nobody calls a thing by more. */
const PALAVRAS_LIDAS = 24;
const LETRAS_LIDAS = 300;

interface Pedaco {
  texto: string;
  /** Nothing stands between it and the next one: "500ML", "5W30". */
  colado: boolean;
}

const MEIO = /^mei[ao]$/;
const NUMERO = /^\d/;

/** "ACAI 1/2L"; a hose of "1/2 MT" is half an inch thick. */
export const semMetades = (limpo: string): string =>
  limpo.replace(/(?<![\d/])1\/2(?= ?(?:l|lts?|litros?|kgs?|quilos?)\b)/g, '0,5');

/** Cuts a name into its words, numbers and measures. Registers and customers are read alike. */
export function lerEscrita(texto: string): Palavra[] {
  const limpo = semMetades(semAcentos(texto.slice(0, LETRAS_LIDAS)));
  const achados = [...limpo.matchAll(/\d+(?:[.,]\d+)?|[a-z]+|\//g)].slice(0, PALAVRAS_LIDAS);
  const pedacos: Pedaco[] = achados.map((um, i) => ({
    texto: um[0],
    colado: achados[i + 1]?.index === um.index + um[0].length,
  }));
  const textos = pedacos.map((um) => um.texto);
  const palavras: Palavra[] = [];
  let liga: Palavra['liga'] = '';
  const por = (uma: Omit<Palavra, 'liga'>) => {
    palavras.push({ ...uma, liga });
    liga = '';
  };
  const unidadeEm = (i: number, numeral: boolean) => {
    const unidade = UNIDADES.get(textos[i] ?? '');
    const colada = pedacos[i - 1]?.colado === true;
    // "5W30 LT" is an oil, and no 30 litres of it; "2 a mais" are two.
    const deOutro = pedacos[i]?.colado && NUMERO.test(textos[i + 1] ?? '');
    const doMotor = textos[i - 2] === 'w' && pedacos[i - 2]?.colado;
    return unidade && !deOutro && !doMotor && (colada || (numeral && !SO_COLADAS.has(textos[i] ?? '')))
      ? unidade
      : undefined;
  };
  for (let i = 0; i < textos.length; i++) {
    const escrita = textos[i] ?? '';
    const seguinte = textos[i + 1] ?? '';
    const lido = lerNumero(textos, i, unidadeEm(i + 1, true) !== undefined);
    if (lido) {
      const depois = i + lido.palavras;
      const unidade = unidadeEm(depois, true);
      const meio = unidade && textos[depois + 1] === 'e' && MEIO.test(textos[depois + 2] ?? '') ? 0.5 : 0;
      if (unidade) {
        const valor = Math.round((lido.valor + meio) * unidade.fator * 1000) / 1000;
        por({
          palavra: `#${unidade.grandeza}${valor}`,
          numero: lido.valor + meio,
          medida: { grandeza: unidade.grandeza, valor },
        });
      } else if (liga === 'com' && lido.valor > 3) {
        // "CX LAPIS C/12".
        por({
          palavra: `#conta${lido.valor}`,
          numero: lido.valor,
          medida: { grandeza: 'conta', valor: lido.valor },
        });
      } else por({ palavra: String(lido.valor), numero: lido.valor });
      i = depois - 1 + (unidade ? 1 : 0) + (meio ? 2 : 0);
      continue;
    }
    // "Litro e meio", "um litro".
    const inteira = /^(?:litro|quilo|kilo|kg|metro|mt|duzia|dz)$/.test(escrita)
      ? UNIDADES.get(escrita)
      : undefined;
    if (inteira) {
      const meio = seguinte === 'e' && MEIO.test(textos[i + 2] ?? '') ? 0.5 : 0;
      const valor = (1 + meio) * inteira.fator;
      por({
        palavra: `#${inteira.grandeza}${valor}`,
        numero: 1 + meio,
        medida: { grandeza: inteira.grandeza, valor },
      });
      if (meio) i += 2;
      continue;
    }
    const barra = seguinte === '/';
    if (escrita === '/') continue;
    if (escrita === 'p' && barra && /^[a-z]{3}/.test(textos[i + 2] ?? '')) {
      liga = 'para';
      continue;
    }
    // "N S APARECIDA".
    const senhora = textos[i - 1] === 'n' ? 'senhora' : undefined;
    const titulo = escrita === 's' && !barra ? (SANTOS.get(seguinte) ?? senhora) : undefined;
    if (titulo) {
      por({ palavra: titulo });
      continue;
    }
    const daLiga = LIGAS.get(escrita);
    // "C/ GÁS", and the vitamin; "castanha do Pará".
    const letra = escrita.length === 1 && !barra && !/^[ad]$/.test(escrita);
    const vitamina = escrita.length === 1 && /^vit/.test(textos[i - 1] ?? '');
    const estado = escrita === 'para' && textos[i - 1] === 'do';
    if (daLiga && !vitamina && !estado && !(letra && i === textos.length - 1)) {
      if (daLiga === 'sem' || liga !== 'sem') liga = daLiga;
      continue;
    }
    if (CALADAS.has(escrita) && !(escrita === 'e' && vitamina)) continue;
    por({ palavra: noSingular(escrita) });
  }
  return palavras;
}

function lerNumero(
  textos: readonly string[],
  i: number,
  mede: boolean,
): { valor: number; palavras: number } | null {
  const escrita = textos[i] ?? '';
  const eMeio = (depois: number) =>
    textos[depois] === 'e' && MEIO.test(textos[depois + 1] ?? '') && !UNIDADES.has(textos[depois + 2] ?? '')
      ? 2
      : 0;
  if (NUMERO.test(escrita)) {
    const meio = eMeio(i + 1);
    return { valor: Number(escrita.replace(',', '.')) + meio / 4, palavras: 1 + meio };
  }
  // "Meia G" is a sock, and no half of a gram.
  const deVestir = escrita === 'meia' && textos[i + 1]?.length === 1;
  if (mede && MEIO.test(escrita) && !deVestir) return { valor: 0.5, palavras: 1 };
  // "Um litro", and the cone of "uma bola".
  if (/^uma?$/.test(escrita) && (mede || /^(?:de|numero)$/.test(textos[i - 1] ?? '')))
    return { valor: 1, palavras: 1 };
  const lido = numeroEm(textos, i);
  if (!lido) return null;
  const meio = eMeio(i + lido.palavras);
  return { valor: lido.valor + meio / 4, palavras: lido.palavras + meio };
}
