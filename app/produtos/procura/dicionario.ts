import { conjunto } from '../../lingua/frases.ts';
import type { Palavra } from './escrita.ts';
import { encurta, type Forma, formaDe, mesma, somDe } from './parecidas.ts';
import { raizDe } from './plural.ts';

/** What people call things, as it is kept with what was learnt: each word as `comLiga` writes it. */
export interface DicionarioEscrito {
  /** "creme dental=pasta dente": names of one thing; with a question mark, of others too. */
  nomes: readonly string[];
  /** "refrigerante>coca,guarana". */
  tipos: readonly string[];
  /** "pap hig,ppl hig~papel higienico". */
  curtas: readonly string[];
}

/** Another name for some words. */
interface OutroNome {
  palavras: readonly string[];
  /**
   * `mesmo`: it is the same thing. `tipo`: one of its kind. `geral`: the kind that it belongs to. `talvez`: other things are
   * called so too.
   */
  como: 'mesmo' | 'tipo' | 'geral' | 'talvez';
}

export interface Dicionario {
  /** Whether a word is one, and no shortened or misspelt one. */
  conhece(palavra: string): boolean;
  /** Whether a word alone names one of a kind: "omo", of washing powder. */
  ehDoTipo(palavra: string, geral: string): boolean;
  /** The names that stand in some words, with all others of the same thing. */
  nomesEm(palavras: readonly string[]): { de: number; ate: number; outros: readonly OutroNome[] }[];
  /** A misspelt word as it should be: "bechiga" is in no dictionary, and "bexiga" is. */
  corrigir(palavra: string): string;
  /** For each word of a register's name what it may be short for, the likeliest first. */
  porInteiro(palavras: readonly Palavra[]): (readonly { palavras: readonly string[]; quanto: number }[])[];
}

const chaves = new Map<string, string>();
function chaveDe(palavra: string): string {
  let chave = chaves.get(palavra);
  if (chave === undefined) {
    chave = somDe(raizDe(palavra));
    if (chaves.size > 40_000) chaves.clear();
    chaves.set(palavra, chave);
  }
  return chave;
}

/** "Sem gás" is a word of its own. */
export const comLiga = ({ palavra, liga }: Palavra): string => (liga === 'sem' ? `sem-${palavra}` : palavra);

/** Two words beside each other, in any gender. */
const par = (uma: string, outra: string): string =>
  [uma, outra].map((palavra) => (palavra.length > 3 ? chaveDe(palavra) : palavra)).join(' ');

const PALAVRAS_DE_UM = 5;
/** What it speaks for a reading that the dictionary has it beside the same word. */
const JUNTO = 0.2;
/** Or in another gender: "caneta preta" tells what a "CANETA PTO" is. */
const QUASE_JUNTO = 0.1;
/** Beside its neighbour a word that only the letters tell is likelier than what is usual elsewhere. */
const PELAS_LETRAS = 0.05;

/** "COLOR" stands whole in some names of dyes, and is short for all that is coloured. */
const POUCAS = 6;
/** A short word that people say so often is itself: "SAL" is salt, "GEL" is gel, and "LA" is wool. */
const MUITAS = 20;
/** What such a word is short for all the same has to be told by its neighbour. */
const SEM_VIZINHA = 0.25;

/** Of two words that fit some letters as well, the usual one is meant: "MAD" is wood, and hardly a nun. */
const PELO_USO = 0.015;
/** What the dictionary has but once is rare, or as somebody misspelt it: so few letters never mean it. */
const RARA = 1;

/** Behind a number these are measures that nobody asks for: "INVERSOR 3KW", "VIT D 2000UI". */
const MEDEM = conjunto('kw kva va ui uf mah btu btus db ka km lb tb gb mb hz rpm psi hp');
/** "LCD", "LDL" and "BSB" are names, unless the word beside them tells what they are short for. */
const SIGLA = /^[^aeiouy\d]{2,3}$/;

