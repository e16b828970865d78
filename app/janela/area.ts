export interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Whether any part of one lies on the other. */
export const seCruzam = (uma: Area, outra: Area): boolean =>
  uma.x + uma.width > outra.x &&
  uma.x < outra.x + outra.width &&
  uma.y + uma.height > outra.y &&
  uma.y < outra.y + outra.height;
