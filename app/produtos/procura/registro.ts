import type { Procuravel } from '../tipos.ts';
import { comLiga, type Dicionario } from './dicionario.ts';
import { lerEscrita, type Palavra } from './escrita.ts';
import { encurta, type Forma, formaDe, mesma, mesmaFala, somDe } from './parecidas.ts';

/** A word of a product's name as it stands there, and whole. */
export interface DoNome extends Palavra {
  /** What it is short for, the likeliest first; itself, where it is whole. */
  inteira: string;
}

export interface Registrado {
  nome: readonly DoNome[];
  /** Which of its words are one thing together, a bit for each: "creme de leite" is neither cream nor milk. */
  juntas: readonly number[];
  prateleira: readonly string[];
}

/** Where a product says a word. */
export interface Mencao {
  lugar: number;
  /** Which words of its name; empty for its shelf and for what the shop calls it besides. */
  de: number;
  ate: number;
  quanto: number;
  /** 0 as written, 1 shortened, 2 on the shelf. */
  como: 0 | 1 | 2;
}

export interface Registro {
  produtos: readonly Registrado[];
  /** Where products say something that a word may stand for: the surest mention of each. */
  mencoesDe(palavra: string): ReadonlyMap<number, Mencao>;
  /** Only where it stands just so. */
  escritaEm(palavra: string): readonly Mencao[];
  /** The products that say every word of a name of the dictionary. */
  dizemTudo(nome: readonly string[]): ReadonlyMap<number, Dito>;
}

/** How surely a product says several words, and which of its own say them. */
interface Dito {
  quanto: number;
  onde: number;
}

/** A bit for each word from one place to another. */
export const bitsDe = (de: number, ate: number): number => ((1 << ate) - 1) & ~((1 << de) - 1);

const NA_PRATELEIRA = 0.7;

/** "SEM ALFACE" is seed, and "LAS FRG" lasagne: several balls of wool are "lãs". */
const lerNomeDoRegistro = (nome: string): Palavra[] =>
  lerEscrita(
    nome
      .replace(/^sem\.? /i, 'semente ')
      .replace(/^las\.? /i, 'lasanha ')
      .replace(/^d\.? (?=leite\b)/i, 'doce de '),
  );

type Leituras = ReturnType<Dicionario['porInteiro']>[number];

/** Surer than any word is by itself: the dictionary has it beside its neighbour. */
const CONFIRMADA = 1;

/** What short first words stand for in this shop, wherever the word beside them tells. */
function* lerCabecas(
  lista: readonly Procuravel[],
  dicionario: Dicionario,
): Generator<void, ReadonlyMap<string, string>> {
  const contadas = new Map<string, Map<string, number>>();
  for (const [lugar, { nome }] of lista.entries()) {
    if (lugar % REGISTROS_POR_PASSO === 0) yield;
    const lidas = lerNomeDoRegistro(nome);
    const [curta, certa] = [lidas[0]?.palavra ?? '', dicionario.porInteiro(lidas.slice(0, 3))[0]?.[0]];
    if (!certa || certa.quanto <= CONFIRMADA || dicionario.conhece(curta)) continue;
    const [inteira, delas] = [certa.palavras.join(' '), contadas.get(curta) ?? new Map<string, number>()];
    contadas.set(curta, delas.set(inteira, (delas.get(inteira) ?? 0) + 1));
  }
  return new Map(
    [...contadas].flatMap(([curta, delas]) => {
      const [[inteira = ''] = []] = [...delas].sort((a, b) => b[1] - a[1]);
      return inteira ? [[curta, inteira]] : [];
    }),
  );
}

/** "PALM COURO" is an insole where there is a "PALM GEL", and elsewhere a heart of palm. */
function comoAsOutras(leituras: Leituras, inteira: string | undefined): Leituras | undefined {
  const [melhor] = leituras;
  const dela = leituras.find(({ palavras }) => palavras.join(' ') === inteira);
  return melhor && dela && dela !== melhor && melhor.quanto <= CONFIRMADA
    ? [{ ...dela, quanto: melhor.quanto + 0.1 }, ...leituras.filter((uma) => uma !== dela)]
    : undefined;
}