/** "CALAB" is short for one word of "linguiça calabresa": a pizza has no sausage in its name. */
function soADela(curta: string, inteira: string[]): string[] {
  const [dela, outra] =
    curta.length > 3 ? inteira.filter((uma) => uma !== curta && uma.startsWith(curta)) : [];
  return dela && !outra ? [dela] : inteira;
}

const LINHAS_POR_PASSO = 100;
const PALAVRAS_POR_PASSO = 1000;

/** Pauses after every few lines. */
export function* lerDicionario({ nomes, tipos, curtas }: DicionarioEscrito): Generator<void, Dicionario> {
  const outros = new Map<string, OutroNome[]>();
  const conhecidas = new Set<string>();
  const vezes = new Map<string, number>();
  const vizinhas = new Set<string>();
  const juntas = (uma = '', outra = ''): number =>
    vizinhas.has(`${uma} ${outra}`) ? JUNTO : vizinhas.has(par(uma, outra)) ? QUASE_JUNTO : 0;
  const ler = (escrito: string): string[] => {
    const palavras = escrito.replace('?', '').split(' ');
    for (const [i, palavra] of palavras.entries()) {
      conhecidas.add(palavra);
      vezes.set(palavra, (vezes.get(palavra) ?? 0) + 1);
      const antes = palavras[i - 1];
      if (antes) for (const uma of [`${antes} ${palavra}`, par(antes, palavra)]) vizinhas.add(uma);
    }
    return palavras;
  };
  const chaveDeTodas = (palavras: readonly string[]) => palavras.map(chaveDe).join(' ');
  const anotar = (chave: string, novos: readonly OutroNome[]) => {
    const ja = outros.get(chave);
    if (ja) ja.push(...novos);
    else outros.set(chave, [...novos]);
  };
  for (const [i, linha] of nomes.entries()) {
    if (i % LINHAS_POR_PASSO === 0) yield;
    const lidos = linha.split('=').map((um) => ({ palavras: ler(um), talvez: um.includes('?') }));
    for (const um of lidos)
      anotar(
        chaveDeTodas(um.palavras),
        lidos.flatMap((outro) =>
          outro === um
            ? []
            : { palavras: outro.palavras, como: um.talvez || outro.talvez ? 'talvez' : 'mesmo' },
        ),
      );
  }
  const lidos = tipos.map((linha) => {
    const [geral = '', membros = ''] = linha.split('>');
    return {
      geral,
      chave: chaveDeTodas(ler(geral)),
      deles: membros.split(',').map((um) => ({ palavras: ler(um), talvez: um.includes('?') })),
    };
  });
  const membrosDe = new Map<string, Set<string>>();
  for (const { chave, deles } of lidos) {
    const membros = membrosDe.get(chave) ?? new Set();
    for (const { palavras } of deles) membros.add(chaveDeTodas(palavras));
    membrosDe.set(chave, membros);
  }
  // What belongs to a kind belongs to it by all of its names, and to all names of the kind.
  const dosTipos = lidos.flatMap(({ geral, chave, deles }) => {
    const comOutros = deles.flatMap(({ palavras, talvez }): OutroNome[] => [
      { palavras, como: talvez ? 'talvez' : 'tipo' },
      ...(outros.get(chaveDeTodas(palavras)) ?? []).flatMap((um): OutroNome[] =>
        um.como === 'mesmo' ? [{ palavras: um.palavras, como: talvez ? 'talvez' : 'tipo' }] : [],
      ),
    ]);
    // People call any such drink a "gatorade"; whoever wants one takes no other for it.
    const ehUmDeles = (palavras: readonly string[]) => membrosDe.get(chave)?.has(chaveDeTodas(palavras));
    const dela = (outros.get(chave) ?? []).flatMap((um) =>
      um.como === 'mesmo' && !ehUmDeles(um.palavras) ? [um.palavras] : [],
    );
    // "Omo", where the register only says that it is washing powder.
    const doGeral = [ler(geral), ...dela].map((palavras): OutroNome => ({ palavras, como: 'geral' }));
    return [
      ...[chave, ...dela.map(chaveDeTodas)].map((uma) => ({ chave: uma, comOutros })),
      ...deles.map(({ palavras }) => ({ chave: chaveDeTodas(palavras), comOutros: doGeral })),
    ];
  });
  for (const { chave, comOutros } of dosTipos) anotar(chave, comOutros);

  yield;
  const inteiras = new Map<string, string[][]>();
  for (const linha of curtas) {
    const [escritas = '', leituras = ''] = linha.split('~');
    const lidas = leituras.split(',').map(ler);
    for (const uma of escritas.split(',')) {
      const ja = inteiras.get(uma) ?? [];
      for (const lida of lidas) {
        const nova = soADela(uma, lida);
        if (!ja.some((outra) => outra.join(' ') === nova.join(' '))) ja.push(nova);
      }
      // "TANGER" is a "tangerina" before it is a "mexerica".
      const jaSua = uma.length < 5 || ja[0]?.[0]?.startsWith(uma);
      const suas = jaSua ? [] : ja.filter(([inteira]) => inteira?.startsWith(uma));
      inteiras.set(uma, suas.length > 0 ? [...suas, ...ja.filter((outra) => !suas.includes(outra))] : ja);
    }
  }

  yield;
  const todas: Forma[] = [];
  for (const palavra of conhecidas) {
    if (todas.length % PALAVRAS_POR_PASSO === 0) yield;
    if (/^[a-z]{3}/.test(palavra)) todas.push(formaDe(palavra));
  }
  const formas = Map.groupBy(todas, ({ som }) => som.charAt(0));
  const porLetra = Map.groupBy(
    [...conhecidas].filter((uma) => /^[a-z]{4}/.test(uma)),
    (uma) => uma.charAt(0),
  );
  const porChave = new Set([...conhecidas].map(chaveDe));
  const corrigidas = new Map<string, string>();
  function corrigir(palavra: string): string {
    if (palavra.length < 4 || porChave.has(chaveDe(palavra))) return palavra;
    const ja = corrigidas.get(palavra);
    if (ja !== undefined) return ja;
    const forma = formaDe(palavra);
    let melhor = palavra;
    let quanto = 0.8;
    for (const outra of formas.get(forma.som.charAt(0)) ?? []) {
      const tanto = mesma(forma, outra, quanto);
      if (tanto > quanto) {
        quanto = tanto;
        melhor = outra.palavra;
      }
    }
    if (corrigidas.size > 5000) corrigidas.clear();
    corrigidas.set(palavra, melhor);
    return melhor;
  }

  /** "Cueca de homem" is a "cueca masculina", which the dictionary has. */
  function comOutraPalavra(estas: readonly string[]): readonly OutroNome[] | undefined {
    for (const [i, esta] of estas.entries())
      for (const { palavras, como } of outros.get(esta) ?? []) {
        const [outra = '', mais] = palavras;
        const achado = como === 'mesmo' && !mais && outros.get(estas.with(i, chaveDe(outra)).join(' '));
        if (achado) return achado;
      }
    return undefined;
  }

  const ehUsual = (palavra: string): boolean =>
    /^[a-z]{2,3}$/.test(palavra) && (vezes.get(palavra) ?? 0) >= MUITAS;

  const peloJeito = new Map<string, { palavras: string[]; quanto: number }[]>();
  /** What a short word may stand for by its letters alone. */
  function adivinhar(curta: string): { palavras: string[]; quanto: number }[] {
    const ja = peloJeito.get(curta);
    if (ja) return ja;
    const achadas = (curta.length < 2 || curta.length > 10 ? [] : (porLetra.get(curta.charAt(0)) ?? []))
      .map((uma) => ({ palavras: [uma], quanto: encurta(curta, uma) * 0.8, uso: vezes.get(uma) ?? 0 }))
      .filter(({ quanto, uso }) => quanto > 0.4 && (uso > RARA || curta.length > 4))
      .map(({ palavras, quanto, uso }) => ({ palavras, quanto: quanto + PELO_USO * Math.log2(uso) }))
      .sort((a, b) => b.quanto - a.quanto)
      .slice(0, 12);
    peloJeito.set(curta, achadas);
    return achadas;
  }

  /** "SERRA MARM" is for marble, though elsewhere "MARM" is a lunch box. */
  function pelasLetras(
    curta: string,
    daTabela: readonly { palavras: readonly string[] }[],
  ): { palavras: string[]; quanto: number }[] {
    if (!inteiras.has(curta) || conhecidas.has(curta)) return [];
    const ja = new Set(daTabela.map(({ palavras }) => palavras[0]));
    return adivinhar(curta).flatMap(({ palavras, quanto }) =>
      ja.has(palavras[0]) ? [] : { palavras, quanto: quanto + PELAS_LETRAS },
    );
  }

  return {
    conhece: (palavra) => conhecidas.has(palavra),
    corrigir,

    ehDoTipo: (palavra, geral) =>
      outros.get(chaveDe(palavra))?.some((um) => um.como === 'geral' && um.palavras.join(' ') === geral) ??
      false,

    nomesEm(palavras) {
      const chavesDelas = palavras.map(chaveDe);
      const achados: { de: number; ate: number; outros: readonly OutroNome[] }[] = [];
      for (let de = 0; de < palavras.length; de++)
        for (let ate = Math.min(palavras.length, de + PALAVRAS_DE_UM); ate > de; ate--) {
          const estas = chavesDelas.slice(de, ate);
          const destes = outros.get(estas.join(' ')) ?? (ate - de > 1 ? comOutraPalavra(estas) : undefined);
          if (destes) achados.push({ de, ate, outros: destes });
        }
      return achados;
    },

    porInteiro(palavras) {
      const escritas = palavras.map(comLiga);
      const candidatas = escritas.map((uma, lugar) => {
        if (MEDEM.has(uma) && palavras[lugar - 1]?.numero !== undefined) return [];
        const daTabela = (inteiras.get(uma) ?? []).map((dela, i) => ({
          palavras: dela,
          quanto: 0.95 - 0.08 * i,
        }));
        const inteira = uma.length > 3 && (daTabela.length === 0 || (vezes.get(uma) ?? 0) > POUCAS);
        if (conhecidas.has(uma))
          return [{ palavras: [uma], quanto: inteira || ehUsual(uma) ? 1 : 0.9 }, ...daTabela];
        return daTabela.length > 0 || /\d/.test(uma) ? daTabela : adivinhar(uma);
      });
      const lidas = candidatas.map((destas, i) => {
        const [antes, depois] = [candidatas[i - 1], candidatas[i + 1]];
        const escrita = escritas[i] ?? '';
        const ehSigla = SIGLA.test(escrita) && !inteiras.has(escrita) && !conhecidas.has(escrita);
        return [...destas, ...pelasLetras(escrita, destas)]
          .flatMap(({ palavras: elas, quanto }) => {
            const [primeira = '', ultima = ''] = [elas[0], elas.at(-1)];
            const junto = Math.max(
              ...(antes ?? []).map((uma) => juntas(uma.palavras.at(-1), primeira)),
              ...(depois ?? []).map((uma) => juntas(ultima, uma.palavras[0])),
              0,
            );
            if (ehSigla && !junto) return [];
            const semEla = ehUsual(escrita) && elas[0] !== escrita ? -SEM_VIZINHA : 0;
            return { palavras: elas, quanto: quanto + (junto || semEla) };
          })
          .sort((a, b) => b.quanto - a.quanto);
      });
      // "PAP HIG" is told whole by the table.
      for (let de = 0; de < escritas.length; de++)
        for (let ate = Math.min(escritas.length, de + 4); ate > de + 1; ate--) {
          const curtas = escritas.slice(de, ate);
          const juntas = inteiras
            .get(curtas.join(' '))
            ?.find(
              (uma) =>
                uma.length === curtas.length && uma.every((inteira, i) => inteira[0] === curtas[i]?.[0]),
            );
          if (!juntas) continue;
          for (const [i, inteira] of juntas.entries()) lidas[de + i] = [{ palavras: [inteira], quanto: 1.2 }];
          de = ate - 1;
          break;
        }
      return lidas;
    },
  };
}
