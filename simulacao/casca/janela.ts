import type { GestoNaJanela } from '../computador/protocolo.ts';
import { ALTURA_DO_TITULO } from '../computador/tipos.ts';
import { app } from './app.ts';
import { adiar, aqui, computador, novoId } from './canal.ts';
import { conferirOpcoes, Emissor, falta } from './emissor.ts';
import { emEndereco, type Imagem } from './imagem.ts';
import { screen } from './tela.ts';
import { View } from './vista.ts';

const EVENTOS = [
  'close',
  'closed',
  'focus',
  'blur',
  'show',
  'hide',
  'resize',
  'resized',
  'move',
  'moved',
  'maximize',
  'unmaximize',
  'minimize',
  'restore',
  'enter-full-screen',
  'leave-full-screen',
  'query-session-end',
  'session-end',
];

const OPCOES = [
  'width',
  'height',
  'x',
  'y',
  'useContentSize',
  'center',
  'minWidth',
  'minHeight',
  'maxWidth',
  'maxHeight',
  'resizable',
  'movable',
  'minimizable',
  'maximizable',
  'closable',
  'focusable',
  'alwaysOnTop',
  'fullscreen',
  'fullscreenable',
  'skipTaskbar',
  'title',
  'icon',
  'show',
  'frame',
  'autoHideMenuBar',
  'backgroundColor',
  'hasShadow',
  'roundedCorners',
  'transparent',
  'thickFrame',
  'type',
];

export type OpcoesDaJanela = Omit<Electron.BaseWindowConstructorOptions, 'icon' | 'parent'> & {
  icon?: Imagem | string;
};

type Retangulo = Electron.Rectangle;

const janelas = new Map<number, BaseWindow>();
let focada: BaseWindow | null = null;
let pedidosDeFoco = 0;

export class BaseWindow extends Emissor {
  readonly id = novoId();
  #contentView = new View();
  readonly #opcoes: OpcoesDaJanela;
  #normal: Retangulo;
  #minimo: [number, number];
  #maximo: [number, number];
  #titulo: string;
  #icone: string | null;
  #fundo: string;
  #visivel = false;
  #jaApareceu = false;
  #minimizada = false;
  #maximizada = false;
  #telaCheia = false;
  #sempreNoTopo: boolean;
  #naBarra: boolean;
  #redimensionavel: boolean;
  #fechavel: boolean;
  #focavel: boolean;

  constructor(opcoes: OpcoesDaJanela = {}, eventosProprios: string[] = [], opcoesProprias: string[] = []) {
    super('BaseWindow', [...EVENTOS, ...eventosProprios]);
    conferirOpcoes('BaseWindow', opcoes, [...OPCOES, ...opcoesProprias]);
    if (!app.isReady()) throw new Error('Cannot create BaseWindow before app is ready');
    this.#opcoes = opcoes;
    this.#minimo = [opcoes.minWidth ?? 0, opcoes.minHeight ?? 0];
    this.#maximo = [opcoes.maxWidth ?? 0, opcoes.maxHeight ?? 0];
    this.#titulo = opcoes.title ?? app.name;
    this.#icone = emEndereco(opcoes.icon);
    this.#fundo = opcoes.backgroundColor ?? '#FFFFFF';
    this.#sempreNoTopo = opcoes.alwaysOnTop ?? false;
    this.#naBarra = !opcoes.skipTaskbar;
    this.#redimensionavel = opcoes.resizable ?? true;
    this.#fechavel = opcoes.closable ?? true;
    this.#focavel = opcoes.focusable ?? true;
    this.#normal = this.#ondeNascer(opcoes);
    this.#contentView.prender(this);
    janelas.set(this.id, this);
    app.janelas.add(this);
    this.#acertarConteudo();
    this.mudou();
    if (opcoes.fullscreen) this.setFullScreen(true);
    if (opcoes.show !== false) this.show();
  }

