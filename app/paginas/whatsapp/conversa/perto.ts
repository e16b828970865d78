import type { RefObject } from 'preact';
import { useEffect, useRef, useState } from 'preact/hooks';

/** Whether the element has ever been on the screen or close to it: what is far away need not be fetched yet. */
export function usePerto<E extends Element>(): [RefObject<E | null>, boolean] {
  const elemento = useRef<E>(null);
  const [perto, chegar] = useState(false);
  useEffect(() => {
    if (!elemento.current) return;
    const vigia = new IntersectionObserver(
      (vistas) => {
        if (!vistas.some(({ isIntersecting }) => isIntersecting)) return;
        chegar(true);
        vigia.disconnect();
      },
      { rootMargin: '800px 0px' },
    );
    vigia.observe(elemento.current);
    return () => vigia.disconnect();
  }, []);
  return [elemento, perto];
}
