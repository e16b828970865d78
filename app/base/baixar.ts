import { createHash } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { pipeline } from 'node:stream/promises';

/** Shops have slow lines: a download ends when nothing comes any more, never because it takes long. */
const SILENCIO_MS = 30_000;
const PRAZO_DO_JSON_MS = 15_000;

/** Like `fetch`, but the request or the reading of its body fails after 30 seconds without a byte. */
export async function baixar(
  endereco: string,
  { buscar = fetch, silencioMs = SILENCIO_MS }: { buscar?: typeof fetch; silencioMs?: number } = {},
): Promise<Response> {
  const silencio = new AbortController();
  const relogio = setTimeout(() => silencio.abort(new Error('o servidor parou de responder')), silencioMs);
  relogio.unref();
  const resposta = await buscar(endereco, { signal: silencio.signal });
  const vigia = new TransformStream<Uint8Array, Uint8Array>({
    transform(pedaco, saida) {
      relogio.refresh();
      saida.enqueue(pedaco);
    },
    flush: () => clearTimeout(relogio),
  });
  return new Response(resposta.body?.pipeThrough(vigia), resposta);
}

/** What a small published file says; null when it did not come, or is no JSON. */
export async function baixarJson(
  endereco: string,
  buscar = fetch,
  prazoMs = PRAZO_DO_JSON_MS,
): Promise<unknown> {
  try {
    const resposta = await buscar(endereco, {
      redirect: 'manual',
      signal: AbortSignal.timeout(prazoMs),
    });
    if (resposta.status === 200) return await resposta.json();
    await resposta.body?.cancel();
  } catch {
    // Without internet there is nothing to read either.
  }
  return null;
}

export const QUEDA = 'a conexão caiu no meio do download';

/** The whole body, held in memory; fails with `QUEDA`. `aoReceber` hears of each piece: how much came, and of how much, or 0. */
export async function receber(
  resposta: Response,
  aoReceber: (recebido: number, total: number) => void,
): Promise<Uint8Array<ArrayBuffer>> {
  const total = Number(resposta.headers.get('content-length')) || 0;
  const pedacos: Uint8Array[] = [];
  const avisar = (recebido: number) => {
    try {
      aoReceber(recebido, total);
    } catch {
      // Whoever draws it must not be able to break it.
    }
  };
  let recebido = 0;
  try {
    for await (const pedaco of resposta.body ?? []) {
      pedacos.push(pedaco);
      recebido += pedaco.length;
      avisar(recebido);
    }
  } catch {
    throw new Error(QUEDA);
  }
  return Buffer.concat(pedacos);
}

/** Writes a body to a file while it comes, and answers the SHA-256 of it all. `QUEDA` when the line broke, not the disk. */
export async function gravarCorpo(
  corpo: AsyncIterable<Uint8Array>,
  arquivo: string,
  aoReceber: (bytes: number) => void = () => {},
): Promise<string> {
  const soma = createHash('sha256');
  let recebidos = 0;
  async function* conferindo() {
    try {
      for await (const pedaco of corpo) {
        soma.update(pedaco);
        recebidos += pedaco.length;
        aoReceber(recebidos);
        yield pedaco;
      }
    } catch {
      throw new Error(QUEDA);
    }
  }
  await pipeline(conferindo, createWriteStream(arquivo, { flush: true }));
  return soma.digest('hex');
}
