import type { Apoio, Ponto } from './apoio.ts';
import type { Nomeado } from './nomes.ts';
import type { Fontes } from './quantidades.ts';
import type { Sabe } from './saber.ts';
import type { Trecho } from './trechos.ts';

/** What speaks for a piece of an answer and against it, by name. */
export type Medidas = Readonly<Record<string, number>>;

export interface Palavra {
  normal: string;
  lugar: number;
  trecho: Trecho;
  ponto: Ponto;
}

/** All that does not change from piece to piece. */
export interface Conversa {
  sabe: Sabe;
  fontes: Fontes;
  dela: readonly Ponto[];
  raizesDela: ReadonlySet<string>;
  apoioDela: Apoio;
}

/** What has been said before a piece. */
export interface Antes {
  naFrase: Ponto[];
  dias: ReadonlySet<number>;
  /** Something that there is was offered, or what she asks for was denied. */
  respondeu: boolean;
  /** It was said to be in the order. */
  anotou: boolean;
}

export interface Situacao extends Conversa {
  pedaco: readonly Palavra[];
  pontos: readonly Ponto[];
  palavras: readonly string[];
  dita: string;
  nega: boolean;
  apoio: Apoio;
  nomes: readonly Nomeado[];
  frase: readonly Ponto[];
  interroga: boolean;
  antes: Antes;
}

/** How often each of them is among some. */
export const contar = (quais: readonly string[], prefixo: string, todos: readonly string[]): Medidas =>
  Object.fromEntries(todos.map((um) => [`${prefixo}.${um}`, quais.filter((este) => este === um).length]));
