import { readFileSync } from 'node:fs';
import { setTimeout as pausa } from 'node:timers/promises';
import type { CDPSession, Page } from 'playwright-core';
import { codificar } from '../../casca/clone.ts';
import {
  FIO,
  MUNDO,
  OUVIDO,
  type RecadoDaPagina,
  type RecadoParaPagina,
} from '../../casca/pagina/recados.ts';
import { abrirLinha } from '../navegador/linha.ts';
import type { Navegador, PaginaAberta, Particao } from '../navegador/navegador.ts';
import type { Carga, PreferenciasDaVista } from '../protocolo.ts';
import type { RoteirosDaPagina } from '../roteiros.ts';
import { type Navegacao, type OuvintesDaNavegacao, seguirNavegacao } from './navegacao.ts';

export type Responder = (recado: RecadoParaPagina) => void;

export interface OuvintesDaVista extends OuvintesDaNavegacao {
  recado(recado: RecadoDaPagina, responder: Responder): void;
  /** The page stands still until this is answered. */
  pergunta(recado: RecadoDaPagina): Promise<string | null>;
  /** The page asks something of the person, as `alert` and `confirm` do. */
  dialogo(tipo: string, mensagem: string): Promise<boolean>;
  caiu(): void;
}

interface Lugar {
  x: number;
  y: number;
  largura: number;
  altura: number;
  acordada: boolean;
  /** Of all monitors together. */
  tela: { largura: number; altura: number };
}

interface Aberta extends PaginaAberta {
  particao: Particao;
  navegacao: Navegacao;
  quadroPrincipal: string;
}

/** One page of a program: its tab in the browser, its place on the screen and its line to the program. */
export class VistaViva {
  readonly #segredo = crypto.randomUUID();
  /** Where it stands on the screen; absent while it is in no window. */
  lugar: Lugar | undefined;
  readonly #aberta: Promise<Aberta>;
  readonly #contextos = new Map<string, number>();
  readonly #roteiros: RoteirosDaPagina;
  #pagina: Page | undefined;
  /** A browser's tab does not come back after a crash. */
  caida = false;
  /** Whether the page was asked to go, and has heard it; otherwise it is the program that closes it, and knows. */
  #despedida: 'nao' | 'pedida' | 'ouvida' = 'nao';

  constructor(
    preferencias: PreferenciasDaVista,
    navegador: Navegador,
    roteiros: RoteirosDaPagina,
    ouvintes: OuvintesDaVista,
  ) {
    this.#roteiros = roteiros;
    this.#aberta = this.#abrir(preferencias, navegador, ouvintes);
    this.#aberta.catch(() => {});
  }

  /** Absent until the browser has made it. */
  get pagina(): Page | undefined {
    return this.#pagina;
  }

