/*
 * Runs beside a page and links the preload and the page's world to the program outside. Everything
 * going out passes through dizer as JSON, except sendSync, which uses a prompt; everything coming
 * in arrives at the function set under OUVIDO. Questions wait in esperando under a number until
 * their answer arrives. The order at load matters: the crossing to the page's world is set up
 * first, then the preload runs in the top frame, and last come the listeners for title, clipboard,
 * keys, mouse and links.
 */
import { codificar, decodificar } from '../clone.ts';
import { atravessar } from './mundos.ts';
import {
  type Cabecalho,
  type DetalhesDaPermissao,
  FIO,
  type OpcoesDaNotificacao,
  OUVIDO,
  type RecadoDaPagina,
  type RecadoParaPagina,
} from './recados.ts';

declare const CABECALHO: Cabecalho;
declare const VERSAO_DO_ELECTRON: string;
/**
 * Called with exigir, the module, its exports and the process object, in that order; null when
 * there is no preload to run.
 */
declare const PRELOAD: ((...globais: unknown[]) => void) | null;

type Ouvinte = (evento: unknown, ...args: unknown[]) => void;
/**
 * Takes the two fields that dizer adds out of each member of the union separately; a plain Omit
 * would keep only the fields that all messages share.
 */
type SemCabeca<T> = T extends unknown ? Omit<T, 'url' | 'topo'> : never;

const topo = window === window.top;
const mundo = globalThis as unknown as Record<string, (texto: string) => void>;
const fio = mundo[FIO];
const esperando = new Map<number, { cumprir: (valor: unknown) => void; falhar: (erro: Error) => void }>();
const notificacoes = new Map<number, (acontecimento: string) => void>();
const ouvintes = new Map<string, Ouvinte[]>();
/**
 * Questions and notifications draw from the same counter, so no number stands for both.
 */
let contador = 0;

const dizer = (recado: SemCabeca<RecadoDaPagina>) =>
  fio?.(JSON.stringify({ ...recado, url: location.href, topo }));

function perguntar(montar: (id: number) => SemCabeca<RecadoDaPagina>): Promise<unknown> {
  const id = ++contador;
  return new Promise((cumprir, falhar) => {
    // Stored before the message goes out, so that even an immediate answer finds its promise.
    esperando.set(id, { cumprir, falhar });
    dizer(montar(id));
  });
}

mundo[OUVIDO] = (texto) => {
  const recado: RecadoParaPagina = JSON.parse(texto);
  switch (recado.tipo) {
    case 'recado':
      for (const ouvinte of [...(ouvintes.get(recado.canal) ?? [])]) {
        // The arguments are decoded again for each listener. The list was copied before the loop,
        // so a once listener that removes itself does not make the next one be skipped.
        ouvinte({ sender: ipcRenderer, ports: [] }, ...(decodificar(recado.args) as unknown[]));
      }
      return;
    case 'resposta': {
      const espera = esperando.get(recado.id);
      // Removed before it is settled; a second answer with the same number finds nothing and is
      // ignored.
      esperando.delete(recado.id);
      if (recado.ok) espera?.cumprir(decodificar(recado.valor));
      else espera?.falhar(new Error(recado.erro));
      return;
    }
    case 'notificacao':
      notificacoes.get(recado.id)?.(recado.acontecimento);
      // Any event except show is taken as the last one, and the callback is forgotten.
      if (recado.acontecimento !== 'show') notificacoes.delete(recado.id);
  }
};

