import { semAcentos } from '../../lingua/frases.ts';
import type { Procuravel } from '../tipos.ts';
import { abrirJuiz, type Julgado, prepararJuiz } from './julgar.ts';
import { aosPoucos, deUmaVez } from './passos.ts';
import { lerRegistro, type Registro } from './registro.ts';

/** A list of products, read and ready for whoever asks. */
interface Indice {
  registro: Registro;
  /** What the shop taught, as it stands there. */
  chamados: ReadonlyMap<string, readonly number[]>;
  /** What a term may mean here, or among some of these places. Messages speak of the same things again and again. */
  julgar(termo: string, entre?: readonly number[]): readonly Julgado[];
}

/** More than a long conversation has. */
const TERMOS_LEMBRADOS = 2000;

function lembrar(registro: Registro): Indice['julgar'] {
  const lembrados = new Map<string, readonly Julgado[]>();
  return (termo, entre) => {
    const chave = entre ? `${termo}|${entre.join()}` : termo;
    const julgados =
      lembrados.get(chave) ?? abrirJuiz().julgar(termo, registro, entre ? new Set(entre) : undefined);
    if (lembrados.size === TERMOS_LEMBRADOS) lembrados.clear();
    lembrados.set(chave, julgados);
    return julgados;
  };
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

function guardar(lista: readonly Procuravel[], registro: Registro): Indice {
  const chamados = new Map<string, number[]>();
  for (const [lugar, { apelidos = '' }] of lista.entries())
    for (const cru of apelidos === '' ? [] : apelidos.split(',')) {
      const apelido = semAcentos(cru).trim();
      if (apelido !== '') chamados.set(apelido, [...(chamados.get(apelido) ?? []), lugar]);
    }
  const indice = { registro, chamados, julgar: lembrar(registro) };
  guardados.set(lista, { textos: textosDe(lista), indice });
  return indice;
}

export function abrirIndice(lista: readonly Procuravel[]): Indice {
  const guardado = guardados.get(lista);
  if (guardado && dizOMesmo(lista, guardado.textos)) return guardado.indice;
  return guardar(lista, deUmaVez(lerRegistro(lista, abrirJuiz().dicionario)));
}

/** Reads a catalogue that has just arrived, bit by bit, so that the first customer who asks for something finds it read. */
export async function prepararProcura(lista: readonly Procuravel[]): Promise<void> {
  const { dicionario } = await aosPoucos(prepararJuiz());
  guardar(lista, await aosPoucos(lerRegistro(lista, dicionario)));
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
