import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';

export interface Arquivo {
  tipo: string;
  corpo: string | Uint8Array;
}

interface Opcoes {
  /** The next free one is taken when it is busy. */
  porta: number;
  /** What lies under a path; null when nothing does. */
  arquivo(caminho: string): Arquivo | null;
  aoConectar(pagina: WebSocket): void;
}

/** Names under which a browser of this machine finds this machine. */
const DAQUI = /^(localhost|127\.0\.0\.1)(:\d+)?$/;

const CABECALHOS = {
  'content-security-policy':
    "default-src 'self'; img-src 'self' data:; style-src 'self' 'unsafe-inline'; frame-ancestors 'none'",
  'x-content-type-options': 'nosniff',
};

/**
 * The door of the counter. Whoever comes in drives a browser and programs of this machine, so it opens to this
 * machine only, and only to the counter's own page: other pages of the developer's browser reach this port too.
 */
export async function abrirPorta({ porta, arquivo, aoConectar }: Opcoes) {
  const servidor = createServer((pedido, resposta) => {
    const achado = pedido.method === 'GET' && daqui(pedido) ? arquivo(pedido.url ?? '/') : null;
    resposta.writeHead(achado ? 200 : 404, { ...CABECALHOS, 'content-type': achado?.tipo ?? 'text/plain' });
    resposta.end(achado?.corpo);
  });
  await escutar(servidor, porta);
  const entrada = new WebSocketServer({
    server: servidor,
    maxPayload: 64 * 1024,
    verifyClient: ({ origin, req }: { origin: string; req: IncomingMessage }) =>
      daqui(req) && origin === `http://${req.headers.host}`,
  });
  entrada.on('connection', aoConectar);

  return {
    endereco: `http://localhost:${(servidor.address() as AddressInfo).port}`,
    async fechar() {
      for (const pagina of entrada.clients) pagina.terminate();
      servidor.closeAllConnections();
      servidor.close();
      await once(servidor, 'close');
    },
  };
}

/** A foreign name that leads to this machine would make a foreign page the counter's own. */
const daqui = (pedido: IncomingMessage) => DAQUI.test(pedido.headers.host ?? '');

async function escutar(servidor: Server, porta: number): Promise<void> {
  for (let tentada = porta; ; tentada++) {
    servidor.listen(tentada, '127.0.0.1');
    try {
      await once(servidor, 'listening');
      return;
    } catch (erro) {
      if ((erro as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw erro;
    }
  }
}
