import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { registroDe, textoDe } from '../../base/valores.ts';

export const caminhoPadraoDaSessao = (pastaDeDados: string): string => join(pastaDeDados, 'whatsapp-sessao');

/**
 * Whether a phone really read the pairing code. The files alone prove nothing: they are there as soon as the first
 * code is drawn.
 */
export function temSessaoGravada(pastaDaSessao: string): boolean {
  try {
    const creds = registroDe(JSON.parse(readFileSync(join(pastaDaSessao, 'creds.json'), 'utf8')));
    return creds.registered === true || textoDe(registroDe(creds.me).id) !== '';
  } catch {
    return false;
  }
}
