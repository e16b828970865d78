import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { insistirJa } from '../../base/arquivos.ts';
import { registroDe, textoDe } from '../../base/valores.ts';

export const caminhoPadraoDaSessao = (pastaDeDados: string): string => join(pastaDeDados, 'whatsapp-sessao');

/**
 * Whether a phone really read the pairing code. The files alone prove nothing: they are there as soon as the first
 * code is drawn.
 */
export function temSessaoGravada(pastaDaSessao: string): boolean {
  try {
    // An antivirus that holds it at this moment would leave the shop without WhatsApp until somebody opens the tab.
    const texto = insistirJa(() => readFileSync(join(pastaDaSessao, 'creds.json'), 'utf8'));
    const creds = registroDe(JSON.parse(texto));
    return creds.registered === true || textoDe(registroDe(creds.me).id) !== '';
  } catch {
    return false;
  }
}
