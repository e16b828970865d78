import { EventEmitter } from 'node:events';

/** The first argument of every event of Electron. */
export class Acontecimento {
  defaultPrevented = false;
  preventDefault(): void {
    this.defaultPrevented = true;
  }
}

/** An emitter that refuses listeners for what it will never tell, so that nobody waits in vain. */
export class Emissor extends EventEmitter {
  constructor(nome: string, eventos: readonly string[]) {
    super();
    this.on('newListener', (evento) => {
      if (!eventos.includes(String(evento))) falta(`${nome}'s event "${String(evento)}"`);
    });
  }

  /** Tells the listeners and answers whether one of them prevented what comes next. */
  contar(evento: string, detalhes: object = {}, ...args: unknown[]): boolean {
    const acontecimento = Object.assign(new Acontecimento(), detalhes);
    this.emit(evento, acontecimento, ...args);
    return acontecimento.defaultPrevented;
  }
}

export function falta(nome: string): never {
  throw new Error(`the stand-in for Electron has no ${nome}`);
}

/** Options that would be silently ignored are refused. */
export function conferirOpcoes(nome: string, opcoes: object, conhecidas: readonly string[]): void {
  for (const [opcao, valor] of Object.entries(opcoes)) {
    if (valor !== undefined && !conhecidas.includes(opcao)) falta(`option "${opcao}" of ${nome}`);
  }
}
