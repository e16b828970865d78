/*
 * Gives the path procurarChromium finds, or throws when there is none.
 */
import { procurarChromium } from './chromium.mjs';

export function acharChromium(): string {
  const achado = procurarChromium();
  if (!achado) throw new Error('no Chromium, Chrome or Edge on this machine');
  return achado;
}
