import { classeDe } from '../../lingua/marcador/classes.ts';
import { encurta } from './encurtada.ts';
import { COMPOSTAS } from './palavras/grafias.ts';
import { noSingular, raizDe } from './plural.ts';
import type { Vocabulario } from './vocabulario.ts';

/** The words of products that a customer's word may stand for, each with how surely, from 0 to 1. */
export interface Semelhanca {
  (palavra: string): ReadonlyMap<string, number>;
  /** Those that it is: the word itself, and how registers write it. A "velinha" may be a candle, and no candle is one. */
  certas(palavra: string, desde: number): string[];
}

/** Several words, written as one. "Vinagre" is one anyway. */
const JUNTAS = new Set(
  [...COMPOSTAS.values()].filter((uma) => !uma.includes(' ') && classeDe(uma) === 'nova'),
);

const comeca = (junta: string, palavra: string): boolean =>
  JUNTAS.has(junta) && junta.startsWith(noSingular(palavra));

const OUTRO_GENERO = 0.95;
const DIMINUTIVO = 0.93;
export const MESMO_SOM = 0.92;
/** Of a long word: "antartica" and "antarctica". */
const OUTRA_GRAFIA = 0.96;
const ENCURTADA_PELA_FREGUESA = 0.85;
const COMO_SE_FALA = 0.86;
/** What is done, by the name of the doing. */
const FEITURA = 0.89;
const FEITO = /^(?:[ai]cao|agem|[aei]mento|ura|[aeo])$/;
const UM_ERRO = 0.8;
const PELA_METADE = 0.8;
/** "Pilha" and "palha" are two things. */
const UM_ERRO_EM_POUCAS = 0.62;
const DOIS_ERROS = 0.7;
const OUTRA_PALAVRA = 0.45;

