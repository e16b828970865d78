export const MINUTO = 60_000;

/** Whether something is at most so old. A clock that was set back a little makes nothing old. */
export const recente = (em: number, minutos: number, agora: number): boolean =>
  em !== 0 && Math.abs(agora - em) <= minutos * MINUTO;
