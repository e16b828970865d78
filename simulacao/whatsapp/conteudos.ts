/** What a message holds: as people see it, and as WhatsApp writes it down. */
import { extractMessageContent, proto } from 'baileys';
import type { ArquivoGuardado, TipoDeArquivo } from './arquivos.ts';

type Tipo = 'texto' | TipoDeArquivo | 'lugar' | 'contato' | 'outro';

export interface Lugar {
  latitude: number;
  longitude: number;
  nome?: string;
  endereco?: string;
}

/** What somebody reads, sees or hears. */
export interface Conteudo {
  tipo: Tipo;
  /** The words: a text, a caption, the name of a place, of a document or of a contact. */
  texto: string;
  lugar?: Lugar;
  segundos?: number;
  /** Of a file. */
  mime?: string;
  /** The id of the message that this one answers. */
  citada?: string;
}

/** What is said about an earlier message instead of adding one. */
export interface Ordem {
  acao: 'reagir' | 'editar' | 'apagar';
  /** The earlier message, and whether it is of the same person who says this about it. */
  alvo: string;
  propria: boolean;
  /** The emoji or the new words. */
  texto: string;
}

const { Type: Protocolo } = proto.Message.ProtocolMessage;

export const deTexto = (texto: string): proto.IMessage => ({ extendedTextMessage: { text: texto } });

export const deLugar = ({ latitude, longitude, nome, endereco }: Lugar): proto.IMessage => ({
  locationMessage: {
    degreesLatitude: latitude,
    degreesLongitude: longitude,
    name: nome ?? null,
    address: endereco ?? null,
  },
});

export const deContato = (nome: string, numero: string): proto.IMessage => ({
  contactMessage: {
    displayName: nome,
    vcard: `BEGIN:VCARD\nVERSION:3.0\nFN:${nome}\nTEL;type=CELL;waid=${numero}:+${numero}\nEND:VCARD`,
  },
});

export interface SobreOArquivo {
  legenda?: string;
  nome?: string;
  mime?: string;
  segundos?: number;
}

export function deArquivo(
  tipo: TipoDeArquivo,
  arquivo: ArquivoGuardado,
  { legenda, nome = 'arquivo', mime, segundos = 1 }: SobreOArquivo,
): proto.IMessage {
  const caption = legenda ?? null;
  switch (tipo) {
    case 'foto':
      return { imageMessage: { ...arquivo, mimetype: mime ?? 'image/jpeg', caption } };
    case 'video':
      return { videoMessage: { ...arquivo, mimetype: mime ?? 'video/mp4', caption, seconds: segundos } };
    case 'voz':
      return {
        audioMessage: {
          ...arquivo,
          mimetype: mime ?? 'audio/ogg; codecs=opus',
          ptt: true,
          seconds: segundos,
        },
      };
    case 'audio':
      return { audioMessage: { ...arquivo, mimetype: mime ?? 'audio/mp4', seconds: segundos } };
    case 'documento': {
      const documentMessage = {
        ...arquivo,
        mimetype: mime ?? 'application/octet-stream',
        fileName: nome,
        title: nome,
        caption,
      };
      // Phones put a document with words under it into an envelope of its own.
      return legenda ? { documentWithCaptionMessage: { message: { documentMessage } } } : { documentMessage };
    }
  }
}

/** The same content as an answer to an earlier message. A plain text has no room for that, hence `deTexto`. */
export function citando(conteudo: proto.IMessage, contextInfo: proto.IContextInfo): proto.IMessage {
  const [parte, dentro] = Object.entries(conteudo)[0] ?? [];
  if (!parte) throw new Error('nothing to answer with');
  return { [parte]: { ...dentro, contextInfo } };
}

/** In a chat whose messages disappear, each one travels in an envelope that says so. */
export const queSome = (conteudo: proto.IMessage): proto.IMessage => ({
  ephemeralMessage: { message: conteudo },
});

export const reacao = (key: proto.IMessageKey, emoji: string): proto.IMessage => ({
  reactionMessage: { key, text: emoji, senderTimestampMs: Date.now() },
});

/** Phones wrap an edit once more, in an envelope that older clients know to ignore. */
export const edicao = (key: proto.IMessageKey, texto: string): proto.IMessage => ({
  editedMessage: {
    message: {
      protocolMessage: {
        key,
        type: Protocolo.MESSAGE_EDIT,
        editedMessage: { conversation: texto },
        timestampMs: Date.now(),
      },
    },
  },
});

export const apagamento = (key: proto.IMessageKey): proto.IMessage => ({
  protocolMessage: { key, type: Protocolo.REVOKE },
});

export function lerOrdem(mensagem: proto.IMessage): Ordem | undefined {
  const { reactionMessage, protocolMessage } = extractMessageContent(mensagem) ?? {};
  const { id: alvo, fromMe } = (reactionMessage ?? protocolMessage)?.key ?? {};
  if (!alvo) return undefined;
  const sobre = { alvo, propria: fromMe === true };
  if (reactionMessage) return { ...sobre, acao: 'reagir', texto: reactionMessage.text ?? '' };
  const { type, editedMessage } = protocolMessage ?? {};
  if (type === Protocolo.REVOKE) return { ...sobre, acao: 'apagar', texto: '' };
  if (type !== Protocolo.MESSAGE_EDIT) return undefined;
  return { ...sobre, acao: 'editar', texto: lerConteudo(editedMessage ?? {}).texto };
}

export function lerConteudo(mensagem: proto.IMessage): Conteudo {
  const dentro = extractMessageContent(mensagem) ?? {};
  const contexto = Object.values(dentro).find((parte) => parte?.contextInfo)?.contextInfo;
  const citada: string | undefined = contexto?.stanzaId || undefined;
  const mime: string | undefined = Object.values(dentro).find((parte) => parte?.mimetype)?.mimetype;
  return { ...lerParte(dentro), ...(mime && { mime }), ...(citada && { citada }) };
}

function lerParte(dentro: proto.IMessage): Conteudo {
  const { imageMessage, videoMessage, audioMessage, documentMessage, locationMessage, contactMessage } =
    dentro;
  if (imageMessage) return { tipo: 'foto', texto: imageMessage.caption ?? '' };
  if (videoMessage) return { tipo: 'video', texto: videoMessage.caption ?? '' };
  if (audioMessage) {
    return { tipo: audioMessage.ptt ? 'voz' : 'audio', texto: '', segundos: audioMessage.seconds ?? 0 };
  }
  if (documentMessage) return { tipo: 'documento', texto: documentMessage.fileName ?? '' };
  if (contactMessage) return { tipo: 'contato', texto: contactMessage.displayName ?? '' };
  if (locationMessage) {
    const { degreesLatitude, degreesLongitude, name, address } = locationMessage;
    return {
      tipo: 'lugar',
      texto: name ?? '',
      lugar: {
        latitude: degreesLatitude ?? 0,
        longitude: degreesLongitude ?? 0,
        ...(name && { nome: name }),
        ...(address && { endereco: address }),
      },
    };
  }
  const texto = dentro.conversation || dentro.extendedTextMessage?.text;
  return texto ? { tipo: 'texto', texto } : { tipo: 'outro', texto: '' };
}
