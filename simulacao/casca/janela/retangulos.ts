/*
 * Works out where a window stands from its normal rectangle and two flags, maximizada and
 * telaCheia. Nothing is stored for the maximised and full-screen states: agora takes them from the
 * display that best matches normal, so clearing a flag is enough to bring the old place back. The
 * sizes that go into normal pass through limitar first.
 */
import { alturaDoTitulo } from '../../computador/medidas.ts';
import { screen } from '../tela.ts';

type Retangulo = Electron.Rectangle;

type Opcoes = Pick<
  Electron.BaseWindowConstructorOptions,
  | 'width'
  | 'height'
  | 'x'
  | 'y'
  | 'useContentSize'
  | 'minWidth'
  | 'minHeight'
  | 'maxWidth'
  | 'maxHeight'
  | 'frame'
>;

/** Where a window stands, and how large it may be. */
export class Retangulos {
  maximizada = false;
  telaCheia = false;
  minimo: [largura: number, altura: number];
  maximo: [largura: number, altura: number];
  /** The rectangle to which the window comes back from being maximised or full screen. */
  normal: Retangulo;
  readonly #moldura: boolean;

  constructor(opcoes: Opcoes) {
    const { width = 800, height = 600, minWidth = 0, minHeight = 0, maxWidth = 0, maxHeight = 0 } = opcoes;
    this.#moldura = opcoes.frame !== false;
    this.minimo = [minWidth, minHeight];
    this.maximo = [maxWidth, maxHeight];
    // limitar reads both limits and titulo reads the frame, so those fields are set above. With
    // useContentSize, a height of 600 and a title bar of 30 would give a window 630 high.
    const tamanho = this.limitar(width, height + (opcoes.useContentSize ? this.titulo : 0));
    const centro = noCentro(screen.getPrimaryDisplay().workArea, tamanho);
    this.normal = { x: opcoes.x ?? centro.x, y: opcoes.y ?? centro.y, ...tamanho };
  }

  get titulo(): number {
    return alturaDoTitulo({ moldura: this.#moldura, telaCheia: this.telaCheia });
  }

  get agora(): Retangulo {
    const monitor = screen.getDisplayMatching(this.normal);
    // Full screen wins over maximised. Both flags may be set, and a window that leaves full screen
    // is then maximised again.
    if (this.telaCheia) return monitor.bounds;
    return this.maximizada ? monitor.workArea : { ...this.normal };
  }

  get conteudo(): Retangulo {
    const { x, y, width, height } = this.agora;
    // The content begins below the title bar, and its height stops at zero when the window is
    // lower than the bar.
    return { x, y: y + this.titulo, width, height: Math.max(0, height - this.titulo) };
  }

  get centro(): Electron.Point {
    return noCentro(screen.getDisplayMatching(this.normal).workArea, this.normal);
  }

  por(pedido: Partial<Retangulo>): void {
    // Sides left out of the request keep their value from normal.
    const { x, y, width, height } = { ...this.normal, ...pedido };
    this.normal = { x, y, ...this.limitar(width, height) };
  }

  limitar(largura: number, altura: number): Electron.Size {
    const [larguraMaxima, alturaMaxima] = this.maximo;
    // A maximum of 0 means no limit, and the minimum wins over the maximum: with minimum 500 and
    // maximum 400, a width of 450 becomes 400 and then 500.
    return {
      width: Math.max(this.minimo[0], Math.min(largura, larguraMaxima || largura)),
      height: Math.max(this.minimo[1], Math.min(altura, alturaMaxima || altura)),
    };
  }
}

/** A window larger than the screen begins at its corner, so that the title bar can always be reached. */
const noCentro = (area: Retangulo, { width, height }: Electron.Size): Electron.Point => ({
  x: area.x + Math.max(0, Math.round((area.width - width) / 2)),
  y: area.y + Math.max(0, Math.round((area.height - height) / 2)),
});
