import { paraAPagina } from '../../base/naPagina.ts';

interface Saida {
  readonly defaultPrevented: boolean;
  /** Lets the page go, whatever it wants. */
  preventDefault(): void;
}

interface Pagina {
  readonly mainFrame: { executeJavaScript(codigo: string): Promise<unknown> };
  getURL(): string;
  loadURL(endereco: string): Promise<void>;
  on(evento: 'will-prevent-unload', ouvinte: (evento: Saida) => void): unknown;
  off(evento: 'will-prevent-unload', ouvinte: (evento: Saida) => void): unknown;
  once(evento: 'will-prevent-unload', ouvinte: (evento: Saida) => void): unknown;
  once(evento: 'did-navigate', ouvinte: () => void): unknown;
}

interface Opcoes {
  /** Whether a link may lead there; what else it meant is carried out. */
  podeNavegar(agora: string, alvo: string): boolean;
  /** Whether the shopkeeper lets the changes go. */
  perguntar(): Promise<boolean>;
}

/** For what the program loads by itself: a page that is asked would stay, and show an account that has left. */
export function largarAlteracoes(pagina: Pagina, carregar: () => unknown): void {
  const deixarSair = (evento: Saida) => evento.preventDefault();
  pagina.once('will-prevent-unload', deixarSair);
  pagina.once('did-navigate', () => pagina.off('will-prevent-unload', deixarSair));
  carregar();
}

/**
 * A page with unsaved changes holds back its links, and a browser asks. Electron wants its answer at once, with the
 * whole program standing still until somebody has read the question. So the page stays for now, and goes where the
 * link led once the answer is there.
 */
export function perguntarAntesDeSair(pagina: Pagina, { podeNavegar, perguntar }: Opcoes): void {
  let perguntando = false;

  async function sair(): Promise<void> {
    const destino = await pagina.mainFrame.executeJavaScript(paraAPagina(lerDestino));
    if (typeof destino !== 'string' || !destino || !podeNavegar(pagina.getURL(), destino)) return;
    if (await perguntar()) largarAlteracoes(pagina, () => pagina.loadURL(destino).catch(() => {}));
  }

  pagina.on('will-prevent-unload', (evento) => {
    setImmediate(async () => {
      if (evento.defaultPrevented || perguntando) return;
      perguntando = true;
      // The page may be gone before the answer.
      await sair().catch(() => {});
      perguntando = false;
    });
  });
}

declare global {
  /** In a page: where it last wanted to go, and when. */
  var __destinoDoRazidi: { endereco: string; quando: number } | undefined;
}

/** Runs in the page. Only there is known where a link leads that the page itself holds back. */
export function lembrarDestino(): void {
  navigation.addEventListener('navigate', ({ destination }) => {
    if (!destination.sameDocument)
      globalThis.__destinoDoRazidi = { endereco: destination.url, quando: Date.now() };
  });
}

/** Empty when it was not the page that wanted to go. */
function lerDestino(): string {
  const ultimo = globalThis.__destinoDoRazidi;
  return ultimo && Date.now() - ultimo.quando < 1000 ? ultimo.endereco : '';
}
