import { registroDe, textoDe } from '../../base/valores.ts';

/** How the address of every group ends; people, status posts and channels live at others. */
const SUFIXO_DE_GRUPO = '@g.us';
/** What is longer is a pasted conversation. */
export const MAIOR_TEXTO = 20_000;

interface GroupMessageText {
  grupoId: string;
  mensagemId: string;
  texto: string;
}

/** What somebody else wrote in a group, as WhatsApp delivers it; null for all that cannot hold a price table. */
export function mensagemDeGrupo(crua: unknown): GroupMessageText | null {
  const { key, message } = registroDe(crua);
  const { remoteJid, fromMe, id } = registroDe(key);
  const grupoId = textoDe(remoteJid);
  const mensagemId = textoDe(id);
  // What the shop writes there is its own order or question.
  if (!grupoId.endsWith(SUFIXO_DE_GRUPO) || fromMe || !mensagemId) return null;
  const texto = textoDaMensagem(registroDe(message)).trim();
  return texto && texto.length <= MAIOR_TEXTO ? { grupoId, mensagemId, texto } : null;
}

const textoDaMensagem = ({
  conversation,
  extendedTextMessage,
  imageMessage,
  documentMessage,
}: ReturnType<typeof registroDe>): string =>
  textoDe(conversation) ||
  textoDe(registroDe(extendedTextMessage).text) ||
  textoDe(registroDe(imageMessage).caption) ||
  textoDe(registroDe(documentMessage).caption);
