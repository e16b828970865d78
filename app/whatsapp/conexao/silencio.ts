import { ehRegistro } from '../../base/valores.ts';

interface Registrador {
  level: string;
  child(): Registrador;
  trace(): void;
  debug(): void;
  info(): void;
  warn(): void;
  error(): void;
  fatal(): void;
}

const nada = () => {};

/** The client writes what customers say into its log; this one keeps nothing. */
export function silencioso(): Registrador {
  const registrador: Registrador = {
    level: 'silent',
    child: () => registrador,
    trace: nada,
    debug: nada,
    info: nada,
    warn: nada,
    error: nada,
    fatal: nada,
  };
  return registrador;
}

/**
 * The encryption library below the client prints whole sessions, private keys included, on the console. Whatever
 * carries one is dropped; the rest of the program goes on printing.
 */
export function calarSessoes(saida: Pick<Console, 'info' | 'warn'> = console): void {
  for (const nivel of ['info', 'warn'] as const) {
    const escrever = saida[nivel].bind(saida);
    saida[nivel] = (...partes: unknown[]) => {
      if (!partes.some(ehSessao)) escrever(...partes);
    };
  }
}

const ehSessao = (valor: unknown): boolean => ehRegistro(valor) && 'currentRatchet' in valor;