/** Reads the names of a shop's goods. Pauses after every few of them. */
export function* lerRegistro(
  lista: readonly Procuravel[],
  dicionario: Dicionario,
): Generator<void, Registro> {
  const mencoes = new Map<string, Mencao[]>();
  /** By how two words sound as one: "milk shake" and "milkshake", "x bacon" and "xbacon". */
  const juntas = new Map<string, Mencao[]>();
  const mencionar = (palavra: string, mencao: Mencao, onde = mencoes) => {
    const ja = onde.get(palavra);
    if (ja) ja.push(mencao);
    else onde.set(palavra, [mencao]);
  };
  const prateleiras = new Map<string, readonly string[]>();
  const produtos: Registrado[] = [];
  const cabecas = yield* lerCabecas(lista, dicionario);
  for (const [lugar, { nome, categoria = '', apelidos = '' }] of lista.entries()) {
    if (lugar % REGISTROS_POR_PASSO === 0) yield;
    const lidas = lerNomeDoRegistro(nome);
    const inteiras = dicionario.porInteiro(lidas);
    const cabeca = inteiras[0] && comoAsOutras(inteiras[0], cabecas.get(lidas[0]?.palavra ?? ''));
    if (cabeca) inteiras[0] = cabeca;
    const doNome = lidas.map(
      (uma, i): DoNome => ({ ...uma, inteira: inteiras[i]?.[0]?.palavras.join(' ') || comLiga(uma) }),
    );
    for (const [i, uma] of lidas.entries()) {
      if (uma.medida) continue;
      const escrita = comLiga(uma);
      const certa = inteiras[i]?.[0];
      const encurtada = certa !== undefined && certa.palavras[0] !== escrita;
      mencionar(escrita, { lugar, de: i, ate: i + 1, quanto: encurtada ? 0.8 : 1, como: 0 });
      const melhor = certa?.quanto ?? 1;
      for (const { palavras, quanto } of inteiras[i]?.slice(0, 4) ?? [])
        for (const inteira of palavras)
          if (inteira !== escrita)
            mencionar(inteira, {
              lugar,
              de: i,
              ate: i + 1,
              quanto: Math.max(0.3, 0.97 - (melhor - quanto) * 1.5),
              como: 1,
            });
      const seguinte = lidas[i + 1];
      if (seguinte && !seguinte.medida && seguinte.liga === '') {
        const sons = [
          `${uma.palavra}${seguinte.palavra}`,
          `${doNome[i]?.inteira}${doNome[i + 1]?.inteira}`,
        ].map(somDe);
        for (const som of new Set(sons))
          mencionar(som, { lugar, de: i, ate: i + 2, quanto: 0.98, como: 0 }, juntas);
      }
    }
    let prateleira = prateleiras.get(categoria);
    if (!prateleira) {
      prateleira = lerEscrita(categoria).map(comLiga);
      prateleiras.set(categoria, prateleira);
    }
    for (const palavra of prateleira)
      mencionar(palavra, { lugar, de: 0, ate: 0, quanto: NA_PRATELEIRA, como: 2 });
    for (const uma of lerEscrita(apelidos))
      mencionar(comLiga(uma), { lugar, de: 0, ate: 0, quanto: 1, como: 0 });
    const nomesJuntos = dicionario
      .nomesEm(doNome.map(({ inteira }) => inteira))
      .flatMap(({ de, ate }) => (ate - de > 1 ? bitsDe(de, ate) : []));
    produtos.push({ nome: doNome, juntas: nomesJuntos, prateleira });
  }
  yield;
  const formas = [...mencoes.keys()].map(formaDe);
  const porSom = Map.groupBy(formas, ({ som }) => som.charAt(0));
  /** By each of the ways in which two words can be one. */
  const iguais = new Map<string, Set<Forma>>();
  for (const forma of formas)
    for (const jeito of jeitosDe(forma)) {
      const ja = iguais.get(jeito);
      if (ja) ja.add(forma);
      else iguais.set(jeito, new Set([forma]));
    }
  const porLetra = Map.groupBy([...mencoes.keys()], (uma) => uma.charAt(0));
  // "MAC", which no table knows.
  const curtas = Map.groupBy(
    [...mencoes.keys()].filter((uma) => !dicionario.conhece(uma)),
    (uma) => uma.charAt(0),
  );
  const achadas = new Map<string, ReadonlyMap<number, Mencao>>();

  function* parecidasCom(palavra: string): Generator<readonly [string, number]> {
    if (mencoes.has(palavra)) yield [palavra, 1];
    if (palavra.startsWith('sem-') || /^\d/.test(palavra)) return;
    const forma = formaDe(palavra);
    const conhecida = dicionario.conhece(palavra);
    // Who writes a word as it should be has not misspelt another one.
    const comparar = conhecida ? mesmaFala : mesma;
    const candidatas = conhecida
      ? new Set(jeitosDe(forma).flatMap((jeito) => [...(iguais.get(jeito) ?? [])]))
      : (porSom.get(forma.som.charAt(0)) ?? []);
    for (const outra of candidatas) {
      const quanto = outra.palavra === palavra ? 0 : comparar(forma, outra);
      if (quanto <= 0.5) continue;
      // "Pilha" and "palha" are two things, "pilia" and "pilha" one.
      const outraCoisa = quanto < 0.93 && conhecida && dicionario.conhece(outra.palavra);
      yield [outra.palavra, outraCoisa ? quanto * 0.7 : quanto];
    }
    for (const curta of curtas.get(palavra.charAt(0)) ?? []) {
      const quanto = encurta(curta, palavra) * 0.9;
      if (quanto > 0.4) yield [curta, quanto];
    }
    // "Refri", as people shorten it.
    for (const inteira of conhecida || palavra.length > 7 ? [] : (porLetra.get(palavra.charAt(0)) ?? [])) {
      const quanto = encurta(palavra, inteira) * 0.9;
      if (quanto > 0.4) yield [inteira, quanto];
    }
  }

  function mencoesDe(palavra: string): ReadonlyMap<number, Mencao> {
    const ja = achadas.get(palavra);
    if (ja) return ja;
    const melhores = new Map<number, Mencao>();
    for (const mencao of palavra.length > 3 ? (juntas.get(formaDe(palavra).som) ?? []) : [])
      melhores.set(mencao.lugar, mencao);
    for (const [outra, quanto] of parecidasCom(palavra))
      for (const mencao of mencoes.get(outra) ?? []) {
        const tanto = quanto * mencao.quanto;
        if (tanto > (melhores.get(mencao.lugar)?.quanto ?? 0.35))
          melhores.set(mencao.lugar, { ...mencao, quanto: tanto });
      }
    if (achadas.size > 3000) achadas.clear();
    achadas.set(palavra, melhores);
    return melhores;
  }

  const ditos = new Map<readonly string[], ReadonlyMap<number, Dito>>();
  function dizemTudo(nome: readonly string[]): ReadonlyMap<number, Dito> {
    const ja = ditos.get(nome);
    if (ja) return ja;
    let comuns: ReadonlyMap<number, Dito> = NINGUEM;
    for (const [i, palavra] of nome.entries()) {
      const destes = new Map<number, Dito>();
      for (const [lugar, { de, ate, quanto, como }] of mencoesDe(palavra)) {
        const antes = i === 0 ? { quanto: 1, onde: 0 } : comuns.get(lugar);
        if (antes && quanto >= BEM_DITA && como !== 2)
          destes.set(lugar, { quanto: Math.min(antes.quanto, quanto), onde: antes.onde | bitsDe(de, ate) });
      }
      comuns = destes.size > 0 ? destes : NINGUEM;
      if (comuns === NINGUEM) break;
    }
    ditos.set(nome, comuns);
    return comuns;
  }

  return { produtos, escritaEm: (palavra) => mencoes.get(palavra) ?? [], mencoesDe, dizemTudo };
}

const jeitosDe = ({ raiz, som, semPorte }: Forma): string[] => [
  `raiz ${raiz}`,
  `som ${som}`,
  `porte ${semPorte}`,
];

const NINGUEM: ReadonlyMap<number, Dito> = new Map();
const BEM_DITA = 0.65;
const REGISTROS_POR_PASSO = 50;
