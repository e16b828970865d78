import { connect } from 'node:net';

/** Whether a program on this computer accepts connections on the port. Nothing is sent to it. */
export function portaResponde(porta: number, limiteMs = 1500): Promise<boolean> {
  const { promise, resolve } = Promise.withResolvers<boolean>();
  const linha = connect({ host: '127.0.0.1', port: porta, timeout: limiteMs })
    .on('connect', () => resolve(true))
    .on('error', () => resolve(false))
    .on('timeout', () => resolve(false));
  return promise.finally(() => linha.destroy());
}
