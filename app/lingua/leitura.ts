import type { Quantia } from './quantia.ts';
import type { Valor } from './valor.ts';

/** Something that a message names, or counts without naming it. */
export interface Coisa {
  /** As it was written; empty for "manda 2". */
  dita: string;
  /** The same words in their normal form, for the search. */
  termo: string;
  quantia: Quantia | null;
  /** The count as it was written: "uma sem cebola" tells the kitchen more than "sem cebola". */
  conta: string;
  /** "Mais 2": on top of what there is. */
  mais: boolean;
  /** "Só o suco": and nothing else. */
  so: boolean;
  /** "2 cocas (uma zero)": one of those before. */
  delas: boolean;
  /** "Sem ser combo", "a lata não", "tudo menos o suco": which one it is not to be. */
  nega: boolean;
  /** "Borda só na de frango": where something goes, and no second one. */
  onde: boolean;
  /** "X-salada com hambúrguer duplo": what the one before should have, or another thing. */
  com: boolean;
  /** "Pote de sorvete: 2 de flocos, 1 de uva": what stands behind it says which ones. */
  abreLista: boolean;
  /** "5 de carne e o resto de queijo". */
  oResto: boolean;
  /** What stands behind it and was read as nothing: "um puro", "carne moída de primeira". */
  atras: string;
  /** "O sabão grande", behind "sabão": the one that was named before. */
  definida: boolean;
  /** "Um boné e um infantil", "o kit de meia e o de cueca": behind an "e", and so no kind of the one before. */
  outra: boolean;
  /** How it is wanted, in her own words, which the kitchen has to read. */
  jeitos: readonly string[];
  /** "100 de presunto", and not "100 pães". */
  partitivo: boolean;
  /** Right behind another one, without a word or a sign between them: one name may have been cut in two. */
  colada: boolean;
  /** How sure the reading is, from 0 to 1. */
  certeza: number;
}

/** What nothing was said of yet. */
export const SEM_NOME: Coisa = {
  dita: '',
  termo: '',
  quantia: null,
  conta: '',
  mais: false,
  so: false,
  delas: false,
  partitivo: false,
  com: false,
  outra: false,
  colada: false,
  onde: false,
  nega: false,
  abreLista: false,
  oResto: false,
  atras: '',
  definida: false,
  jeitos: [],
  certeza: 1,
};

/** One thing that a message does, in its words. */
export interface Ato<Nome extends string = string> {
  ato: Nome;
  dito: string;
  /** In the normal form, one blank between two words. */
  normal: string;
  /** Only acts about goods have any. */
  coisas: readonly Coisa[];
  /** The money that it names, in its order; null for an amount that nobody can tell. */
  valores: readonly (Valor | null)[];
  certeza: number;
  /** How likely it is that one of its words does something else, for whoever has nothing better to go by. */
  talvez?(ato: string): number;
}
