/*
 * Catches the node that one hidden event brings, opens the page's side of the crossing on it, and
 * swaps browser functions for ones that consult the program. Calls leave through `chamar`; exposed
 * APIs arrive through `expor`. Media, clipboard, location and notifications share one `permitir`,
 * while capture has its own request. Originals are kept before they are replaced, and the listener
 * must be in place before that event is dispatched.
 */
import { atravessar, type Travessia } from './mundos.ts';
import type { DetalhesDaPermissao, OpcoesDaNotificacao } from './recados.ts';
import { escutarOSom } from './som.ts';

/** The name of the one event that brings the node shared with the isolated world. */
declare const SEGREDO: string;

document.addEventListener(
  SEGREDO,
  (evento) => {
    // Stops the event here, so listeners further along never receive the node in `relatedTarget`.
    // With `once`, an event without a node is not followed by a second try.
    evento.stopImmediatePropagation();
    const no = (evento as MouseEvent).relatedTarget;
    if (no) preparar(atravessar(no, 'pagina'));
  },
  { capture: true, once: true },
);

function preparar(travessia: Travessia): void {
  travessia.atender('expor', (nome, api) => {
    const chave = String(nome);
    // `in` also sees inherited names, so even "toString" is refused. The error crosses back and is
    // thrown again in whoever called `expor`.
    if (chave in window) {
      throw new Error('Cannot bind an API on top of an existing property on the window object');
    }
    // Without `writable` or `configurable` the page can neither reassign nor redefine the
    // property.
    Object.defineProperty(window, chave, { value: congelar(api), enumerable: true });
  });
  // The other side must answer with a promise: the geolocation wrapper calls `.then` on the result
  // directly.
  const permitir = (permissao: string, detalhes: DetalhesDaPermissao = {}) =>
    travessia.chamar('permitir', permissao, detalhes) as Promise<boolean>;

  window.open = (destino = 'about:blank', nome = '') => {
    travessia.chamar('abrirJanela', new URL(destino || 'about:blank', document.baseURI).href, nome);
    return null;
  };
  window.close = () => void travessia.chamar('fechar');
  window.print = async () => {
    // Handlers of `beforeprint` run synchronously, so their changes to the page are made before
    // the program is asked to print.
    window.dispatchEvent(new Event('beforeprint'));
    await travessia.chamar('imprimir');
    window.dispatchEvent(new Event('afterprint'));
  };
  window.prompt = () => {
    throw new Error('prompt() is not supported.');
  };
  pedirAntes(permitir, (texto) => travessia.chamar('copiou', texto));
  escutarOSom((toca) => travessia.chamar('som', toca));
  prepararCaptura(travessia);
  prepararNotificacoes(travessia, permitir);
  prepararPonteiro();
}

/**
 * Goes depth first: for { x: { f } } it freezes x, then the outer object. Functions pass through
 * unfrozen.
 */
function congelar(valor: unknown): unknown {
  if (typeof valor === 'object' && valor !== null) {
    for (const item of Object.values(valor)) congelar(item);
    Object.freeze(valor);
  }
  return valor;
}

const recusada = () => new DOMException('Permission denied', 'NotAllowedError');

type Permitir = (permissao: string, detalhes?: DetalhesDaPermissao) => Promise<boolean>;

/** The browser itself is told to allow everything; the program decides here, request by request. */
function pedirAntes(permitir: Permitir, aoCopiar: (texto: unknown) => void): void {
  const aparelhos = globalThis.MediaDevices?.prototype;
  if (aparelhos) {
    const original = aparelhos.getUserMedia;
    aparelhos.getUserMedia = async function (pedido) {
      // { audio: true, video: false } asks once, for ['audio']. With neither kind nothing is
      // asked, and the browser's own method rejects the call.
      const mediaTypes = (['audio', 'video'] as const).filter((tipo) => pedido?.[tipo]);
      if (mediaTypes.length > 0 && !(await permitir('media', { mediaTypes }))) throw recusada();
      return original.call(this, pedido);
    };
  }
  const transferencia = globalThis.Clipboard?.prototype;
  if (transferencia) {
    for (const [metodo, permissao] of [
      ['writeText', 'clipboard-sanitized-write'],
      ['write', 'clipboard-sanitized-write'],
      ['readText', 'clipboard-read'],
      ['read', 'clipboard-read'],
    ] as const) {
      // Read before `Object.assign` replaces it; a later lookup would find the wrapper and call
      // itself without end.
      const original = transferencia[metodo] as (...args: unknown[]) => Promise<unknown>;
      Object.assign(transferencia, {
        async [metodo](this: Clipboard, ...args: unknown[]) {
          if (!(await permitir(permissao))) throw recusada();
          if (metodo === 'writeText') aoCopiar(args[0]);
          return original.apply(this, args);
        },
      });
    }
  }
  const lugar = globalThis.Geolocation?.prototype;
  if (lugar) {
    const original = lugar.getCurrentPosition;
    // Returns at once, as the native method does, and the answer comes through the callbacks. The
    // arrow function inside keeps `this` for the original call.
    lugar.getCurrentPosition = function (aoAchar, aoFalhar, opcoes) {
      permitir('geolocation').then((pode) => {
        if (pode) return original.call(this, aoAchar, aoFalhar, opcoes);
        // A plain object stands in because pages cannot construct a GeolocationPositionError; code
        // 1 equals its PERMISSION_DENIED.
        const negado = { code: 1, message: 'User denied Geolocation' };
        aoFalhar?.({ ...negado, PERMISSION_DENIED: 1, POSITION_UNAVAILABLE: 2, TIMEOUT: 3 });
      });
    };
  }
}

