import { abrirModelo, type ModeloEscrito } from './modelo.ts';
import { separarPalavras } from './palavras.ts';
import type { PalavrasDaLoja } from './palavrasDaLoja.ts';
import { lerRotulo, podeSeguir, type Rotulo } from './rotulos.ts';
import { passagemDe, tracosDe } from './tracos.ts';

/** A word with what it does in its message. */
export interface Marcada extends Rotulo {
  /** As the examples are marked. */
  rotulo: string;
  normal: string;
  de: number;
  ate: number;
  /** How sure it is, from 0 to 1, that the word belongs to this act. */
  certeza: number;
  /** How likely each act is. */
  chances?: ReadonlyMap<string, number>;
}

export type Pesada = Required<Marcada>;

/** Tells for each word of a message what it is doing there. */
export type Marcador = (texto: string, contexto: { pergunta: string; loja: PalavrasDaLoja }) => Marcada[];

export function abrirMarcador(escrito: ModeloEscrito): (...dados: Parameters<Marcador>) => Pesada[] {
  const { rotulos, passagens, somar } = abrirModelo(escrito);
  const quantos = rotulos.length;
  const passar = passagens.map((todos): Passagem => {
    const pesos = todos.map((peso, i) =>
      podeSeguir(rotulos[Math.floor(i / quantos)] ?? '', rotulos[i % quantos] ?? '')
        ? peso
        : Number.NEGATIVE_INFINITY,
    );
    const vindos = pesos.map((_, i) => pesos[(i % quantos) * quantos + Math.floor(i / quantos)] ?? 0);
    return { vindos, chegam: vindos.map(Math.exp), vao: pesos.map(Math.exp) };
  });
  const atos = rotulos.map((rotulo) => lerRotulo(rotulo).ato);
  const podeComecar = rotulos.map((rotulo) => (podeSeguir(null, rotulo) ? 0 : Number.NEGATIVE_INFINITY));

  return (texto, { pergunta, loja }) => {
    const palavras = separarPalavras(texto);
    if (palavras.length === 0) return [];
    const normais = palavras.map(({ normal }) => normal);
    const pontos = tracosDe({ palavras: normais, naLoja: loja.olhar(normais), pergunta }).map((daPalavra) => {
      const soma = new Float64Array(quantos);
      for (const traco of daPalavra) somar(traco, soma);
      return soma;
    });
    const passos = normais.map((normal) => passar[passagemDe(normal)] ?? SEM_PASSAGEM);
    const { melhor, chances } = decifrar(pontos, passos, podeComecar, atos);
    return palavras.map((palavra, i) => {
      const rotulo = rotulos[melhor[i] ?? 0] ?? '';
      const lido = lerRotulo(rotulo);
      const suas = chances[i] ?? new Map<string, number>();
      return { ...palavra, rotulo, ...lido, certeza: suas.get(lido.ato) ?? 0, chances: suas };
    });
  };
}

/** What speaks for each label behind each other one. */
interface Passagem {
  /** As it was learnt; those that lead to one label stand together. */
  vindos: Float64Array;
  /** The same as factors. */
  chegam: Float64Array;
  /** Those that lead away from one label stand together. */
  vao: Float64Array;
}

const NADA = new Float64Array();
const SEM_PASSAGEM: Passagem = { vindos: NADA, chegam: NADA, vao: NADA };

