import { juntar } from '../../base/bytes.ts';

/**
 * The form in which models are published: numbered fields, each with its length. What is written behind a model counts
 * as if it stood in it.
 */
const TIPOS = { f32: 1, i64: 7 };

export type Tipo = keyof typeof TIPOS;
export type Campo = readonly [numero: number, valor: number | string | Uint8Array];

/** Name, type and size in each direction; a size that is not fixed has a name. */
export type Ponta = readonly [nome: string, tipo: Tipo, medidas: readonly (number | string)[]];

export const codigoDoTipo = (tipo: Tipo): number => TIPOS[tipo];

/** One step of the calculation. */
export const passo = (
  operacao: string,
  entradas: readonly string[],
  ajustes: Readonly<Record<string, number | readonly number[]>>,
  saida: string,
): Uint8Array =>
  mensagem(
    ...entradas.map((entrada): Campo => [1, entrada]),
    [2, saida],
    [4, operacao],
    ...Object.entries(ajustes).map(([nome, valor]): Campo => [5, ajuste(nome, valor)]),
  );

const ajuste = (nome: string, valor: number | readonly number[]): Uint8Array =>
  typeof valor === 'number'
    ? mensagem([1, nome], [3, valor], [20, 2])
    : mensagem([1, nome], ...valor.map((um): Campo => [8, um]), [20, 7]);

export function ponta([nome, tipo, medidas]: Ponta): Uint8Array {
  const forma = mensagem(
    ...medidas.map((medida): Campo => [1, mensagem([typeof medida === 'number' ? 1 : 2, medida])]),
  );
  return mensagem([1, nome], [2, mensagem([1, mensagem([1, TIPOS[tipo]], [2, forma])])]);
}

export function mensagem(...campos: readonly Campo[]): Uint8Array {
  return juntar(
    Uint8Array,
    campos.flatMap(([numero, valor]) => {
      if (typeof valor === 'number') return [inteiro(numero * 8), inteiro(valor)];
      const bytes = typeof valor === 'string' ? new TextEncoder().encode(valor) : valor;
      return [inteiro(numero * 8 + 2), inteiro(bytes.length), bytes];
    }),
  );
}

/** Seven bits in each byte, the lowest first. */
function inteiro(valor: number): Uint8Array {
  const bytes: number[] = [];
  let resto = BigInt.asUintN(64, BigInt(valor));
  for (; resto > 127n; resto >>= 7n) bytes.push(Number(resto & 127n) | 128);
  return Uint8Array.from([...bytes, Number(resto)]);
}
