/** What was learnt from examples, as it is kept in a file. */
export interface ModeloEscrito {
  /** Tells which examples it was learnt from. */
  de: string;
  rotulos: readonly string[];
  /** From label to label, for each kind of passage. */
  passagens: readonly (readonly number[])[];
  /** How many features there are. */
  quantos: number;
  /** In base64: the features' numbers in order, how many labels each one speaks for, and those labels with their weights. */
  tracos: string;
}

interface Modelo {
  rotulos: readonly string[];
  passagens: readonly Float64Array[];
  /** Adds what a feature says for and against each label. */
  somar(traco: string, pontos: Float64Array): void;
}

/** A weight of one is written as so much. */
const ESCALA = 16;

/** The number that a feature is known by. The names themselves would be most of the file. */
function numeroDe(traco: string): number {
  let numero = 0x811c9dc5;
  for (let i = 0; i < traco.length; i++) numero = Math.imul(numero ^ traco.charCodeAt(i), 0x01000193);
  return (numero ^ (numero >>> 15)) >>> 0;
}

export function abrirModelo({ rotulos, passagens, quantos, tracos }: ModeloEscrito): Modelo {
  const bytes = Uint8Array.from(Buffer.from(tracos, 'base64'));
  const numeros = new Uint32Array(bytes.buffer, 0, quantos);
  const cada = bytes.subarray(quantos * 4, quantos * 5);
  const pares = new Int8Array(bytes.buffer, quantos * 5);
  const comecos = new Uint32Array(quantos + 1);
  for (let i = 0; i < quantos; i++) comecos[i + 1] = (comecos[i] ?? 0) + (cada[i] ?? 0) * 2;

  function lugarDe(numero: number): number {
    let de = 0;
    let ate = quantos - 1;
    while (de <= ate) {
      const meio = (de + ate) >> 1;
      const achado = numeros[meio] ?? 0;
      if (achado === numero) return meio;
      if (achado < numero) de = meio + 1;
      else ate = meio - 1;
    }
    return -1;
  }

  return {
    rotulos,
    passagens: passagens.map((pesos) => Float64Array.from(pesos, (peso) => peso / ESCALA)),
    somar(traco, pontos) {
      const lugar = lugarDe(numeroDe(traco));
      if (lugar < 0) return;
      for (let i = comecos[lugar] ?? 0; i < (comecos[lugar + 1] ?? 0); i += 2) {
        const rotulo = pares[i] ?? 0;
        pontos[rotulo] = (pontos[rotulo] ?? 0) + (pares[i + 1] ?? 0) / ESCALA;
      }
    },
  };
}

/** Weights that decide nothing would be two thirds of the file. */
const PESO_MINIMO = 0.15;
const inteiro = (peso: number): number =>
  Math.abs(peso) < PESO_MINIMO ? 0 : Math.max(-127, Math.min(127, Math.round(peso * ESCALA)));

/** `pesos` holds for each feature its weight for every label. */
export function escreverModelo(
  de: string,
  rotulos: readonly string[],
  passagens: readonly Float32Array[],
  pesos: ReadonlyMap<string, Float32Array>,
): ModeloEscrito {
  const porNumero = new Map<number, number[]>();
  for (const [traco, deCada] of pesos) {
    const pares = [...deCada].flatMap((peso, rotulo) => (inteiro(peso) === 0 ? [] : [rotulo, inteiro(peso)]));
    if (pares.length > 0) porNumero.set(numeroDe(traco), pares);
  }
  const emOrdem = [...porNumero].sort(([a], [b]) => a - b);
  const numeros = Uint32Array.from(emOrdem, ([numero]) => numero);
  const cada = Uint8Array.from(emOrdem, ([, pares]) => pares.length / 2);
  const pares = Int8Array.from(emOrdem.flatMap(([, pares]) => pares));
  const bytes = Buffer.concat([
    Buffer.from(numeros.buffer),
    Buffer.from(cada.buffer),
    Buffer.from(pares.buffer),
  ]);
  return {
    de,
    rotulos,
    passagens: passagens.map((pesos) => Array.from(pesos, inteiro)),
    quantos: emOrdem.length,
    tracos: bytes.toString('base64'),
  };
}
