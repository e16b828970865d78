import { COR, lerNome, type Peca } from './nome.ts';
import { IGUAIS, OPOSTAS } from './palavras/chamadas.ts';
import { noSingular } from './plural.ts';
import { abrirSemelhanca, MESMO_SOM, type Semelhanca } from './semelhanca.ts';
import { criarVocabulario } from './vocabulario.ts';

/** One of several names of a thing. */
interface Nome {
  pecas: readonly Peca[];
  /** Things of other kinds are called so too. */
  duvidoso: boolean;
}

/** By the words of a name: other names of the same thing, and those of what it never is. */
interface Tabela {
  iguais: ReadonlyMap<string, readonly Nome[]>;
  opostas: ReadonlyMap<string, readonly Nome[]>;
  /** For misspelt words of names. */
  semelhantes: Semelhanca;
}

const chaveDe = (pecas: readonly Peca[]): string => pecas.map(({ palavra }) => noSingular(palavra)).join(' ');

/** Pauses after every few lines. */
function* lerLinhas(linhas: string, entre: string): Generator<void, Map<string, readonly Nome[]>> {
  const tabela = new Map<string, readonly Nome[]>();
  for (const [i, linha] of linhas.trim().split('\n').entries()) {
    if (i % LINHAS_POR_PASSO === 0) yield;
    const nomes = linha
      .split(entre)
      .map((escrito) => ({ pecas: lerNome(escrito), duvidoso: escrito.endsWith('?') }));
    for (const um of nomes) {
      const outros = nomes.flatMap((outro) =>
        outro === um ? [] : { ...outro, duvidoso: outro.duvidoso || um.duvidoso },
      );
      const chave = chaveDe(um.pecas);
      tabela.set(chave, [...(tabela.get(chave) ?? []), ...outros]);
    }
  }
  return tabela;
}

/** "Vaso" says less than "vaso sanitário", and may be another one. */
const dizMenos = (nome: readonly Peca[], outro: readonly Peca[]): boolean =>
  nome.every(({ palavra }) => outro.some((uma) => noSingular(uma.palavra) === noSingular(palavra)));

/** The other names of a thing that say no less than this one. */
const propriosDe = (nome: readonly Peca[], iguais: Tabela['iguais']): (readonly Peca[])[] =>
  (iguais.get(chaveDe(nome)) ?? []).flatMap(({ pecas, duvidoso }) =>
    duvidoso || dizMenos(pecas, nome) ? [] : [pecas],
  );

const LINHAS_POR_PASSO = 20;

function* lerTabela(): Generator<void, Tabela> {
  const iguais = yield* lerLinhas(IGUAIS, ' = ');
  const opostas = yield* lerLinhas(OPOSTAS, ' x ');
  // What a thing is not, it is not by any of its names.
  for (const { pecas } of [...opostas.values()].flat()) {
    const delas = opostas.get(chaveDe(pecas)) ?? [];
    for (const outro of propriosDe(pecas, iguais))
      if (!opostas.has(chaveDe(outro))) opostas.set(chaveDe(outro), delas);
  }
  const palavras = [...iguais.keys()]
    .flatMap((chave) => chave.split(' '))
    .filter((uma) => /^[a-z]/.test(uma));
  return { iguais, opostas, semelhantes: abrirSemelhanca(criarVocabulario(palavras)) };
}

let tabela: Tabela | undefined;

/** Reads the table in steps, so that the first question finds it read; the program starts without it. */
export function* prepararNomes(): Generator<void, Tabela> {
  tabela ??= yield* lerTabela();
  return tabela;
}

function abrirTabela(): Tabela {
  const lendo = prepararNomes();
  let passo = lendo.next();
  while (!passo.done) passo = lendo.next();
  return passo.value;
}

const PALAVRAS_DE_UM = 5;

/** The names of a table that stand in a term, the longest at each place. */
function* nomesEm(pecas: readonly Peca[], onde: ReadonlyMap<string, readonly Nome[]>) {
  for (let i = 0; i < pecas.length; i++)
    for (let fim = Math.min(pecas.length, i + PALAVRAS_DE_UM); fim > i; fim--) {
      const outros = onde.get(chaveDe(pecas.slice(i, fim)));
      if (!outros) continue;
      yield { i, fim, outros };
      i = fim - 1;
      break;
    }
}

/** A term with one of its names exchanged for another of the same thing. */
interface Trocado extends Nome {
  /** The other name alone. */
  nome: readonly Peca[];
  /** It is what the thing is, and not told of it. */
  chama: boolean;
}

export function comOutrosNomes(escritas: readonly Peca[]): Trocado[] {
  const { iguais, semelhantes } = abrirTabela();
  const pecas = escritas.map((uma) => bemEscrita(uma, semelhantes));
  const cores = pecas.filter(({ palavra }) => COR.test(palavra));
  // "Tinta branca de parede" is a "tinta de parede".
  const semCores = pecas.filter((uma) => !cores.includes(uma));
  return [pecas, ...(cores.length > 0 ? [[...semCores, ...cores]] : [])].flatMap((estas) =>
    trocar(estas, iguais),
  );
}

function trocar(pecas: readonly Peca[], iguais: Tabela['iguais']): Trocado[] {
  const trocados: Trocado[] = [];
  for (const { i, fim, outros } of nomesEm(pecas, iguais))
    for (const { pecas: nome, duvidoso } of outros) {
      const [primeira, ...resto] = nome;
      if (!primeira) continue;
      const depoisDe = pecas[i]?.depoisDe || primeira.depoisDe;
      trocados.push({
        pecas: [...pecas.slice(0, i), { ...primeira, depoisDe }, ...resto, ...pecas.slice(fim)],
        nome,
        chama: depoisDe === '' && pecas.slice(0, i).every(({ tipo }) => tipo !== 'nome'),
        duvidoso,
      });
    }
  return trocados;
}

/** "Churasquinho", "bechiga". */
function bemEscrita(peca: Peca, semelhantes: Semelhanca): Peca {
  const [palavra, quanto] = [...semelhantes(peca.palavra)].reduce(
    (ate, uma) => (uma[1] > ate[1] ? uma : ate),
    ['', 0],
  );
  return quanto >= MESMO_SOM ? { ...peca, palavra } : peca;
}

interface Oposicao {
  /** One name of what the term never means. */
  oposto: readonly Peca[];
  /** By these it may be meant all the same. */
  nomes: readonly (readonly Peca[])[];
}

export function opostosEm(pecas: readonly Peca[]): Oposicao[] {
  const { iguais, opostas } = abrirTabela();
  const todosDe = (um: readonly Peca[]) => [um, ...propriosDe(um, iguais)];
  return [...nomesEm(pecas, opostas)].flatMap(({ i, fim, outros }) => {
    const nomes = todosDe(pecas.slice(i, fim));
    return outros
      .flatMap((um) => todosDe(um.pecas))
      .map((oposto) => ({ oposto, nomes: nomes.filter((nome) => !dizMenos(nome, oposto)) }));
  });
}
