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
  #comMenu: boolean;

  constructor(opcoes: OpcoesDaJanela, eventos: readonly string[]) {
    super('BaseWindow', eventos);
    this.#comMenu = opcoes.frame !== false && !opcoes.autoHideMenuBar;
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
  setIcon(icone: Imagem | string): void {
    this.#trocar({ icone: emEndereco(icone) });
  }
  setBackgroundColor(fundo: string): void {
    this.#trocar({ fundo });
  }
  /** There is one height above the others here, so the level makes no difference. */
  setAlwaysOnTop(sempreNoTopo: boolean, _altura?: string, _acima?: number): void {
    this.#trocar({ sempreNoTopo });
  }
  isAlwaysOnTop(): boolean {
    this.vivo();
    return this.aparencia.sempreNoTopo;
  }
  setSkipTaskbar(fora: boolean): void {
    this.#trocar({ naBarraDeTarefas: !fora });
  }
  setResizable(redimensionavel: boolean): void {
    this.#trocar({ redimensionavel });
  }
  setFocusable(focavel: boolean): void {
    this.#trocar({ focavel });
  }

  /** Documented to do nothing on Windows. */
  setVisibleOnAllWorkspaces(_visivel: boolean, _opcoes?: Electron.VisibleOnAllWorkspacesOptions): void {}
  /** There is no menu bar to show here: a window that would come up with one, in English, is stopped. */
  protected conferirMenu(): void {
    if (this.#comMenu && Menu.doAplicativo) falta('menu bar, and this window has not hidden its own');
  }
  setMenuBarVisibility(visivel: boolean): void {
    this.#comMenu = visivel;
  }
  setAutoHideMenuBar(esconder: boolean): void {
    this.#comMenu = !esconder;
  }
  removeMenu(): void {
    this.#comMenu = false;
  }
}
