import { safeStorage } from 'electron';
import type { Cofre } from './conta.ts';

/** Windows' protection of the signed-in user. Works from the moment Electron is ready. */
export const cofreDoSistema: Cofre = {
  cifrar: (texto) => safeStorage.encryptString(texto).toString('base64'),
  decifrar: (cifrado) => safeStorage.decryptString(Buffer.from(cifrado, 'base64')),
};
