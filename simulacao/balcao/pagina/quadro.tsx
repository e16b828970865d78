/*
 * Paints the pictures that `receberQuadros` delivers for one view and sends the pointer and wheel
 * events on the canvas back through `pedir`. The `Mesa` context turns each event into a point on
 * the simulated screens, so the gestures don't depend on how far the page is zoomed.
 */
import { useContext, useEffect, useRef } from 'preact/hooks';
import type { Gesto, Vista } from '../../computador/tipos.ts';
import { pedir, receberQuadros } from './ligacao.ts';
import { emPixels, Mesa } from './mesa.ts';

/**
 * Indexed by the `button` number of a pointer event, so the order matters. A move carries -1,
 * finds nothing here and falls back to `left`.
 */
const BOTOES = ['left', 'middle', 'right'] as const;

/** A live view of the program: its newest picture, which passes on what the mouse does to it. */
export function Quadro({ vista }: { vista: Vista }) {
  const pontoDe = useContext(Mesa);
  const tela = useRef<HTMLCanvasElement>(null);

  useEffect(() => {
    const pintura = tela.current?.getContext('bitmaprenderer');
    let recebidos = 0;
    let pintado = 0;
    return receberQuadros(vista.id, async (quadro) => {
      // Numbered before the wait, in order of arrival: if picture 2 is decoded before picture 1,
      // `pintado` is 2 and picture 1 is closed unpainted.
      const numero = ++recebidos;
      const imagem = await createImageBitmap(quadro);
      // A small picture is ready before a large one that came first.
      if (numero < pintado) return imagem.close();
      pintado = numero;
      pintura?.transferFromImageBitmap(imagem);
    });
  }, [vista.id]);

  const mouse = (acao: Extract<Gesto, { tipo: 'mouse' }>['acao']) => (evento: PointerEvent) => {
    // With the pointer captured, a drag that leaves the canvas still sends its moves and its
    // release here.
    if (acao === 'apertar') tela.current?.setPointerCapture(evento.pointerId);
    const botao = BOTOES[evento.button] ?? 'left';
    pedir({ tipo: 'gesto', gesto: { tipo: 'mouse', vista: vista.id, acao, botao, ...pontoDe(evento) } });
  };

  return (
    <canvas
      ref={tela}
      class="quadro"
      data-vista={vista.id}
      style={{ ...emPixels(vista), background: vista.fundo }}
      onPointerDown={mouse('apertar')}
      onPointerMove={mouse('mover')}
      onPointerLeave={mouse('mover')}
      onPointerUp={mouse('soltar')}
      onPointerCancel={mouse('soltar')}
      onContextMenu={(evento) => evento.preventDefault()}
      onWheel={(evento) => {
        evento.preventDefault();
        const { deltaX: dx, deltaY: dy } = evento;
        pedir({ tipo: 'gesto', gesto: { tipo: 'roda', vista: vista.id, dx, dy, ...pontoDe(evento) } });
      }}
    />
  );
}
