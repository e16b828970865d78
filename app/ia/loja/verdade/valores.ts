import { lerQuantia } from '../../../lingua/quantia.ts';
import type { Produtos } from './coisas.ts';
import { centavosDe } from './custos.ts';
import type { Marca, Trecho } from './trechos.ts';

/** Goods that somebody spoke of, with how many. */
export interface Mencao {
  produtos: Produtos;
  quantas: number | null;
  /** Place in its part. */
  lugar: number;
}

/** A piece of an answer with what it means. */
export type Lido = Marca & { trecho: Trecho; mencao?: Mencao };

/** What is spoken of, and what it comes to. */
export interface Conta {
  /** What was spoken of before this sentence. */
  falados: readonly Mencao[];
  /** What she asks about. */
  perguntados: readonly Mencao[];
  /** In cents; 0 for an empty cart. */
  total: number;
  /** Amounts that were proven in this answer. */
  provados: number[];
}

/** A pair is one of what is sold by the pair. */
export const quantasEm = (palavras: readonly string[]): number | null =>
  lerQuantia(palavras.filter((uma) => !/^pares?$/.test(uma)))?.valor ?? null;

export const DE_TODOS =
  /\b(?:tod[oa]s|ambos|ambas|[oa]s (?:dois|duas|tres|2|3)(?= (?:por|sai|saem|fica|ficam|dao|custam|estao|sao|juntos|juntas|em)\b| [,:;]|$)|mesmo preco|tanto)\b/;

/** "O açaí é de 500ml": one thing, told in two pieces. */
export function juntar(mencoes: readonly Mencao[]): Mencao[] {
  const todas: Mencao[] = [];
  for (const mencao of mencoes) {
    const ultima = todas.at(-1);
    const comuns = ultima?.produtos.filter((um) => mencao.produtos.includes(um)) ?? [];
    if (ultima && comuns.length > 0)
      todas[todas.length - 1] = { ...ultima, produtos: comuns, quantas: ultima.quantas ?? mencao.quantas };
    else todas.push(mencao);
  }
  return todas;
}

/** What all comes to that she asks about; not a number where one of it may be several things. */
export const somaDosPedidos = ({ perguntados }: Conta): number =>
  perguntados.reduce(
    (soma, { produtos: [um, outro], quantas }) =>
      soma + (um && !outro ? centavosDe(um) * (quantas ?? 1) : Number.NaN),
    0,
  );
