/**
 * The internet of the simulated computer, as far as it belongs to third parties. The program knows only their real
 * addresses. Whoever stands in for one names its hosts and answers requests:
 *
 *     const mapas = await ligarTerceiro(['nominatim.openstreetmap.org'], (pedido) => Response.json({ … }));
 *     const computador = await ligarComputador({ terceiros: [whatsapp.terceiro, mapas] });
 *
 * A test without a simulated computer leads its own process there: `const desfazer = desviar(mapas)`.
 */
import { createServer, type Server } from 'node:https';
import type { AddressInfo } from 'node:net';
import { lerPedido } from '../lerPedido.ts';
import { fazerCertificado } from './certificado.ts';
import type { Substituto } from './desvio.ts';

export { desviar } from './desvio.ts';

/** A key that a library has built in to know a third party by, and the one of the stand-in. */
export interface ChaveTrocada {
  /** The end of the module's address. */
  modulo: string;
  deles: string;
  nossa: string;
}

export interface Terceiro extends Substituto {
  chaves?: readonly ChaveTrocada[];
}

export interface TerceiroLigado extends Terceiro {
  servidor: Server;
  desligar(): Promise<void>;
}

export async function ligarTerceiro(
  hosts: readonly string[],
  atender: (pedido: Request) => Response | Promise<Response>,
): Promise<TerceiroLigado> {
  const { chave, certificado } = fazerCertificado(hosts);
  const servidor = createServer({ key: chave, cert: certificado }, async (chegada, saida) => {
    const url = new URL(chegada.url ?? '/', `https://${chegada.headers.host}`);
    const resposta = await Promise.resolve(lerPedido(chegada, url))
      .then(atender)
      .catch((erro) => {
        console.error(`[${url.host}]`, erro);
        return new Response('erro interno', { status: 500 });
      });
    saida.writeHead(resposta.status, Object.fromEntries(resposta.headers));
    saida.end(Buffer.from(await resposta.arrayBuffer()));
  });
  await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
  return {
    hosts,
    porta: (servidor.address() as AddressInfo).port,
    certificado,
    servidor,
    desligar: async () => {
      const fechado = new Promise((pronto) => servidor.close(pronto));
      servidor.closeAllConnections();
      await fechado;
    },
  };
}

/** What a program's process needs in its environment to find these third parties, and nobody else: see `carregar.ts`. */
export function ambienteDaRede(...terceiros: Terceiro[]): Record<string, string> {
  const caminhos = terceiros.map(({ hosts, porta, certificado, chaves = [] }) => ({
    hosts,
    porta,
    certificado,
    chaves,
  }));
  return {
    NODE_OPTIONS: `--import ${new URL('carregar.ts', import.meta.url).href}`,
    SIMULACAO_REDE: JSON.stringify(caminhos),
  };
}

/** The same for the pages, which a browser loads. */
export const regrasDoTerceiro = ({ hosts, porta }: Terceiro): string[] =>
  hosts.map((host) => `MAP ${host} 127.0.0.1:${porta}`);
