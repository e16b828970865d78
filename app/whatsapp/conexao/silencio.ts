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

/**
 * A fault in the program must not make the client refuse a message, nor cost the next one. Only the place of the fault
 * is told: its words and data may be a customer's.
 */
export function protegido(oQue: string, trabalho: () => void): void {
  try {
    trabalho();
  } catch (erro) {
    const lugar = erro instanceof Error ? erro.stack?.match(/^ +at .*/gm)?.join('\n') : '';
    console.error(`whatsapp: ${oQue} falhou\n${lugar}`);
  }
}
