/*
 * Draws a tray icon's menu with its submenus and moves the focus through it by keyboard. The
 * focused button is the only record of where the person is: `teclar` reads it from the document
 * and finds its neighbours in the markup that `Lista` makes, so the two have to change together.
 * Losing the focus closes the menu.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { ItemDeMenu } from '../../computador/tipos.ts';
import { Icone } from './icone.tsx';

interface Props {
  itens: ItemDeMenu[];
  aoEscolher(item: number): void;
  aoFechar(): void;
}

/** The context menu of a tray icon. Arrows, Enter and Esc work as in Windows. */
export function Menu({ itens, aoEscolher, aoFechar }: Props) {
  const menu = useRef<HTMLDivElement>(null);
  // Without focus inside, the arrows would not reach `teclar` and `onFocusOut` would never close
  // the menu.
  useLayoutEffect(() => menu.current?.querySelector('button')?.focus(), []);

  function teclar(evento: KeyboardEvent) {
    const atual = document.activeElement;
    const lista = atual?.closest('ul');
    if (!lista) return;
    // Only the enabled buttons of this very list: separators, disabled items and the items of
    // nested submenus are passed over.
    const vizinhos = [...lista.querySelectorAll<HTMLElement>(':scope > li > button:enabled')];
    const lugar = vizinhos.indexOf(atual as HTMLElement);
    const ir: Record<string, () => unknown> = {
      // Wraps around: from the last of four, (3 + 1) % 4 is 0.
      ArrowDown: () => vizinhos[(lugar + 1) % vizinhos.length]?.focus(),
      // From the first, `at(-1)` gives the last.
      ArrowUp: () => vizinhos.at(lugar - 1)?.focus(),
      // A submenu's list stands right behind its button; an item without one stays where it is.
      ArrowRight: () => atual?.nextElementSibling?.querySelector('button')?.focus(),
      // The way back, from the list to the button before it. The outermost list has none, so
      // nothing happens.
      ArrowLeft: () => (lista.previousElementSibling as HTMLElement | null)?.focus(),
      Escape: aoFechar,
    };
    // Other keys keep their usual effect, so Enter still clicks the focused button.
    if (!ir[evento.key]) return;
    evento.preventDefault();
    ir[evento.key]?.();
  }

  return (
    <div
      ref={menu}
      class="menu"
      role="toolbar"
      onKeyDown={teclar}
      onFocusOut={({ relatedTarget }) => {
        // Focus that moves between items stays inside and closes nothing. When it goes nowhere,
        // `relatedTarget` is null and the menu closes.
        if (!menu.current?.contains(relatedTarget as Node | null)) aoFechar();
      }}
      onMouseDown={(evento) => {
        // The screen under the menu would take the focus, and the menu would close before the click.
        evento.preventDefault();
        evento.stopPropagation();
      }}
    >
      <Lista itens={itens} aoEscolher={aoEscolher} />
    </div>
  );
}

/**
 * Calls itself for submenus. A choice at any depth reports just the item's id, without the path to
 * it, and a click on a submenu's own button chooses nothing.
 */
function Lista({ itens, aoEscolher }: Omit<Props, 'aoFechar'>) {
  return (
    <ul>
      {itens.map((item) => (
        <li key={item.id}>
          {item.tipo === 'separator' ? (
            <hr />
          ) : (
            <button
              type="button"
              aria-pressed={item.tipo === 'checkbox' || item.tipo === 'radio' ? item.marcado : undefined}
              disabled={!item.habilitado}
              onClick={() => item.tipo !== 'submenu' && aoEscolher(item.id)}
            >
              {item.marcado && <Icone nome={item.tipo === 'radio' ? 'escolhido' : 'marcado'} />}
              <span>{item.rotulo}</span>
              {item.tipo === 'submenu' && <Icone nome="adiante" />}
            </button>
          )}
          {item.tipo === 'submenu' && <Lista itens={item.itens} aoEscolher={aoEscolher} />}
        </li>
      ))}
    </ul>
  );
}
