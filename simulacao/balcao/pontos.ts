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

/** A point of the browser's page as a point of the screen, which is `largura` wide and drawn scaled into `moldura`. */
export function pontoNaTela(moldura: DOMRect, largura: number, { x, y }: Ponto): Ponto {
  const escala = moldura.width / largura;
  return { x: Math.round((x - moldura.left) / escala), y: Math.round((y - moldura.top) / escala) };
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