  #ondeNascer({ width = 800, height = 600, x, y, useContentSize }: OpcoesDaJanela): Retangulo {
    const tamanho = this.#limitar(width, height + (useContentSize ? this.#alturaDoTitulo : 0));
    const centro = noCentro(screen.getPrimaryDisplay().workArea, tamanho);
    return { x: x ?? centro.x, y: y ?? centro.y, ...tamanho };
  }

  get #alturaDoTitulo(): number {
    return this.#opcoes.frame === false || this.#telaCheia ? 0 : ALTURA_DO_TITULO;
  }

  #limitar(largura: number, altura: number): Electron.Size {
    const [larguraMaxima, alturaMaxima] = this.#maximo;
    return {
      width: Math.max(this.#minimo[0], Math.min(largura, larguraMaxima || largura)),
      height: Math.max(this.#minimo[1], Math.min(altura, alturaMaxima || altura)),
    };
  }

  #vivo(): void {
    if (this.isDestroyed()) throw new TypeError('Object has been destroyed');
  }

  /** Tells the computer how the window stands, once for all changes of a moment. */
  mudou(): void {
    adiar(this, () => {
      if (this.isDestroyed()) return;
      const { x, y, width, height } = this.getBounds();
      // A window that was never shown lets its pages draw, so that they are ready when it is.
      const naTela = !this.#jaApareceu || (this.#visivel && !this.#minimizada);
      computador.avisar('janela', {
        id: this.id,
        titulo: this.#titulo,
        icone: this.#icone,
        x,
        y,
        largura: width,
        altura: height,
        visivel: this.#visivel,
        minimizada: this.#minimizada,
        maximizada: this.#maximizada,
        telaCheia: this.#telaCheia,
        moldura: this.#opcoes.frame !== false,
        redimensionavel: this.#redimensionavel,
        transparente: this.#opcoes.transparent ?? false,
        sempreNoTopo: this.#sempreNoTopo,
        naBarraDeTarefas: this.#naBarra,
        focavel: this.#focavel,
        fundo: this.#fundo,
        vistas: this.#contentView.paginas(0, 0, true, naTela),
      });
    });
  }

  #acertarConteudo(): void {
    const [width = 0, height = 0] = this.getContentSize();
    this.#contentView.setBounds({ x: 0, y: 0, width, height });
  }

  /** Runs a change of state and tells what it did to the window's rectangle. */
  #mudar(mudanca: () => void): { andou: boolean; cresceu: boolean } {
    this.#vivo();
    const antes = this.getBounds();
    mudanca();
    const { x, y, width, height } = this.getBounds();
    const andou = x !== antes.x || y !== antes.y;
    const cresceu = width !== antes.width || height !== antes.height;
    if (cresceu) this.#acertarConteudo();
    this.mudou();
    if (andou) this.emit('move');
    if (cresceu) this.emit('resize');
    return { andou, cresceu };
  }

  get contentView(): View {
    this.#vivo();
    return this.#contentView;
  }
  set contentView(vista: View) {
    this.setContentView(vista);
  }
  getContentView(): View {
    return this.contentView;
  }
  setContentView(vista: View): void {
    this.#vivo();
    this.#contentView.prender(undefined);
    this.#contentView = vista;
    vista.prender(this);
    this.#acertarConteudo();
    this.mudou();
  }

  getBounds(): Retangulo {
    this.#vivo();
    const monitor = screen.getDisplayMatching(this.#normal);
    if (this.#telaCheia) return monitor.bounds;
    return this.#maximizada ? monitor.workArea : { ...this.#normal };
  }
  getNormalBounds(): Retangulo {
    this.#vivo();
    return { ...this.#normal };
  }
  setBounds(pedido: Partial<Retangulo>): void {
    this.#mudar(() => {
      const { x, y, width, height } = { ...this.#normal, ...pedido };
      this.#normal = { x, y, ...this.#limitar(width, height) };
    });
  }
  getContentBounds(): Retangulo {
    const { x, y, width, height } = this.getBounds();
    const titulo = this.#alturaDoTitulo;
    return { x, y: y + titulo, width, height: Math.max(0, height - titulo) };
  }
  getSize(): number[] {
    const { width, height } = this.getBounds();
    return [width, height];
  }
  setSize(width: number, height: number): void {
    this.setBounds({ width, height });
  }
  getContentSize(): number[] {
    const { width, height } = this.getContentBounds();
    return [width, height];
  }
  setContentSize(width: number, height: number): void {
    this.setBounds({ width, height: height + this.#alturaDoTitulo });
  }
  getPosition(): number[] {
    const { x, y } = this.getBounds();
    return [x, y];
  }
  setPosition(x: number, y: number): void {
    this.setBounds({ x, y });
  }
  center(): void {
    this.setBounds(noCentro(screen.getDisplayMatching(this.#normal).workArea, this.#normal));
  }
  getMinimumSize(): number[] {
    return [...this.#minimo];
  }
  setMinimumSize(width: number, height: number): void {
    this.#minimo = [width, height];
    this.setBounds({});
  }
  setMaximumSize(width: number, height: number): void {
    this.#maximo = [width, height];
    this.setBounds({});
  }

  show(): void {
    this.#vivo();
    if (this.#minimizada) this.restore();
    this.#aparecer();
    this.focus();
  }
  showInactive(): void {
    this.#vivo();
    this.#aparecer();
  }
  #aparecer(): void {
    if (this.#visivel) return;
    this.#visivel = true;
    this.#jaApareceu = true;
    this.mudou();
    this.emit('show');
  }
  hide(): void {
    this.#vivo();
    if (!this.#visivel) return;
    this.#visivel = false;
    this.mudou();
    this.emit('hide');
    perderFoco(this);
  }
  isVisible(): boolean {
    this.#vivo();
    return this.#visivel;
  }

  focus(): void {
    this.#vivo();
    if (!this.#visivel || this.#minimizada || !this.#focavel) return;
    computador.avisar('focar', this.id, ++pedidosDeFoco);
    darFoco(this);
  }
  blur(): void {
    this.#vivo();
    if (focada !== this) return;
    computador.avisar('focar', null, ++pedidosDeFoco);
    darFoco(null);
  }
  isFocused(): boolean {
    this.#vivo();
    return focada === this;
  }
  moveTop(): void {
    this.#vivo();
    computador.avisar('erguer', this.id);
  }

  /** Shows the window too, when it is hidden, but leaves the focus where it is. */
  maximize(): void {
    this.#vivo();
    const jaEstava = this.#maximizada && !this.#minimizada;
    this.#minimizada = false;
    this.#aparecer();
    if (jaEstava) return;
    this.#mudar(() => {
      this.#maximizada = true;
    });
    this.emit('maximize');
  }
  unmaximize(): void {
    this.#vivo();
    if (!this.#maximizada) return;
    this.#mudar(() => {
      this.#maximizada = false;
    });
    this.emit('unmaximize');
  }
  isMaximized(): boolean {
    this.#vivo();
    return this.#maximizada && !this.#minimizada;
  }
  minimize(): void {
    this.#vivo();
    if (this.#minimizada) return;
    this.#minimizada = true;
    this.#visivel = true;
    this.#jaApareceu = true;
    this.mudou();
    this.emit('minimize');
    perderFoco(this);
  }
  isMinimized(): boolean {
    this.#vivo();
    return this.#minimizada;
  }
  restore(): void {
    this.#vivo();
    if (!this.#minimizada) {
      this.unmaximize();
      return;
    }
    this.#minimizada = false;
    this.mudou();
    this.emit('restore');
  }
  isNormal(): boolean {
    return !this.isMaximized() && !this.isMinimized() && !this.isFullScreen();
  }
  setFullScreen(cheia: boolean): void {
    this.#vivo();
    if (cheia === this.#telaCheia) return;
    this.#mudar(() => {
      this.#telaCheia = cheia;
    });
    this.#acertarConteudo();
    this.emit(cheia ? 'enter-full-screen' : 'leave-full-screen');
  }
  isFullScreen(): boolean {
    this.#vivo();
    return this.#telaCheia;
  }

  getTitle(): string {
    this.#vivo();
    return this.#titulo;
  }
  setTitle(titulo: string): void {
    this.#vivo();
    this.#titulo = titulo;
    this.mudou();
  }
  setIcon(icone: Imagem | string): void {
    this.#vivo();
    this.#icone = emEndereco(icone);
    this.mudou();
  }
  setBackgroundColor(cor: string): void {
    this.#vivo();
    this.#fundo = cor;
    this.mudou();
  }
  /** There is one height above the others here, so the level makes no difference. */
  setAlwaysOnTop(noTopo: boolean, _altura?: string, _acima?: number): void {
    this.#vivo();
    this.#sempreNoTopo = noTopo;
    this.mudou();
  }
  isAlwaysOnTop(): boolean {
    return this.#sempreNoTopo;
  }
  setSkipTaskbar(fora: boolean): void {
    this.#vivo();
    this.#naBarra = !fora;
    this.mudou();
  }
  setResizable(pode: boolean): void {
    this.#vivo();
    this.#redimensionavel = pode;
    this.mudou();
  }
  setFocusable(pode: boolean): void {
    this.#vivo();
    this.#focavel = pode;
    this.mudou();
  }
  /** Documented to do nothing on Windows. */
  setVisibleOnAllWorkspaces(_visivel: boolean, _opcoes?: Electron.VisibleOnAllWorkspacesOptions): void {}
  /** Windows of this computer have no menu bar to hide. */
  setMenuBarVisibility(_visivel: boolean): void {}
  setAutoHideMenuBar(_esconder: boolean): void {}
  removeMenu(): void {}
  setMenu(menu: null): void {
    if (menu !== null) falta('menu bar');
  }

  close(): void {
    this.#vivo();
    if (this.contar('close')) app.desistirDeSair();
    else this.destroy();
  }
  destroy(): void {
    if (!janelas.delete(this.id)) return;
    computador.avisar('fecharJanela', this.id);
    perderFoco(this);
    this.emit('closed');
    app.janelaFechou(this);
  }
  isDestroyed(): boolean {
    return !janelas.has(this.id);
  }

  /** What the person does to the window with the mouse; only here does a move or a change of size have an end. */
  sofrer(gesto: GestoNaJanela): void {
    switch (gesto.acao) {
      case 'fechar':
        if (this.#fechavel) this.close();
        return;
      case 'minimizar':
        this.minimize();
        return;
      case 'maximizar':
        this.maximize();
        return;
      case 'restaurar':
        this.restore();
        return;
      case 'retangulo': {
        const { x, y, largura: width, altura: height } = gesto;
        if (this.#maximizada) this.unmaximize();
        const { andou, cresceu } = this.#mudar(() => {
          const tamanho = this.#redimensionavel ? this.#limitar(width, height) : this.#normal;
          this.#normal = { x, y, width: tamanho.width, height: tamanho.height };
        });
        if (cresceu) this.emit('resized');
        if (andou) this.emit('moved');
      }
    }
  }

  static getAllWindows(): BaseWindow[] {
    return [...janelas.values()];
  }
  static fromId(id: number): BaseWindow | null {
    return janelas.get(id) ?? null;
  }
  static getFocusedWindow(): BaseWindow | null {
    return focada;
  }
}

function darFoco(janela: BaseWindow | null): void {
  if (janela === focada) return;
  const antes = focada;
  focada = janela;
  if (antes && !antes.isDestroyed()) antes.contar('blur');
  janela?.contar('focus');
}

/** The window left the screen; who gets the focus now is the computer's to say. */
function perderFoco(janela: BaseWindow): void {
  if (focada === janela) darFoco(null);
}

aqui.foco = (janela, pedido) => {
  if (pedido === pedidosDeFoco) darFoco(janelas.get(janela ?? 0) ?? null);
};
aqui.gestoNaJanela = (janela, gesto) => janelas.get(janela)?.sofrer(gesto);

/** On the way down Windows asks every window first and then tells every window. */
aqui.fimDaSessao = () => {
  for (const evento of ['query-session-end', 'session-end']) {
    for (const janela of BaseWindow.getAllWindows()) janela.contar(evento, { reasons: ['shutdown'] });
  }
};

/** A window larger than the screen begins at its corner, so that the title bar can always be reached. */
const noCentro = (area: Electron.Rectangle, { width, height }: Electron.Size): Electron.Point => ({
  x: area.x + Math.max(0, Math.round((area.width - width) / 2)),
  y: area.y + Math.max(0, Math.round((area.height - height) / 2)),
});
