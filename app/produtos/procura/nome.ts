import { conjunto, semAcentos } from '../../lingua/frases.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { encurta, MENOS_USUAL } from './encurtada.ts';
import { semMetades } from './escrita.ts';
import { memoria } from './memoria.ts';
import { PARA_QUEM } from './palavras/especies.ts';
import { COMPOSTAS, MESMAS } from './palavras/grafias.ts';
import { noSingular } from './plural.ts';

/** One word of a product's name, or of what a customer calls it, in the one form in which both are compared. */
export interface Peca {
  palavra: string;
  tipo: 'nome' | 'medida' | 'tamanho' | 'embalagem' | 'enfeite';
  /** What is told of the thing and does not name it: "de queijo", "com bacon", "para gato". */
  depoisDe: '' | 'de' | 'do' | 'com' | 'para';
  /** Of a measure, as it was written: "a de 2" is the bottle of two litres. */
  numero?: string;
  /** "10 a 20kg": where such a measure begins. */
  desde?: number;
}

type Grandeza = 'v' | 'g' | 'u' | 'm' | 'a' | 'watt' | 'volt' | 'vol';
const UNIDADES = new Map<string, { grandeza: Grandeza; fator: number }>(
  (
    [
      ['v', 1, 'ml mls'],
      ['v', 1000, 'l lt lts litro litros'],
      ['g', 0.001, 'mg miligrama miligramas'],
      ['g', 1, 'g gr grs grama gramas'],
      ['g', 1000, 'kg kgs kilo kilos quilo quilos'],
      ['u', 1, 'un und unid unidade unidades rolos comprimidos capsulas drageas pecas folhas fls cores'],
      ['m', 1, 'mm milimetro milimetros'],
      ['m', 10, 'cm centimetro centimetros'],
      ['m', 1000, 'm mt mts metro metros'],
      // "CAD UNIV 10M" has ten subjects, and no notebook is ten metres long.
      ['m', 1000, 'mat materia materias'],
      ['a', 1, 'a ah amp ampere amperes'],
      ['watt', 1, 'w watt watts'],
      ['volt', 1, 'v volt volts'],
      // Of hydrogen peroxide.
      ['vol', 1, 'vol volume volumes'],
    ] as const
  ).flatMap(([grandeza, fator, grafias]) =>
    grafias.split(' ').map((grafia) => [grafia, { grandeza, fator }] as const),
  ),
);

const medida = (grandeza: Grandeza, valor: number): string =>
  `#${grandeza}${Math.round(valor * 1000) / 1000}`;

interface Medida {
  grandeza: string;
  valor: number;
}

export const lerMedida = (palavra: string): Medida | null =>
  palavra.startsWith('#')
    ? { grandeza: palavra.replace(/[^a-z]/g, ''), valor: Number(palavra.replace(/[^\d.]/g, '')) }
    : null;

const LIGA = conjunto('de di');
const LIGA_A_UM = conjunto('do da dos das du');
const ACOMPANHA = conjunto('com c cum cm ao a sabor em');
const SERVE = conjunto('para pra pro pras pros p');
const CALADAS = conjunto(
  'o os as um uma uns umas e ou no na nos nas por meu minha aquele aquela daquele daquela daqueles daquelas dessa desse dessas desses tambem ai ja que qual quais',
);
const TAMANHOS = conjunto('pequeno medio grande gigante broto mini');
const EMBALAGENS = conjunto(
  'lata latao garrafa longneck pet caixa fardo retornavel vidro galao garrafao jarra',
);
const DE_BEBIDA = conjunto('lata latao garrafa longneck');
/** Neither names anything nor tells two products apart. */
const ENFEITES = conjunto(`
  unidade pacote caixinha comprimido capsula dragea peca cacho jogo jg saco maco cabeca pe bandeja pote copo barra cartela rolo pedaco fatia porcao dose par kg kilo quilo
  quilos litro litros gelada gelado geladas gelados geladinha geladinho rapido rapidinho urgente geladao geladona trincando quente quentinho quentinha fresco
  fresca fresquinho fresquinha novo bom boa bonito bonita maduro madura normal normais comum comuns simples tradicional
  tradicionais mesmo mesma favor so tipo bem hoje dia inteiro inteira solto solta avulso avulsa tamanho tam aro duzia
`);
/** Those of them that still tell the plain one from its brothers. */
export const COMUNS = conjunto('normal normais comum comuns simples tradicional tradicionais');

/** Registers write "BCO" and "BCA". */
export const COR =
  /^(?:pret|branc|azul|vermelh|verd|amarel|ros|rox|cinza|marrom|laranj|bege|lilas|dourad|pratead|transparent|nude|vinho)[aeo]?s?$|^azuis$|^(?:bc|pt)[oa]$/;

