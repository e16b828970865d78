import { comDdi, ehChaveDeLid, PREFIXO_DO_LID, soDigitos } from '../../base/telefones.ts';
import { textoDe } from '../../base/valores.ts';

const SERVIDOR_DE_TELEFONE = 's.whatsapp.net';

/** Where people are. Groups, status posts, channels, bots and a business's hosted devices live elsewhere. */
const SERVIDORES_DE_GENTE = new Set([SERVIDOR_DE_TELEFONE, 'c.us', 'lid']);
/** WhatsApp's own assistants have numbers that look like phones. */
const ROBO_DO_WHATSAPP = /^(1313555\d{4}|131655500\d{2})$/;

export function telefoneDoJid(jid: unknown): string | null {
  const [endereco = '', servidor = SERVIDOR_DE_TELEFONE] = textoDe(jid).split('@');
  const usuario = semAparelho(endereco);
  if (!SERVIDORES_DE_GENTE.has(servidor) || ROBO_DO_WHATSAPP.test(usuario)) return null;
  if (servidor !== 'lid') return comDdi(usuario);
  const digitos = soDigitos(usuario);
  return digitos ? PREFIXO_DO_LID + digitos : null;
}

/** The person's address, whichever of their devices wrote. */
export function jidSemAparelho(jid: unknown): string | null {
  const [usuario, servidor] = textoDe(jid).split('@');
  return servidor === undefined ? null : `${semAparelho(usuario)}@${servidor}`;
}

/** The address of somebody who never wrote; empty for a key that leads nowhere. */
export function jidDaChave(chave: string): string {
  const digitos = soDigitos(chave);
  return digitos && `${digitos}@${ehChaveDeLid(chave) ? 'lid' : SERVIDOR_DE_TELEFONE}`;
}

function semAparelho(usuario = ''): string {
  return usuario.split(':', 1)[0] ?? '';
}
