import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import { Server, Socket } from 'node:net';

/**
 * Some programs always serve on the same port of 127.0.0.1. Many simulated computers run side by side on one
 * machine, so each has an address of its own, and these ports of its 127.0.0.1 lie there: for the programs on it,
 * for its browser and for its `netstat`. Every other port is where it says.
 */
const PORTAS_FIXAS = [5000, 5002];

const DE_CASA = ['127.0.0.1', 'localhost'];

/** Where the fixed ports of this computer's 127.0.0.1 can be reached from outside of it. */
export function enderecoLocal(pastaDoComputador: string): string {
  // Only Linux answers on all of 127.0.0.0/8 unasked. Elsewhere the computers share the ports.
  if (!existsSync('/proc/net/tcp')) return '127.0.0.1';
  const [a = 0, b = 0, c = 0] = createHash('sha256').update(pastaDoComputador).digest();
  return `127.${1 + (a % 254)}.${b}.${1 + (c % 254)}`;
}

/** The same for the computer's browser, which takes all its rules in one switch. */
export const regrasDoNavegador = (pastaDoComputador: string): string[] =>
  PORTAS_FIXAS.flatMap((porta) =>
    DE_CASA.map((casa) => `MAP ${casa}:${porta} ${enderecoLocal(pastaDoComputador)}`),
  );

/** Makes this process one that runs on the computer: what it opens and what it serves goes by the rule above. */
export function ligarPortasFixas(pastaDoComputador: string): void {
  const endereco = enderecoLocal(pastaDoComputador);
  for (const { prototype, metodo } of [
    { prototype: Socket.prototype, metodo: 'connect' },
    { prototype: Server.prototype, metodo: 'listen' },
  ]) {
    const original = Reflect.get(prototype, metodo);
    Reflect.set(prototype, metodo, function (this: unknown, ...args: unknown[]) {
      return original.apply(this, levar(args, endereco));
    });
  }
}

/** Both take either options or a port that a host may follow. */
function levar(args: unknown[], endereco: string): unknown[] {
  const [primeiro, segundo, ...resto] = args;
  // What `net.connect` has already sorted: a marked list with the options in front.
  if (Array.isArray(primeiro)) {
    primeiro[0] = levarOpcoes(primeiro[0], endereco);
    return args;
  }
  if (typeof primeiro === 'object') return [levarOpcoes(primeiro, endereco), ...args.slice(1)];
  if (!PORTAS_FIXAS.includes(Number(primeiro))) return args;
  if (typeof segundo !== 'string') return [primeiro, endereco, ...args.slice(1)];
  return DE_CASA.includes(segundo) ? [primeiro, endereco, ...resto] : args;
}

function levarOpcoes(opcoes: { port?: unknown; host?: string } | null, endereco: string) {
  const aqui =
    opcoes && PORTAS_FIXAS.includes(Number(opcoes.port)) && DE_CASA.includes(opcoes.host ?? 'localhost');
  return aqui ? { ...opcoes, host: endereco } : opcoes;
}
