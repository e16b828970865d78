/*
 * Keeps the program's tray icons and mirrors them on the computer. A change to icon, tip or menu
 * sends the whole tray again, while gestures and menu choices come back by id through the handlers
 * at the end.
 */
import { exigirPronto } from './app.ts';
import { adiar, aqui, computador, novoId } from './canal.ts';
import { Emissor } from './emissor.ts';
import { emEndereco, type Imagem } from './imagem.ts';
import type { Menu } from './menu.ts';

const bandejas = new Map<number, Tray>();

export class Tray extends Emissor {
  readonly #id = novoId();
  #icone: string | null;
  #dica = '';
  #menu: Menu | null = null;
  #menuAnterior: Menu | null = null;

  constructor(imagem: Imagem | string) {
    super('Tray', ['click', 'double-click', 'right-click', 'mouse-enter']);
    exigirPronto('Tray');
    this.#icone = emEndereco(imagem);
    // isDestroyed goes by this map, so an unregistered tray would never be shown.
    bandejas.set(this.#id, this);
    this.#mostrar();
  }

  #mostrar(): void {
    // The message is put together when the deferred call runs, with the values of that moment; a
    // tray destroyed meanwhile sends nothing.
    adiar(this, () => {
      if (this.isDestroyed()) return;
      const menu = this.#menu?.naTela() ?? [];
      computador.avisar('bandeja', { id: this.#id, icone: this.#icone, dica: this.#dica, menu });
    });
  }

  setImage(imagem: Imagem | string): void {
    this.#icone = emEndereco(imagem);
    this.#mostrar();
  }

  setToolTip(dica: string): void {
    this.#dica = dica;
    this.#mostrar();
  }

  setContextMenu(menu: Menu | null): void {
    this.#menuAnterior = this.#menu;
    this.#menu = menu;
    // A replaced menu may still change; the comparison keeps it from redrawing the tray.
    menu?.aoMudar(() => this.#menu === menu && this.#mostrar());
    this.#mostrar();
  }

  isDestroyed(): boolean {
    return !bandejas.has(this.#id);
  }

  destroy(): void {
    // delete is true only the first time, so a second destroy sends nothing.
    if (bandejas.delete(this.#id)) computador.avisar('tirarBandeja', this.#id);
  }

  /** A menu that is open stays open, and works, while the program puts another one in its place. */
  escolher(item: number): void {
    // Just one earlier menu is kept: after A, B and C, a choice found only in A does nothing.
    (this.#menu?.achar(item) ?? this.#menuAnterior?.achar(item))?.clicar();
  }
}

const GESTOS = { apontar: 'mouse-enter', clique: 'click', cliqueDuplo: 'double-click' } as const;

aqui.bandeja = (bandeja, acao) => {
  bandejas.get(bandeja)?.contar(GESTOS[acao]);
};
aqui.menu = (bandeja, item) => bandejas.get(bandeja)?.escolher(item);
