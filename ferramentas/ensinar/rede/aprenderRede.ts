import type { Matriz, Olhar, Par, Parte, Tracos } from '../../../app/ia/loja/verdade/rede/contas.ts';
import { formasDaRede, type Lote, pesar, type Rede } from '../../../app/ia/loja/verdade/rede/rede.ts';
import { emChance } from '../../../app/lingua/arvores.ts';
import { embaralhar, sorteio } from '../sorteio.ts';
import { Fita } from './fita.ts';
import { porEnquanto, reservar } from './matrizes.ts';

/** A shop's words, as often needed as there are answers in its name. */
interface LojaLida {
  tracos: readonly Tracos[];
}

/** An answer with what is right for each of its pieces. */
export interface Licao {
  loja: LojaLida;
  tracos: readonly Tracos[];
  /** Counted from the first word of the answer and of the shop. */
  pares: readonly Par[];
  pedacos: readonly Parte[];
  medidas: readonly (readonly number[])[];
  falsos: readonly boolean[];
}

interface Tamanhos {
  tracos: number;
  tipos: number;
  medidas: number;
}

const VOLTAS = 6;
const PASSO = 0.0015;
/** Weights that nothing speaks for go back to zero. */
const ENCOLHE = 0.05;
const CALADOS = 0.15;
/**
 * A new shop has words that nobody has marked. So in each step some are hidden wherever they stand, and have to be
 * understood by their letters, by those around them, and by standing in the answer as well as in the shop's texts.
 */
const ESCONDIDAS = 0.15;
/** And some here and there, so that no single word decides. */
const ESQUECIDAS = 0.1;
/** Shops in one step, and answers of each. */
const LOJAS = 3;
const RESPOSTAS = 12;

/** Learns which pieces of an answer are untrue. The same lessons give the same network. */
export function aprenderRede(
  licoes: readonly Licao[],
  tamanhos: Tamanhos,
  /** Rows of the table that stand for a word itself, each with the one by which it is hidden. */
  proprias: ReadonlyMap<number, number>,
  depoisDaVolta: (rede: Rede, volta: number, erro: number) => void = () => {},
): Rede {
  const sortear = sorteio(42);
  const aprendiz = new Aprendiz(tamanhos, sortear);
  let feitos = 0;
  for (let volta = 0; volta < VOLTAS; volta++) {
    const lotes = emLotes(licoes, sortear);
    let erro = 0;
    for (const lote of lotes) {
      const passo = PASSO * Math.min(1, feitos / 200) * Math.max(0.02, 1 - feitos / (VOLTAS * lotes.length));
      feitos++;
      erro += porEnquanto(() => {
        const fita = new Fita(aprendiz.erros, CALADOS, sortear);
        const escondidas = new Set([...new Set(proprias.values())].filter(() => sortear() < ESCONDIDAS));
        const { entrada, falsos } = juntar(lote, (tracos) =>
          sortear() < ESQUECIDAS
            ? tracos.filter(([linha]) => !proprias.has(linha))
            : tracos.filter(([linha]) => !escondidas.has(proprias.get(linha) ?? -1)),
        );
        const pontos = pesar(fita, aprendiz.rede, entrada);
        const seus = fita.errosDe(pontos);
        let soma = 0;
        for (const [i, falso] of falsos.entries()) {
          const chance = emChance(pontos.valores[i] ?? 0);
          seus[i] = (chance - Number(falso)) / falsos.length;
          soma -= Math.log(Math.max(1e-7, falso ? chance : 1 - chance)) / falsos.length;
        }
        fita.voltar();
        return soma;
      });
      aprendiz.andar(passo);
    }
    depoisDaVolta(aprendiz.rede, volta, erro / lotes.length);
  }
  return aprendiz.rede;
}

/** Some answers of one shop. */
type Turma = readonly Licao[];

function emLotes(licoes: readonly Licao[], sortear: () => number): Turma[][] {
  const turmas = [...Map.groupBy(embaralhar(licoes, sortear), ({ loja }) => loja).values()].flatMap(
    (daLoja) => emGrupos(daLoja, RESPOSTAS),
  );
  return emGrupos(embaralhar(turmas, sortear), LOJAS);
}

const emGrupos = <T>(todos: readonly T[], tamanho: number): T[][] =>
  Array.from({ length: Math.ceil(todos.length / tamanho) }, (_, i) =>
    todos.slice(i * tamanho, (i + 1) * tamanho),
  );

