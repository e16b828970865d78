import { aprendido } from '../../lingua/aprendido.ts';
import { type Dicionario, lerDicionario } from './dicionario.ts';
import { type Aprendido, abrirJuizo, abrirPesos, comparar } from './juizo.ts';
import { type Medido, medirTermo } from './medidas.ts';
import { deUmaVez } from './passos.ts';
import type { Registro } from './registro.ts';

export interface Julgado extends Medido {
  /** That it is meant, from 0 to 1. */
  chance: number;
}

interface Juiz {
  dicionario: Dicionario;
  /** What a term may mean, the likeliest first; with `entre`, only one of these. */
  julgar(termo: string, registro: Registro, entre?: ReadonlySet<number>): Julgado[];
}

/** So far behind the best one no product was ever meant. */
const LONGE_DEMAIS = -5;

let juiz: Juiz | undefined;

/** Opens it in steps, before anybody searches; no start waits for it. */
export function* prepararJuiz(): Generator<void, Juiz> {
  juiz ??= yield* lerJuiz(aprendido<Aprendido>('produtos'));
  return juiz;
}

export const abrirJuiz = (): Juiz => juiz ?? deUmaVez(prepararJuiz());

function* lerJuiz(escrito: Aprendido): Generator<void, Juiz> {
  yield;
  const dicionario = yield* lerDicionario(escrito.dicionario);
  const pesos = abrirPesos(escrito);
  const chanceDe = abrirJuizo(escrito.juizo);
  const chanceEntre = abrirJuizo(escrito.entre);
  return {
    dicionario,
    julgar(termo, registro, entre) {
      const { medidos } = medirTermo(termo, registro, dicionario, entre);
      const comparados = comparar(medidos, pesos);
      return medidos
        .map((medido, i) => {
          const comparado = comparados[i] ?? {};
          const longe = !entre && (comparado.abaixoDoMelhor ?? 0) < LONGE_DEMAIS;
          return { ...medido, chance: longe ? 0 : (entre ? chanceEntre : chanceDe)(comparado) };
        })
        .sort((a, b) => b.chance - a.chance || a.lugar - b.lugar);
    },
  };
}
