import { type Area, seCruzam } from '../area.ts';

/** The window's side, in px. The page draws its circle 6 px inside each edge. */
export const LADO = 76;
const FOLGA = 24;

export interface Ponto {
  x: number;
  y: number;
}

/**
 * Where the bubble is born: at its old place while any screen still shows a part of it, otherwise in the bottom
 * right corner of the main one. Without an entry in the taskbar, a bubble outside every screen is lost for good.
 * The areas are the screens less their taskbars.
 */
export function posicaoInicial(
  guardada: Partial<Ponto> | null | undefined,
  { areas, principal }: { areas: readonly Area[]; principal: Area },
): Ponto {
  const { x = NaN, y = NaN } = guardada ?? {};
  const bolha = { x, y, width: LADO, height: LADO };
  if (Number.isFinite(x) && Number.isFinite(y) && areas.some((area) => seCruzam(bolha, area)))
    return { x: Math.round(x), y: Math.round(y) };
  return {
    x: Math.round(principal.x + principal.width - LADO - FOLGA),
    y: Math.round(principal.y + principal.height - LADO - FOLGA),
  };
}

/**
 * One step of a drag. The size is said again each time: on a screen scaled to 125 % the rounding of position and
 * size would otherwise let the window grow, a pixel at a time.
 */
export function passo({ x, y }: Ponto, dx: number, dy: number): Area {
  return { x: Math.round(x + dx), y: Math.round(y + dy), width: LADO, height: LADO };
}
