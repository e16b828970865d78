import { textoDe } from '../../base/valores.ts';

const DDI = '55';
export const PREFIXO_DO_LID = 'lid:';
const SERVIDOR_DE_TELEFONE = 's.whatsapp.net';

/** Groups, status posts and broadcast lists, channels. */
const NAO_E_CLIENTE = ['@g.us', '@broadcast', '@newsletter'];

/** True for the key of a person whom WhatsApp shows only by a hidden address. */
export function ehChaveDeLid(valor: unknown): boolean {
  return textoDe(valor).startsWith(PREFIXO_DO_LID);
}

/** The one key of a person: country code, area code and number, however the phone was written. */
export function comDdi(telefone: unknown): string | null {
  if (ehChaveDeLid(telefone)) return textoDe(telefone);
  const digitos = soDigitos(telefone);
  if (digitos.length < 10) return null;
  return jaTemDdi(digitos) ? digitos : DDI + digitos;
}

/** The number as the store's contact book keeps it, without the country code. */
export function semDdi(telefone: unknown): string | null {
  if (ehChaveDeLid(telefone)) return null;
  const digitos = soDigitos(telefone);
  return (jaTemDdi(digitos) ? digitos.slice(DDI.length) : digitos) || null;
}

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

/** 55 is also an area code: eleven digits that begin with it still lack the country code. */
function jaTemDdi(digitos: string): boolean {
  return digitos.length >= 12 && digitos.startsWith(DDI);
}

function soDigitos(valor: unknown): string {
  return textoDe(valor).replace(/\D/g, '');
}

function semAparelho(usuario = ''): string {
  return usuario.split(':', 1)[0] ?? '';
}
