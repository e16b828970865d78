/** Writes small models in the form in which real ones are published. */
import {
  type Campo,
  codigoDoTipo,
  mensagem,
  type Ponta,
  passo,
  ponta,
  type Tipo,
} from '../../app/paginas/boca/onnx.ts';

const GUARDAR = {
  f32: (dados: number[]) => Float32Array.from(dados),
  i64: (dados: number[]) => BigInt64Array.from(dados, BigInt),
};

export class Grafo {
  readonly #passos: Uint8Array[] = [];
  readonly #constantes: Uint8Array[] = [];
  #nomes = 0;

  /** Answers the name by which steps use it. */
  constante(tipo: Tipo, medidas: number[], dados: number[]): string {
    const nome = this.#nome();
    const bytes = new Uint8Array(GUARDAR[tipo](dados).buffer);
    this.#constantes.push(
      mensagem(
        ...medidas.map((medida): Campo => [1, medida]),
        [2, codigoDoTipo(tipo)],
        [8, nome],
        [9, bytes],
      ),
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
    this.#passos.push(passo(operacao, entradas, ajustes, saida));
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
    return Buffer.from(mensagem([1, 8], [7, grafo], [8, mensagem([2, 17])]));
  }

  #nome(): string {
    return `n${this.#nomes++}`;
  }
}
