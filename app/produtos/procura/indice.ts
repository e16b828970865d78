import { semAcentos, simplificar } from '../../lingua/frases.ts';
import type { Procuravel } from '../tipos.ts';
import { abrirJuiz, type Julgado, prepararJuiz } from './julgar.ts';
import { memoria } from './memoria.ts';
import { aosPoucos, deUmaVez } from './passos.ts';
import { lerRegistro, type Registro } from './registro.ts';

/** A list of products, read and ready for whoever asks. */
interface Indice {
  registro: Registro;
  /** What the shop taught, as it stands there. */
  chamados: ReadonlyMap<string, readonly number[]>;
  lugarDe(produto: Procuravel): number | undefined;
  /** Whose names hold these very words one after the other; the last may go on. */
  comEscrito(palavras: string): readonly number[];
  /** What a term may mean here, or among some of these places. */
  julgar(termo: string, entre?: readonly number[]): readonly Julgado[];
}

/** Each holds all measures of up to sixty products: enough for one message. */
const JULGADOS_LEMBRADOS = 200;

function lembrarJulgados(registro: Registro): Indice['julgar'] {
  const lembrar = memoria<readonly Julgado[]>(JULGADOS_LEMBRADOS);
  return (termo, entre) =>
    // The search asks once for each line of a cart: that would drive out what the whole catalogue was judged for.
    entre
      ? abrirJuiz().julgar(termo, registro, new Set(entre))
      : lembrar(termo, () => abrirJuiz().julgar(termo, registro));
}

interface Guardado {
  /** The records, and what they said then. */
  escritos: readonly (Procuravel | string | undefined)[];
  indice: Indice;
}

/** Weak, so that the words of a catalogue leave with it. */
const guardados = new WeakMap<readonly Procuravel[], Guardado>();

const escritosDe = (lista: readonly Procuravel[]) =>
  lista.flatMap((um) => [um, um.nome, um.apelidos, um.categoria]);

function guardar(lista: readonly Procuravel[], registro: Registro): Indice {
  const chamados = new Map<string, number[]>();
  for (const [lugar, { apelidos = '' }] of lista.entries())
    for (const cru of apelidos === '' ? [] : apelidos.split(',')) {
      const apelido = semAcentos(cru).trim();
      if (apelido !== '') chamados.set(apelido, [...(chamados.get(apelido) ?? []), lugar]);
    }
  const lugares = new Map(lista.map((um, lugar) => [um, lugar]));
  const indice = {
    registro,
    chamados,
    lugarDe: (produto: Procuravel) => lugares.get(produto),
    comEscrito: procurarEscritas(lista),
    julgar: lembrarJulgados(registro),
  };
  guardados.set(lista, { escritos: escritosDe(lista), indice });
  return indice;
}

/** All names are one text, so that thousands are looked through in a moment. */
function procurarEscritas(lista: readonly Procuravel[]): Indice['comEscrito'] {
  let texto: string | undefined;
  const inicios: number[] = [];
  return (palavras) => {
    texto ??= lista.reduce((ate, { nome }) => {
      inicios.push(ate.length);
      return `${ate}\n ${simplificar(nome)} `;
    }, '');
    const achados: number[] = [];
    let lugar = 0;
    for (
      let onde = texto.indexOf(` ${palavras}`);
      onde >= 0;
      onde = texto.indexOf(` ${palavras}`, onde + 1)
    ) {
      while ((inicios[lugar + 1] ?? Infinity) <= onde) lugar++;
      if (achados.at(-1) !== lugar) achados.push(lugar);
    }
    return achados;
  };
}

export function abrirIndice(lista: readonly Procuravel[]): Indice {
  const guardado = guardados.get(lista);
  if (guardado && dizOMesmo(lista, guardado.escritos)) return guardado.indice;
  return guardar(lista, deUmaVez(lerRegistro(lista, abrirJuiz().dicionario)));
}

/** Reads a catalogue that has just arrived, bit by bit, so that the first customer who asks for something finds it read. */
export async function prepararProcura(lista: readonly Procuravel[]): Promise<void> {
  const { dicionario } = await aosPoucos(prepararJuiz());
  guardar(lista, await aosPoucos(lerRegistro(lista, dicionario)));
}

/** An alias that the shop has just taught serves the very next message. */
function dizOMesmo(lista: readonly Procuravel[], escritos: Guardado['escritos']): boolean {
  let i = 0;
  for (const um of lista) {
    if (um !== escritos[i] || um.nome !== escritos[i + 1]) return false;
    if (um.apelidos !== escritos[i + 2] || um.categoria !== escritos[i + 3]) return false;
    i += 4;
  }
  return i === escritos.length;
}
