/*
 * Keeps the tree of rectangles inside a window and flattens it into the list of pages to draw. A
 * change climbs through `mudou` from parent to parent up to the root; `paginas` runs the other
 * way, adding up offsets and visibility on its way down. A plain view only places its children,
 * while one with web contents supplies a page through `pagina`.
 */
import type { VistaDoPrograma } from '../computador/protocolo.ts';
import { Conteudo, type Preferencias } from './conteudo.ts';
import { conferirOpcoes, Emissor } from './emissor.ts';

/** The window at the root of a tree of views. */
interface Raiz {
  mudou(): void;
}

export class View extends Emissor {
  readonly children: View[] = [];
  /**
   * Undefined while the view hangs nowhere; its changes then reach nobody.
   */
  #acima: View | Raiz | undefined;
  #lugar: Electron.Rectangle = { x: 0, y: 0, width: 0, height: 0 };
  #visivel = true;
  #fundo = '';

  constructor() {
    super('View', ['bounds-changed']);
  }

  prender(acima: View | Raiz | undefined): void {
    this.#acima = acima;
  }

  mudou(): void {
    this.#acima?.mudou();
  }

  /** A view that is already a child comes to the top. */
  addChildView(vista: View, lugar = this.children.length): void {
    const antes = this.children.indexOf(vista);
    if (antes >= 0) this.children.splice(antes, 1);
    // The place counts in the list without the view. Adding the first of three children again
    // gives 3 by default, cut here to 2, which is the end.
    this.children.splice(Math.min(lugar, this.children.length), 0, vista);
    vista.prender(this);
    this.mudou();
  }

  removeChildView(vista: View): void {
    const lugar = this.children.indexOf(vista);
    if (lugar < 0) return;
    this.children.splice(lugar, 1);
    vista.prender(undefined);
    this.mudou();
  }

  getBounds(): Electron.Rectangle {
    return { ...this.#lugar };
  }

  setBounds({ x, y, width, height }: Electron.Rectangle): void {
    const antes = this.#lugar;
    this.#lugar = { x, y, width, height };
    // The same place again is silent, so a `bounds-changed` listener that repeats these bounds
    // does not loop.
    if (x === antes.x && y === antes.y && width === antes.width && height === antes.height) return;
    this.mudou();
    this.contar('bounds-changed');
  }

  setVisible(visivel: boolean): void {
    this.#visivel = visivel;
    this.mudou();
  }

  setBackgroundColor(cor: string): void {
    this.#fundo = cor;
    this.mudou();
  }

  /** The pages of this tree in drawing order, placed in the window's content. */
  paginas(dx: number, dy: number, visivel: boolean, janelaNaTela: boolean): VistaDoPrograma[] {
    // Places count from the parent's corner: a view at (10, 20) in a parent at (100, 50) lands at
    // (110, 70).
    const x = dx + this.#lugar.x;
    const y = dy + this.#lugar.y;
    const aparece = visivel && this.#visivel;
    const { width: largura, height: altura } = this.#lugar;
    // Two conditions are kept apart: `visivel` follows the tree alone, while being awake also asks
    // for the window to be on the screen. A hidden page stays in the list. Its own page comes
    // before its children, which are thus drawn over it.
    const propria = this.pagina(aparece && janelaNaTela);
    return [
      ...(propria ? [{ ...propria, x, y, largura, altura, visivel: aparece, fundo: this.#fundo }] : []),
      ...this.children.flatMap((vista) => vista.paginas(x, y, aparece, janelaNaTela)),
    ];
  }

  protected pagina(_visivel: boolean): Pick<VistaDoPrograma, 'id' | 'acordada'> | undefined {
    return undefined;
  }
}

export class WebContentsView extends View {
  readonly webContents: Conteudo;

  constructor(opcoes: { webPreferences?: Preferencias } = {}) {
    super();
    conferirOpcoes('WebContentsView', opcoes, ['webPreferences']);
    this.webContents = new Conteudo(opcoes.webPreferences ?? {});
  }

  protected override pagina(visivel: boolean): Pick<VistaDoPrograma, 'id' | 'acordada'> | undefined {
    // A destroyed page leaves the list, but the view's children are still listed.
    if (this.webContents.isDestroyed()) return undefined;
    // With `semprePronta` a page stays awake even when hidden.
    return { id: this.webContents.id, acordada: visivel || this.webContents.semprePronta };
  }
}
