import { setImmediate as darVez } from 'node:timers/promises';
import { semAcentos } from '../../lingua/frases.ts';
import type { Procuravel } from '../tipos.ts';
import { COR, lerMedida, lerNome, type Medida, type Peca } from './nome.ts';
import { prepararNomes } from './outrosNomes.ts';
import { CHAMADAS_POR, CORTES, DA_MESMA_ESPECIE, ESPECIES_DA_MARCA } from './palavras/especies.ts';
import { abrirSemelhanca, type Semelhanca } from './semelhanca.ts';
import { criarVocabulario, type Vocabulario } from './vocabulario.ts';

/** A word of a product, and how much it says of what the product is. */
export interface Mencao {
  lugar: number;
  /** 1 for what the thing is called, less for what is told of it. */
  nomeia: number;
}

export interface Lido {
  /** The name, and each of the shop's aliases. */
  nomes: readonly (readonly Peca[])[];
  /** Of all its names. */
  medidas: readonly (Medida & { palavra: string; numero: string; desde: number })[];
  palavras: ReadonlySet<string>;
}

/** The words of a list of products, ready for whoever asks. */
export interface Indice {
  lidos: readonly Lido[];
  mencoes: ReadonlyMap<string, readonly Mencao[]>;
  /** Words that elsewhere are packages and here name goods: "COPO VIDRO". */
  nomeadas: ReadonlySet<string>;
  /** What the shop taught, as it stands there. */
  chamados: ReadonlyMap<string, readonly number[]>;
  semelhantes: Semelhanca;
}

/** A shelf is said of many things; none is called by it. Nothing else is worth as much to the hair. */
export const PELA_PRATELEIRA = 0.895;
/** Whoever asks for an "energético" means a Red Bull as much as an "Energético Monster". */
const PELA_MARCA = 0.97;
const DO_CORPO = 0.93;
const DEPOIS_DE = { '': 1, de: 0.8, do: 0.8, com: 0.6, para: 0.5 } as const;
/** Only where things are sold by the kilo "cenoura" is a carrot; elsewhere it is a cake. */
export const DE_SEM_QUILO = 0.9;
const POR_QUILO = /\bkg\b/i;

/** Kinds that stand before a brand, which is as good a name: "cerveja skol", "arroz camil". */
export const ANTES_DA_MARCA = new Set(
  `cerveja refrigerante energetico cigarro whisky vodka cachaca gin vinho arroz feijao acucar cafe biscoito detergente
  desinfetante sabonete shampoo condicionador amaciante desodorante racao fralda absorvente macarrao margarina maionese
  leite farinha oleo saboempo sucoempo cremedental papelhigienico agua sache`.split(/\s+/),
);

/** Packages of one thing, and things themselves of another. */
const TAMBEM_COISAS = new Set('rolo copo pote barra jogo saco bandeja garrafa tubo fatia dose'.split(' '));

