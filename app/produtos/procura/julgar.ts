import { aprendido } from '../../lingua/aprendido.ts';
import { abrirDicionario, type Dicionario } from './dicionario.ts';
import { type Aprendido, abrirPesos, chanceDe, comparar } from './juizo.ts';
import { type Medido, medirTermo } from './medidas.ts';
import type { Registro } from './registro.ts';

interface Julgado extends Medido {
  /** That it is meant, from 0 to 1. */
  chance: number;
}

interface Juiz {
  dicionario: Dicionario;
  /** What a term may mean, the likeliest first; with `entre`, only one of these. */
  julgar(termo: string, registro: Registro, entre?: ReadonlySet<number>): Julgado[];
}

let juiz: Juiz | undefined;

/** Opened at the first search: no start waits for it. */
export function abrirJuiz(): Juiz {
  juiz ??= lerJuiz(aprendido<Aprendido>('produtos'));
  return juiz;
}

export function lerJuiz(escrito: Aprendido): Juiz {
  const dicionario = abrirDicionario(escrito.dicionario);
  const pesos = abrirPesos(escrito);
  return {
    dicionario,
    julgar(termo, registro, entre) {
      const { medidos } = medirTermo(termo, registro, dicionario, entre);
      const comparados = comparar(medidos, pesos);
      const qual = entre ? escrito.entre : escrito.juizo;
      return medidos
        .map((medido, i) => ({ ...medido, chance: chanceDe(qual, comparados[i] ?? {}) }))
        .sort((a, b) => b.chance - a.chance || a.lugar - b.lugar);
    },
  };
}
