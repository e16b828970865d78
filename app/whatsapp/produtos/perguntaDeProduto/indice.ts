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
  const lugares = juntarPalavras(lista);
  const nova = {
    textos: lista.flatMap(({ nome, apelidos, categoria }) => [nome, apelidos, categoria]),
    vocabulario: criarVocabulario(CAMPOS.flatMap((campo) => [...lugares[campo].keys()])),
    lugares,
  };
  guardadas.set(lista, nova);
  return nova;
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

function juntarPalavras(lista: readonly Procuravel[]): Lugares {
  const lugares: Lugares = { nome: new Map(), apelidos: new Map(), categoria: new Map() };
  for (const campo of CAMPOS) {
    let ultimo: string | undefined;
    let lido: string[] = [];
    for (const [lugar, registro] of lista.entries()) {
      const texto = registro.nome && registro[campo];
      if (!texto) continue;
      // Products of one shelf stand together.
      if (texto !== ultimo) lido = palavras(texto);
      ultimo = texto;
      for (const palavra of lido) {
        const doCampo = lugares[campo].get(palavra);
        if (doCampo) doCampo.push(lugar);
        else lugares[campo].set(palavra, [lugar]);
      }
    }
  }
  return lugares;
}
