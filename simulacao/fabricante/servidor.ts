import { createServer } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';
import { setTimeout as esperar } from 'node:timers/promises';
import { lerPedido } from '../lerPedido.ts';
import { html, pagina } from './html.ts';

/**
 * What stands between the shop and a server:
 * - `fora`: every connection is cut, open ones too;
 * - `manutencao`: 503 and a page, as a balancer answers for a server that is down;
 * - `lento`: the answer comes after `demora`, or as soon as the mood changes;
 * - `proxy`: a proxy shows its own sign-in page, with 200, in place of every answer.
 */
export type Humor = 'normal' | 'fora' | 'manutencao' | 'lento' | 'proxy';

export type Atendente = (pedido: Request) => Response | Promise<Response>;

interface Servidor {
  /** Scheme, host and port: each server is an origin of its own. */
  origem: string;
  atender(atendente: Atendente): void;
  ficar(humor: Humor): void;
  desligar(): Promise<void>;
}

interface Opcoes {
  /** Any free one when absent. */
  porta?: number;
  demora: number;
  aoResponder(metodo: string, caminho: string, status: number): void;
}

/** What is asked before `atender` is answered with 503. */
export async function ligarServidor({ porta = 0, demora, aoResponder }: Opcoes): Promise<Servidor> {
  let humor: Humor = 'normal';
  let mudanca = Promise.withResolvers<void>();
  let atendente: Atendente = () => emManutencao();

  async function responder(pedido: Request): Promise<Response> {
    if (humor === 'lento') {
      await Promise.race([esperar(demora, undefined, { ref: false }), mudanca.promise]);
    }
    if (humor === 'manutencao') return emManutencao();
    if (humor === 'proxy') return doProxy();
    return atendente(pedido);
  }

  const servidor = createServer(async (chegada, saida) => {
    const ida = new AbortController();
    saida.on('close', () => ida.abort());
    let resposta: Response;
    try {
      resposta = await responder(await lerPedido(chegada, new URL(chegada.url ?? '/', origem), ida.signal));
    } catch (erro) {
      if (ida.signal.aborted) return;
      console.error('[fabricante]', erro);
      resposta = new Response('erro interno', { status: 500 });
    }
    if (ida.signal.aborted) return;
    aoResponder(chegada.method ?? '', chegada.url?.split('?')[0] ?? '', resposta.status);
    saida.writeHead(resposta.status, Object.fromEntries(resposta.headers));
    saida.end(Buffer.from(await resposta.arrayBuffer()));
  });
  servidor.on('connection', (linha: Socket) => {
    if (humor === 'fora') linha.resetAndDestroy();
  });

  await new Promise<void>((pronto, falhou) => {
    servidor.once('error', falhou);
    servidor.listen(porta, '127.0.0.1', pronto);
  });
  const origem = `http://127.0.0.1:${(servidor.address() as AddressInfo).port}`;

  return {
    origem,
    atender: (novo) => {
      atendente = novo;
    },
    ficar: (novo) => {
      humor = novo;
      mudanca.resolve();
      mudanca = Promise.withResolvers();
      if (humor === 'fora') servidor.closeAllConnections();
    },
    desligar: async () => {
      const fechado = new Promise((pronto) => servidor.close(pronto));
      servidor.closeAllConnections();
      await fechado;
    },
  };
}

const emManutencao = () =>
  pagina(
    { titulo: '503 Service Temporarily Unavailable', status: 503 },
    html`<h1>503</h1><p>Service Temporarily Unavailable</p>`,
  );

const doProxy = () =>
  pagina(
    { titulo: 'Acesso à rede' },
    html`<h1>Acesso à rede</h1><p>Entre com o usuário da rede para navegar.</p>`,
  );
