/*
 * Sends a video file over HTTP, whole or only the range that the request names. The size read from
 * the disk decides first whether there is anything to send, and then bounds the range and the
 * length headers.
 */
import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { pipeline } from 'node:stream/promises';
import { trechoPedido } from '../base/trecho.ts';

/** False when there is no video to send. */
export async function mandarVideo(
  arquivo: string | null,
  { method, headers }: IncomingMessage,
  resposta: ServerResponse,
): Promise<boolean> {
  const tamanho = arquivo
    ? await stat(arquivo).then(
        ({ size }) => size,
        () => 0,
      )
    : 0;
  // Nothing has been written to the response yet, so the caller can still give its own answer.
  if (!arquivo || tamanho === 0) return false;
  const comuns = { 'Content-Type': 'video/mp4', 'Accept-Ranges': 'bytes', 'Cache-Control': 'no-store' };
  const pedido = trechoPedido(headers.range, tamanho);
  if (pedido === 'fora') {
    resposta.writeHead(416, { ...comuns, 'Content-Range': `bytes */${tamanho}`, 'Content-Length': 0 }).end();
    return true;
  }
  const trecho = typeof pedido === 'object' ? pedido : null;
  // Both ends are inclusive: `bytes=990-` of 1000 bytes gives 990 to 999, a length of 10.
  const { inicio, fim } = trecho ?? { inicio: 0, fim: tamanho - 1 };
  resposta.writeHead(trecho ? 206 : 200, {
    ...comuns,
    'Content-Length': fim - inicio + 1,
    ...(trecho && { 'Content-Range': `bytes ${inicio}-${fim}/${tamanho}` }),
  });
  if (method === 'HEAD') resposta.end();
  // A television that has seen enough hangs up in the middle; that is no failure.
  else await pipeline(createReadStream(arquivo, { start: inicio, end: fim }), resposta).catch(() => {});
  return true;
}