/** There is no screen to record here: after the program's consent a page gets a black picture and silence. */
function prepararCaptura(travessia: Travessia): void {
  const aparelhos = globalThis.MediaDevices?.prototype;
  if (!aparelhos) return;
  aparelhos.getDisplayMedia = async (pedido) => {
    // Video counts unless it is explicitly false: { audio: true } gives both kinds, and no
    // argument at all gives ['video'].
    const tipos = [pedido?.audio && 'audio', pedido?.video !== false && 'video'].filter(Boolean);
    const dado = (await travessia.chamar('capturar', tipos)) as {
      video: boolean;
      audio: boolean;
    } | null;
    if (!dado) throw recusada();
    const tela = document.createElement('canvas');
    tela.width = screen.width;
    tela.height = screen.height;
    // A context's default fill is black, so no colour has to be set.
    tela.getContext('2d')?.fillRect(0, 0, tela.width, tela.height);
    const faixas = dado.video ? tela.captureStream(5).getTracks() : [];
    // A destination node with nothing connected to it yields a silent track.
    if (dado.audio) faixas.push(...new AudioContext().createMediaStreamDestination().stream.getTracks());
    return new MediaStream(faixas);
  };
}

function prepararNotificacoes(travessia: Travessia, permitir: Permitir): void {
  if (!('Notification' in window)) return;
  // Shared by the getter, `requestPermission` and the constructor. It starts as granted, so a page
  // that never asks can notify straight away; each later request may change it either way.
  let permissao: NotificationPermission = 'granted';

  class Notificacao extends EventTarget {
    static get permission(): NotificationPermission {
      return permissao;
    }
    static get maxActions(): number {
      return 2;
    }
    static async requestPermission(
      aoResponder?: (resposta: NotificationPermission) => void,
    ): Promise<NotificationPermission> {
      permissao = (await permitir('notifications')) ? 'granted' : 'denied';
      aoResponder?.(permissao);
      return permissao;
    }

    readonly title: string;
    readonly body: string;
    readonly tag: string;
    readonly icon: string;
    readonly data: unknown;
    readonly silent: boolean | null;
    readonly requireInteraction: boolean;
    onclick: ((evento: Event) => void) | null = null;
    onclose: ((evento: Event) => void) | null = null;
    onshow: ((evento: Event) => void) | null = null;
    onerror: ((evento: Event) => void) | null = null;
    /**
     * Does nothing until the program hands over its own function, so `close` also works on a
     * refused notification.
     */
    #fechar: () => void = () => {};

    constructor(titulo: string, opcoes: NotificationOptions = {}) {
      super();
      this.title = String(titulo);
      this.body = String(opcoes.body ?? '');
      this.tag = String(opcoes.tag ?? '');
      this.icon = String(opcoes.icon ?? '');
      this.data = opcoes.data ?? null;
      this.silent = opcoes.silent ?? null;
      this.requireInteraction = Boolean(opcoes.requireInteraction);
      if (permissao !== 'granted') {
        // Waits until the constructor has returned, so that the page can still attach `onerror`.
        queueMicrotask(() => this.#acontecer('error'));
        return;
      }
      const pedido: OpcoesDaNotificacao = {
        corpo: this.body,
        silenciosa: this.silent === true,
        exigeInteracao: this.requireInteraction,
      };
      // The callback crosses as a proxy through which the program reports events by name; the
      // returned function crosses the same way and closes the notification.
      this.#fechar = travessia.chamar('notificar', this.title, pedido, (nome: string) =>
        this.#acontecer(nome as 'show'),
      ) as () => void;
    }

    close(): void {
      this.#fechar();
    }

    #acontecer(nome: 'show' | 'click' | 'close' | 'error'): void {
      const evento = new Event(nome, { cancelable: nome === 'click' });
      this.dispatchEvent(evento);
      // 'show' selects `onshow`, after the listeners have run and with the same event object.
      this[`on${nome}`]?.(evento);
    }
  }
  Object.defineProperty(Notificacao, 'name', { value: 'Notification' });
  Object.defineProperty(window, 'Notification', { value: Notificacao, configurable: true, writable: true });
}

/** The browser draws every view in one window of its own, so only the page's place on the simulated screen is true. */
function prepararPonteiro(): void {
  for (const [naTela, naPagina] of [
    ['screenX', 'clientX'],
    ['screenY', 'clientY'],
  ] as const) {
    const lerNaPagina = Object.getOwnPropertyDescriptor(MouseEvent.prototype, naPagina)?.get;
    Object.defineProperty(MouseEvent.prototype, naTela, {
      configurable: true,
      enumerable: true,
      // Computed at each read: a window at 100 and a pointer at 40 inside the page give 140.
      get(this: MouseEvent) {
        return window[naTela] + (lerNaPagina?.call(this) ?? 0);
      },
    });
  }
}
