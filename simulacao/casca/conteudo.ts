/*
 * Keeps the program's side of a page and turns messages into Electron's methods and events.
 * Commands leave through `computador` with the page's number; facts come back through the handlers
 * put on `aqui` at the end, which look the page up in `conteudos`. `acontecer` translates the
 * address, updates the state, tells the listeners and then wakes the scripts that wait for the
 * page to stop. Promises of `loadURL` are held by `Cargas` and settled by those same facts. Being
 * in `conteudos` is what makes a page alive, so creation and closing both hinge on that map.
 */
import { pathToFileURL } from 'node:url';
import type { AcontecimentoDaVista } from '../computador/protocolo.ts';
import { app } from './app.ts';
import { aqui, computador, novoId } from './canal.ts';
import { codificar, decodificar } from './clone.ts';
import { Cargas } from './conteudo/cargas.ts';
import { imprimir } from './conteudo/impressao.ts';
import { Quadro } from './conteudo/quadro.ts';
import { Acontecimento, conferirOpcoes, Emissor, falta } from './emissor.ts';
import { Imagem } from './imagem.ts';
import { type Sessao, session } from './sessao.ts';

/**
 * `Emissor` throws when somebody listens for a name outside this list, so an event newly told by
 * this class must be added here too.
 */
const EVENTOS = [
  'did-start-loading',
  'did-stop-loading',
  'did-start-navigation',
  'did-navigate',
  'did-navigate-in-page',
  'did-finish-load',
  'did-fail-load',
  'did-fail-provisional-load',
  'dom-ready',
  'page-title-updated',
  'will-navigate',
  'will-frame-navigate',
  'will-redirect',
  'will-prevent-unload',
  'render-process-gone',
  'console-message',
  'destroyed',
  'focus',
  'blur',
];

const PREFERENCIAS = [
  'preload',
  'partition',
  'session',
  'sandbox',
  'contextIsolation',
  'nodeIntegration',
  'backgroundThrottling',
  'autoplayPolicy',
  'focusOnNavigation',
  'offscreen',
  'additionalArguments',
  'spellcheck',
  'devTools',
];

export type Preferencias = Omit<Electron.WebPreferences, 'session'> & { session?: Sessao };

type AoAbrirJanela = (pedido: {
  url: string;
  frameName: string;
  features: string;
  disposition: 'foreground-tab';
  referrer: { url: string; policy: 'default' };
}) => { action: 'allow' | 'deny' };

/** All live pages, by their numbers. */
export const conteudos = new Map<number, Conteudo>();

/** `webContents`: what the program knows of a page is kept here; the page itself runs in the computer. */
export class Conteudo extends Emissor {
  readonly id = novoId();
  readonly session: Sessao;
  /** Counts time at full rate also while nobody can see it. */
  readonly semprePronta: boolean;
  /** Told when a document has drawn for the first time. */
  aoPintar: (() => void) | undefined;
  /**
   * Scripts run through the frame go straight to `#executar`, without the wait for loading that
   * `executeJavaScript` of the page has.
   */
  readonly #quadro = new Quadro((codigo, comGesto) => this.#executar(codigo, comGesto));
  readonly #cargas = new Cargas();
  #url = '';
  /** Where the newest navigation of the main frame leads. */
  #destino = '';
  /**
   * True from `loadURL` until a main document arrives or the navigation is cancelled. It covers
   * the gap before 'comecou' is told, so the page counts as loading right after the call.
   */
  #aCaminho = false;
  #titulo = '';
  #carregando = false;
  #caida = false;
  readonly #focaAoNavegar: boolean;
  #agente: string;
  #aoAbrirJanela: AoAbrirJanela | undefined;
  /**
   * Resolvers of the `executeJavaScript` calls that wait for the page to stop; `acontecer` empties
   * the list.
   */
  readonly #aoParar: (() => void)[] = [];

  constructor(preferencias: Preferencias) {
    super('webContents', EVENTOS);
    // The checks come before the page is registered or announced, so refused preferences leave no
    // half-made page behind.
    conferirOpcoes('webPreferences', preferencias, PREFERENCIAS);
    if (preferencias.nodeIntegration || preferencias.contextIsolation === false)
      falta('page without isolation');
    this.session = preferencias.session ?? session.fromPartition(preferencias.partition ?? '');
    this.#agente = this.session.getUserAgent();
    this.semprePronta = preferencias.backgroundThrottling === false;
    this.#focaAoNavegar = preferencias.focusOnNavigation !== false;
    // Must precede the messages and the event below: `isDestroyed` looks into this map, and a
    // listener of 'web-contents-created' may already call methods that demand a living page.
    conteudos.set(this.id, this);
    computador.avisar('criarVista', this.id, {
      particao: this.session.particao,
      preload: preferencias.preload ?? null,
      argumentos: preferencias.additionalArguments ?? [],
      agente: this.#agente,
      vigiada: this.session.vigiada,
    });
    app.contar('web-contents-created', {}, this);
  }

