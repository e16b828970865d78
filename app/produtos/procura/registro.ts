import type { Procuravel } from '../tipos.ts';
import { comLiga, type Dicionario } from './dicionario.ts';
import { lerEscrita, type Palavra } from './escrita.ts';
import { encurta, formaDe, mesma } from './parecidas.ts';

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
}

/** A bit for each word from one place to another. */
export const bitsDe = (de: number, ate: number): number => ((1 << ate) - 1) & ~((1 << de) - 1);

const NA_PRATELEIRA = 0.7;

/** Reads the names of a shop's goods. Pauses after every few of them. */
export function* lerRegistro(
  lista: readonly Procuravel[],
  dicionario: Dicionario,
): Generator<void, Registro> {
  const mencoes = new Map<string, Mencao[]>();
  const mencionar = (palavra: string, mencao: Mencao) => {
    const ja = mencoes.get(palavra);
    if (ja) ja.push(mencao);
    else mencoes.set(palavra, [mencao]);
  };
  const prateleiras = new Map<string, readonly string[]>();
  const produtos: Registrado[] = [];
  for (const [lugar, { nome, categoria = '', apelidos = '' }] of lista.entries()) {
    if (lugar % REGISTROS_POR_PASSO === 0) yield;
    const lidas = lerEscrita(nome);
    const inteiras = dicionario.porInteiro(lidas);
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
      // "Milk shake" and "milkshake", "x bacon" and "xbacon".
      if (seguinte && !seguinte.medida && seguinte.liga === '') {
        const juntas = new Set([
          `${uma.palavra}${seguinte.palavra}`,
          `${doNome[i]?.inteira}${doNome[i + 1]?.inteira}`,
        ]);
        for (const junta of juntas) mencionar(junta, { lugar, de: i, ate: i + 2, quanto: 0.98, como: 0 });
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
    const juntas = dicionario
      .nomesEm(doNome.map(({ inteira }) => inteira))
      .flatMap(({ de, ate }) => (ate - de > 1 ? bitsDe(de, ate) : []));
    produtos.push({ nome: doNome, juntas, prateleira });
  }
  yield;
  const formas = [...mencoes.keys()].map(formaDe);
  const porSom = Map.groupBy(formas, ({ som }) => som.charAt(0));
  const porLetra = Map.groupBy(formas, ({ palavra }) => palavra.charAt(0));
  const achadas = new Map<string, ReadonlyMap<number, Mencao>>();

  function* parecidasCom(palavra: string): Generator<readonly [string, number]> {
    if (mencoes.has(palavra)) yield [palavra, 1];
    if (palavra.startsWith('sem-') || /^\d/.test(palavra)) return;
    const forma = formaDe(palavra);
    const conhecida = dicionario.conhece(palavra);
    for (const outra of porSom.get(forma.som.charAt(0)) ?? []) {
      const quanto = outra.palavra === palavra ? 0 : mesma(forma, outra);
      // "Pilha" and "palha" are two things, "pilia" and "pilha" one.
      const outraCoisa = quanto < 0.93 && conhecida && dicionario.conhece(outra.palavra);
      if (quanto > 0.5) yield [outra.palavra, outraCoisa ? quanto * 0.7 : quanto];
    }
    for (const outra of porLetra.get(palavra.charAt(0)) ?? []) {
      // "MAC", which no table knows; and "refri", as people shorten it.
      const curta = dicionario.conhece(outra.palavra) ? 0 : encurta(outra.palavra, palavra) * 0.9;
      const daFreguesa = conhecida ? 0 : encurta(palavra, outra.palavra) * 0.9;
      const quanto = Math.max(curta, daFreguesa);
      if (quanto > 0.4) yield [outra.palavra, quanto];
    }
  }

  return {
    produtos,
    mencoesDe(palavra) {
      const ja = achadas.get(palavra);
      if (ja) return ja;
      const melhores = new Map<number, Mencao>();
      for (const [outra, quanto] of parecidasCom(palavra))
        for (const mencao of mencoes.get(outra) ?? []) {
          const tanto = quanto * mencao.quanto;
          if (tanto > (melhores.get(mencao.lugar)?.quanto ?? 0.35))
            melhores.set(mencao.lugar, { ...mencao, quanto: tanto });
        }
      if (achadas.size > 3000) achadas.clear();
      achadas.set(palavra, melhores);
      return melhores;
    },
  };
}

const REGISTROS_POR_PASSO = 50;
