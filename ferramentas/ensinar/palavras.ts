import { emChance } from '../../app/lingua/arvores.ts';
import { numerar } from './numerar.ts';
import { misturar, sorteio } from './sorteio.ts';

/** All that was said, each word and pair of words by a number. */
export interface Vocabulario {
  nomes: readonly string[];
  /** Of one piece after the other; what stands in fewer of them teaches nothing about others. */
  ditos: Int32Array;
  /** Where those of each piece begin, and the last ones end. */
  comecos: Int32Array;
}

const VEZES = 8;

/** Takes what was said piece by piece. */
export function abrirVocabulario() {
  const { numeros, vezes, numero } = numerar();
  const partes: Int32Array[] = [];
  return {
    dizer(tracos: readonly string[]): void {
      partes.push(Int32Array.from(tracos, numero));
    },
    fechar(): Vocabulario {
      const nomes: string[] = [];
      const novos = new Int32Array(numeros.size).fill(-1);
      for (const [nome, antigo] of numeros)
        if ((vezes[antigo] ?? 0) >= VEZES) novos[antigo] = nomes.push(nome) - 1;
      const comecos = new Int32Array(partes.length + 1);
      for (const [i, parte] of partes.entries()) {
        const ficam = parte.reduce((soma, antigo) => soma + Number((novos[antigo] ?? -1) >= 0), 0);
        comecos[i + 1] = (comecos[i] ?? 0) + ficam;
      }
      const ditos = new Int32Array(new SharedArrayBuffer(4 * (comecos.at(-1) ?? 0)));
      let lugar = 0;
      for (const parte of partes)
        for (const antigo of parte) {
          const novo = novos[antigo] ?? -1;
          if (novo >= 0) ditos[lugar++] = novo;
        }
      return { nomes, ditos, comecos };
    },
  };
}

const VOLTAS = 12;
const PASSO = 0.15;
const ENCOLHE = 2e-3;
/** Left out each time, so that the others learn to speak for themselves. */
const CALADOS = 0.3;

/**
 * What the words of these pieces say for and against them, whatever the shop's data say: logistic regression. One weight
 * for each name.
 */
export function aprenderPalavras(
  { nomes, ditos, comecos }: Vocabulario,
  quais: Int32Array,
  ehEle: (qual: number) => boolean,
): Float64Array {
  const sortear = sorteio(7);
  const pesos = new Float64Array(nomes.length);
  const andaram = new Float64Array(nomes.length).fill(0.3);
  const usados: number[] = [];
  const emOrdem = quais.slice();
  let base = -1;
  for (let volta = 0; volta < VOLTAS; volta++) {
    misturar(emOrdem, sortear);
    for (const qual of emOrdem) {
      let quantos = 0;
      let soma = base;
      for (let i = comecos[qual] ?? 0; i < (comecos[qual + 1] ?? 0); i++) {
        if (sortear() <= CALADOS) continue;
        const traco = ditos[i] ?? 0;
        usados[quantos++] = traco;
        soma += pesos[traco] ?? 0;
      }
      const erro = emChance(soma) - Number(ehEle(qual));
      base -= 0.01 * erro;
      for (let i = 0; i < quantos; i++) {
        const traco = usados[i] ?? 0;
        const andou = (andaram[traco] ?? 0) + erro * erro;
        const peso = pesos[traco] ?? 0;
        andaram[traco] = andou;
        pesos[traco] = peso - (PASSO * (erro + ENCOLHE * peso)) / Math.sqrt(andou);
      }
    }
  }
  return pesos;
}

/** What all that was said of a piece says together. */
export function somar({ ditos, comecos }: Vocabulario, qual: number, pesos: Float64Array): number {
  let soma = 0;
  for (let i = comecos[qual] ?? 0; i < (comecos[qual + 1] ?? 0); i++) soma += pesos[ditos[i] ?? 0] ?? 0;
  return soma;
}
