/*
 * Checks an attachment before it is sent to the AI: its type, then its size, then its content. No
 * attachment is a valid answer with null, while a bad one gives an error that can be shown to the
 * shopkeeper.
 */
import type { Resposta } from '../../base/resposta.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import type { InlineMedia } from '../../whatsapp/robo/ia/tipos.ts';

const TIPOS = ['image/jpeg', 'image/png', 'image/webp', 'application/pdf', 'text/plain', 'text/csv'];
const MAIOR_ANEXO = 15 * 1024 * 1024;

/** The file that a page sent along, as far as an AI can read it. */
export function lerAnexo(cru: unknown): Resposta<{ anexo: InlineMedia | null }> {
  if (cru === null || cru === undefined) return { ok: true, anexo: null };
  const { mime: tipo, base64: dados } = registroDe(cru);
  // Parameters and capitals do not matter: 'image/PNG; x=1' is read as image/png.
  const mime = textoDe(tipo).split(';', 1)[0]?.trim().toLowerCase() ?? '';
  if (!TIPOS.includes(mime)) {
    return { ok: false, erro: 'Esse tipo de arquivo eu não leio. Mande foto (JPG, PNG), PDF ou texto.' };
  }
  const base64 = textoDe(dados);
  // Works out the decoded size without decoding, so 'AAAA' counts as 3 bytes.
  const bytes = Buffer.byteLength(base64, 'base64');
  if (bytes > MAIOR_ANEXO) {
    return { ok: false, erro: 'O arquivo é grande demais (até 15 MB). Mande em partes.' };
  }
  // Tested after the size, so the pattern never runs over a text that is too long. A space or a
  // data: prefix fails it.
  if (bytes === 0 || !/^[A-Za-z0-9+/]+={0,2}$/.test(base64)) {
    return { ok: false, erro: 'O arquivo chegou vazio ou estragado. Mande de novo.' };
  }
  return { ok: true, anexo: { mime, base64 } };
}