  /**
   * Hands out one and the same object for the page's whole life; navigations change its address
   * and origin in place.
   */
  get mainFrame(): Quadro {
    this.#vivo();
    return this.#quadro;
  }

  /** The main frame, brought to the address at which its document spoke. */
  quadroEm(url: string): Quadro {
    // The page that tells of a failed load stands at the address that did not load, and belongs to no site.
    if (url.startsWith('chrome-error:')) this.#quadro.irPara(this.#destino, 'null');
    else this.#quadro.irPara(this.session.protocol.volta(url));
    return this.#quadro;
  }

  #vivo(): void {
    if (this.isDestroyed()) throw new TypeError('Object has been destroyed');
  }

  loadURL(
    url: string,
    opcoes: Pick<Electron.LoadURLOptions, 'userAgent' | 'extraHeaders'> = {},
  ): Promise<void> {
    this.#vivo();
    conferirOpcoes('loadURL', opcoes, ['userAgent', 'extraHeaders']);
    // Sent ahead of the load, so that the request already goes out under this name.
    if (opcoes.userAgent !== undefined) computador.avisar('identificar', this.id, opcoes.userAgent);
    const linhas = opcoes.extraHeaders?.split('\n').filter(Boolean) ?? [];
    // Brings the address into the form in which navigations are reported, such as with the slash
    // after a bare host, because `Cargas` matches loads by equal text. What cannot be parsed goes
    // on unchanged.
    const endereco = URL.canParse(url) ? new URL(url).href : url;
    this.#aCaminho = true;
    const carga = this.#cargas.pedir(endereco);
    // Without header lines this is false, and spreading false adds nothing. A line is cut at its
    // first colon: "X-A: b:c" gives the name "X-A" and the value "b:c".
    const dados = linhas.length > 0 && {
      cabecalhos: Object.fromEntries(linhas.map((linha) => linha.split(/:\s*(.*)/s).slice(0, 2))),
    };
    // Addresses of a protocol that the session itself answers must first be translated, which
    // takes a promise; the load is already registered by then.
    if (this.session.protocol.atende(endereco)) {
      void this.session.protocol
        .ida(endereco)
        .then((url) => computador.avisar('carregar', this.id, { url, ...dados }));
    } else {
      computador.avisar('carregar', this.id, { url: endereco, ...dados });
    }
    return carga;
  }

  loadFile(caminho: string, opcoes: Electron.LoadFileOptions = {}): Promise<void> {
    const url = pathToFileURL(caminho);
    // Assigning `search` replaces the whole query, so when both options are given `search` wins
    // over `query`.
    if (opcoes.query) url.search = new URLSearchParams(opcoes.query).toString();
    if (opcoes.search) url.search = opcoes.search;
    if (opcoes.hash) url.hash = opcoes.hash;
    return this.loadURL(url.href);
  }

  /** Of the page that is there: empty until the first one has arrived. */
  getURL(): string {
    this.#vivo();
    return this.#url;
  }

  getTitle(): string {
    this.#vivo();
    return this.#titulo;
  }

  isLoading(): boolean {
    this.#vivo();
    return this.#carregando || this.#aCaminho;
  }

  isLoadingMainFrame(): boolean {
    return this.isLoading();
  }

  isCrashed(): boolean {
    return this.#caida;
  }

  isDestroyed(): boolean {
    return !conteudos.has(this.id);
  }

  reload(): void {
    this.#recarregar(false);
  }

  reloadIgnoringCache(): void {
    this.#recarregar(true);
  }

  #recarregar(semCache: boolean): void {
    this.#vivo();
    // A crashed page has no document to reload, so its last address is loaded anew.
    if (this.#caida) void this.loadURL(this.#url);
    else computador.avisar('recarregar', this.id, semCache);
  }

  focus(): void {
    this.#vivo();
    computador.avisar('focarVista', this.id);
  }

  close(): void {
    // The deletion doubles as the guard: a second call, or the 'fechou' fact after a `close`,
    // finds nothing and 'destroyed' is told once. Listeners of that event already see the page as
    // destroyed.
    if (!conteudos.delete(this.id)) return;
    computador.avisar('fecharVista', this.id);
    this.#cargas.fechou(this.#url);
    this.contar('destroyed');
  }

  /** Closes when the page has nothing against it. */
  despedir(): void {
    // Nothing changes here yet; the page stays alive until a 'fechou' fact leads to `close`.
    computador.avisar('despedirVista', this.id);
  }

  send(canal: string, ...args: unknown[]): void {
    this.#vivo();
    // The arguments travel as one list. One that cannot be cloned throws here, at the caller,
    // before anything is sent.
    computador.avisar('dizer', this.id, canal, codificar(args));
  }

  /** Waits until the page stops loading, and for its first load when it has had none; its frame would not. */
  async executeJavaScript(codigo: string, comGesto = false): Promise<unknown> {
    // Asked again after each waking, since another load may have begun between the waking and this
    // line. `getURL` throws if the page has been closed meanwhile.
    while (!this.getURL() || this.isLoadingMainFrame()) {
      await new Promise<void>((parou) => this.#aoParar.push(parou));
    }
    return this.#executar(codigo, comGesto);
  }

  async #executar(codigo: string, comGesto: boolean): Promise<unknown> {
    this.#vivo();
    return decodificar(await computador.pedir('executar', this.id, codigo, comGesto));
  }

  setWindowOpenHandler(aoAbrir: AoAbrirJanela): void {
    this.#vivo();
    this.#aoAbrirJanela = aoAbrir;
  }

  getUserAgent(): string {
    return this.#agente;
  }

  setUserAgent(agente: string): void {
    this.#vivo();
    this.#agente = agente;
    computador.avisar('identificar', this.id, agente);
  }

  async getPrintersAsync(): Promise<Electron.PrinterInfo[]> {
    this.#vivo();
    const nomes = await computador.pedir('listarImpressoras');
    return nomes.map((name) => ({ name, displayName: name, description: '', options: {} }));
  }

  print(
    opcoes: Electron.WebContentsPrintOptions = {},
    aoTerminar: (deuCerto: boolean, motivo: string) => void = () => {},
  ): void {
    this.#vivo();
    imprimir(this.id, opcoes, aoTerminar);
  }

  async capturePage(recorte?: Electron.Rectangle): Promise<Imagem> {
    this.#vivo();
    return new Imagem(Buffer.from(await computador.pedir('fotografar', this.id, recorte ?? null), 'base64'));
  }

  forcefullyCrashRenderer(): void {
    this.#vivo();
    computador.avisar('derrubar', this.id);
  }

  abrirJanela(url: string, nome: string): void {
    const resposta = this.#aoAbrirJanela?.({
      url,
      frameName: nome,
      features: '',
      disposition: 'foreground-tab',
      referrer: { url: this.#url, policy: 'default' },
    });
    // Without a handler there is no answer, which counts as not denied, so this throws too; "deny"
    // is the one answer that passes.
    if (resposta?.action !== 'deny') falta(`window opened by a page (${url}): answer "deny"`);
  }

  /** Both the details that Electron hands over today and the separate arguments of before. */
  vaiNavegar(destino: string, principal: boolean, redirecionada: boolean): boolean {
    const url = this.session.protocol.volta(destino);
    // If the redirected load fails later, `quadroEm` places the frame at this address rather than
    // at the first one.
    if (principal && redirecionada) this.#destino = url;
    // One event object serves both tellings below, so a listener that prevents
    // 'will-frame-navigate' also keeps 'will-navigate' from being told. The result is true when
    // the navigation was prevented.
    const evento = Object.assign(new Acontecimento(), {
      url,
      isMainFrame: principal,
      isSameDocument: false,
      frame: principal ? this.#quadro : null,
      initiator: principal ? this.#quadro : null,
    });
    if (!redirecionada) this.emit('will-frame-navigate', evento);
    if (redirecionada) this.emit('will-redirect', evento, url, false, principal, this.id, 1);
    else if (principal && !evento.defaultPrevented)
      this.emit('will-navigate', evento, url, false, true, this.id, 1);
    return evento.defaultPrevented;
  }

  acontecer(contado: AcontecimentoDaVista): void {
    this.#contarFato(
      'url' in contado ? { ...contado, url: this.session.protocol.volta(contado.url) } : contado,
    );
    // Looked at after the listeners ran, because they may have closed the page or started another
    // load; then the waiting scripts stay in the list. `isDestroyed` comes first since `isLoading`
    // throws for a closed page.
    if (this.isDestroyed() || this.isLoading()) return;
    for (const parou of this.#aoParar.splice(0)) parou();
  }

  /**
   * State is changed before the matching event is told, so a listener that asks for the address,
   * the title or the loading state gets the new one.
   */
  #contarFato(fato: AcontecimentoDaVista): void {
    switch (fato.tipo) {
      case 'comecou':
        this.#carregando = true;
        this.contar('did-start-loading');
        return;
      case 'navegacao':
        // Frames inside the page are told about as well, but they neither move `#destino` nor
        // claim a load the program waits for.
        if (fato.principal) {
          this.#destino = fato.url;
          this.#cargas.comecou(fato.url);
        }
        this.contar('did-start-navigation', {
          url: fato.url,
          isSameDocument: fato.dentro,
          isMainFrame: fato.principal,
        });
        return;
      case 'navegou':
        this.#chegar(fato.url);
        if (this.#focaAoNavegar) this.focus();
        this.contar('did-navigate', {}, fato.url, fato.codigo, fato.situacao);
        return;
      case 'navegouDentro':
        this.#chegar(fato.url);
        this.contar('did-navigate-in-page', {}, fato.url, true, this.id, 1);
        this.#cargas.chegouDentro(fato.url);
        return;
      case 'domPronto':
        this.contar('dom-ready');
        return;
      case 'carregou':
        this.contar('did-finish-load');
        this.#cargas.parou();
        return;
      case 'falhou': {
        const { codigo, descricao, url, principal, cancelada } = fato;
        // A cancelled navigation leaves the old document in place, so its address stays. Any other
        // failure of the main frame brings an error document: the page takes the failed address,
        // and the frame gets the origin 'null'.
        if (principal && cancelada) this.#aCaminho = false;
        else if (principal) this.#chegar(url, 'chrome-error:');
        // Merely notes the error on the load; the promise is rejected by `parou`, after the event
        // has been told.
        if (principal) this.#cargas.falhou(codigo, descricao, url);
        const nome = cancelada ? 'did-fail-provisional-load' : 'did-fail-load';
        this.contar(nome, {}, codigo, descricao, url, principal, this.id, 1);
        // When the page is not loading there is no 'parou' to wait for, so the load is settled
        // now.
        if (!this.#carregando) this.#cargas.parou();
        return;
      }
      case 'parou':
        this.#carregando = false;
        this.contar('did-stop-loading');
        this.#cargas.parou();
        return;
      case 'titulo':
        this.#titulo = fato.titulo;
        this.contar('page-title-updated', {}, fato.titulo, true);
        return;
      case 'fechou':
        this.close();
        return;
      case 'caiu':
        // `#url` is kept, which is what lets a reload bring the page back; the mark is cleared
        // when a document next arrives.
        this.#caida = true;
        this.#carregando = false;
        this.contar('render-process-gone', {}, { reason: 'crashed', exitCode: 1 });
        return;
      case 'pintou':
        this.aoPintar?.();
        return;
      case 'console':
        this.contar('console-message', {
          message: fato.texto,
          level: fato.nivel,
          lineNumber: fato.linha,
          sourceId: fato.fonte,
        });
    }
  }

  #chegar(url: string, documento = url): void {
    this.#url = url;
    this.#aCaminho = false;
    this.#caida = false;
    this.quadroEm(documento);
  }
}

