/*
 * Keeps the program's windows and reports their state to the computer. A change alters the
 * window's own fields or its Retangulos, calls mudou to have the new state sent a little later,
 * and then emits its events. The map janelas decides which windows are alive: once a window is out
 * of it, vivo throws. All windows share one focus, held in focada and changed only through
 * darFoco. What the person does arrives through the functions set on aqui, which look the window
 * up by its number.
 */
import type { GestoNaJanela } from '../computador/protocolo.ts';
import { app, exigirPronto } from './app.ts';
import { adiar, aqui, computador, novoId } from './canal.ts';
import { conteudos } from './conteudo.ts';
import { conferirOpcoes } from './emissor.ts';
import { JanelaAparente, type OpcoesDaJanela } from './janela/aparencia.ts';
import { Retangulos } from './janela/retangulos.ts';
import { View } from './vista.ts';

/**
 * The event names handed to Emissor for this class; a subclass adds its own through
 * eventosProprios.
 */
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

const janelas = new Map<number, BaseWindow>();
/**
 * The one window of the program that has the focus, or null when none has it.
 */
let focada: BaseWindow | null = null;
/**
 * Numbers each change of focus that the program asks for, so that aqui.foco can tell late news
 * from current news.
 */
let pedidosDeFoco = 0;

export class BaseWindow extends JanelaAparente {
  readonly id = novoId();
  #contentView = new View();
  readonly #retangulos: Retangulos;
  readonly #fechavel: boolean;
  #visivel = false;
  /**
   * Stays true from the first time on screen, also after hide; mudou uses it to tell a window that
   * was never shown from one that was hidden again.
   */
  #jaApareceu = false;
  #minimizada = false;

  constructor(opcoes: OpcoesDaJanela = {}, eventosProprios: string[] = []) {
    super(opcoes, [...EVENTOS, ...eventosProprios]);
    conferirOpcoes('BaseWindow', opcoes, OPCOES);
    exigirPronto('BaseWindow');
    this.#retangulos = new Retangulos(opcoes);
    this.#fechavel = opcoes.closable ?? true;
    this.#contentView.prender(this);
    // The window must be in the map before setFullScreen and show run below, since both begin with
    // vivo, which throws for a window that is not there.
    janelas.set(this.id, this);
    app.janelas.add(this);
    this.#acertarConteudo();
    this.mudou();
    if (opcoes.fullscreen) this.setFullScreen(true);
    if (opcoes.show !== false) this.show();
  }

  protected vivo(): void {
    if (this.isDestroyed()) throw new TypeError('Object has been destroyed');
  }

  /** Once for all changes of a moment. */
  mudou(): void {
    adiar(this, () => {
      // The window may have been destroyed between the change and this moment, and the computer
      // has then already been told fecharJanela. The state is read only now, so it includes
      // changes made after the call.
      if (this.isDestroyed()) return;
      const { agora, maximizada, telaCheia } = this.#retangulos;
      // A window that was never shown lets its pages draw, so that they are ready when it is.
      const naTela = !this.#jaApareceu || (this.#visivel && !this.#minimizada);
      computador.avisar('janela', {
        ...this.aparencia,
        id: this.id,
        x: agora.x,
        y: agora.y,
        largura: agora.width,
        altura: agora.height,
        visivel: this.#visivel,
        minimizada: this.#minimizada,
        maximizada,
        telaCheia,
        vistas: this.#contentView.paginas(0, 0, true, naTela),
      });
    });
  }