/** Puts the words of several shops and answers one behind the other. */
function juntar(
  turmas: readonly Turma[],
  olharTracos: (tracos: Tracos) => Tracos = (tracos) => tracos,
): { entrada: Lote; falsos: boolean[] } {
  const textos: Tracos[] = [];
  const respostas: Tracos[] = [];
  const lojas: Parte[] = [];
  const cada: Parte[] = [];
  const olhares: Olhar[] = [];
  const pares: Par[] = [];
  const pedacos: Parte[] = [];
  for (const turma of turmas) {
    const deLoja = textos.length;
    textos.push(...(turma[0]?.loja.tracos ?? []).map(olharTracos));
    lojas.push([deLoja, textos.length]);
    const deTurma = respostas.length;
    for (const licao of turma) {
      const de = respostas.length;
      respostas.push(...licao.tracos.map(olharTracos));
      cada.push([de, respostas.length]);
      for (const [i, j, tipo] of licao.pares) pares.push([i + de, j + deLoja, tipo]);
      for (const [i, j] of licao.pedacos) pedacos.push([i + de, j + de]);
    }
    olhares.push({ quem: [deTurma, respostas.length], para: [deLoja, textos.length] });
  }
  const todas = turmas.flat();
  const medidas = todas.flatMap((licao) => licao.medidas);
  const colunas = medidas[0]?.length ?? 0;
  const valores = reservar(medidas.length * colunas);
  for (const [i, suas] of medidas.entries()) valores.set(suas, i * colunas);
  return {
    entrada: {
      textos: { tracos: textos, lojas },
      respostas: { tracos: respostas, cada },
      olhares,
      pares,
      pedacos,
      medidas: { linhas: medidas.length, colunas, valores },
    },
    falsos: todas.flatMap(({ falsos }) => falsos),
  };
}

/** How long the way of the last steps is remembered, and how far it went (Adam). */
const RUMO = 0.9;
const ALCANCE = 0.999;

/** All weights lie one behind the other. */
class Aprendiz {
  readonly rede: Rede;
  readonly erros: ReadonlyMap<Matriz, Float32Array>;
  readonly #valores: Float32Array;
  readonly #erros: Float32Array;
  readonly #rumo: Float32Array;
  readonly #alcance: Float32Array;
  #passos = 0;

  constructor(tamanhos: Tamanhos, sortear: () => number) {
    const formas = [...formasDaRede(tamanhos)];
    // Each matrix begins where four numbers can be read at once.
    const tamanhoDe = (linhas: number, colunas: number) => Math.ceil((linhas * colunas) / 4) * 4;
    const quantos = formas.reduce((soma, [, [linhas, colunas]]) => soma + tamanhoDe(linhas, colunas), 0);
    this.#valores = reservar(quantos);
    this.#erros = reservar(quantos);
    this.#rumo = new Float32Array(quantos);
    this.#alcance = new Float32Array(quantos);
    const erros = new Map<Matriz, Float32Array>();
    let de = 0;
    this.rede = Object.fromEntries(
      formas.map(([nome, [linhas, colunas]]) => {
        const ate = de + linhas * colunas;
        const matriz = { linhas, colunas, valores: this.#valores.subarray(de, ate) };
        erros.set(matriz, this.#erros.subarray(de, ate));
        const inicial = inicialDe(nome, linhas);
        for (let i = 0; i < matriz.valores.length; i++) matriz.valores[i] = inicial(i, sortear);
        de += tamanhoDe(linhas, colunas);
        return [nome, matriz];
      }),
    );
    this.erros = erros;
  }

  andar(passo: number): void {
    const [valores, erros, rumo, alcance] = [this.#valores, this.#erros, this.#rumo, this.#alcance];
    let comprimento = 0;
    for (let i = 0; i < erros.length; i++) comprimento += (erros[i] as number) ** 2;
    const freio = Math.min(1, 1 / (Math.sqrt(comprimento) + 1e-6));
    this.#passos++;
    const doRumo = passo / (1 - RUMO ** this.#passos);
    const doAlcance = 1 / (1 - ALCANCE ** this.#passos);
    for (let i = 0; i < valores.length; i++) {
      const erro = (erros[i] as number) * freio;
      const r = RUMO * (rumo[i] as number) + (1 - RUMO) * erro;
      const a = ALCANCE * (alcance[i] as number) + (1 - ALCANCE) * erro * erro;
      rumo[i] = r;
      alcance[i] = a;
      valores[i] =
        (valores[i] as number) * (1 - passo * ENCOLHE) - (doRumo * r) / (Math.sqrt(a * doAlcance) + 1e-8);
      erros[i] = 0;
    }
  }
}

/** Words that have something in common draw each other from the start, in the order of their kinds. */
const ATRAEM = [2, 1.5, 0.3, 2, 0.5];

function inicialDe(nome: string, linhas: number): (i: number, sortear: () => number) => number {
  if (nome.endsWith('.igual')) return () => 1;
  if (nome.endsWith('.atraem')) return (i) => ATRAEM[i] ?? 0;
  if (nome.endsWith('.base')) return () => 0;
  const largura = nome === 'significados' ? 0.5 : 1 / Math.sqrt(linhas);
  return (_, sortear) => (2 * sortear() - 1) * largura;
}
