import { rm } from 'node:fs/promises';
import { join } from 'node:path';

const SEGUNDOS_DEPOIS_DE_ABRIR = 30;

/** An AI that earlier versions ran on this very computer left some gigabytes behind. */
export function apagarACabecaBaixada(dirDados: string): void {
  setTimeout(() => {
    rm(join(dirDados, 'cabeca'), { recursive: true, force: true }).catch(() => {});
  }, SEGUNDOS_DEPOIS_DE_ABRIR * 1000).unref();
}
