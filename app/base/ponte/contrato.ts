/**
 * What one page and the program may say to each other. A page's `contrato.ts` declares it once; its preload
 * and the handlers in the main process are both checked against that declaration.
 */
export interface Contrato {
  /** The page asks and gets an answer later. */
  perguntas: object;
  /** The page tells; nothing comes back. */
  ordens: object;
  /** The program tells the page: one name and one piece of data each. */
  eventos: object;
}

export type Nome<T> = keyof T & string;
export type Argumentos<F> = F extends (...args: infer A) => unknown ? A : never;
export type Resultado<F> = F extends (...args: never) => infer R ? Awaited<R> : never;

export type Perguntas<C extends Contrato> = C['perguntas'];
export type Ordens<C extends Contrato> = C['ordens'];
export type Eventos<C extends Contrato> = C['eventos'];

/** A question can always come back with this: its page may not ask, or whoever answers failed. */
export interface Falha {
  ok: false;
  erro: string;
}

export const ehFalha = (resposta: object): resposta is Falha => 'ok' in resposta && resposta.ok === false;

/** What the page finds of its contract: all it may ask, each with its answer later, and all it may tell. */
export type NaPagina<C extends Contrato> = {
  [K in Nome<Perguntas<C>>]: (
    ...args: Argumentos<Perguntas<C>[K]>
  ) => Promise<Resultado<Perguntas<C>[K]> | Falha>;
} & Ordens<C>;

/** What the program has for each of them: questions may be answered later, orders not at all. */
export type Atendentes<T, Modo extends 'pergunta' | 'ordem' = 'pergunta'> = {
  [K in Nome<T>]: (
    ...args: Argumentos<T[K]>
  ) => Modo extends 'pergunta' ? Resultado<T[K]> | Promise<Resultado<T[K]>> : void;
};

/** The page subscribes with a callback and gets the function that unsubscribes exactly that one. */
export type Ouvir<T> = (callback: (dados: T) => void) => () => void;

export const canal = (ponte: string, operacao: string): string => `${ponte}.${operacao}`;