  async #abrir(
    { particao: nome, preload, argumentos, agente, vigiada }: PreferenciasDaVista,
    navegador: Navegador,
    ouvintes: OuvintesDaVista,
  ): Promise<Aberta> {
    const particao = await navegador.particao(nome, agente);
    const aberta = await particao.abrir();
    const { sessao, pagina } = aberta;
    // Playwright closes the dialogs that nobody listens to; here the program or the person answers them.
    pagina.on('dialog', () => {});
    pagina.on('close', () => {
      if (this.#despedida !== 'nao') ouvintes.aconteceu({ tipo: 'fechou' });
    });
    this.#escutar(sessao, ouvintes);
    const roteiroDoPreload = preload === null ? null : readFileSync(preload, 'utf8');
    const [navegacao, { frameTree }] = await Promise.all([
      seguirNavegacao(sessao, ouvintes, vigiada),
      sessao.send('Page.getFrameTree'),
      sessao.send('Runtime.enable'),
      sessao.send('Runtime.addBinding', { name: FIO, executionContextName: MUNDO }),
      sessao.send('Page.addScriptToEvaluateOnNewDocument', {
        source: this.#roteiros.principal(this.#segredo),
      }),
      sessao.send('Page.addScriptToEvaluateOnNewDocument', {
        source: this.#roteiros.isolada(this.#segredo, argumentos, roteiroDoPreload),
        worldName: MUNDO,
      }),
      identificar(sessao, agente),
      sessao.send('Emulation.setLocaleOverride', { locale: 'pt-BR' }),
      this.#acordar(aberta, true),
    ]);
    this.#pagina = pagina;
    return { ...aberta, particao, navegacao, quadroPrincipal: frameTree.frame.id };
  }

  #escutar(sessao: CDPSession, ouvintes: OuvintesDaVista): void {
    sessao.on('Runtime.executionContextCreated', ({ context }) => {
      if (context.name === MUNDO) this.#contextos.set(String(context.auxData?.frameId), context.id);
    });
    sessao.on('Runtime.bindingCalled', ({ name, payload, executionContextId }) => {
      if (name !== FIO) return;
      ouvintes.recado(JSON.parse(payload), (recado) => falarCom(sessao, executionContextId, recado));
    });
    sessao.on('Page.javascriptDialogOpening', async ({ type, message }) => {
      if (type === 'beforeunload' && this.#despedida === 'pedida') this.#despedida = 'ouvida';
      const interna = type === 'prompt' && message.startsWith(this.#segredo);
      const resposta = interna
        ? await ouvintes.pergunta(JSON.parse(message.slice(this.#segredo.length)))
        : null;
      const aceita = interna || (await ouvintes.dialogo(type, message));
      await sessao
        .send('Page.handleJavaScriptDialog', { accept: aceita, promptText: resposta ?? '' })
        .catch(() => {});
    });
    sessao.on('Inspector.targetCrashed', () => {
      this.caida = true;
      ouvintes.caiu();
    });
    sessao.on('Page.frameNavigated', ({ frame }) => {
      if (!frame.parentId) tirarAIlusao(sessao).catch(() => {});
    });
  }

  /** Every tab lies behind a blank one and would sleep; Playwright's line can hold it awake. */
  async #acordar({ linha, sessao }: PaginaAberta, acordada: boolean): Promise<void> {
    await Promise.all([
      linha.enviar('Emulation.setFocusEmulationEnabled', { enabled: acordada }),
      tirarAIlusao(sessao),
    ]);
  }

  /** Position on the screen, size, and whether the page may draw. */
  async arrumar(lugar: Lugar): Promise<void> {
    const antes = this.lugar;
    this.lugar = lugar;
    const aberta = await this.#aberta;
    const { x, y, largura, altura, acordada } = lugar;
    const mudou =
      !antes || [x - antes.x, y - antes.y, largura - antes.largura, altura - antes.altura].some(Boolean);
    if (mudou) await this.#medir();
    if (acordada !== (antes?.acordada ?? true)) await this.#acordar(aberta, acordada);
  }

  async focar(): Promise<void> {
    const { pagina } = await this.#aberta;
    await pagina.bringToFront();
    // A tab that comes to the front is given the size of the browser's own window.
    await this.#medir();
  }

  async #medir(): Promise<void> {
    const { sessao } = await this.#aberta;
    if (!this.lugar?.largura || !this.lugar.altura) return;
    const { x, y, largura, altura, tela } = this.lugar;
    await sessao.send('Emulation.setDeviceMetricsOverride', {
      width: largura,
      height: altura,
      deviceScaleFactor: 0,
      mobile: false,
      screenWidth: tela.largura,
      screenHeight: tela.altura,
      positionX: Math.min(Math.max(0, x), tela.largura - 1),
      positionY: Math.min(Math.max(0, y), tela.altura - 1),
    });
  }

  async desfocar(): Promise<void> {
    const { particao } = await this.#aberta;
    await particao.tirarOFoco();
  }

  async carregar(carga: Carga): Promise<void> {
    await (await this.#aberta).navegacao.carregar(carga);
  }

  async recarregar(semCache: boolean): Promise<void> {
    await (await this.#aberta).navegacao.recarregar(semCache);
  }

  async identificar(agente: string): Promise<void> {
    await identificar((await this.#aberta).sessao, agente);
  }

  /** Of a page that waits for its next document the browser tells nothing until it has arrived: then this is late. */
  async executar(codigo: string, comGesto: boolean): Promise<string> {
    const { sessao } = await this.#aberta;
    const { result, exceptionDetails } = await sessao.send('Runtime.evaluate', {
      expression: codigo,
      awaitPromise: true,
      userGesture: comGesto,
    });
    if (exceptionDetails) {
      const { exception, text } = exceptionDetails;
      throw new Error(exception?.description?.split('\n    at ')[0] ?? String(exception?.value ?? text));
    }
    if (!result.objectId)
      return codificar(result.unserializableValue ? Number(result.unserializableValue) : result.value);
    const clone = await sessao.send('Runtime.callFunctionOn', {
      objectId: result.objectId,
      functionDeclaration: this.#roteiros.clonar,
      returnByValue: true,
    });
    void sessao.send('Runtime.releaseObject', { objectId: result.objectId }).catch(() => {});
    if (clone.exceptionDetails) throw new Error('An object could not be cloned.');
    return clone.result.value;
  }

  async dizer(canal: string, args: string): Promise<void> {
    const { sessao, quadroPrincipal } = await this.#aberta;
    const contexto = this.#contextos.get(quadroPrincipal);
    if (contexto !== undefined) falarCom(sessao, contexto, { tipo: 'recado', canal, args });
  }

  /** The document as it stands now, with its pictures and styles in one file, and what was drawn or typed in it. */
  async copiar(): Promise<{ titulo: string; mhtml: string; vivos: string[] }> {
    const { sessao, pagina } = await this.#aberta;
    const { data } = await sessao.send('Page.captureSnapshot', { format: 'mhtml' });
    const vivos = await pagina.evaluate(() =>
      Array.from(document.querySelectorAll('canvas, input, textarea, select'), (coisa) => {
        if (!(coisa instanceof HTMLCanvasElement)) return (coisa as HTMLInputElement).value;
        try {
          return coisa.toDataURL();
        } catch {
          // A canvas that holds another site's picture may be seen but not read.
          return '';
        }
      }),
    );
    return { titulo: await pagina.title(), mhtml: data, vivos };
  }

  /** Pictures of the page whenever it changes, until the answered function is called. */
  transmitir(transparente: boolean, aoQuadro: (quadro: Buffer) => void): () => void {
    let parada = false;
    let olhando: CDPSession | undefined;
    const comecar = async () => {
      const { pagina } = await this.#aberta;
      // A line of its own: each viewer gets a first picture at once, also of a page that does not move.
      const linha = await abrirLinha(pagina);
      olhando = linha;
      if (parada) return linha.detach();
      linha.on('Page.screencastFrame', ({ data, sessionId }) => {
        if (!parada) aoQuadro(Buffer.from(data, 'base64'));
        linha.send('Page.screencastFrameAck', { sessionId }).catch(() => {});
      });
      if (transparente) {
        // A new document forgets it.
        linha.on('Page.frameNavigated', () => this.#tirarOFundo());
        await Promise.all([linha.send('Page.enable'), this.#tirarOFundo()]);
      }
      await linha.send('Page.startScreencast', { format: transparente ? 'png' : 'jpeg', quality: 80 });
    };
    // The page may be gone, or the viewer, before there was anything to show.
    comecar().catch(() => {});
    return () => {
      parada = true;
      // Whoever leaves brings the background back for all who go on looking.
      const saiu = olhando?.detach() ?? Promise.resolve();
      saiu.then(() => (transparente ? this.#tirarOFundo() : undefined)).catch(() => {});
    };
  }

  async #tirarOFundo(): Promise<void> {
    const { sessao } = await this.#aberta;
    const color = { r: 0, g: 0, b: 0, a: 0 };
    await sessao.send('Emulation.setDefaultBackgroundColorOverride', { color }).catch(() => {});
  }

  async fotografar(recorte: Electron.Rectangle | null): Promise<string> {
    const { pagina } = await this.#aberta;
    const foto = await pagina.screenshot({ animations: 'allow', ...(recorte && { clip: recorte }) });
    return foto.toString('base64');
  }

  /** Tells the document what happens to it. */
  async anunciar(acontecimento: 'beforeprint' | 'afterprint'): Promise<void> {
    const { pagina } = await this.#aberta;
    await pagina.evaluate((nome) => dispatchEvent(new Event(nome)), acontecimento).catch(() => {});
  }

  async derrubar(): Promise<void> {
    const { sessao } = await this.#aberta;
    sessao.send('Page.crash').catch(() => {});
  }

  /** The page may ask to stay. */
  async despedir(): Promise<void> {
    const { pagina } = await this.#aberta;
    this.#despedida = 'pedida';
    // A page that is just arriving at its next document forgets it.
    while (this.#despedida === 'pedida' && !pagina.isClosed()) {
      await pagina.close({ runBeforeUnload: !this.caida });
      await pausa(500);
    }
  }

  async fechar(): Promise<void> {
    this.#despedida = 'nao';
    const { pagina, particao } = await this.#aberta;
    await particao.fechar(pagina);
  }
}

async function identificar(sessao: CDPSession, userAgent: string): Promise<void> {
  const comoNoWindows = { platform: 'Win32', acceptLanguage: 'pt-BR,pt' };
  await sessao.send('Emulation.setUserAgentOverride', { userAgent, ...comoNoWindows });
}

/**
 * A page that is held awake also believes that it has the focus, anew with each document. Only the tab in front has
 * it, and another line to the page can take that belief away.
 */
async function tirarAIlusao(sessao: CDPSession): Promise<void> {
  await sessao.send('Emulation.setFocusEmulationEnabled', { enabled: false });
}

/** A page that has gone on to its next document is not there to hear. */
function falarCom(sessao: CDPSession, contexto: number, recado: RecadoParaPagina): void {
  sessao
    .send('Runtime.callFunctionOn', {
      executionContextId: contexto,
      functionDeclaration: `function(texto){globalThis[${JSON.stringify(OUVIDO)}]?.(texto)}`,
      arguments: [{ value: JSON.stringify(recado) }],
    })
    .catch(() => {});
}
