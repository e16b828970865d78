/*
 * Builds menus from templates, runs their items and describes them for the screen. A template
 * becomes a tree in which each item knows its menu and may hold a submenu; a change to an item
 * calls mudou on its menu, and from there travels up to the menus above. Clicks and keys both end
 * in clicar, which lets a role act in place of the program's own function. The screen knows an
 * item by its numero, which naTela gives out and achar finds again.
 */
import { mesmaTecla } from '../computador/teclas.ts';
import type { ItemDeMenu } from '../computador/tipos.ts';
import { novoId } from './canal.ts';
import type { Conteudo } from './conteudo.ts';
import { conferirOpcoes, falta } from './emissor.ts';
import type { BaseWindow } from './janela.ts';
import { PAPEIS, type Papel } from './menu/papeis.ts';

const OPCOES = [
  'label',
  'type',
  'checked',
  'enabled',
  'visible',
  'click',
  'submenu',
  'id',
  'accelerator',
  'role',
  'toolTip',
];

type Modelo = Pick<
  Electron.MenuItemConstructorOptions,
  'label' | 'type' | 'checked' | 'enabled' | 'visible' | 'id' | 'accelerator' | 'role'
> & {
  click?: (item: ItemVivo, janela: BaseWindow | undefined, evento: object) => void;
  submenu?: Modelo[] | Menu;
};

/** The properties that Electron lets a program change while the menu is in use. */
type Mutavel = 'checked' | 'enabled' | 'visible';

export class ItemVivo {
  readonly numero = novoId();
  readonly id: string;
  readonly label: string;
  readonly type: ItemDeMenu['tipo'];
  readonly submenu: Menu | undefined;
  readonly accelerator: string | undefined;
  readonly #papel: Papel | undefined;
  readonly #estado: Record<Mutavel, boolean>;
  readonly #menu: Menu;
  readonly #aoClicar: Modelo['click'];

