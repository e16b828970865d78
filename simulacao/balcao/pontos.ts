import { alturaDoTitulo } from '../computador/medidas.ts';
import type { AreaDeTrabalho } from '../computador/tipos.ts';

export interface Ponto {
  x: number;
  y: number;
}

export interface Retangulo extends Ponto {
  largura: number;
  altura: number;
}

/** A point of the screen as the view sees it now; null when the view is gone. */
export function pontoNaVista(area: AreaDeTrabalho, vista: number, { x, y }: Ponto): Ponto | null {
  for (const janela of area.janelas) {
    const achada = janela.vistas.find(({ id }) => id === vista);
    if (achada) {
      return { x: x - janela.x - achada.x, y: y - janela.y - alturaDoTitulo(janela) - achada.y };
    }
  }
  return null;
}

/**
 * A point of the browser's page as a point of the monitors, which are drawn scaled into `moldura`. The pointer stops
 * at their edge, however far the hand goes on.
 */
export function pontoNaTela(
  moldura: Pick<DOMRect, 'left' | 'top' | 'width'>,
  telas: readonly Retangulo[],
  ponto: Ponto,
): Ponto {
  const escala = moldura.width / Math.max(...telas.map(({ x, largura }) => x + largura));
  const x = Math.round((ponto.x - moldura.left) / escala);
  const y = Math.round((ponto.y - moldura.top) / escala);
  const presos = telas.map((tela) => ({
    x: Math.min(Math.max(x, tela.x), tela.x + tela.largura - 1),
    y: Math.min(Math.max(y, tela.y), tela.y + tela.altura - 1),
  }));
  const longe = (preso: Ponto) => Math.hypot(preso.x - x, preso.y - y);
  return presos.reduce((perto, outro) => (longe(outro) < longe(perto) ? outro : perto));
}

/** The edges and corners by which a window is pulled: norte, sul, leste, oeste. */
export const LADOS = ['n', 's', 'l', 'o', 'nl', 'no', 'sl', 'so'] as const;

export function puxar(janela: Retangulo, lado: (typeof LADOS)[number], dx: number, dy: number): Retangulo {
  const [norte, sul, leste, oeste] = [...'nslo'].map((letra) => lado.includes(letra));
  return {
    x: janela.x + (oeste ? dx : 0),
    y: janela.y + (norte ? dy : 0),
    largura: janela.largura + (leste ? dx : oeste ? -dx : 0),
    altura: janela.altura + (sul ? dy : norte ? -dy : 0),
  };
}