/** "Sem gás" is a word of its own: the opposite of "gás". */
const SEM = 'sem-';

const DE_CATEGORIA = new Map([
  ['primeira', 1],
  ['segunda', 2],
]);

/** Here a name ends, and why she wants it begins. */
const EXPLICA = conjunto('porque pq pois quando enquanto que');

const LIMITES: ReadonlyMap<string, 'ate' | 'acima'> = new Map([
  ['ate', 'ate'],
  ['acima', 'acima'],
]);
/** Above 8 kg there are no dogs of 800. */
const MUITO = 100;

/** Nobody calls a thing by more. */
const PALAVRAS_LIDAS = 24;
const LETRAS_LIDAS = 300;

/** More names than two large catalogues have. */
const NOMES_LEMBRADOS = 20_000;
const lidos = memoria<readonly Peca[]>(NOMES_LEMBRADOS);

/** Cuts a name into its words. What a register shortens and what a customer writes out end alike. */
export const lerNome = (texto: string): readonly Peca[] => lidos(texto, () => cortar(texto));

function cortar(texto: string): readonly Peca[] {
  const escritas = comJuntas(
    semMetades(semAcentos(texto.slice(0, LETRAS_LIDAS)))
      .match(/\d+(?:[.,]\d+)?|[a-z]+|\//g)
      ?.slice(0, PALAVRAS_LIDAS) ?? [],
  );
  const pecas: Peca[] = [];
  let depoisDe: Peca['depoisDe'] = '';
  for (let i = 0; i < escritas.length; i++) {
    const escrita = escritas[i] ?? '';
    const seguinte = escritas[i + 1] ?? '';
    if (pecas.length > 0 && (EXPLICA.has(escrita) || (escrita === 'por' && seguinte === 'causa'))) break;
    // "CARNE MOIDA 1A".
    const categoria = pecas.length > 0 || depoisDe === 'de' ? DE_CATEGORIA.get(escrita) : undefined;
    if (categoria) {
      pecas.push({ palavra: medida('a', categoria), tipo: 'medida', depoisDe: '' });
      continue;
    }
    // "SKOL LT 350 UN" is one can of 350 ml.
    const semMl = /^[2-9]\d\d$/.test(escrita) && pecas.some(({ palavra }) => DE_BEBIDA.has(palavra));
    // "PARAF 5X50 UN" is sold by the piece, and no box of 50.
    const porPeca = escritas[i - 1] === 'x' && /^un/.test(seguinte);
    // "Meia G" is a sock, and no half of a gram.
    const deVestir = escrita === 'meia' && seguinte.length === 1;
    // "OLEO 5W30 LT" holds no 30 litres.
    const doMotor = escritas[i - 1] === 'w' && /^\d/.test(escrita) && /^\d/.test(escritas[i - 2] ?? '');
    const unidade =
      porPeca || deVestir || doMotor
        ? undefined
        : UNIDADES.get(semMl && /^un/.test(seguinte) ? 'ml' : seguinte);
    // "Litro e meio".
    const deUma = escritas[i + 1] === 'e' && /^mei[ao]$/.test(escritas[i + 2] ?? '');
    const inteira = deUma && /^(?:litro|quilo|kilo|metro)$/.test(escrita) ? UNIDADES.get(escrita) : undefined;
    if (inteira) {
      pecas.push({ palavra: medida(inteira.grandeza, 1.5 * inteira.fator), tipo: 'medida', depoisDe: '' });
      i += 2;
      continue;
    }
    // "Balão número 9" is a "BALAO N9".
    if (/^(?:n|num|numero)$/.test(escrita) && /^\d/.test(seguinte)) continue;
    // "Meio litro", and no socks.
    const numero = unidade && /^mei[ao]$/.test(escrita) ? 0.5 : numeroDe(escrita, unidade ? 1000 : 20);
    const ate = UNIDADES.get(escritas[i + 3] ?? '');
    const fim = /^(?:a|ate)$/.test(seguinte) && ate ? numeroDe(escritas[i + 2] ?? '') : null;
    if (numero !== null && ate && fim !== null && fim > numero) {
      const desde = Math.round(numero * ate.fator);
      pecas.push({ palavra: medida(ate.grandeza, fim * ate.fator), tipo: 'medida', depoisDe: '', desde });
      i += 3;
      continue;
    }
    // "Antipulgas até 10 kg", "acima de 8 kg".
    const limite = LIMITES.get(escrita);
    const doLimite = limite && escritas.slice(i + 1).findIndex((uma) => /^\d/.test(uma)) + 1;
    const noLimite = doLimite && doLimite < 3 ? UNIDADES.get(escritas[i + doLimite + 1] ?? '') : undefined;
    if (limite && doLimite && noLimite) {
      const valor = Number((escritas[i + doLimite] ?? '').replace(',', '.')) * noLimite.fator;
      const [de, aQuanto] = limite === 'ate' ? [0, valor] : [valor, valor * MUITO];
      pecas.push({ palavra: medida(noLimite.grandeza, aQuanto), tipo: 'medida', depoisDe: '', desde: de });
      i += doLimite + 1;
      continue;
    }
    if (numero !== null && unidade) {
      const meio = escritas[i + 2] === 'e' && /^mei[ao]$/.test(escritas[i + 3] ?? '') ? 0.5 : 0;
      pecas.push({
        palavra: medida(unidade.grandeza, (numero + meio) * unidade.fator),
        tipo: 'medida',
        depoisDe: '',
        numero: String(numero),
      });
      i += meio ? 3 : 1;
    } else if (LIGA.has(escrita)) depoisDe = depoisDe || 'de';
    else if (LIGA_A_UM.has(escrita)) depoisDe = depoisDe || 'do';
    else if ((escrita === 'sem' || (escrita === 's' && seguinte === '/')) && i + 1 < escritas.length) {
      i += seguinte === '/' ? 2 : 1;
      const falta = escritas[i] ?? '';
      pecas.push({ palavra: `${SEM}${MESMAS.get(falta) ?? falta}`, tipo: 'nome', depoisDe: 'com' });
    } else if (escrita === 'para' && /^(?:do|cast|castanha)$/.test(escritas[i - 1] ?? '')) {
      // "Castanha do Pará".
      pecas.push({ palavra: escrita, tipo: 'nome', depoisDe });
      depoisDe = '';
    } else if (ACOMPANHA.has(escrita) && (escrita.length > 1 || seguinte === '/')) depoisDe = 'com';
    else if (SERVE.has(escrita) && (escrita.length > 1 || seguinte === '/')) depoisDe = 'para';
    else if (/^uma?$/.test(escrita) && depoisDe === 'de' && pecas.length > 0) {
      // "Caderno de uma matéria", which the register calls "CADERNO 1 MAT".
      pecas.push({ palavra: '1', tipo: 'enfeite', depoisDe });
    } else if (escrita === '/' || CALADAS.has(escrita)) {
      // "Romeu e julieta": still of the same thing.
    } else if (numero !== null && !/^uma?$/.test(escrita)) {
      // "Fio de 2 e meio".
      const eMeio = seguinte === 'e' && /^mei[ao]$/.test(escritas[i + 2] ?? '');
      if (eMeio) i += 2;
      const conta = depoisDe === 'com' && /^\d+$/.test(escrita) && Number(escrita) > 3;
      if (numero === 0 && !/^\d/.test(seguinte)) pecas.push({ palavra: 'zero', tipo: 'nome', depoisDe });
      else
        pecas.push(
          conta
            ? { palavra: medida('u', numero), tipo: 'medida', depoisDe: '', numero: escrita }
            : { palavra: String(numero + (eMeio ? 0.5 : 0)), tipo: 'nome', depoisDe },
        );
    } else if (escrita.length > 1 || MESMAS.has(escrita) || escrita === 'x') {
      const palavra = palavraDe(escrita);
      // "Galão de água" and "porção de batata" are water and potatoes.
      if (pecas.length > 0 && pecas.every(({ tipo }) => tipo !== 'nome')) depoisDe = '';
      // "Areia de gato" is for the cat.
      const serve = depoisDe !== '' && PARA_QUEM.has(palavra);
      // "Tudo bic" and "com tudo" name nothing, "x-tudo" does.
      const soJunta = palavra === 'tudo' && (pecas.length === 0 || depoisDe !== '');
      // Whoever asks for water means "AGUA MINERAL 500ML" no less than "AGUA GALAO 20L".
      const semDizer = palavra === 'mineral' && pecas.at(-1)?.palavra === 'agua';
      const tipo = soJunta || semDizer ? 'enfeite' : tipoDe(palavra);
      pecas.push({ palavra, tipo, depoisDe: serve ? 'para' : depoisDe });
      // "Sal de fruta Eno" is an Eno.
      if (depoisDe === 'de' || depoisDe === 'do') depoisDe = '';
    }
  }
  return pecas;
}

function palavraDe(escrita: string): string {
  const singular = noSingular(escrita);
  // "Bolachinha" is one kind of biscuit too.
  const palavra =
    MESMAS.get(escrita) ?? MESMAS.get(singular) ?? MESMAS.get(singular.replace(/inh([ao])$/, '$1'));
  return palavra ?? (tipoDe(singular) === 'nome' ? escrita : singular);
}

function tipoDe(palavra: string): Peca['tipo'] {
  if (TAMANHOS.has(palavra)) return 'tamanho';
  if (EMBALAGENS.has(palavra)) return 'embalagem';
  return ENFEITES.has(palavra) ? 'enfeite' : 'nome';
}

/** In words only up to a limit: "cem gramas" weigh, and "mil" may be part of a name. */
function numeroDe(escrita: string, ate = 20): number | null {
  if (/^\d/.test(escrita)) return Number(escrita.replace(',', '.'));
  const valor = POR_EXTENSO.get(escrita);
  return valor !== undefined && valor > 0 && valor <= ate ? valor : null;
}

const PALAVRAS_DE_UMA = 4;
const COMECAM_UMA = new Set([...COMPOSTAS.keys()].flatMap((uma) => uma.split(' ').slice(0, 1)));
const emSingular = (palavras: readonly string[]): string => palavras.map(noSingular).join(' ');
/** "Pães franceses". */
const NO_SINGULAR = new Map(
  [...COMPOSTAS].flatMap(([uma, junta]) =>
    [uma, emSingular(uma.split(' '))].map((forma) => [forma, junta] as const),
  ),
);

/** "Coca cola" is one word from here on. */
function comJuntas(cruas: readonly string[]): string[] {
  const escritas = cruas.map((uma, i) => (uma === 'd' && !/^vit/.test(cruas[i - 1] ?? '') ? 'de' : uma));
  const juntas: string[] = [];
  for (let i = 0; i < escritas.length; ) {
    const escrita = escritas[i] ?? '';
    const comeca = COMECAM_UMA.has(escrita) || COMECAM_UMA.has(noSingular(escrita));
    let quantas = comeca ? Math.min(PALAVRAS_DE_UMA, escritas.length - i) : 0;
    let junta: string | undefined;
    for (; quantas > 0 && !junta; quantas--) {
      const estas = escritas.slice(i, i + quantas);
      junta = COMPOSTAS.get(estas.join(' ')) ?? NO_SINGULAR.get(emSingular(estas));
    }
    const encurtada = junta ? null : juntaEncurtada(escritas, i);
    junta ??= encurtada?.junta;
    if (junta) i += encurtada?.quantas ?? quantas + 1;
    else i++;
    juntas.push(...(junta?.split(' ') ?? [escrita]));
  }
  return juntas;
}

/** By the first letters of the first two words. */
const PELAS_LETRAS = Map.groupBy(
  [...COMPOSTAS]
    .map(([escrita, junta]) => ({ palavras: escrita.split(' '), junta }))
    .filter(({ palavras }) => palavras.length > 1),
  ({ palavras: [uma = '', outra = ''] }) => uma.charAt(0) + outra.charAt(0),
);

/** "CR LTE", "AGUA SAN": as registers shorten them. */
function juntaEncurtada(escritas: readonly string[], i: number): { junta: string; quantas: number } | null {
  const [uma = '', outra = ''] = escritas.slice(i, i + 2);
  const serve = (palavra: string, lugar: number) => {
    const escrita = escritas[i + lugar] ?? '';
    return escrita === palavra || encurta(escrita, palavra) >= MENOS_USUAL;
  };
  const achada = PELAS_LETRAS.get(uma.charAt(0) + outra.charAt(0))?.find(({ palavras }) =>
    palavras.every(serve),
  );
  return achada ? { junta: achada.junta, quantas: achada.palavras.length } : null;
}

const especies = memoria<{ especie: string | undefined }>(NOMES_LEMBRADOS);

/** What a thing is called by, before all else. Each message asks it of many products. */
export const especieDe = (nome: string): string | undefined =>
  especies(nome, () => ({ especie: lerNome(nome).find(({ tipo }) => tipo === 'nome')?.palavra })).especie;

/** What comes in one belongs to it: "combo com coca zero". */
export const ehJogo = (nome: string): boolean =>
  nome.includes(' + ') || /^(?:combo|kit|cesta|promocao|barca)$/.test(especieDe(nome) ?? '');

/** Whether some product is called so, and does not only have the word: "creme", of a "Sorvete de Creme". */
export const chamaSeAssim = (termo: string, { achados }: { achados: readonly { nome: string }[] }): boolean =>
  achados.some(({ nome }) => {
    const [doNome = '', dita = ''] = [nome, termo].map((um) => noSingular(especieDe(um) ?? ''));
    // A package that is sold by itself: "copo", of a "COPO DESC 200ML".
    const [noNome, noTermo] = [lerNome(nome)[0], lerNome(termo)[0]];
    // "EXT TOM" is called "extrato".
    return doNome === dita || noNome?.palavra === noTermo?.palavra || encurta(doNome, dita) > ENCURTADA;
  });

const ENCURTADA = 0.8;
