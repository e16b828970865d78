import { abrirPesos, type Matriz, type PesosEscritos } from './pesos.ts';

/** What networks reckon with rows of numbers. */

export function somar(soma: Float32Array, outra: Float32Array, parte: number): void {
  for (let c = 0; c < soma.length; c++) soma[c] = (soma[c] as number) + parte * (outra[c] as number);
}

export const positivos = (valores: Float32Array): Float32Array => valores.map((um) => Math.max(0, um));

export function produto(uma: Float32Array, outra: Float32Array): number {
  let soma = 0;
  for (let c = 0; c < uma.length; c++) soma += (uma[c] as number) * (outra[c] as number);
  return soma;
}

/** Shares of one, the strongest the largest. */
export function repartir(forcas: readonly number[]): number[] {
  const maior = Math.max(...forcas);
  const fortes = forcas.map((uma) => Math.exp(uma - maior));
  const soma = fortes.reduce((tudo, uma) => tudo + uma, 0);
  return fortes.map((uma) => uma / soma);
}

/** Takes its rows of numbers one behind the other, and adds up what each of them speaks for. */
const abrirCamada =
  ({ valores, colunas }: Matriz, base?: Matriz) =>
  (...partes: readonly Float32Array[]): Float32Array => {
    const soma = base ? base.valores.slice() : new Float32Array(colunas);
    let de = 0;
    for (const parte of partes)
      for (let i = 0; i < parte.length; i++, de += colunas) {
        const valor = parte[i] as number;
        if (valor === 0) continue;
        for (let c = 0; c < colunas; c++) soma[c] = (soma[c] as number) + valor * (valores[de + c] as number);
      }
    return soma;
  };

/** What a network has learnt, by name. */
export function abrirCamadas(pesos: Readonly<Record<string, PesosEscritos>>) {
  const abrir = (nome: string): Matriz => {
    const escritos = pesos[nome];
    if (!escritos) throw new Error(`no weights: ${nome}`);
    return abrirPesos(escritos);
  };
  return {
    abrir,
    camada: (nome: string) =>
      abrirCamada(abrir(nome), pesos[`${nome}.base`] ? abrir(`${nome}.base`) : undefined),
  };
}