aqui.aconteceu = (vista, fato) => conteudos.get(vista)?.acontecer(fato);
// A page that is no longer known counts as having prevented the navigation, and in the two lines
// around this one its facts are dropped and its requests refused.
aqui.vaiNavegar = (vista, ...para) => conteudos.get(vista)?.vaiNavegar(...para) ?? true;
aqui.podePedir = (vista, url) => conteudos.get(vista)?.session.podePedir(url) ?? false;
aqui.deixaSair = (vista) => {
  // True means that a listener prevented the page's objection, so leaving goes on. Otherwise the
  // page stays, and a quit under way is given up.
  const ignorada = conteudos.get(vista)?.contar('will-prevent-unload') ?? true;
  if (!ignorada) app.desistirDeSair();
  return ignorada;
};
aqui.janelaNova = (vista, url, nome) => conteudos.get(vista)?.abrirJanela(url, nome);
aqui.permitir = (vista, permissao, pedido) => {
  const conteudo = conteudos.get(vista);
  return conteudo ? conteudo.session.permitir(conteudo, permissao, pedido) : false;
};
aqui.conferir = (vista, permissao, pedido) => {
  const conteudo = conteudos.get(vista);
  return conteudo ? conteudo.session.conferir(conteudo, permissao, pedido) : false;
};
aqui.capturar = async (vista, pedido) => {
  const conteudo = conteudos.get(vista);
  // The session must first grant 'display-capture'; a page that is gone or not permitted gets
  // null.
  const pode = await conteudo?.session.permitir(conteudo, 'display-capture', pedido);
  return conteudo && pode ? conteudo.session.capturar(conteudo, pedido) : null;
};
