/*
 * Keeps, for each partition, the handlers a program sets, and puts the requests of pages to them.
 * Handlers speak in callbacks; the methods here turn those into promises, except `conferir`, which
 * answers at once. Cookies and stored data are passed on to the computer under the partition's
 * name. Sessions are made on first use and shared from then on.
 */
import { app, exigirPronto } from './app.ts';
import { computador } from './canal.ts';
import type { Conteudo } from './conteudo.ts';
import type { PedidoDePermissao } from './pagina/recados.ts';
import { Protocolos, registerSchemesAsPrivileged } from './protocolos.ts';

type AoPedirPermissao = (
  conteudo: Conteudo,
  permissao: string,
  responder: (pode: boolean) => void,
  detalhes: PedidoDePermissao & { securityOrigin?: string },
) => void;

type AoConferirPermissao = (
  conteudo: Conteudo,
  permissao: string,
  origem: string,
  detalhes: Pick<PedidoDePermissao, 'requestingUrl' | 'isMainFrame'>,
) => boolean;

type AoPedirEndereco = (
  detalhes: { url: string },
  responder: (resposta: { cancel?: boolean }) => void,
) => void;

type AoPedirTela = (
  pedido: {
    frame: object | null;
    securityOrigin: string;
    videoRequested: boolean;
    audioRequested: boolean;
    userGesture: boolean;
  },
  responder: (fluxos: Electron.Streams) => void,
) => void;

export class Sessao {
  readonly particao: string;
  /**
   * Each session has its own, so a scheme handled in one is unknown to the others.
   */
  readonly protocol = new Protocolos();
  #agente = app.userAgentFallback;
  #aoPedirPermissao: AoPedirPermissao | null = null;
  #aoConferirPermissao: AoConferirPermissao | null = null;
  #aoPedirTela: AoPedirTela | null = null;
  #aoPedirEndereco: AoPedirEndereco | null = null;

  constructor(particao: string) {
    this.particao = particao;
  }

  setPermissionRequestHandler(aoPedir: AoPedirPermissao | null): void {
    this.#aoPedirPermissao = aoPedir;
  }

  setPermissionCheckHandler(aoConferir: AoConferirPermissao | null): void {
    this.#aoConferirPermissao = aoConferir;
  }

  setDisplayMediaRequestHandler(aoPedir: AoPedirTela | null): void {
    this.#aoPedirTela = aoPedir;
  }

  readonly webRequest = {
    /** Pages that are already there are not watched. */
    onBeforeRequest: (aoPedir: AoPedirEndereco | null): void => {
      this.#aoPedirEndereco = aoPedir;
    },
  };

  get vigiada(): boolean {
    return this.#aoPedirEndereco !== null;
  }

  /**
   * The handler sees the program's own form of the address. { cancel: true } gives false and {}
   * gives true; without a handler the answer is true. The promise stays open until the handler
   * responds.
   */
  podePedir(url: string): Promise<boolean> {
    return new Promise((responder) => {
      if (!this.#aoPedirEndereco) responder(true);
      this.#aoPedirEndereco?.({ url: this.protocol.volta(url) }, ({ cancel }) => responder(!cancel));
    });
  }

  readonly cookies = {
    get: (filtro: Electron.CookiesGetFilter) => computador.pedir('cookies', this.particao, filtro),
    set: (cookie: Electron.CookiesSetDetails) => computador.pedir('porCookie', this.particao, cookie),
    remove: (url: string, nome: string) => computador.pedir('tirarCookie', this.particao, url, nome),
    /** The browser here writes them when it sees fit, and cannot be told to do it now. */
    flushStore: async () => {},
  };

  clearStorageData(quais: Electron.ClearStorageDataOptions = {}): Promise<void> {
    return computador.pedir('limparDados', this.particao, quais);
  }
  flushStorageData(): void {
    computador.avisar('gravarDados', this.particao);
  }

  getUserAgent(): string {
    return this.#agente;
  }
  /** Pages that are already there keep theirs. */
  setUserAgent(agente: string): void {
    this.#agente = agente;
  }

  /** Without a handler every request is granted. */
  permitir(conteudo: Conteudo, permissao: string, pedido: PedidoDePermissao): Promise<boolean> {
    const aoPedir = this.#aoPedirPermissao;
    if (!aoPedir) return Promise.resolve(true);
    const requestingUrl = this.protocol.volta(pedido.requestingUrl);
    // Settles when the handler calls back, however late, and only its first answer counts.
    // `securityOrigin` is added only when the request names media types.
    return new Promise((responder) =>
      aoPedir(conteudo, permissao, (pode) => responder(Boolean(pode)), {
        ...pedido,
        requestingUrl,
        ...(pedido.mediaTypes && { securityOrigin: new URL(requestingUrl).origin }),
      }),
    );
  }

  /** What a page does without asking first; without a handler it may, whatever the one for requests says. */
  conferir(conteudo: Conteudo, permissao: string, pedido: PedidoDePermissao): boolean {
    const requestingUrl = this.protocol.volta(pedido.requestingUrl);
    const detalhes = { requestingUrl, isMainFrame: pedido.isMainFrame };
    // `??` keeps a false answer as it is; a handler that returns undefined counts as allowing,
    // just like no handler.
    return this.#aoConferirPermissao?.(conteudo, permissao, new URL(requestingUrl).origin, detalhes) ?? true;
  }

  /** Without a handler no page captures anything. */
  capturar(
    conteudo: Conteudo,
    { requestingUrl, isMainFrame, mediaTypes = [] }: PedidoDePermissao,
  ): Promise<{ video: boolean; audio: boolean } | null> {
    const aoPedir = this.#aoPedirTela;
    if (!aoPedir) return Promise.resolve(null);
    const pedido = {
      frame: isMainFrame ? conteudo.quadroEm(requestingUrl) : null,
      securityOrigin: new URL(requestingUrl).origin,
      videoRequested: mediaTypes.includes('video'),
      audioRequested: mediaTypes.includes('audio'),
      userGesture: true,
    };
    return new Promise((responder) =>
      aoPedir(pedido, (fluxos) => {
        // Only the presence of each stream matters. { video: source } becomes { video: true,
        // audio: false }; an empty answer becomes null, which the page turns into "Permission
        // denied".
        const dado = { video: Boolean(fluxos?.video), audio: Boolean(fluxos?.audio) };
        responder(dado.video || dado.audio ? dado : null);
      }),
    );
  }
}

const sessoes = new Map<string, Sessao>();

export const session = {
  // The same name gives the same object again, so handlers set through one reference hold for
  // every other. Readiness is checked before a session is looked up or made.
  fromPartition(particao: string): Sessao {
    exigirPronto('session');
    const sessao = sessoes.get(particao) ?? new Sessao(particao);
    sessoes.set(particao, sessao);
    return sessao;
  },
  get defaultSession(): Sessao {
    return session.fromPartition('');
  },
};

export const protocol = {
  registerSchemesAsPrivileged,
  // These look up the default session at the time of the call. Reading it while the module loads
  // would run the readiness check too early, whereas `registerSchemesAsPrivileged` must be called
  // before the app is ready.
  handle: (...args: Parameters<Protocolos['handle']>) => session.defaultSession.protocol.handle(...args),
  unhandle: (esquema: string) => session.defaultSession.protocol.unhandle(esquema),
};
