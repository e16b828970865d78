import { createContext } from 'preact';
import { useContext } from 'preact/hooks';
import type { Ponto, Retangulo } from '../pontos.ts';

/** Where on the computer's screen a mouse event of this page happened. */
export const Mesa = createContext<(evento: MouseEvent) => Ponto>(({ x, y }) => ({ x, y }));

/** Holds on to an element from a press until the button is let go, wherever the pointer goes. */
export function useArrasto() {
  const pontoDe = useContext(Mesa);
  return (aperto: PointerEvent, aoMover: (dx: number, dy: number) => void) => {
    const pego = aperto.currentTarget;
    if (!(pego instanceof HTMLElement) || aperto.button !== 0) return;
    const inicio = pontoDe(aperto);
    pego.setPointerCapture(aperto.pointerId);
    pego.onpointermove = (evento) => {
      const ponto = pontoDe(evento);
      aoMover(ponto.x - inicio.x, ponto.y - inicio.y);
    };
    pego.onlostpointercapture = () => {
      pego.onpointermove = null;
    };
  };
}

export const emPixels = ({ x, y, largura, altura }: Retangulo) => ({
  left: `${x}px`,
  top: `${y}px`,
  width: `${largura}px`,
  height: `${altura}px`,
});