const ipcRenderer = {
  invoke: (canal: string, ...args: unknown[]) => {
    // Encoded before a number is taken, so arguments that cannot be encoded leave nothing waiting
    // in esperando.
    const texto = codificar(args);
    return perguntar((id) => ({ tipo: 'pedido', id, canal, args: texto }));
  },
  send: (canal: string, ...args: unknown[]) => dizer({ tipo: 'aviso', canal, args: codificar(args) }),
  sendSync: (canal: string, ...args: unknown[]) => {
    const recado = { tipo: 'aviso', canal, args: codificar(args), url: location.href, topo };
    // prompt holds the page's script until it is answered, which is how sendSync can return a
    // value directly. An empty or cancelled answer becomes null.
    const resposta = window.prompt(CABECALHO.segredo + JSON.stringify(recado));
    return resposta ? decodificar(resposta) : null;
  },
  on: (canal: string, ouvinte: Ouvinte) => {
    ouvintes.set(canal, [...(ouvintes.get(canal) ?? []), ouvinte]);
    return ipcRenderer;
  },
  once: (canal: string, ouvinte: Ouvinte) => {
    const umaVez: Ouvinte = (...args) => {
      // Removed before the call, so the listener cannot run twice if the same channel speaks again
      // meanwhile.
      ipcRenderer.removeListener(canal, umaVez);
      ouvinte(...args);
    };
    return ipcRenderer.on(canal, umaVez);
  },
  removeListener: (canal: string, ouvinte: Ouvinte) => {
    const lista = ouvintes.get(canal) ?? [];
    // When a listener was added twice, only the latest entry goes. For an unknown one the index is
    // -1, which matches nothing, and the list stays whole.
    const lugar = lista.lastIndexOf(ouvinte);
    ouvintes.set(
      canal,
      lista.filter((_, i) => i !== lugar),
    );
    return ipcRenderer;
  },
  removeAllListeners: (canal: string) => {
    ouvintes.delete(canal);
    return ipcRenderer;
  },
};

// The node travels to the page's world inside an event, heard there by a listener that was set before any
// script of the page could be.
const no = document.createElement('i');
// dispatchEvent calls its listeners before it returns, so the other side has the node by the time
// atravessar starts to use it here.
document.dispatchEvent(new MouseEvent(CABECALHO.segredo, { relatedTarget: no }));
const travessia = atravessar(no, 'programa');

travessia.atender('permitir', (permissao, detalhes) =>
  perguntar((id) => ({
    tipo: 'permissao',
    id,
    permissao: String(permissao),
    detalhes: detalhes as DetalhesDaPermissao,
  })),
);
travessia.atender('capturar', (mediaTypes) =>
  perguntar((id) => ({ tipo: 'captura', id, mediaTypes: mediaTypes as ('audio' | 'video')[] })),
);
travessia.atender('abrirJanela', (destino, nome) =>
  dizer({ tipo: 'janelaNova', destino: String(destino), nome: String(nome) }),
);
travessia.atender('imprimir', () => perguntar((id) => ({ tipo: 'imprimir', id })));
// Only the top frame may close the window; in an inner frame the request ends here.
travessia.atender('fechar', () => topo && dizer({ tipo: 'fechar' }));
travessia.atender('som', (toca) => dizer({ tipo: 'som', toca: Boolean(toca) }));
travessia.atender('copiou', (texto) => dizer({ tipo: 'copiou', texto: String(texto) }));
travessia.atender('notificar', (titulo, opcoes, aoAcontecer) => {
  const id = ++contador;
  // The callback is stored before the message is sent, so that no early event is lost. The
  // returned function lets the page close the notification by its number.
  notificacoes.set(id, aoAcontecer as (acontecimento: string) => void);
  dizer({ tipo: 'notificacao', id, titulo: String(titulo), opcoes: opcoes as OpcoesDaNotificacao });
  return () => dizer({ tipo: 'fecharNotificacao', id });
});

const contextBridge = {
  exposeInMainWorld: (nome: string, api: unknown) => {
    travessia.chamar('expor', nome, api);
  },
};

/** What a sandboxed preload may not use, or this stand-in does not have, stops it with a name. */
function soTem(nome: string, modulo: object): object {
  return new Proxy(modulo, {
    get(alvo, chave) {
      // Symbols and __esModule are let through because the language and module helpers look them
      // up by themselves. Any other unknown name throws, so a preload stops at the line that used
      // it instead of going on with undefined.
      if (chave in alvo || typeof chave === 'symbol' || chave === '__esModule')
        return Reflect.get(alvo, chave);
      throw new Error(`the stand-in has no ${nome}.${chave} in preloads`);
    },
  });
}

const electron = soTem('electron', {
  ipcRenderer: soTem('ipcRenderer', ipcRenderer),
  contextBridge: soTem('contextBridge', contextBridge),
});

function exigir(nome: string): unknown {
  if (nome === 'electron' || nome === 'electron/renderer') return electron;
  throw new Error(`module not found: ${nome}`);
}

