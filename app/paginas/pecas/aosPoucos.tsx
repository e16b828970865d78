import type { ComponentChildren } from 'preact';
import { useState } from 'preact/hooks';

const LOTE = 200;

/**
 * Thousands of rows hold an old computer up for seconds, and whoever looks for somebody among them searches. Gives the
 * first ones, and the last row, which brings more.
 */
export function useAosPoucos<T>(todos: readonly T[]): [primeiros: readonly T[], mais: ComponentChildren] {
  const [quantos, mostrar] = useState(LOTE);
  const restam = todos.length - quantos;
  const mais = restam > 0 && (
    <li class="mostrar-mais">
      <button type="button" class="elo" onClick={() => mostrar(quantos + LOTE)}>
        Mostrar mais ({restam})
      </button>
    </li>
  );
  return [todos.slice(0, quantos), mais];
}