  #acertarConteudo(): void {
    const { width, height } = this.#retangulos.conteudo;
    this.#contentView.setBounds({ x: 0, y: 0, width, height });
  }

  /** Runs a change of the window's rectangle and tells what became of it. */
  #mudar(mudanca: (retangulos: Retangulos) => void): { andou: boolean; cresceu: boolean } {
    this.vivo();
    // Read before the change, to compare with afterwards. What counts is the rectangle in effect:
    // setting bounds on a maximised window alters normal, but may leave agora as it was, and then
    // neither move nor resize is emitted.
    const antes = this.#retangulos.agora;
    mudanca(this.#retangulos);
    const { x, y, width, height } = this.#retangulos.agora;
    const andou = x !== antes.x || y !== antes.y;
    const cresceu = width !== antes.width || height !== antes.height;
    // The content is fitted before the events go out, so that a listener of resize already finds
    // the new size in it.
    this.#acertarConteudo();
    this.mudou();
    if (andou) this.emit('move');
    if (cresceu) this.emit('resize');
    return { andou, cresceu };
  }

  get contentView(): View {
    this.vivo();
    return this.#contentView;
  }
  set contentView(vista: View) {
    this.vivo();
    // The old view is let go before the new one is attached, which also makes it harmless to set
    // the same view again.
    this.#contentView.prender(undefined);
    this.#contentView = vista;
    vista.prender(this);
    this.#acertarConteudo();
    this.mudou();
  }

  getBounds(): Electron.Rectangle {
    this.vivo();
    return this.#retangulos.agora;
  }
  setBounds(pedido: Partial<Electron.Rectangle>): void {
    this.#mudar((retangulos) => retangulos.por(pedido));
  }
  getSize(): number[] {
    const { width, height } = this.getBounds();
    return [width, height];
  }
  getContentSize(): number[] {
    const { width, height } = this.#retangulos.conteudo;
    return [width, height];
  }
  setPosition(x: number, y: number): void {
    this.setBounds({ x, y });
  }
  center(): void {
    this.setBounds(this.#retangulos.centro);
  }

  show(): void {
    this.vivo();
    // With the window minimised, restore only ends that state; it does not go on to unmaximize, so
    // a maximised window comes back maximised.
    if (this.#minimizada) this.restore();
    this.#aparecer();
    this.focus();
  }
  showInactive(): void {
    this.vivo();
    this.#aparecer();
  }
  #aparecer(): void {
    if (this.#visivel) return;
    // The menu is checked before any field changes, so a window that is stopped here still counts
    // as hidden.
    this.conferirMenu();
    this.#visivel = true;
    this.#jaApareceu = true;
    this.mudou();
    this.emit('show');
  }
  hide(): void {
    this.vivo();
    if (!this.#visivel) return;
    this.#visivel = false;
    this.mudou();
    this.emit('hide');
    perderFoco(this);
  }
  isVisible(): boolean {
    this.vivo();
    return this.#visivel && !this.#minimizada;
  }

  focus(): void {
    this.vivo();
    if (!this.#visivel || this.#minimizada || !this.aparencia.focavel) return;
    computador.avisar('focar', this.id, ++pedidosDeFoco);
    // The program's own record changes at once, without waiting for the computer to answer.
    darFoco(this);
  }
  blur(): void {
    this.vivo();
    if (focada !== this) return;
    computador.avisar('focar', null, ++pedidosDeFoco);
    darFoco(null);
  }
  isFocused(): boolean {
    this.vivo();
    return focada === this;
  }

  /** Shows the window too, when it is hidden, but leaves the focus where it is. */
  maximize(): void {
    this.vivo();
    // isMaximized is false while the window is minimised, so a maximised window that was minimised
    // passes through here as a new change and emits maximize again.
    const jaEstava = this.isMaximized();
    this.#minimizada = false;
    this.#aparecer();
    if (jaEstava) return;
    this.#mudar((retangulos) => {
      retangulos.maximizada = true;
    });
    this.emit('maximize');
  }
  unmaximize(): void {
    this.vivo();
    if (!this.#retangulos.maximizada) return;
    this.#mudar((retangulos) => {
      retangulos.maximizada = false;
    });
    this.emit('unmaximize');
  }
  isMaximized(): boolean {
    this.vivo();
    return this.#retangulos.maximizada && !this.#minimizada;
  }
  minimize(): void {
    this.vivo();
    if (this.#minimizada) return;
    this.#minimizada = true;
    // Minimising a hidden window makes it count as shown, so a later restore puts it on the screen
    // without a show event. isVisible still says false while it is minimised.
    this.#visivel = true;
    this.#jaApareceu = true;
    this.mudou();
    this.emit('minimize');
    perderFoco(this);
  }
  isMinimized(): boolean {
    this.vivo();
    return this.#minimizada;
  }
  restore(): void {
    this.vivo();
    if (!this.#minimizada) {
      // Restoring goes one step at a time: a window both minimised and maximised needs two calls,
      // the first back to maximised and the second to its normal rectangle.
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
    this.vivo();
    if (cheia === this.#retangulos.telaCheia) return;
    this.#mudar((retangulos) => {
      retangulos.telaCheia = cheia;
    });
    this.emit(cheia ? 'enter-full-screen' : 'leave-full-screen');
  }
  isFullScreen(): boolean {
    this.vivo();
    return this.#retangulos.telaCheia;
  }

  close(): void {
    this.vivo();
    // A true answer from contar keeps the window open and also calls off a quit in progress.
    // Otherwise despedir decides how it ends, which BrowserWindow leaves to its page.
    if (this.contar('close')) app.desistirDeSair();
    else this.despedir();
  }
  /** Nobody else has a say in the end of a window without a page of its own. */
  protected despedir(): void {
    this.destroy();
  }
  destroy(): void {
    // Leaving the map comes first and makes a second call do nothing, which matters because closed
    // listeners may lead back here. From then on the window counts as destroyed, so darFoco sends
    // it no blur.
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
        // A window made with closable false ignores only the person's gesture; the program can
        // still call close.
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
        // The rectangle applies to the normal state, so maximising must end first, or the new
        // place would not show. Any move or resize that this causes is not counted in andou and
        // cresceu below.
        this.unmaximize();
        // Without a size in the request, por keeps the present one, so a window of fixed size can
        // still be moved.
        const tamanho = this.aparencia.redimensionavel ? { width, height } : {};
        const { andou, cresceu } = this.#mudar((retangulos) => retangulos.por({ x, y, ...tamanho }));
        if (cresceu) this.emit('resized');
        if (andou) this.emit('moved');
      }
    }
  }

  static getAllWindows(): BaseWindow[] {
    return [...janelas.values()];
  }
}

