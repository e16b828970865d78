import type { Comparados } from '../../../app/voz/balcao/juizo/comparar.ts';
import { abrirVocabulario, type Vocabulario } from '../palavras.ts';
import { VEREDITOS, type Veredito } from './juizo.ts';
import { abrirLicoes } from './licoes.ts';

/** What a known sentence may come to, measured and judged. */
export interface FaladoJulgado extends Comparados {
  medidas: readonly string[];
  /** Of each outcome, in the order of their names. */
  medidos: readonly Float64Array[];
  tracos: readonly (readonly string[])[];
  vereditos: readonly Veredito[];
}

/** More than a million outcomes of what people said, and how good each would be; in memory that all threads share. */
export interface Julgados {
  /** What is measured, and a column for each. */
  medidas: readonly string[];
  colunas: readonly Float64Array[];
  vocabulario: Vocabulario;
  /** What was said: all outcomes of it stand beside each other. */
  falado: Int32Array;
  loja: Int32Array;
  /** How much the outcomes of each shop count. */
  pesos: readonly number[];
  /** By its place among all verdicts. */
  veredito: Uint8Array;
  /** A few of them whole, to see that the program reckons as those who learn. */
  provados: readonly FaladoJulgado[];
}

const PROVADOS = 20;

/** What every shop says every day counts as often. */
const DE_TODO_DIA = /^(?:todo-dia|respostas)\.txt /;
const PESO_DO_DIA = 3;

interface LojaJulgada {
  nome: string;
  abrir(): readonly FaladoJulgado[];
}

/** Shop by shop, since all of it would not fit as it is kept. In `pasta` the lessons of the network are written. */
export function juntar(lojas: readonly LojaJulgada[], pasta: string): Julgados {
  const licoes = abrirLicoes(pasta);
  const vocabulario = abrirVocabulario();
  const colunas = abrirColunas();
  const pesos = lojas.map(({ nome }) => (DE_TODO_DIA.test(nome) ? PESO_DO_DIA : 1));
  const falado: number[] = [];
  const loja: number[] = [];
  const veredito: number[] = [];
  let medidas: readonly string[] = [];
  const provados: FaladoJulgado[] = [];
  let quantos = 0;
  for (const [qual, { abrir }] of lojas.entries())
    for (const um of abrir()) {
      licoes.escrever(um, qual, pesos[qual] ?? 1);
      if (um.medidas.length > 0) medidas = um.medidas;
      if (um.medidos.length > 0 && provados.length < PROVADOS) provados.push(um);
      for (const [i, medido] of um.medidos.entries()) {
        colunas.por(medido);
        vocabulario.dizer(um.tracos[i] ?? []);
        falado.push(quantos);
        loja.push(qual);
        veredito.push(VEREDITOS.indexOf(um.vereditos[i] ?? 'parado'));
      }
      quantos++;
    }
  licoes.fechar(medidas);
  return {
    ...{ medidas, colunas: colunas.fechar(), vocabulario: vocabulario.fechar(), pesos, provados },
    falado: Int32Array.from(falado),
    loja: Int32Array.from(loja),
    veredito: Uint8Array.from(veredito),
  };
}

/** So many values of each measure are kept together while nobody knows how many there will be. */
const PEDACO = 1 << 17;

/** Takes outcomes as they come, and gives columns: both at once would fill the memory. */
function abrirColunas() {
  const pedacos: Float64Array[][] = [];
  let quantos = 0;
  return {
    por(medido: Float64Array): void {
      const lugar = quantos % PEDACO;
      for (let qual = 0; qual < medido.length; qual++) {
        const seus = pedacos[qual] ?? [];
        if (lugar === 0) seus.push(new Float64Array(PEDACO));
        const ultimo = seus.at(-1);
        if (ultimo) ultimo[lugar] = medido[qual] ?? 0;
        pedacos[qual] = seus;
      }
      quantos++;
    },
    fechar: (): Float64Array[] =>
      Array.from(pedacos.keys(), (qual) => {
        const coluna = new Float64Array(new SharedArrayBuffer(8 * quantos));
        for (const [i, um] of (pedacos[qual] ?? []).entries())
          coluna.set(um.subarray(0, quantos - i * PEDACO), i * PEDACO);
        pedacos[qual] = [];
        return coluna;
      }),
  };
}
