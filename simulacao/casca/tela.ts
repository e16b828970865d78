/*
 * Keeps this process's picture of the computer's screens and cursor, in the shape of Electron's
 * displays. The computer pushes both through the handlers set on `aqui`. A new list passes through
 * `trocar`, which compares it with the old one and tells listeners what came, changed or went.
 * Questions about displays all start from `getAllDisplays`, which insists on readiness and hands
 * out copies.
 */
import type { Tela } from '../computador/tipos.ts';
import { exigirPronto } from './app.ts';
import { aqui } from './canal.ts';
import { Emissor } from './emissor.ts';

interface Monitor
  extends Pick<
    Electron.Display,
    'id' | 'label' | 'bounds' | 'size' | 'workArea' | 'workAreaSize' | 'scaleFactor' | 'rotation' | 'internal'
  > {}

const emMonitor = ({ id, x, y, largura, altura, barraDeTarefas, escala }: Tela): Monitor => {
  const size = { width: largura, height: altura };
  // The taskbar lies at the bottom: a screen 1080 high with a bar of 40 leaves 1040, and the upper
  // left corner stays.
  const workAreaSize = { width: largura, height: altura - barraDeTarefas };
  return {
    id,
    label: `Monitor ${id}`,
    bounds: { x, y, ...size },
    size,
    workArea: { x, y, ...workAreaSize },
    workAreaSize,
    scaleFactor: escala,
    rotation: 0,
    internal: false,
  };
};

class Telas extends Emissor {
  #monitores: Monitor[] = [];
  #cursor = { x: 0, y: 0 };

  constructor() {
    super('screen', ['display-added', 'display-removed', 'display-metrics-changed']);
    aqui.cursor = (x, y) => {
      this.#cursor = { x, y };
    };
    aqui.telas = (telas) => this.trocar(telas);
  }

  /** The first word of the computer; nobody is told, as nothing changed. */
  conhecer(telas: Tela[]): void {
    this.#monitores = telas.map(emMonitor);
  }

  trocar(telas: Tela[]): void {
    // Kept before `conhecer` replaces it. The new list is in place before the first event, so a
    // listener that asks for the displays gets the new ones.
    const antes = this.#monitores;
    this.conhecer(telas);
    for (const monitor of this.#monitores) {
      // Screens are matched by `id`. Comparing them as JSON works because `emMonitor` writes the
      // fields in one fixed order.
      const anterior = antes.find(({ id }) => id === monitor.id);
      if (!anterior) this.contar('display-added', {}, monitor);
      else if (JSON.stringify(anterior) !== JSON.stringify(monitor)) {
        this.contar('display-metrics-changed', {}, monitor, ['bounds', 'workArea']);
      }
    }
    // A screen that returns under another `id` is told as added first and as removed here.
    for (const monitor of antes) {
      if (!this.#monitores.some(({ id }) => id === monitor.id)) this.contar('display-removed', {}, monitor);
    }
  }

  getAllDisplays(): Monitor[] {
    exigirPronto('screen');
    // A deep copy, so that callers may change or sort it, as `getDisplayMatching` does, without
    // touching the stored list.
    return structuredClone(this.#monitores);
  }

  /** The one at the origin of the screen's coordinates. */
  getPrimaryDisplay(): Monitor {
    const monitores = this.getAllDisplays();
    const principal = monitores.find(({ bounds }) => bounds.x === 0 && bounds.y === 0) ?? monitores[0];
    if (!principal) throw new Error('the computer has no display');
    return principal;
  }

  getDisplayNearestPoint({ x, y }: Electron.Point): Monitor {
    // A bare point has no area and would match nothing, hence 1 by 1. The point (1920, 0) then
    // belongs to the right-hand neighbour of a screen that spans 0 to 1920.
    return this.getDisplayMatching({ x, y, width: 1, height: 1 });
  }

  /** The one that shares the largest area with the rectangle; without any, the primary one. */
  getDisplayMatching(retangulo: Electron.Rectangle): Monitor {
    const comum = ({ bounds }: Monitor) =>
      sobreposicao(bounds.x, bounds.width, retangulo.x, retangulo.width) *
      sobreposicao(bounds.y, bounds.height, retangulo.y, retangulo.height);
    // The sort is stable, so of two screens with equal shares the earlier in the list wins.
    const melhor = this.getAllDisplays().sort((a, b) => comum(b) - comum(a))[0];
    return melhor && comum(melhor) > 0 ? melhor : this.getPrimaryDisplay();
  }

  getCursorScreenPoint(): Electron.Point {
    return { ...this.#cursor };
  }
}

/**
 * The length that two spans share, 0 when they lie apart. For 0 to 1920 and 1800 to 2200 it is
 * 1920 - 1800 = 120.
 */
const sobreposicao = (a: number, larguraDeA: number, b: number, larguraDeB: number) =>
  Math.max(0, Math.min(a + larguraDeA, b + larguraDeB) - Math.max(a, b));

export const screen = new Telas();
