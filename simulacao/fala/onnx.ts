/** Writes small models in the form in which real ones are published: numbered fields, each with its length. */

const NUMEROS = {
  f32: { codigo: 1, guardar: (dados: number[]) => Float32Array.from(dados) },
  i64: { codigo: 7, guardar: (dados: number[]) => BigInt64Array.from(dados, BigInt) },
};

type Tipo = keyof typeof NUMEROS;
type Campo = [numero: number, valor: number | string | Uint8Array];

/** Name, type and size in each direction; a size that is not fixed has a name. */
export type Ponta = readonly [nome: string, tipo: Tipo, medidas: readonly (number | string)[]];

export class Grafo {
  readonly #passos: Buffer[] = [];
  readonly #constantes: Buffer[] = [];
  #nomes = 0;

  /** Answers the name by which steps use it. */
  constante(tipo: Tipo, medidas: number[], dados: number[]): string {
    const nome = this.#nome();
    const { codigo, guardar } = NUMEROS[tipo];
    const bytes = new Uint8Array(guardar(dados).buffer);
    this.#constantes.push(
      mensagem(...medidas.map((medida): Campo => [1, medida]), [2, codigo], [8, nome], [9, bytes]),
    );
    return nome;
  }

  /** One step of the calculation; answers the name of its result. */
  passo(
    operacao: string,
    entradas: string[],
    ajustes: Record<string, number | number[]> = {},
    saida = this.#nome(),
  ): string {
    this.#passos.push(
      mensagem(
        ...entradas.map((entrada): Campo => [1, entrada]),
        [2, saida],
        [4, operacao],
        ...Object.entries(ajustes).map(([nome, valor]): Campo => [5, ajuste(nome, valor)]),
      ),
    );
    return saida;
  }

  bytes(entradas: Ponta[], saidas: Ponta[]): Buffer {
    const grafo = mensagem(
      ...this.#passos.map((passo): Campo => [1, passo]),
      [2, 'simulacao'],
      ...this.#constantes.map((constante): Campo => [5, constante]),
      ...entradas.map((entrada): Campo => [11, ponta(entrada)]),
      ...saidas.map((saida): Campo => [12, ponta(saida)]),
    );
    return mensagem([1, 8], [7, grafo], [8, mensagem([2, 17])]);
  }

  #nome(): string {
    return `n${this.#nomes++}`;
  }
}

const ajuste = (nome: string, valor: number | number[]): Buffer =>
  Array.isArray(valor)
    ? mensagem([1, nome], ...valor.map((um): Campo => [8, um]), [20, 7])
    : mensagem([1, nome], [3, valor], [20, 2]);

function ponta([nome, tipo, medidas]: Ponta): Buffer {
  const forma = mensagem(
    ...medidas.map((medida): Campo => [1, mensagem([typeof medida === 'number' ? 1 : 2, medida])]),
  );
  return mensagem([1, nome], [2, mensagem([1, mensagem([1, NUMEROS[tipo].codigo], [2, forma])])]);
}

function mensagem(...campos: Campo[]): Buffer {
  return Buffer.concat(
    campos.flatMap(([numero, valor]) => {
      if (typeof valor === 'number') return [inteiro(numero * 8), inteiro(valor)];
      const bytes = Buffer.from(valor as Uint8Array);
      return [inteiro(numero * 8 + 2), inteiro(bytes.length), bytes];
    }),
  );
}

/** Seven bits in each byte, the lowest first. */
function inteiro(valor: number): Buffer {
  const bytes: number[] = [];
  let resto = BigInt.asUintN(64, BigInt(valor));
  for (; resto > 127n; resto >>= 7n) bytes.push(Number(resto & 127n) | 128);
  return Buffer.from([...bytes, Number(resto)]);
}
