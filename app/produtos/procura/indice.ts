import { setImmediate as darVez } from 'node:timers/promises';
import { semAcentos } from '../../lingua/frases.ts';
import type { Procuravel } from '../tipos.ts';
import { abrirJuiz } from './julgar.ts';
import { lerRegistro, type Registro } from './registro.ts';

/** A list of products, read and ready for whoever asks. */
interface Indice {
  registro: Registro;
  /** What the shop taught, as it stands there. */
  chamados: ReadonlyMap<string, readonly number[]>;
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
  const indice = { registro, chamados };
  guardados.set(lista, { textos: textosDe(lista), indice });
  return indice;
}

export function abrirIndice(lista: readonly Procuravel[]): Indice {
  const guardado = guardados.get(lista);
  if (guardado && dizOMesmo(lista, guardado.textos)) return guardado.indice;
  const lendo = lerRegistro(lista, abrirJuiz().dicionario);
  let passo = lendo.next();
  while (!passo.done) passo = lendo.next();
  return guardar(lista, passo.value);
}

/** How long the reading of a catalogue may hold everything else up. */
const FATIA_MS = 8;

/** Reads a catalogue that has just arrived, bit by bit, so that the first customer who asks for something finds it read. */
export async function prepararProcura(lista: readonly Procuravel[]): Promise<void> {
  guardar(lista, await aosPoucos(lerRegistro(lista, abrirJuiz().dicionario)));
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
