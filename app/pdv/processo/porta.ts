import { portaResponde } from '../../base/portaLocal.ts';
import { PORTA_PDV } from '../ligacao.ts';

const SONDAS = 16;

/** Windows frees the port of a program some time after it has ended it. False when that did not happen. */
export async function esperarAPortaFechar(pausa: (ms: number) => Promise<unknown>): Promise<boolean> {
  for (let sonda = 1; await portaResponde(PORTA_PDV); sonda++) {
    if (sonda === SONDAS) return false;
    await pausa(1000);
  }
  return true;
}