// Inner frames get the listeners below, but no preload.
if (topo && PRELOAD) {
  const processo = soTem('process', {
    type: 'renderer',
    platform: 'win32',
    arch: 'x64',
    sandboxed: true,
    contextIsolated: true,
    argv: CABECALHO.argv,
    env: {},
    versions: {
      electron: VERSAO_DO_ELECTRON,
      chrome: /Chrome\/([\d.]+)/.exec(navigator.userAgent)?.[1] ?? '',
    },
  });
  // The same object goes in as module.exports and as exports, as CommonJS code expects.
  const modulo = { exports: {} };
  PRELOAD(exigir, modulo, modulo.exports, processo);
}

let titulo = '';
function contarTitulo(): void {
  // Other changes in the head also call this, so a title that is the same as before is not sent
  // again.
  if (document.title === titulo) return;
  titulo = document.title;
  dizer({ tipo: 'titulo', titulo });
}
if (topo) {
  document.addEventListener('DOMContentLoaded', () => {
    contarTitulo();
    const tudo = { subtree: true, childList: true, characterData: true };
    // Watching the whole head catches both a new text in the title element and a new title element
    // put in its place.
    if (document.head) new MutationObserver(contarTitulo).observe(document.head, tudo);
  });
}

// The page's own listeners are heard first: they may put something else into the clipboard.
for (const tipo of ['copy', 'cut'] as const) {
  window.addEventListener(tipo, ({ clipboardData, defaultPrevented }) => {
    // A page that cancels the event has put its own text into clipboardData; otherwise the browser
    // copies the selection.
    const texto = defaultPrevented ? clipboardData?.getData('text/plain') : selecionado();
    if (texto) dizer({ tipo: 'copiou', texto });
  });
}
function selecionado(): string {
  const campo = document.activeElement;
  if (campo instanceof HTMLInputElement || campo instanceof HTMLTextAreaElement) {
    // Fields without a text selection, such as a checkbox, give null for both ends, so the slice
    // is empty and nothing is reported.
    return campo.value.slice(campo.selectionStart ?? 0, campo.selectionEnd ?? 0);
  }
  return String(getSelection() ?? '');
}

window.addEventListener('keydown', (evento) => {
  const { key, ctrlKey, shiftKey, altKey, isTrusted } = evento;
  // Plain typing is not passed on, nor is Shift alone, nor keys made up by a script. Control and
  // Shift with R gives Control+Shift+R, and F11 goes as it is.
  if (!isTrusted || !(ctrlKey || altKey || /^F\d+$/.test(key))) return;
  const tecla = [ctrlKey && 'Control', shiftKey && 'Shift', altKey && 'Alt', key].filter(Boolean).join('+');
  // By then every listener of the page has been heard.
  setTimeout(() => evento.defaultPrevented || dizer({ tipo: 'tecla', tecla }));
});

// Heard on the way down, before a listener further in could stop the event.
window.addEventListener('mousedown', (evento) => evento.isTrusted && dizer({ tipo: 'toque' }), true);

// A link that asks for a window of its own is answered before the browser opens one. The listener is set while
// the click is on its way down, so that the page's own listeners are heard first and may still cancel it.
for (const tipo of ['click', 'auxclick'] as const) {
  window.addEventListener(
    tipo,
    (descida) => {
      // The click often lands on something inside the link, such as an image, so the whole path is
      // searched for the nearest link.
      const elo = descida.composedPath().find((alvo) => alvo instanceof HTMLAnchorElement);
      if (!elo?.href || descida.button === 2) return;
      // The middle button, Control or Shift ask for another window, and so does a target other
      // than the four listed. A target of _blank counts, while _SELF does not, since case is
      // ignored.
      const outraJanela =
        descida.button === 1 ||
        descida.ctrlKey ||
        descida.shiftKey ||
        !['', '_self', '_top', '_parent'].includes(elo.target.toLowerCase());
      if (!outraJanela) return;
      window.addEventListener(
        tipo,
        (subida) => {
          // If the page stopped an earlier click from rising, its listener is still waiting and
          // hears this one; the comparison keeps it from answering for the wrong link.
          if (subida !== descida || subida.defaultPrevented) return;
          // Keeps the browser from opening the link by itself, so that the message is the only
          // request for a window.
          subida.preventDefault();
          dizer({ tipo: 'janelaNova', destino: elo.href, nome: elo.target });
        },
        { once: true },
      );
    },
    true,
  );
}
