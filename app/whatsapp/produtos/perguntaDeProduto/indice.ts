import { setImmediate as darVez } from 'node:timers/promises';
import type { Procuravel } from '../tipos.ts';
import { palavras } from './palavras.ts';
import type { Regra } from './semelhanca.ts';
import { criarVocabulario, type Vocabulario } from './vocabulario.ts';

const CAMPOS = ['nome', 'apelidos', 'categoria'] as const;
type Campo = (typeof CAMPOS)[number];

/** By field and word, the places of the records that have it there. */
type Lugares = Record<Campo, Map<string, number[]>>;

/** One list, read for the time of one message. */
export interface ListaAberta {
  /** The places of the records that have, in one of the fields, a word for each of these. In the list's order. */
  comTodas(palavras: readonly string[], regra: Regra, ...campos: Campo[]): number[];
  /** The places of the records that have in that field a word for one of these at least. */
  comAlguma(palavras: readonly string[], regra: Regra, campo: Campo): Set<number>;
}

export function abrirLista(lista: readonly Procuravel[]): ListaAberta {
  const { vocabulario, lugares } = palavrasDaLista(lista);
  const respondidas = new Map<Regra, Map<string, string[]>>();

  /** Customers repeat themselves, and each step of a search asks for the same words. */
  function queServem(palavra: string, regra: Regra): string[] {
    const daRegra = respondidas.get(regra) ?? new Map<string, string[]>();
    respondidas.set(regra, daRegra);
    const servem = daRegra.get(palavra) ?? regra(palavra, vocabulario);
    daRegra.set(palavra, servem);
    return servem;
  }

  return {
    comTodas(palavras, regra, ...campos) {
      // A word that nothing has ends most searches before any record is looked at.
      const porPalavra: string[][] = [];
      for (const palavra of palavras) {
        const servem = queServem(palavra, regra);
        if (servem.length === 0) return [];
        porPalavra.push(servem);
      }
      /** How many of the words each record has shown so far. */
      const mostradas = new Uint8Array(lista.length);
      let restam: number[] = [];
      for (const [i, servem] of porPalavra.entries()) {
        restam = [];
        for (const campo of campos) {
          for (const palavra of servem) {
            for (const lugar of lugares[campo].get(palavra) ?? []) {
              if (mostradas[lugar] !== i) continue;
              mostradas[lugar] = i + 1;
              restam.push(lugar);
            }
          }
        }
        if (restam.length === 0) return [];
      }
      return restam.sort((a, b) => a - b);
    },

    comAlguma(palavras, regra, campo) {
      const servem = palavras.flatMap((palavra) => queServem(palavra, regra));
      return new Set(servem.flatMap((palavra) => lugares[campo].get(palavra) ?? []));
    },
  };
}

interface PalavrasDaLista {
  /** What the records said when the words were taken, three texts a record. */
  textos: readonly (string | undefined)[];
  vocabulario: Vocabulario;
  lugares: Lugares;
}

/** Weak, so that the words of a catalogue leave with it. */
const guardadas = new WeakMap<readonly Procuravel[], PalavrasDaLista>();

function palavrasDaLista(lista: readonly Procuravel[]): PalavrasDaLista {
  const guardada = guardadas.get(lista);
  if (guardada && dizOMesmo(lista, guardada.textos)) return guardada;
  const lendo = lerPalavras(lista);
  let passo = lendo.next();
  while (!passo.done) passo = lendo.next();
  return passo.value;
}

/** How long the reading of a catalogue may hold everything else up. */
const FATIA_MS = 8;

/** Reads a catalogue that has just arrived, bit by bit, so that the first customer who asks for something finds it read. */
export async function prepararBusca(lista: readonly Procuravel[]): Promise<void> {
  const lendo = lerPalavras(lista);
  let inicio = performance.now();
  let passo = lendo.next();
  while (!passo.done) {
    if (performance.now() - inicio > FATIA_MS) {
      await darVez();
      inicio = performance.now();
    }
    passo = lendo.next();
  }
  // What finds misspelt words is made at the first of them.
  const { vocabulario } = passo.value;
  await darVez();
  vocabulario.comOSomDe('a');
  await darVez();
  vocabulario.parecidasCom('a', () => 0);
}

/** Pauses after every few records. */
function* lerPalavras(lista: readonly Procuravel[]): Generator<void, PalavrasDaLista> {
  const lugares: Lugares = { nome: new Map(), apelidos: new Map(), categoria: new Map() };
  for (const campo of CAMPOS) yield* juntarPalavras(lista, campo, lugares[campo]);
  const textos = lista.flatMap(({ nome, apelidos, categoria }) => [nome, apelidos, categoria]);
  yield;
  const vocabulario = criarVocabulario(CAMPOS.flatMap((campo) => [...lugares[campo].keys()]));
  const lidas = { textos, vocabulario, lugares };
  guardadas.set(lista, lidas);
  return lidas;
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

const REGISTROS_POR_PASSO = 100;

function* juntarPalavras(
  lista: readonly Procuravel[],
  campo: Campo,
  lugares: Map<string, number[]>,
): Generator<void> {
  let ultimo: string | undefined;
  let lido: string[] = [];
  for (const [lugar, registro] of lista.entries()) {
    if (lugar % REGISTROS_POR_PASSO === 0) yield;
    const texto = registro.nome && registro[campo];
    if (!texto) continue;
    // Products of one shelf stand together.
    if (texto !== ultimo) lido = palavras(texto);
    ultimo = texto;
    for (const palavra of lido) {
      const daPalavra = lugares.get(palavra);
      if (daPalavra) daPalavra.push(lugar);
      else lugares.set(palavra, [lugar]);
    }
  }
}
