/*
 * Joins a window to a single page that fills it, and ties their lives together. Size and focus go
 * from window to page; title, first painting and end go from page to window. Closing the window
 * asks the page to leave, and the page's destroyed event then takes the window down.
 */
import type { Conteudo, Preferencias } from './conteudo.ts';
import type { OpcoesDaJanela } from './janela/aparencia.ts';
import { BaseWindow } from './janela.ts';
import { WebContentsView } from './vista.ts';

/** A window whose content is one page of its own. */
export class BrowserWindow extends BaseWindow {
  readonly #vista: WebContentsView;

  constructor(opcoes: OpcoesDaJanela & { webPreferences?: Preferencias } = {}) {
    const { webPreferences = {}, show = true, ...daJanela } = opcoes;
    // The base class is told not to show yet, because the page and the listeners below do not
    // exist until super returns. The caller's wish is followed at the end.
    super({ ...daJanela, show: false }, ['page-title-updated', 'ready-to-show']);
    this.#vista = new WebContentsView({ webPreferences });
    this.contentView.addChildView(this.#vista, 0);
    const encher = () => {
      const [width = 0, height = 0] = this.getContentSize();
      this.#vista.setBounds({ x: 0, y: 0, width, height });
    };
    encher();
    this.contentView.on('bounds-changed', encher);
    this.on('focus', () => this.webContents.focus());
    this.on('closed', () => this.webContents.close());
    // Either side may end first. The circle from closed to destroyed and back stops because
    // destroy does nothing for a window already out of the map.
    this.webContents.on('destroyed', () => this.destroy());
    this.webContents.on('page-title-updated', (_evento, titulo: string) => {
      if (!this.contar('page-title-updated', {}, titulo, true)) this.setTitle(titulo);
    });
    this.webContents.aoPintar = () => {
      // Removed at the first painting, so ready-to-show comes only once.
      this.webContents.aoPintar = undefined;
      if (!this.isDestroyed()) this.emit('ready-to-show');
    };
    if (show) this.show();
  }

  protected override despedir(): void {
    this.webContents.despedir();
  }

  get webContents(): Conteudo {
    return this.#vista.webContents;
  }

  loadURL(...args: Parameters<Conteudo['loadURL']>): Promise<void> {
    return this.webContents.loadURL(...args);
  }

  loadFile(...args: Parameters<Conteudo['loadFile']>): Promise<void> {
    return this.webContents.loadFile(...args);
  }

  reload(): void {
    this.webContents.reload();
  }

  static override getAllWindows(): BrowserWindow[] {
    return BaseWindow.getAllWindows().filter((janela) => janela instanceof BrowserWindow);
  }
}