/** Pauses after every few records. */
function* lerLista(lista: readonly Procuravel[]): Generator<void, Indice> {
  const lidos: Lido[] = [];
  const mencoes = new Map<string, Mencao[]>();
  const nomeadas = new Set<string>();
  const chamados = new Map<string, number[]>();
  const prateleiras = new Map<string, readonly Peca[]>();
  const de = lista.some(({ nome }) => POR_QUILO.test(nome)) ? DEPOIS_DE.de : DE_SEM_QUILO;
  for (const [lugar, registro] of lista.entries()) {
    const { categoria = '' } = registro;
    if (lugar % REGISTROS_POR_PASSO === 0) yield;
    const nomes = nomesDe(registro);
    for (const apelido of apelidosDe(registro))
      chamados.set(apelido, [...(chamados.get(apelido) ?? []), lugar]);
    const doProduto = new Map<string, number>();
    const mencionar = (palavra: string, nomeia: number) => {
      if ((doProduto.get(palavra) ?? 0) < nomeia) doProduto.set(palavra, nomeia);
    };
    for (const pecas of nomes) {
      // "Galão de água".
      const lugarDoNome = Math.max(
        0,
        pecas.findIndex(({ tipo }) => tipo === 'nome'),
      );
      const primeira = pecas[lugarDoNome];
      if (primeira && primeira.tipo !== 'nome' && primeira.tipo !== 'medida') nomeadas.add(primeira.palavra);
      // "JG COPOS VIDRO" has no other name.
      if (pecas.every(({ tipo }) => tipo !== 'nome'))
        for (const { palavra } of pecas) if (TAMBEM_COISAS.has(palavra)) nomeadas.add(palavra);
      const corte = CORTES.has(primeira?.palavra ?? '');
      // "ROLO LA 23CM" is a roller, "POTE 2L FLOCOS" a pot, and "ROLO DE FITA" is tape.
      const [comeca, ...resto] = pecas;
      const segue = resto.find(({ tipo }) => tipo !== 'medida');
      if (comeca && TAMBEM_COISAS.has(comeca.palavra) && segue?.tipo === 'nome' && segue.depoisDe === '')
        nomeadas.add(comeca.palavra);
      for (const [i, { palavra, depoisDe, numero = '' }] of pecas.entries()) {
        // "Feijão preto" is of no make, and "água com gás" is no gas.
        const marca = ANTES_DA_MARCA.has(primeira?.palavra ?? '') && !COR.test(palavra) && depoisDe === '';
        const cabeca = i <= lugarDoNome || (i === lugarDoNome + 1 && (marca || corte));
        const feitoDe = /^d[eo]$/.test(depoisDe) || primeira?.palavra === 'semente';
        mencionar(palavra, cabeca ? 1 : Math.min(DO_CORPO, feitoDe ? de : DEPOIS_DE[depoisDe]));
        // "Um de 500".
        if (numero.length > 2) mencionar(numero, DO_CORPO);
      }
      // "Guaraná Antarctica" is no beer.
      const especie = pecas.map(({ palavra }) => ESPECIES_DA_MARCA.get(palavra)).find(Boolean);
      if (especie) mencionar(especie, PELA_MARCA);
      const mesma = DA_MESMA_ESPECIE.get((corte ? pecas[lugarDoNome + 1] : primeira)?.palavra ?? '');
      if (mesma) mencionar(mesma, PELA_MARCA);
      for (const chamada of CHAMADAS_POR.get(primeira?.palavra ?? '') ?? []) mencionar(chamada, DO_CORPO);
      // "De ninho", of a "Bolo de Pote Leite Ninho".
      for (const { palavra, depoisDe } of pecas) {
        const [, sabor] = CHAMADAS_POR.get(palavra) ?? [];
        if (sabor) mencionar(sabor, Math.min(DO_CORPO, DEPOIS_DE[depoisDe]));
      }
    }
    if (EM_COMPRIMIDOS.test(semAcentos(registro.nome)) && !doProduto.has('gotas'))
      mencionar('comprimido', DO_CORPO);
    const palavras = new Set(doProduto.keys());
    const prateleira = prateleiras.get(categoria) ?? lerNome(categoria);
    prateleiras.set(categoria, prateleira);
    // On a shelf of "gelo e carvão" no charcoal is ice.
    const outra = prateleira.some(({ tipo, palavra }) => tipo === 'nome' && palavras.has(palavra));
    if (!outra) for (const { palavra } of prateleira) mencionar(palavra, PELA_PRATELEIRA);
    for (const [palavra, nomeia] of doProduto) {
      const ja = mencoes.get(palavra);
      if (ja) ja.push({ lugar, nomeia });
      else mencoes.set(palavra, [{ lugar, nomeia }]);
    }
    lidos.push({ nomes, palavras, medidas: nomes.flat().flatMap(medidaDe) });
  }
  yield;
  const vocabulario: Vocabulario = criarVocabulario(
    [...mencoes.keys()].filter((uma) => /^[a-z0-9]/.test(uma)),
  );
  return { lidos, mencoes, nomeadas, chamados, semelhantes: abrirSemelhanca(vocabulario) };
}

