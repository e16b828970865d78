import { abrirModelo, type ModeloEscrito } from './modelo.ts';
import { separarPalavras } from './palavras.ts';
import type { PalavrasDaLoja } from './palavrasDaLoja.ts';
import type { Rede } from './rede.ts';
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
export type Marcador = (texto: string, contexto: Contexto) => Marcada[];

interface Contexto {
  pergunta: string;
  loja: PalavrasDaLoja;
}

/** One way to read a message, and how far it lies behind the likeliest. */
export interface Leitura {
  palavras: Pesada[];
  atras: number;
}

export function abrirMarcador(
  escrito: ModeloEscrito,
  abrirRede?: (rotulos: readonly string[]) => Rede,
): (...dados: Parameters<Marcador>) => Pesada[] {
  const ler = abrirLeituras(escrito, abrirRede);
  return (texto, contexto) => ler(texto, contexto, 1)[0]?.palavras ?? [];
}

/**
 * How much the weighted features and the network count. The more examples there are, the more the network knows by itself;
 * the features still help it with what it has seldom met.
 */
const VOTOS = { tracos: 0.2, rede: 0.85 };
/** The network takes its time for each word. Longer than that is hardly anything but a list, which the features know. */
const PALAVRAS_PARA_A_REDE = 120;

/** The likeliest ways to read a message, the best first; behind them, with `comOutrosAtos`, those in which it does something else. */
export function abrirLeituras(
  escrito: ModeloEscrito,
  abrirRede?: (rotulos: readonly string[]) => Rede,
): (texto: string, contexto: Parameters<Marcador>[1], quantas: number, comOutrosAtos?: boolean) => Leitura[] {
  const { rotulos, passagens, somar } = abrirModelo(escrito);
  const quantos = rotulos.length;
  const rede = abrirRede?.(rotulos);
  const abrirPassagem = (todos: Float64Array): Passagem => {
    const pesos = todos.map((peso, i) =>
      podeSeguir(rotulos[Math.floor(i / quantos)] ?? '', rotulos[i % quantos] ?? '')
        ? peso
        : Number.NEGATIVE_INFINITY,
    );
    const vindos = pesos.map((_, i) => pesos[(i % quantos) * quantos + Math.floor(i / quantos)] ?? 0);
    return { vindos, chegam: vindos.map(Math.exp), vao: pesos.map(Math.exp) };
  };
  const passar = passagens.map(abrirPassagem);
  const passarComRede = passagens.map((dosTracos, tipo) =>
    abrirPassagem(somarVotos(dosTracos, rede?.passagens[tipo])),
  );
  const atos = rotulos.map((rotulo) => lerRotulo(rotulo).ato);
  const podeComecar = rotulos.map((rotulo) => (podeSeguir(null, rotulo) ? 0 : Number.NEGATIVE_INFINITY));

  return (texto, { pergunta, loja }, quantas, comOutrosAtos = false) => {
    const palavras = separarPalavras(texto);
    if (palavras.length === 0) return [];
    const normais = palavras.map(({ normal }) => normal);
    const dita = { palavras: normais, naLoja: loja.olhar(normais), pergunta };
    const dosTracos = tracosDe(dita).map((daPalavra) => {
      const soma = new Float64Array(quantos);
      for (const traco of daPalavra) somar(traco, soma);
      return soma;
    });
    const daRede = palavras.length <= PALAVRAS_PARA_A_REDE ? rede?.pontuar(dita) : undefined;
    const pontos = daRede ? dosTracos.map((daPalavra, i) => somarVotos(daPalavra, daRede[i])) : dosTracos;
    const passagem = daRede ? passarComRede : passar;
    const passos = normais.map((normal) => passagem[passagemDe(normal)] ?? SEM_PASSAGEM);
    const chances = chancesDe(pontos, passos, podeComecar, atos);
    const achados = caminhos(pontos, passos, podeComecar, quantas);
    const melhor = achados[0]?.pontos ?? 0;
    if (comOutrosAtos)
      for (const fora of semUmOuSoComUm(achados[0]?.caminho.map((y) => atos[y] ?? '') ?? [], chances)) {
        const restam = pontos.map((daqui) =>
          daqui.map((ponto, y) => (fora(atos[y] ?? '') ? Number.NEGATIVE_INFINITY : ponto)),
        );
        achados.push(...caminhos(restam, passos, podeComecar, 1));
      }
    return achados.map(({ caminho, pontos }) => ({
      atras: melhor - pontos,
      palavras: palavras.map((palavra, i) => {
        const rotulo = rotulos[caminho[i] ?? 0] ?? '';
        const lido = lerRotulo(rotulo);
        const suas = chances[i] ?? new Map<string, number>();
        return { ...palavra, rotulo, ...lido, certeza: suas.get(lido.ato) ?? 0, chances: suas };
      }),
    }));
  };
}