export function abrirSemelhanca(vocabulario: Vocabulario): Semelhanca {
  const respondidas = new Map<string, ReadonlyMap<string, number>>();
  /** By what plural and gender leave of a word. */
  let porRaiz: Map<string, string[]> | undefined;
  const comRaiz = (raiz: string): readonly string[] => {
    porRaiz ??= Map.groupBy(vocabulario.comecadasPor(''), raizDe);
    return porRaiz.get(raiz) ?? [];
  };

  /** By how people say them who write as they speak. */
  let porFala: Map<string, string[]> | undefined;
  const comFala = (fala: string): readonly string[] => {
    porFala ??= Map.groupBy(vocabulario.comecadasPor(''), (uma) => falaDe(noSingular(uma)));
    return porFala.get(fala) ?? [];
  };

  function procurar(palavra: string): ReadonlyMap<string, number> {
    const achadas = new Map<string, number>();
    const achar = (outras: readonly string[], quanto: number) => {
      for (const outra of outras) {
        // "Leite" is no short "leite condensado", and bleach no water.
        const junta = quanto < 1 && (comeca(outra, palavra) || comeca(palavra, outra));
        if (!junta && (achadas.get(outra) ?? 0) < quanto) achadas.set(outra, quanto);
      }
    };
    if (vocabulario.tem(palavra)) achar([palavra], 1);
    if (!/^[a-z]{3,}$/.test(palavra)) return achadas;

    const singular = noSingular(palavra);
    // "Açaís" is of no "açal".
    if (palavra.endsWith('s') && vocabulario.tem(palavra.slice(0, -1))) achar([palavra.slice(0, -1)], 1);
    for (const outra of comRaiz(raizDe(palavra)))
      achar([outra], noSingular(outra) === singular ? 1 : OUTRO_GENERO);
    for (const forma of semDiminutivo(singular)) achar(comRaiz(raizDe(forma)), DIMINUTIVO);
    // "Capa", where the names say "capinha".
    if (/[ao]$/.test(singular))
      achar(comRaiz(raizDe(singular.replace(/.$/, 'inh$&'))), ENCURTADA_PELA_FREGUESA);
    if (palavra.length >= 4) {
      achar(vocabulario.comOSomDe(palavra), MESMO_SOM);
      achar(vocabulario.comOSomDe(singular), MESMO_SOM);
      // Registers have no cedilla: "asucar" is said like "ACUCAR".
      for (const { index } of palavra.matchAll(/ss?(?=[aou])/g)) {
        achar(
          comRaiz(raizDe(palavra.slice(0, index) + palavra.slice(index).replace(/^ss?/, 'c'))),
          MESMO_SOM,
        );
      }
      achar(vocabulario.comecadasPor(singular), ENCURTADA_PELA_FREGUESA);
    }
    // Several words, written as one, are shortened word by word.
    if (!JUNTAS.has(palavra))
      for (const curta of vocabulario.comecadasPor(palavra.charAt(0)))
        achar([curta], Math.max(encurta(curta, singular), encurta(curta, palavra)));
    // "SORO FISIO".
    achar(
      vocabulario
        .comecadasPor(palavra.slice(0, 5))
        .filter((curta) => palavra.startsWith(curta) && palavra.length > curta.length + 2),
      PELA_METADE,
    );
    achar(
      vocabulario.parecidasCom(palavra, (letras) => (Math.min(letras, palavra.length) < 8 ? -1 : 1)),
      OUTRA_GRAFIA,
    );
    // Who writes "açuca" drops an "r"; nobody adds one: "assar" is no "asa".
    if (palavra.length >= 4)
      achar(
        comFala(falaDe(singular)).filter((uma) => !palavra.endsWith('r') || uma.endsWith('r')),
        COMO_SE_FALA,
      );
    // "Cortar a unha" is a "CORTE UNHA".
    const [, feito] = /^([a-z]{4,})[aei]r$/.exec(palavra) ?? [];
    if (feito)
      achar(
        vocabulario.comecadasPor(feito).filter((uma) => FEITO.test(uma.slice(feito.length))),
        FEITURA,
      );
    // "Baiana" is no "banana" with an error in it.
    const umErro = classeDe(palavra) === 'nova' ? UM_ERRO : OUTRA_PALAVRA;
    achar(trocadas(palavra).filter(vocabulario.tem), UM_ERRO);
    achar(
      vocabulario.parecidasCom(palavra, (letras) => (Math.min(letras, palavra.length) < 5 ? -1 : 1)),
      palavra.length > 5 ? umErro : Math.min(umErro, UM_ERRO_EM_POUCAS),
    );
    achar(
      vocabulario.parecidasCom(palavra, (letras) =>
        Math.min(letras, palavra.length) < 5 || Math.max(letras, palavra.length) < 8 ? -1 : 2,
      ),
      Math.min(DOIS_ERROS, umErro),
    );
    return achadas;
  }

  const semelhantes = (palavra: string) => {
    const pronta = respondidas.get(palavra) ?? procurar(palavra);
    if (respondidas.size > PALAVRAS_LEMBRADAS) respondidas.clear();
    respondidas.set(palavra, pronta);
    return pronta;
  };
  return Object.assign(semelhantes, {
    certas: (palavra: string, desde: number) =>
      [...semelhantes(palavra)].flatMap(([outra, quanto]) =>
        quanto >= desde && (quanto !== DIMINUTIVO || encurta(outra, palavra) >= desde) ? outra : [],
      ),
  });
}

const PALAVRAS_LEMBRADAS = 2000;

/** "Cigaru", "foni", "alfaci", "isfirra". */
const falaDe = (palavra: string): string =>
  palavra
    .replace(/[cs]h/g, 'x')
    .replace(/^h|(?<=.)h/g, '')
    .replace(/[ck]|qu(?=[ei])/g, 'k')
    .replace(/k(?=[ei])|z|ss/g, 's')
    .replace(/y|e/g, 'i')
    .replace(/o/g, 'u')
    .replace(/^i(?=s)/, '')
    .replace(/(.)\1+/g, '$1')
    .replace(/[mnr]$/, '');

/** "Coquinha", "cafezinho", "queijinho", "cafezão". */
function semDiminutivo(palavra: string): string[] {
  const [, resto = '', z] =
    /^([a-z]{2,}?)(?:(z?)inh[oa]|(?<=z)ao)$/.exec(palavra.replace(/zao$/, 'zinho')) ?? [];
  if (!resto) return [];
  if (z) return [resto];
  return [resto.replace(/qu$/, 'c').replace(/gu$/, 'g')].flatMap((uma) => [`${uma}a`, `${uma}o`, `${uma}e`]);
}

/** "Amsetl": two letters in each other's place. */
const trocadas = (palavra: string): string[] =>
  palavra.length < 5
    ? []
    : Array.from(
        { length: palavra.length - 1 },
        (_, i) => palavra.slice(0, i) + palavra.charAt(i + 1) + palavra.charAt(i) + palavra.slice(i + 2),
      );