const medidaDe = ({ palavra, numero = '', desde }: Peca): Lido['medidas'] => {
  const lida = lerMedida(palavra);
  return lida ? [{ ...lida, palavra, numero, desde: desde ?? lida.valor }] : [];
};

/** What a chemist's register says of tablets, with a strength and without millilitres. */
const EM_COMPRIMIDOS =
  /^(?!.*\b(?:\d+ ?ml|xarope|susp|creme|pomada)\b).*(?:\d ?mg|\b(?:comp|cpr|caps|drg)\w*)\b/;

const REGISTROS_POR_PASSO = 50;

const apelidosDe = ({ apelidos = '' }: Procuravel): string[] =>
  apelidos
    .split(',')
    .map((apelido) => semAcentos(apelido).trim())
    .filter((apelido) => apelido !== '');

interface Nomes {
  texto: string;
  nomes: readonly (readonly Peca[])[];
}

/** The catalogue comes back with today's dishes before it, and most of it has been read. */
const nomesLidos = new WeakMap<Procuravel, Nomes>();

function nomesDe(registro: Procuravel): Nomes['nomes'] {
  const texto = `${registro.nome},${registro.apelidos ?? ''}`;
  const ja = nomesLidos.get(registro);
  if (ja?.texto === texto) return ja.nomes;
  const doNome = new Set(lerNome(registro.nome).map(({ palavra }) => palavra));
  const apelidos = apelidosDe(registro).filter(
    (apelido) =>
      // "Dogão", of one of two hot dogs, does not make it the only one.
      semAcentos(registro.nome).includes(apelido) ||
      lerNome(apelido).some(({ palavra }) => !doNome.has(palavra)),
  );
  // "SEM ALFACE" is seed.
  const nome = registro.nome.replace(/^sem\.? /i, 'semente ');
  const nomes = [nome, ...apelidos].map(lerNome).filter(({ length }) => length > 0);
  nomesLidos.set(registro, { texto, nomes });
  return nomes;
}

interface Guardado {
  /** What the records said then, three texts a record. */
  textos: readonly (string | undefined)[];
  indice: Indice;
}

/** Weak, so that the words of a catalogue leave with it. */
const guardados = new WeakMap<readonly Procuravel[], Guardado>();

const textosDe = (lista: readonly Procuravel[]) =>
  lista.flatMap(({ nome, apelidos, categoria }) => [nome, apelidos, categoria]);

const guardar = (lista: readonly Procuravel[], indice: Indice): Indice => {
  guardados.set(lista, { textos: textosDe(lista), indice });
  return indice;
};

export function abrirIndice(lista: readonly Procuravel[]): Indice {
  const guardado = guardados.get(lista);
  if (guardado && dizOMesmo(lista, guardado.textos)) return guardado.indice;
  const lendo = lerLista(lista);
  let passo = lendo.next();
  while (!passo.done) passo = lendo.next();
  return guardar(lista, passo.value);
}

/** How long the reading of a catalogue may hold everything else up. */
const FATIA_MS = 8;

/** Reads a catalogue that has just arrived, bit by bit, so that the first customer who asks for something finds it read. */
export async function prepararProcura(lista: readonly Procuravel[]): Promise<void> {
  await aosPoucos(prepararNomes());
  const indice = guardar(lista, await aosPoucos(lerLista(lista)));
  // What finds misspelt words is made at the first of them.
  await darVez();
  indice.semelhantes('aaaaa');
}

async function aosPoucos<R>(lendo: Generator<void, R>): Promise<R> {
  let inicio = performance.now();
  let passo = lendo.next();
  while (!passo.done) {
    if (performance.now() - inicio > FATIA_MS) {
      await darVez();
      inicio = performance.now();
    }
    passo = lendo.next();
  }
  return passo.value;
}

/** An alias that the shop has just taught serves the very next message. */
function dizOMesmo(lista: readonly Procuravel[], textos: readonly (string | undefined)[]): boolean {
  let i = 0;
  for (const { nome, apelidos, categoria } of lista) {
    if (nome !== textos[i] || apelidos !== textos[i + 1] || categoria !== textos[i + 2]) return false;
    i += 3;
  }
  return i === textos.length;
}
