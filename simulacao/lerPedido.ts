import type { IncomingMessage } from 'node:http';
import { buffer } from 'node:stream/consumers';

/** What arrived at a server of Node as the web's own `Request`, with its headers and body. */
export async function lerPedido(
  chegada: IncomingMessage,
  url: URL | string,
  signal: AbortSignal | null = null,
): Promise<Request> {
  const cabecalhos = new Headers();
  for (const [nome, valores] of Object.entries(chegada.headersDistinct)) {
    for (const valor of valores ?? []) cabecalhos.append(nome, valor);
  }
  const metodo = chegada.method ?? 'GET';
  const corpo = new Uint8Array(await buffer(chegada));
  return new Request(url, {
    method: metodo,
    headers: cabecalhos,
    body: metodo === 'GET' || metodo === 'HEAD' ? null : corpo,
    signal,
  });
}
