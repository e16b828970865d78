import type { RefObject } from 'preact';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';
import { chaveDa, type Mensagem } from './mensagens.ts';

/**
 * Where the reader is after each drawing: at the end when that is where they were or when the shop has just
 * written, else on the line they were reading. To be called while drawing, before anything changes on the screen.
 */
export function useRolagem(
  caixa: RefObject<HTMLElement | null>,
  mensagens: readonly Mensagem[],
  /** The newest of what is still on its way. */
  saindo: number | undefined,
): void {
  const noFim = useRef(true);
  const ultimaVista = useRef<string | null>(null);
  const saindoAntes = useRef(saindo);

  const ultima = mensagens.at(-1);
  const chave = ultima ? `${chaveDa(ultima)}|${ultima.quando}` : '';
  const abriuAgora = ultimaVista.current === null;
  // A reply of the robot is no reason to leave what one is reading.
  const chegouDaLoja = !!ultima?.minha && !ultima.robo && chave !== ultimaVista.current;
  const lojaMandou = chegouDaLoja || (saindo !== undefined && saindo !== saindoAntes.current);
  const { scrollTop = 0, clientHeight = 0, scrollHeight = 0 } = caixa.current ?? {};

  useLayoutEffect(() => {
    const { current } = caixa;
    if (!current) return;
    ultimaVista.current = chave;
    saindoAntes.current = saindo;
    const destino = Habitos.ondeFicaARolagem({
      abriuAgora,
      lojaMandou,
      topo: scrollTop,
      alturaVisivel: clientHeight,
      alturaAntes: scrollHeight,
      alturaDepois: current.scrollHeight,
    });
    // Left alone otherwise: the browser itself holds the line when an old message leaves above it.
    if (abriuAgora || destino !== scrollTop) current.scrollTop = destino;
  }, [mensagens, saindo]);

  // Photos come after their bubbles, and the writing field grows.
  useEffect(() => {
    const { current } = caixa;
    const conteudo = current?.firstElementChild;
    if (!current || !conteudo) return;
    let alturas = '';
    const lerAlturas = () => `${current.clientHeight} ${current.scrollHeight}`;
    const lerLugar = () => {
      // Nobody has scrolled: the box or what is in it grew, and that is answered below.
      if (alturas !== lerAlturas()) return;
      const { scrollTop, clientHeight, scrollHeight } = current;
      noFim.current = scrollHeight - scrollTop - clientHeight <= Habitos.FOLGA_DO_FIM;
    };
    const vigia = new ResizeObserver(() => {
      alturas = lerAlturas();
      if (noFim.current) current.scrollTop = current.scrollHeight;
    });
    vigia.observe(current);
    vigia.observe(conteudo);
    current.addEventListener('scroll', lerLugar, { passive: true });
    return () => {
      vigia.disconnect();
      current.removeEventListener('scroll', lerLugar);
    };
  }, []);
}
