import { createSocket } from 'node:dgram';
import { subscribe } from 'node:diagnostics_channel';

/** From within a program's process: passes on what its robot decides. */
export function contarDecisoes(porta: number): void {
  const boca = createSocket('udp4').unref();
  subscribe('nuvrarazidi:robo', (dito) => boca.send(JSON.stringify(dito), porta, '127.0.0.1'));
}