const somarVotos = (dosTracos: Float64Array, daRede: Float32Array = SEM_VOTO): Float64Array =>
  dosTracos.map((ponto, i) => VOTOS.tracos * ponto + VOTOS.rede * (daRede[i] ?? 0));
const SEM_VOTO = new Float32Array();

const POSSIVEL = 0.003;

/**
 * The next best ways differ in little words. What somebody says who does not order, or who does nothing but correct, is
 * read by leaving acts out: one of the likeliest reading, or all but one.
 */
function semUmOuSoComUm(
  lidos: readonly string[],
  chances: readonly ReadonlyMap<string, number>[],
): ((ato: string) => boolean)[] {
  const possiveis = chances.flatMap((suas) =>
    [...suas].flatMap(([ato, chance]) => (chance > POSSIVEL ? ato : [])),
  );
  return [
    ...[...new Set(lidos)].map((este) => (ato: string) => ato === este),
    ...[...new Set(possiveis)].map((este) => (ato: string) => ato !== este && ato !== 'conversa'),
  ];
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

/** How likely each act is for each word by itself. */
function chancesDe(
  pontos: readonly Float64Array[],
  passos: readonly Passagem[],
  comeco: readonly number[],
  atos: readonly string[],
): ReadonlyMap<string, number>[] {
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
  return chances;
}

/** So far behind, no passage brings a label to the front again. */
const LONGE = 18;

/** The labels that have most to say for them, word by word, and the ways that come next. */
function caminhos(
  pontos: readonly Float64Array[],
  passos: readonly Passagem[],
  comeco: readonly number[],
  quantos: number,
): { caminho: number[]; pontos: number }[] {
  const rotulos = comeco.length;
  /** For each label the best ways that lead to it, so many side by side. */
  let altos = new Float64Array(rotulos * quantos).fill(Number.NEGATIVE_INFINITY);
  for (let y = 0; y < rotulos; y++) altos[y * quantos] = (pontos[0]?.[y] ?? 0) + (comeco[y] ?? 0);
  const veio: Int32Array[] = [];
  for (let i = 1; i < pontos.length; i++) {
    const vindos = passos[i]?.vindos ?? NADA;
    const daqui = pontos[i] ?? NADA;
    const vivos = quePesam(altos, Math.max(...altos) - LONGE);
    const rotuloDe = vivos.map((lugar) => Math.floor(lugar / quantos));
    const de = new Int32Array(altos.length);
    const novos = new Float64Array(altos.length).fill(Number.NEGATIVE_INFINITY);
    for (let y = 0; y < rotulos; y++) {
      const ponto = daqui[y] ?? 0;
      // Most are left out when a sentence is read in the sense of one act alone.
      if (ponto === Number.NEGATIVE_INFINITY) continue;
      const primeiro = y * quantos;
      const ultimo = primeiro + quantos - 1;
      for (let k = 0; k < vivos.length; k++) {
        const lugar = vivos[k] ?? 0;
        const soma = (altos[lugar] ?? 0) + (vindos[y * rotulos + (rotuloDe[k] ?? 0)] ?? 0) + ponto;
        if (soma <= (novos[ultimo] ?? 0)) continue;
        let aqui = ultimo;
        for (; aqui > primeiro && soma > (novos[aqui - 1] ?? 0); aqui--) {
          novos[aqui] = novos[aqui - 1] ?? 0;
          de[aqui] = de[aqui - 1] ?? 0;
        }
        novos[aqui] = soma;
        de[aqui] = lugar;
      }
    }
    altos = novos;
    veio.push(de);
  }
  const emOrdem = quePesam(altos, Number.NEGATIVE_INFINITY)
    .sort((a, b) => (altos[b] ?? 0) - (altos[a] ?? 0))
    .slice(0, quantos);
  return emOrdem.map((fim) => {
    const lugares = [fim];
    for (const de of veio.toReversed()) lugares.push(de[lugares.at(-1) ?? 0] ?? 0);
    return {
      caminho: lugares.reverse().map((lugar) => Math.floor(lugar / quantos)),
      pontos: altos[fim] ?? 0,
    };
  });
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
