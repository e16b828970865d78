/**
 * Nearly all the time of learning goes into multiplying matrices. The machine code for it is put together here, since
 * JavaScript has no way to count four numbers at once: WebAssembly has, and does it some five times as fast.
 */

const I32 = 0x7f;
const F32 = 0x7d;
const V128 = 0x7b;

const numero = (n: number): number[] => (n < 128 ? [n] : [(n & 127) | 128, ...numero(n >> 7)]);
const lista = (itens: readonly (readonly number[])[]): number[] => [...numero(itens.length), ...itens.flat()];
const secao = (qual: number, dentro: readonly number[]): number[] => [
  qual,
  ...numero(dentro.length),
  ...dentro,
];
const texto = (escrito: string): number[] => [escrito.length, ...Buffer.from(escrito)];

const ler = (local: number): number[] => [0x20, ...numero(local)];
const guardar = (local: number): number[] => [0x21, ...numero(local)];
const MAIS = [0x6a];
const somarEm = (local: number, outro: number): number[] => [
  ...ler(local),
  ...ler(outro),
  ...MAIS,
  ...guardar(local),
];

/** How one number or four of them are read, repeated, counted with and written. */
const UM = {
  tipo: F32,
  ler: [0x2a, 2],
  repetir: [0x2a, 2],
  vezes: [0x94],
  mais: [0x92],
  escrever: [0x38, 2],
};
const QUATRO = {
  tipo: V128,
  ler: [0xfd, 0x00, 2],
  repetir: [0xfd, 0x09, 2],
  vezes: [0xfd, 0xe6, 0x01],
  mais: [0xfd, 0xe4, 0x01],
  escrever: [0xfd, 0x0b, 2],
};

/** `soma` += `a` · `b`, for so many rows of `soma` and as many of its columns as `partes` of one or four hold. */
function bloco(linhas: number, partes: number, cada: typeof UM): number[] {
  // The arguments: where the three begin, the inner length, the ways in bytes from row to row and from number to number.
  const [soma, a, b, k, linhaDoA, numeroDoA, linhaDoB] = [0, 1, 2, 3, 4, 5, 6] as const;
  const vezes = <T>(quantas: number, fazer: (i: number) => T[]): T[] =>
    Array.from({ length: quantas }, (_, i) => fazer(i)).flat();
  const largura = cada === UM ? 4 : 16;
  const doA = (i: number) => (i === 0 ? a : 6 + i);
  const daSoma = (i: number) => (i === 0 ? soma : 6 + linhas - 1 + i);
  const primeiro = 7 + 2 * (linhas - 1);
  const doB = (j: number) => primeiro + j;
  const total = (i: number, j: number) => primeiro + partes + i * partes + j;
  const corpo = [
    ...lista([
      [...numero(2 * (linhas - 1)), I32],
      [...numero(partes + linhas * partes), cada.tipo],
    ]),
    ...vezes(linhas - 1, (i) => [
      ...[...ler(doA(i)), ...ler(linhaDoA), ...MAIS, ...guardar(doA(i + 1))],
      ...[...ler(daSoma(i)), ...ler(linhaDoB), ...MAIS, ...guardar(daSoma(i + 1))],
    ]),
    ...vezes(linhas, (i) =>
      vezes(partes, (j) => [...ler(daSoma(i)), ...cada.ler, ...numero(j * largura), ...guardar(total(i, j))]),
    ),
    ...[0x03, 0x40], // loop
    ...vezes(partes, (j) => [...ler(b), ...cada.ler, ...numero(j * largura), ...guardar(doB(j))]),
    ...vezes(linhas, (i) =>
      vezes(partes, (j) => [
        ...[...ler(total(i, j)), ...ler(doB(j))],
        ...[...ler(doA(i)), ...cada.repetir, 0, ...cada.vezes, ...cada.mais, ...guardar(total(i, j))],
      ]),
    ),
    ...vezes(linhas, (i) => somarEm(doA(i), numeroDoA)),
    ...somarEm(b, linhaDoB),
    ...[...ler(k), 0x41, 1, 0x6b, 0x22, k, 0x0d, 0], // again, unless that was the last
    0x0b,
    ...vezes(linhas, (i) =>
      vezes(partes, (j) => [
        ...ler(daSoma(i)),
        ...ler(total(i, j)),
        ...cada.escrever,
        ...numero(j * largura),
      ]),
    ),
    0x0b,
  ];
  return [...numero(corpo.length), ...corpo];
}

