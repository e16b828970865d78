import type { Gesto } from '../computador/tipos.ts';

/**
 * Gestures on one view or window happen one after the other, as a hand makes them. A movement that is still
 * waiting when the next one arrives is skipped: a busy program then lags by one movement, never by a queue.
 */
export function emFila(fazer: (gesto: Gesto) => Promise<void>): (gesto: Gesto) => void {
  const filas = new Map<string, Gesto[]>();
  let apertada = '';

  return async (gesto) => {
    const onde =
      'vista' in gesto ? `vista ${gesto.vista}` : 'janela' in gesto ? `janela ${gesto.janela}` : apertada;
    // Keys wait for the press that decides who hears them.
    if (gesto.tipo === 'mouse' && gesto.acao === 'apertar') apertada = onde;
    const fila = filas.get(onde);
    if (fila) {
      const ultimo = fila.at(-1);
      if (ultimo && movimento(ultimo) && movimento(gesto)) fila.pop();
      fila.push(gesto);
      return;
    }
    const nova = [gesto];
    filas.set(onde, nova);
    for (let proximo = nova.shift(); proximo; proximo = nova.shift()) await fazer(proximo);
    filas.delete(onde);
  };
}

const movimento = (gesto: Gesto) =>
  gesto.tipo === 'retangulo' || (gesto.tipo === 'mouse' && gesto.acao === 'mover');
