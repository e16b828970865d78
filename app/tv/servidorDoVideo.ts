import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { trechoPedido } from '../base/trecho.ts';

const NOME_DO_ARQUIVO = 'ofertas.mp4';
const MS_SEM_PEDIDO = 5000;

/** Plays from any byte on, not converted, streamed. Televisions refuse a video whose card says otherwise. */
export const CARACTERISTICAS = `DLNA.ORG_OP=01;DLNA.ORG_CI=0;DLNA.ORG_FLAGS=01700000${'0'.repeat(24)}`;

const CABECALHOS_DA_TV = {
  'Content-Type': 'video/mp4',
  'Accept-Ranges': 'bytes',
  'transferMode.dlna.org': 'Streaming',
  'contentFeatures.dlna.org': CARACTERISTICAS,
  'Cache-Control': 'no-store',
};

export interface VideoServer {
  url: string;
  /** How often somebody has come for the video or its size. */
  buscas(): number;
  /** Settles when somebody comes for the video itself, not only for its size. */
  buscado: Promise<void>;
  fechar(): Promise<void>;
}

/** Gives one video to whoever knows its secret address, and nothing else to anybody. */
export async function abrirServidor({
  video,
  endereco,
}: {
  video: Uint8Array;
  endereco: string;
}): Promise<VideoServer> {
  if (video.length === 0) throw new Error('não há vídeo para servir');
  if (!endereco) throw new Error('sem endereço na rede da loja');
  const caminho = `/tv/${randomBytes(16).toString('hex')}/${NOME_DO_ARQUIVO}`;
  let buscas = 0;
  const buscado = Promise.withResolvers<void>();

  const servidor = createServer({ keepAliveTimeout: MS_SEM_PEDIDO }, (pedido, resposta) => {
    const { method: metodo, url } = pedido;
    // A television that is switched off leaves in the middle.
    resposta.on('error', () => {});
    if (url !== caminho || (metodo !== 'GET' && metodo !== 'HEAD')) return void resposta.writeHead(404).end();
    buscas++;
    if (metodo === 'GET') buscado.resolve();
    responder(pedido, resposta, video);
  });
  servidor.listen(0, endereco);
  await once(servidor, 'listening');
  const { port } = servidor.address() as AddressInfo;
  return {
    url: `http://${endereco}:${port}${caminho}`,
    buscas: () => buscas,
    buscado: buscado.promise,
    async fechar() {
      const fechado = new Promise((pronto) => servidor.close(pronto));
      servidor.closeAllConnections();
      await fechado;
    },
  };
}

function responder(pedido: IncomingMessage, resposta: ServerResponse, video: Uint8Array): void {
  const trecho = trechoPedido(pedido.headers.range, video.length);
  if (trecho === 'fora' || trecho === 'estranho') {
    resposta.writeHead(416, { 'Content-Range': `bytes */${video.length}` }).end();
    return;
  }
  const inteiro = trecho === 'inteiro';
  const { inicio, fim } = inteiro ? { inicio: 0, fim: video.length - 1 } : trecho;
  resposta.writeHead(inteiro ? 200 : 206, {
    ...CABECALHOS_DA_TV,
    'Content-Length': fim - inicio + 1,
    ...(!inteiro && { 'Content-Range': `bytes ${inicio}-${fim}/${video.length}` }),
  });
  resposta.end(pedido.method === 'GET' ? video.subarray(inicio, fim + 1) : undefined);
}