type Bloco = (...numeros: [number, number, number, number, number, number, number]) => void;

const PAGINA = 65_536;
const memoria = new WebAssembly.Memory({ initial: (1 << 28) / PAGINA });
const BLOCOS = {
  quatroPorOito: bloco(4, 2, QUATRO),
  umPorOito: bloco(1, 2, QUATRO),
  quatroPorUm: bloco(4, 1, UM),
  umPorUm: bloco(1, 1, UM),
};
const nomes = Object.keys(BLOCOS);
const { exports } = new WebAssembly.Instance(
  new WebAssembly.Module(
    Uint8Array.from([
      ...[0x00, 0x61, 0x73, 0x6d, 1, 0, 0, 0],
      ...secao(1, lista([[0x60, ...lista(Array(7).fill([I32])), 0]])),
      ...secao(2, lista([[...texto('a'), ...texto('m'), 2, 0, 0]])),
      ...secao(3, lista(nomes.map(() => [0]))),
      ...secao(7, lista(nomes.map((nome, i) => [...texto(nome), 0, i]))),
      ...secao(10, lista(Object.values(BLOCOS))),
    ]),
  ),
  { a: { m: memoria } },
);
const { quatroPorOito, umPorOito, quatroPorUm, umPorUm } = exports as Record<keyof typeof BLOCOS, Bloco>;

let livre = 0;

/** Numbers that can be multiplied, all of them zero. */
export function reservar(quantos: number): Float32Array {
  const novos = new Float32Array(memoria.buffer, livre, quantos);
  livre += Math.ceil(quantos / 4) * 16;
  return novos.fill(0);
}

/** Whatever is reserved meanwhile is free again afterwards. */
export function porEnquanto<T>(fazer: () => T): T {
  const antes = livre;
  try {
    return fazer();
  } finally {
    livre = antes;
  }
}

interface Medidas {
  /** Rows of the sum, what both sides have in common, columns of the sum. */
  m: number;
  k: number;
  n: number;
}

/** `soma` (m×n) += `a` (m×k) · `b` (k×n). All of them come from `reservar`. */
export const multiplicar = (
  soma: Float32Array,
  a: Float32Array,
  b: Float32Array,
  { m, k, n }: Medidas,
): void => emBlocos(soma, a, b, { m, k, n }, 4 * k, 4);

/** The same with `a` turned round: it lies there as k×m. */
export const multiplicarVirada = (
  soma: Float32Array,
  a: Float32Array,
  b: Float32Array,
  { m, k, n }: Medidas,
): void => emBlocos(soma, a, b, { m, k, n }, 4, 4 * m);

function emBlocos(
  soma: Float32Array,
  a: Float32Array,
  b: Float32Array,
  { m, k, n }: Medidas,
  linhaDoA: number,
  numeroDoA: number,
): void {
  const linha = 4 * n;
  for (let j = 0; j < n; ) {
    const oito = j + 8 <= n;
    for (let i = 0; i < m; ) {
      const quatro = i + 4 <= m;
      const fazer = oito ? (quatro ? quatroPorOito : umPorOito) : quatro ? quatroPorUm : umPorUm;
      const para = soma.byteOffset + i * linha + 4 * j;
      fazer(para, a.byteOffset + i * linhaDoA, b.byteOffset + 4 * j, k, linhaDoA, numeroDoA, linha);
      i += quatro ? 4 : 1;
    }
    j += oito ? 8 : 1;
  }
}
