import type { Socket } from 'node:net';
import { createInterface, type Interface } from 'node:readline';
import type { Readable } from 'node:stream';

type Argumentos<F> = F extends (...args: infer A) => unknown ? A : never;
type Resultado<F> = F extends (...args: never) => infer R ? Awaited<R> : never;

/** The answering side of a protocol: each answer may take its time. */
export type Atende<T> = {
  [K in keyof T]: (...args: Argumentos<T[K]>) => Resultado<T[K]> | Promise<Resultado<T[K]>>;
};

/** One end of a line between two processes: one JSON record a line, heard in the order in which it was said. */
export interface Fio<La> {
  pedir<K extends keyof La & string>(operacao: K, ...args: Argumentos<La[K]>): Promise<Resultado<La[K]>>;
  avisar<K extends keyof La & string>(operacao: K, ...args: Argumentos<La[K]>): void;
  /** Resolves when all that was said has left. */
  desligar(): Promise<void>;
}

interface Linha {
  /** The operation asked, with its arguments; with an `id` somebody waits for the answer. */
  op?: string;
  args?: unknown[];
  id?: number;
  /** The answer to the request of that number. */
  resposta?: number;
  valor?: unknown;
  erro?: string;
}

/** `aqui` answers what the other end asks; the types of both ends are the two halves of one protocol. */
export function ligarFio<Aqui extends object, La>(socket: Socket, aqui: Aqui): Fio<La> {
  const esperando = new Map<number, { cumprir: (v: never) => void; falhar: (e: Error) => void }>();
  let contador = 0;
  const dizer = (linha: Linha) => {
    if (socket.writable) socket.write(`${JSON.stringify(linha)}\n`);
  };

  async function atender({ op = '', args = [], id }: Linha): Promise<void> {
    try {
      const operacao = aqui[op as keyof Aqui];
      if (typeof operacao !== 'function') throw new Error(`nobody answers "${op}"`);
      const valor = await operacao.apply(aqui, args);
      if (id !== undefined) dizer({ resposta: id, valor });
    } catch (erro) {
      const mensagem = erro instanceof Error ? erro.message : String(erro);
      if (id !== undefined) dizer({ resposta: id, erro: mensagem });
      else if (!socket.destroyed) console.error(`${op}: ${mensagem}`);
    }
  }

  socket.setNoDelay(true);
  lerLinhas(socket, (texto) => {
    const linha: Linha = JSON.parse(texto);
    if (linha.resposta === undefined) {
      void atender(linha);
      return;
    }
    const espera = esperando.get(linha.resposta);
    esperando.delete(linha.resposta);
    if (linha.erro === undefined) espera?.cumprir(linha.valor as never);
    else espera?.falhar(new Error(linha.erro));
  });
  socket.on('close', () => {
    for (const { falhar } of esperando.values()) falhar(new Error('the other end is gone'));
    esperando.clear();
  });

  return {
    pedir: (op, ...args) =>
      new Promise((cumprir, falhar) => {
        if (!socket.writable) return falhar(new Error('the other end is gone'));
        const id = ++contador;
        esperando.set(id, { cumprir, falhar });
        dizer({ op, args, id });
      }),
    avisar: (op, ...args) => dizer({ op, args }),
    desligar: () => new Promise((pronto) => socket.end(pronto)),
  };
}

/** A process that ends at once breaks its lines; whoever reads them hears of the end by itself. */
export function lerLinhas(entrada: Readable, aoLer: (linha: string) => void): Interface {
  return createInterface({ input: entrada })
    .on('line', aoLer)
    .on('error', () => {});
}
