import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { pipeline } from 'node:stream/promises';
import { lerPedido } from '../lerPedido.ts';
import { app } from './app.ts';
import { conferirOpcoes, falta } from './emissor.ts';

type Atendente = (pedido: Request) => Response | Promise<Response>;

const COM_TEXTO = /^text\/(html|javascript|css)/;

let privilegiados: Set<string> | undefined;

/**
 * The program's own URL schemes in one session. The browser cannot be taught a scheme, so each host of it becomes
 * a host of a small server on this computer, which the browser trusts as much; addresses are translated both ways.
 */
export class Protocolos {
  readonly #atendentes = new Map<string, Atendente>();
  #porta: Promise<number> | undefined;

  handle(esquema: string, atendente: Atendente): void {
    if (!privilegiados?.has(esquema)) falta(`scheme without privileges, such as "${esquema}"`);
    if (this.#atendentes.has(esquema)) throw new Error(`The scheme "${esquema}" has already been handled`);
    this.#atendentes.set(esquema, atendente);
    this.#porta ??= this.#servir();
  }

  unhandle(esquema: string): void {
    this.#atendentes.delete(esquema);
  }

  atende(url: string): boolean {
    return this.#atendentes.has(url.slice(0, url.indexOf(':')));
  }

  /** The address that the browser loads. */
  async ida(url: string): Promise<string> {
    const [, esquema, host, caminho] = /^([^:]+):\/\/([^/?#]*)(.*)$/s.exec(url) ?? [];
    return `http://${host}.${esquema}.localhost:${await this.#porta}${caminho || '/'}`;
  }

  /** The address that the program knows. */
  volta(url: string): string {
    const [, host, esquema = '', resto] =
      /^http:\/\/([^/:]+)\.([a-z0-9+-]+)\.localhost:\d+(.*)$/s.exec(url) ?? [];
    return this.#atendentes.has(esquema) ? `${esquema}://${host}${resto}` : url;
  }

  async #servir(): Promise<number> {
    const servidor = createServer(async (pedido, resposta) => {
      const url = this.volta(`http://${pedido.headers.host}${pedido.url}`);
      const atendente = this.#atendentes.get(url.slice(0, url.indexOf(':')));
      try {
        if (!atendente) throw new Error('nobody serves this scheme');
        // Electron has no use for a site's icon; this browser asks for it by itself.
        if (pedido.url === '/favicon.ico') {
          resposta.writeHead(404).end();
          return;
        }
        const dada = await atendente(this.#traduzirPedido(await lerPedido(pedido, url)));
        resposta.writeHead(dada.status, Object.fromEntries(dada.headers));
        const texto = COM_TEXTO.test(dada.headers.get('content-type') ?? '');
        if (texto) resposta.end(this.#traduzir(await dada.text(), pedido.headers.host ?? ''));
        // A page that goes away in the middle leaves the rest unread.
        else if (dada.body) await pipeline(dada.body, resposta);
        else resposta.end();
      } catch (erro) {
        console.error(`${url}: ${erro}`);
        resposta.destroy();
      }
    });
    servidor.unref();
    await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
    return (servidor.address() as AddressInfo).port;
  }

  /** Origin and referrer are addresses too. */
  #traduzirPedido(pedido: Request): Request {
    for (const [nome, valor] of [...pedido.headers]) pedido.headers.set(nome, this.volta(valor));
    pedido.headers.delete('host');
    return pedido;
  }

  /** Whole addresses written into a page's own files. */
  #traduzir(texto: string, hospede: string): string {
    const porta = hospede.split(':')[1];
    return [...this.#atendentes.keys()].reduce(
      (feito, esquema) =>
        feito.replaceAll(
          new RegExp(`${esquema}://([\\w.-]+)`, 'g'),
          `http://$1.${esquema}.localhost:${porta}`,
        ),
      texto,
    );
  }
}

export function registerSchemesAsPrivileged(esquemas: Electron.CustomScheme[]): void {
  if (app.isReady())
    throw new Error('protocol.registerSchemesAsPrivileged should be called before app is ready');
  if (privilegiados) throw new Error('protocol.registerSchemesAsPrivileged can be called only once');
  for (const { privileges = {} } of esquemas) {
    conferirOpcoes('a privileged scheme', privileges, [
      'standard',
      'secure',
      'supportFetchAPI',
      'stream',
      'corsEnabled',
    ]);
  }
  privilegiados = new Set(esquemas.map(({ scheme }) => scheme));
}