/** The likeliest labels of all words together, and how likely each act is for each word by itself. */
function decifrar(
  pontos: readonly Float64Array[],
  passos: readonly Passagem[],
  comeco: readonly number[],
  atos: readonly string[],
): { melhor: number[]; chances: ReadonlyMap<string, number>[] } {
  const melhor = caminho(pontos, passos, comeco);
  // Each word's numbers add up to one, or those of a long message would leave what a number can hold.
  const forcas = pontos.map(emForcas);
  const frente: Float64Array[] = [];
  for (const [i, daqui] of forcas.entries()) {
    const antes = frente[i - 1];
    const vivos = antes && quePesam(antes);
    const ate = daqui.map((forca, y) =>
      antes ? forca * juntar(antes, vivos, passos[i]?.chegam, y) : forca * Math.exp(comeco[y] ?? 0),
    );
    frente.push(repartir(ate));
  }
  let tras = new Float64Array(comeco.length).fill(1);
  const chances: ReadonlyMap<string, number>[] = [];
  for (let i = pontos.length - 1; i >= 0; i--) {
    const juntos = repartir((frente[i] ?? tras).map((forca, y) => forca * (tras[y] ?? 0)));
    const deCada = new Map<string, number>();
    for (const y of quePesam(juntos)) {
      const ato = atos[y] ?? '';
      deCada.set(ato, (deCada.get(ato) ?? 0) + (juntos[y] ?? 0));
    }
    chances[i] = deCada;
    const daqui = forcas[i] ?? tras;
    const adiante = tras.map((forca, y) => forca * (daqui[y] ?? 0));
    const vivos = quePesam(adiante);
    tras = repartir(tras.map((_, x) => juntar(adiante, vivos, passos[i]?.vao, x)));
  }
  return { melhor, chances };
}

/** So far behind, no passage brings a label to the front again. */
const LONGE = 18;

/** The labels that have most to say for them, word by word. */
function caminho(
  pontos: readonly Float64Array[],
  passos: readonly Passagem[],
  comeco: readonly number[],
): number[] {
  const quantos = comeco.length;
  let alto = (pontos[0] ?? new Float64Array(quantos)).map((ponto, y) => ponto + (comeco[y] ?? 0));
  const veio: Int16Array[] = [];
  for (let i = 1; i < pontos.length; i++) {
    const vindos = passos[i]?.vindos ?? NADA;
    const daqui = pontos[i] ?? NADA;
    const vivos = quePesam(alto, Math.max(...alto) - LONGE);
    const de = new Int16Array(quantos);
    const novo = new Float64Array(quantos);
    for (let y = 0; y < quantos; y++) {
      let maior = Number.NEGATIVE_INFINITY;
      let melhor = 0;
      for (let k = 0; k < vivos.length; k++) {
        const x = vivos[k] ?? 0;
        const soma = (alto[x] ?? 0) + (vindos[y * quantos + x] ?? 0);
        if (soma > maior) {
          maior = soma;
          melhor = x;
        }
      }
      de[y] = melhor;
      novo[y] = maior + (daqui[y] ?? 0);
    }
    alto = novo;
    veio.push(de);
  }
  const melhor = [alto.indexOf(Math.max(...alto))];
  for (const de of veio.toReversed()) melhor.push(de[melhor.at(-1) ?? 0] ?? 0);
  return melhor.reverse();
}

function emForcas(pontos: Float64Array): Float64Array {
  const maior = Math.max(...pontos);
  return pontos.map((ponto) => Math.exp(ponto - maior));
}

/** All that leads to one label, or away from it. */
function juntar(
  forcas: Float64Array,
  vivos: readonly number[] = [],
  passagens: Float64Array = NADA,
  qual: number,
): number {
  const comeco = qual * forcas.length;
  let soma = 0;
  for (let k = 0; k < vivos.length; k++) {
    const i = vivos[k] ?? 0;
    soma += (forcas[i] ?? 0) * (passagens[comeco + i] ?? 0);
  }
  return soma;
}

/** Of some sixty labels hardly ten are ever in question for a word; the others only take time. */
function quePesam(forcas: Float64Array, minimo = 1e-7): number[] {
  const lugares: number[] = [];
  for (let i = 0; i < forcas.length; i++) if ((forcas[i] ?? 0) > minimo) lugares.push(i);
  return lugares;
}

/** In place. */
function repartir<Forcas extends Float64Array>(forcas: Forcas): Forcas {
  let tudo = 0;
  for (const forca of forcas) tudo += forca;
  for (let i = 0; i < forcas.length; i++) forcas[i] = (forcas[i] ?? 0) / (tudo || 1);
  return forcas;
}