function darFoco(janela: BaseWindow | null): void {
  if (janela === focada) return;
  const antes = focada;
  // focada changes before the events, so listeners of blur and focus already get the new answer
  // from isFocused.
  focada = janela;
  if (antes && !antes.isDestroyed()) antes.contar('blur');
  janela?.contar('focus');
}

/** The window left the screen; who gets the focus now is the computer's to say. */
function perderFoco(janela: BaseWindow): void {
  if (focada === janela) darFoco(null);
}

aqui.foco = (janela, pedido) => {
  // News that carries an older number is dropped. If focus sent 3 and blur then sent 4, an answer
  // to 3 would wrongly give the focus back.
  if (pedido === pedidosDeFoco) darFoco(janelas.get(janela ?? 0) ?? null);
};
aqui.acelerador = (id, vista, tecla) => {
  const janela = janelas.get(id);
  janela?.menu?.apertar(tecla, janela, conteudos.get(vista ?? 0));
};
aqui.gestoNaJanela = (janela, gesto) => janelas.get(janela)?.sofrer(gesto);

/** On the way down Windows asks every window first and then tells every window. */
aqui.fimDaSessao = () => {
  for (const evento of ['query-session-end', 'session-end']) {
    // getAllWindows returns a new array for each event, so listeners may destroy windows during
    // the loop, and those are not told of the second event.
    for (const janela of BaseWindow.getAllWindows()) janela.contar(evento, { reasons: ['shutdown'] });
  }
};
