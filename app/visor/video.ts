import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { pipeline } from 'node:stream/promises';

interface Trecho {
  inicio: number;
  fim: number;
}

/** The part of a file that a header `Range` asks for: all of it when the header is none of ours, null beyond the end. */
export function trechoPedido(cabecalho: string | undefined, tamanho: number): Trecho | 'inteiro' | null {
  const [, de = '', ate = ''] = /^bytes=(\d*)-(\d*)$/.exec(cabecalho ?? '') ?? [];
  if (de === '' && ate === '') return 'inteiro';
  const ultimo = tamanho - 1;
  const trecho =
    de === ''
      ? { inicio: Math.max(0, tamanho - Number(ate)), fim: ultimo }
      : { inicio: Number(de), fim: ate === '' ? ultimo : Math.min(Number(ate), ultimo) };
  return trecho.inicio > trecho.fim ? null : trecho;
}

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
  if (!arquivo || tamanho === 0) return false;
  const comuns = { 'Content-Type': 'video/mp4', 'Accept-Ranges': 'bytes', 'Cache-Control': 'no-store' };
  const pedido = trechoPedido(headers.range, tamanho);
  if (!pedido) {
    resposta.writeHead(416, { ...comuns, 'Content-Range': `bytes */${tamanho}`, 'Content-Length': 0 }).end();
    return true;
  }
  const { inicio, fim } = pedido === 'inteiro' ? { inicio: 0, fim: tamanho - 1 } : pedido;
  resposta.writeHead(pedido === 'inteiro' ? 200 : 206, {
    ...comuns,
    'Content-Length': fim - inicio + 1,
    ...(pedido !== 'inteiro' && { 'Content-Range': `bytes ${inicio}-${fim}/${tamanho}` }),
  });
  if (method === 'HEAD') resposta.end();
  // A television that has seen enough hangs up in the middle; that is no failure.
  else await pipeline(createReadStream(arquivo, { start: inicio, end: fim }), resposta).catch(() => {});
  return true;
}
