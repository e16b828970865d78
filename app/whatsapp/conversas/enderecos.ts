import { comDdi, ehChaveDeLid, PREFIXO_DO_LID, soDigitos } from '../../base/telefones.ts';
import { textoDe } from '../../base/valores.ts';

const SERVIDOR_DE_TELEFONE = 's.whatsapp.net';

/** Groups, status posts and broadcast lists, channels. */
const NAO_E_CLIENTE = ['@g.us', '@broadcast', '@newsletter'];

export function telefoneDoJid(jid: unknown): string | null {
  const endereco = textoDe(jid);
  if (NAO_E_CLIENTE.some((sufixo) => endereco.includes(sufixo))) return null;
  const usuario = semAparelho(endereco.split('@', 1)[0]);
  if (!endereco.endsWith('@lid')) return comDdi(usuario);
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
