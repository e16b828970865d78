import type { JanelaDoPrograma } from '../../computador/protocolo.ts';
import { app } from '../app.ts';
import { Emissor, falta } from '../emissor.ts';
import { emEndereco, type Imagem } from '../imagem.ts';
import { Menu } from '../menu.ts';

export type OpcoesDaJanela = Omit<Electron.BaseWindowConstructorOptions, 'icon' | 'parent'> & {
  icon?: Imagem | string;
};

type Aparencia = Pick<
  JanelaDoPrograma,
  | 'titulo'
  | 'icone'
  | 'fundo'
  | 'moldura'
  | 'transparente'
  | 'sempreNoTopo'
  | 'naBarraDeTarefas'
  | 'redimensionavel'
  | 'focavel'
>;

/** What a window looks like and what it allows: plain settings that the screen follows. */
export abstract class JanelaAparente extends Emissor {
  protected readonly aparencia: Aparencia;
  #comBarra: boolean;
  #menu: { proprio: Menu | null; trocas: number } | undefined;

  constructor(opcoes: OpcoesDaJanela, eventos: readonly string[]) {
    super('BaseWindow', eventos);
    this.#comBarra = opcoes.frame !== false && !opcoes.autoHideMenuBar;
    this.aparencia = {
      titulo: opcoes.title ?? app.name,
      icone: emEndereco(opcoes.icon),
      fundo: opcoes.backgroundColor ?? '#FFFFFF',
      moldura: opcoes.frame !== false,
      transparente: opcoes.transparent ?? false,
      sempreNoTopo: opcoes.alwaysOnTop ?? false,
      naBarraDeTarefas: !opcoes.skipTaskbar,
      redimensionavel: opcoes.resizable ?? true,
      focavel: opcoes.focusable ?? true,
    };
  }

  /** Throws once the window is gone. */
  protected abstract vivo(): void;
  /** Tells the computer how the window stands now. */
  abstract mudou(): void;

  #trocar(mudanca: Partial<Aparencia>): void {
    this.vivo();
    Object.assign(this.aparencia, mudanca);
    this.mudou();
  }

  getTitle(): string {
    this.vivo();
    return this.aparencia.titulo;
  }
  setTitle(titulo: string): void {
    this.#trocar({ titulo });
  }
  setBackgroundColor(fundo: string): void {
    this.#trocar({ fundo });
  }
  /** There is one height above the others here, so the level makes no difference. */
  setAlwaysOnTop(sempreNoTopo: boolean, _altura?: string, _acima?: number): void {
    this.#trocar({ sempreNoTopo });
  }

  /** Documented to do nothing on Windows. */
  setVisibleOnAllWorkspaces(_visivel: boolean, _opcoes?: Electron.VisibleOnAllWorkspacesOptions): void {}
  /** Its keys work also while its bar is hidden, and in a window without a frame. */
  get menu(): Menu | null {
    return this.#menu?.trocas === Menu.trocas ? this.#menu.proprio : Menu.doAplicativo;
  }
  setMenu(proprio: Menu | null): void {
    this.#menu = { proprio, trocas: Menu.trocas };
  }
  removeMenu(): void {
    this.setMenu(null);
  }
  /** There is no menu bar to show here: a window that would come up with one, in English, is stopped. */
  protected conferirMenu(): void {
    if (this.#comBarra && this.menu) falta('menu bar, and this window has not hidden its own');
  }
  setMenuBarVisibility(visivel: boolean): void {
    this.#comBarra = visivel;
  }
}
