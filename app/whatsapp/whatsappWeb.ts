import { mesmaOrigem } from '../base/enderecos.ts';

export const WHATSAPP_WEB = 'https://web.whatsapp.com/';

export const ehDoWhatsappWeb = (endereco: string): boolean => mesmaOrigem(endereco, WHATSAPP_WEB);

/** Its calls, voice messages, notices, pasted pictures and films in full size. */
const PERMITIDAS = new Set([
  'notifications',
  'media',
  'clipboard-read',
  'clipboard-sanitized-write',
  'fullscreen',
]);

export const podeNoWhatsappWeb = (permissao: string, endereco: string): boolean =>
  PERMITIDAS.has(permissao) && ehDoWhatsappWeb(endereco);

/**
 * What this program calls itself to pages, as the browser that it is made of would. WhatsApp Web turns away browsers
 * that it does not know by name.
 */
export const comoNavegadorComum = (agente: string): string =>
  agente.replace(/ (?!AppleWebKit|Chrome|Safari)[^\s/()]+\/\S+/g, '');

/** The page that opens the conversation of a number, with the message written but not sent. */
export function enderecoDaConversa(chave: string, mensagem: string): string {
  const endereco = new URL('send', WHATSAPP_WEB);
  endereco.searchParams.set('phone', chave);
  if (mensagem) endereco.searchParams.set('text', mensagem);
  return endereco.href;
}
