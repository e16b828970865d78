import type { TipoDeMensagem } from '../conversas/tipos.ts';
import type { MensagemRecebida } from './tipos.ts';

/** What the inbox writes in the place of a photo or a document begins with one of these. */
const EMOJIS_DOS_ROTULOS = ['📷', '🎥', '🎤', '📎', '📍', '👤'];

const ILEGIVEIS: Partial<Record<TipoDeMensagem, string>> = {
  audio: 'ouvir o áudio',
  imagem: 'ver a foto',
  video: 'ver o vídeo',
  documento: 'abrir o arquivo',
};

/** The text is the program's own label and not the customer's words. A caption is hers. */
export const ehRotuloNosso = ({ tipo, texto }: MensagemRecebida): boolean =>
  tipo !== 'texto' && EMOJIS_DOS_ROTULOS.some((emoji) => texto.trim().startsWith(emoji));

/** Asks for words in place of what only people can read; null for words, a place and a contact. */
export function naoConsigoLer(mensagem: MensagemRecebida): string | null {
  const oQue = ehRotuloNosso(mensagem) && ILEGIVEIS[mensagem.tipo];
  return oQue ? `Não consigo ${oQue} 😕 — me escreve, por favor:` : null;
}
