import type { Entrega, Pagamento } from '../pedido/tipos.ts';

/** What somebody can ask the shop about that is no product. */
export type Assunto = 'entrega' | 'taxa' | 'horario' | 'onde' | 'pagamento' | 'demora' | 'pedido' | 'outro';

/** "Mais um", "na verdade 3", "me vê 2": a count whose thing only the conversation names. */
export interface SoConta {
  quantidade: number;
  /** On top of what there is. */
  mais: boolean;
  /** In the place of what there is. */
  corrige: boolean;
  /** Boxes: ten pills are one, a dozen cans another thing than a can. */
  emCaixas: boolean;
  /** Of each thing that was spoken of. */
  deCada: boolean;
  /** With a verb or a word beside it: no number of a list. */
  vestida: boolean;
}

/** One thing that a message does. */
export type Ato =
  | { ato: 'pessoa' }
  | { ato: 'reclama' }
  | { ato: 'pergunta'; sobre: Assunto }
  | { ato: 'entrega'; como: Entrega }
  /** `certo` where it was called one: a street, and not only "casa azul". */
  | { ato: 'endereco'; texto: string; certo: boolean }
  /** Several when she wants to part the sum. */
  | { ato: 'paga'; formas: readonly Pagamento[] }
  | { ato: 'nota'; texto: string }
  | { ato: 'sim' | 'nao' | 'fecha' | 'limpa' | 'aqui' | 'espera' | 'cumprimenta' | 'agradece' }
  | { ato: 'conta'; conta: SoConta };

export type NomeDoAto = Ato['ato'];
type AtoDe<N extends NomeDoAto> = Extract<Ato, { ato: N }>;

export interface Leitura {
  /** In their normal form, all her words. */
  normal: string;
  atos: readonly Ato[];
  /** What no act has taken, in its normal form: products, or talk. Empty when all was read. */
  resto: string;
  /** The same as she wrote it. */
  restoEscrito: string;
  /** She asks something. */
  pergunta: boolean;
  tem(...quais: NomeDoAto[]): boolean;
  ato<N extends NomeDoAto>(qual: N): AtoDe<N> | undefined;
}