  constructor(modelo: Modelo, menu: Menu) {
    conferirOpcoes('a menu item', modelo, OPCOES);
    const { submenu, role } = modelo;
    // A role that is not in PAPEIS goes to falta instead of making an item that does nothing.
    this.#papel = role && (PAPEIS[role] ?? falta(`menu role "${role}"`));
    // An accelerator in the template replaces the one that the role brings.
    this.accelerator = modelo.accelerator ?? this.#papel?.atalho;
    this.id = modelo.id ?? '';
    this.label = modelo.label ?? '';
    this.submenu = Array.isArray(submenu) ? Menu.buildFromTemplate(submenu) : submenu;
    // Having a submenu decides the type, whatever the template says.
    this.type = this.submenu ? 'submenu' : ((modelo.type ?? 'normal') as ItemDeMenu['tipo']);
    this.#estado = {
      checked: modelo.checked ?? false,
      enabled: modelo.enabled ?? true,
      visible: modelo.visible ?? true,
    };
    this.#menu = menu;
    this.#aoClicar = modelo.click;
  }

  get checked(): boolean {
    return this.#estado.checked;
  }
  set checked(valor: boolean) {
    this.#mudar('checked', valor);
  }
  get enabled(): boolean {
    return this.#estado.enabled;
  }
  set enabled(valor: boolean) {
    this.#mudar('enabled', valor);
  }
  get visible(): boolean {
    return this.#estado.visible;
  }
  set visible(valor: boolean) {
    this.#mudar('visible', valor);
  }

  #mudar(qual: Mutavel, valor: boolean): void {
    this.#estado[qual] = valor;
    // The listeners are told even when the value stays the same.
    this.#menu.mudou();
  }

  /** Electron ticks it by itself, and tells nobody. */
  marcarCalado(): void {
    // Written straight to the state: the setter would call the menu's listeners while naTela is
    // still building its answer.
    this.#estado.checked = true;
  }

  /** The mark changes first, so that the program reads the new one. */
  clicar(janela?: BaseWindow, pagina?: Conteudo): void {
    // Keys come through here too, so a disabled or hidden item does not answer to its accelerator
    // either.
    if (!this.enabled || !this.visible) return;
    if (this.type === 'checkbox') this.checked = !this.checked;
    if (this.type === 'radio') {
      // Clicking a ticked radio item leaves it ticked. Each assignment reports a change, so a
      // group of three calls the listeners three times.
      for (const outro of this.#menu.grupoDe(this)) outro.checked = outro === this;
    }
    // With a role, the click function of the template is not called.
    if (this.#papel) this.#papel.fazer(janela, pagina);
    else this.#aoClicar?.(this, janela, {});
  }
}

export class Menu {
  readonly items: ItemVivo[] = [];
  readonly #aoMudar = new Set<() => void>();

  static buildFromTemplate(modelos: Modelo[]): Menu {
    const menu = new Menu();
    for (const modelo of modelos) {
      const item = new ItemVivo(modelo, menu);
      // Links the submenu to this menu, so that a change at any depth reaches those who listen at
      // the top.
      item.submenu?.aoMudar(() => menu.mudou());
      menu.items.push(item);
    }
    return menu;
  }

  /** Until a program puts another one in its place, or none, every window has Electron's own. */
  static doAplicativo: Menu | null = null;
  /** Each change replaces also the menus that windows had got for themselves. */
  static trocas = 0;
  static setApplicationMenu(menu: Menu | null): void {
    Menu.doAplicativo = menu;
    // A window keeps the count that stood when it got its own menu. If that was 2 and this makes
    // it 3, the window falls back to the application's menu.
    Menu.trocas++;
  }

  aoMudar(ouvinte: () => void): void {
    this.#aoMudar.add(ouvinte);
  }

  mudou(): void {
    for (const ouvinte of this.#aoMudar) ouvinte();
  }

  /** Radio items exclude each other up to the next item of another kind. */
  grupoDe(item: ItemVivo): ItemVivo[] {
    const lugar = this.items.indexOf(item);
    const outroTipo = (vizinho: ItemVivo) => vizinho.type !== 'radio';
    // In the list normal, radio A, radio B, separator, radio C, the group of B starts after index
    // 0 and ends before index 3, which gives A and B. For C there is no later item of another
    // kind, so the slice runs to the end of the list.
    const inicio = this.items.slice(0, lugar).findLastIndex(outroTipo) + 1;
    const fim = this.items.findIndex((vizinho, i) => i > lugar && outroTipo(vizinho));
    return this.items.slice(inicio, fim < 0 ? undefined : fim);
  }

  /** Its keys work also while the menu bar is hidden. */
  apertar(tecla: string, janela: BaseWindow, pagina: Conteudo | undefined): void {
    for (const item of this.items) {
      // The search does not stop at a match: two items with the same accelerator are both clicked.
      if (mesmaTecla(item.accelerator, tecla)) item.clicar(janela, pagina);
      item.submenu?.apertar(tecla, janela, pagina);
    }
  }

  achar(numero: number): ItemVivo | undefined {
    for (const item of this.items) {
      const achado = item.numero === numero ? item : item.submenu?.achar(numero);
      if (achado) return achado;
    }
    return undefined;
  }

  naTela(): ItemDeMenu[] {
    // A group without a tick gets one on its first item when the menu opens.
    for (const item of this.items) {
      // The loop meets a group's first item first and ticks it; the others then find a tick and
      // stay as they are.
      if (item.type === 'radio' && !this.grupoDe(item).some(({ checked }) => checked)) item.marcarCalado();
    }
    return this.items
      .filter(({ visible }) => visible)
      .map(({ numero, type, label, checked, enabled, submenu }) => ({
        id: numero,
        tipo: type,
        rotulo: label,
        marcado: checked,
        habilitado: enabled,
        itens: submenu?.naTela() ?? [],
      }));
  }
}

// Set directly and not through setApplicationMenu, so trocas still stands at 0 when the program
// starts. It has to come after both classes, which building a menu uses.
Menu.doAplicativo = Menu.buildFromTemplate(
  (['reload', 'forceReload', 'togglefullscreen', 'minimize', 'close'] as const).map((role) => ({ role })),
);
