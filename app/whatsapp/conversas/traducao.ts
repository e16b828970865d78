/*
 * Turns a raw message of the WhatsApp client library, taken as unknown, into a flat record, an
 * order on another message, or null. traduzirMensagem builds a header from the key and joins it to
 * what conteudoDaMensagem finds in the body. Nested pieces are read through parte, which answers
 * null for anything that is no record, so an odd piece falls through to the next kind instead of
 * throwing. No state is kept between calls.
 */
import { ehChaveDeLid } from '../../base/telefones.ts';
import { ehRegistro, numeroDe, type Registro, textoDe } from '../../base/valores.ts';
import { jidSemAparelho, telefoneDoJid } from './enderecos.ts';
import type {
  Citacao,
  InboxMessage,
  MessageContent,
  OrdemDoConteudo,
  ProtocolOrder,
  TipoDeMensagem,
} from './tipos.ts';

const ENDERECO_DO_MAPA = 'https://www.google.com/maps';

/** The client library gives the type by number or, in some versions, by name. */
const PROTOCOLO_APAGAR = new Set<unknown>([0, 'REVOKE']);
const PROTOCOLO_EDITAR = new Set<unknown>([14, 'MESSAGE_EDIT']);

/** Where WhatsApp keeps the quote: inside the content, not beside it. */
const PARTES_COM_CITACAO = [
  'extendedTextMessage',
  'imageMessage',
  'videoMessage',
  'audioMessage',
  'documentMessage',
  'locationMessage',
];

/** The shop's record of a raw message; null for whatever is no person's, or of a kind the shop cannot read. */
export function traduzirMensagem(crua: unknown): InboxMessage | ProtocolOrder | null {
  if (!ehRegistro(crua) || !ehRegistro(crua.key)) return null;
  const { key } = crua;
  const chave = telefoneDoJid(key.remoteJid);
  const conteudo = conteudoDaMensagem(crua.message);
  // Groups and channels stop here for want of a key, polls and empty texts for want of content.
  if (!chave || !conteudo) return null;

  const minha = key.fromMe === true;
  // Stays filled when telefone takes the real phone below, and so ties the hidden address to that
  // phone.
  const lid = ehChaveDeLid(chave) ? chave : null;
  // On the shop's own messages the sender's phone is the shop's, not the customer's.
  const remetente = lid && !minha ? telefoneDoJid(key.senderPn) : null;
  const cabecalho = {
    id: textoDe(key.id) || null,
    telefone: remetente && !ehChaveDeLid(remetente) ? remetente : chave,
    lid,
    jid: jidSemAparelho(key.remoteJid),
    nome: textoDe(crua.pushName) || null,
    minha,
    quando: paraMilissegundos(crua.messageTimestamp),
    citacao: citacaoDaMensagem(crua.message),
  };
  if (conteudo.protocolo) return { ...cabecalho, ...conteudo };

  // On a document nome is the file's name and would overwrite the sender's in the spread below.
  // Other kinds have none, and then no nomeDoArquivo field is added.
  const { nome: nomeDoArquivo, ...resto } = conteudo;
  return { ...cabecalho, ...resto, ...(nomeDoArquivo && { nomeDoArquivo }) };
}

/**
 * Tries one kind after another, and the first that fits wins, plain text before all others. It
 * also reads quoted messages for citacaoDaMensagem.
 */
export function conteudoDaMensagem(corpo: unknown): MessageContent | OrdemDoConteudo | null {
  if (!ehRegistro(corpo)) return null;

  const texto = textoPuro(corpo);
  if (texto) return { texto, tipo: 'texto' };

  const foto = parte(corpo, 'imageMessage');
  if (foto) return comArquivo('imagem', textoDe(foto.caption) || '📷 Foto', foto, 'image/jpeg');
  const video = parte(corpo, 'videoMessage');
  if (video) return comArquivo('video', textoDe(video.caption) || '🎥 Vídeo', video, 'video/mp4');
  const audio = parte(corpo, 'audioMessage');
  if (audio) return comArquivo('audio', '🎤 Áudio', audio, 'audio/ogg');
  const documento = parte(corpo, 'documentMessage');
  if (documento) {
    const nome = textoDe(documento.fileName) || 'Arquivo';
    return { ...comArquivo('documento', `📎 ${nome}`, documento, 'application/octet-stream'), nome };
  }

  const local = parte(corpo, 'locationMessage') ?? parte(corpo, 'liveLocationMessage');
  if (local) return conteudoDoLocal(local);

  const ordem = conteudoDoProtocolo(corpo.protocolMessage);
  if (ordem) return ordem;
  const reacao = parte(corpo, 'reactionMessage');
  const alvoId = textoDe(parte(reacao, 'key')?.id);
  // An empty text is passed on, because in porReacao it takes the reaction back. Only a reaction
  // without a target is dropped.
  if (alvoId) return { protocolo: true, acao: 'reagir', alvoId, texto: textoDe(reacao?.text) };

  const contato = parte(corpo, 'contactMessage');
  return contato && { texto: `👤 ${textoDe(contato.displayName) || 'Contato'}`, tipo: 'contato' };
}

export function conteudoDoProtocolo(p: unknown): OrdemDoConteudo | null {
  const alvoId = textoDe(parte(p, 'key')?.id);
  if (!ehRegistro(p) || !alvoId) return null;
  if (PROTOCOLO_APAGAR.has(p.type)) return { protocolo: true, acao: 'apagar', alvoId, texto: '' };
  if (!PROTOCOLO_EDITAR.has(p.type)) return null;
  // An edit without plain text is dropped; trocarTexto would otherwise blank the stored message.
  const texto = textoPuro(parte(p, 'editedMessage'));
  return texto ? { protocolo: true, acao: 'editar', alvoId, texto } : null;
}

/**
 * The first part with a stanzaId counts. A quoted photo without a caption reads "📷 Foto"; a quoted
 * kind that cannot be read keeps its id with an empty text.
 */
export function citacaoDaMensagem(corpo: unknown): Citacao | null {
  for (const nome of PARTES_COM_CITACAO) {
    const contexto = parte(parte(corpo, nome), 'contextInfo');
    const id = textoDe(contexto?.stanzaId);
    if (id) return { id, texto: conteudoDaMensagem(contexto?.quotedMessage)?.texto ?? '' };
  }
  return null;
}

/** WhatsApp counts in seconds. A message without a readable time sorts among the newest. */
export function paraMilissegundos(quando: unknown): number {
  // The time may come as an object for large integers, which toNumber turns into a plain number.
  const segundos = numeroDe(
    ehRegistro(quando) && typeof quando.toNumber === 'function' ? quando.toNumber() : quando,
  );
  // Zero is finite and gives 0, not the present.
  return Number.isFinite(segundos) ? segundos * 1000 : Date.now();
}

/**
 * One coordinate that is not a finite number is enough for an empty link.
 */
export function linkDoMapa(latitude: unknown, longitude: unknown): string {
  const ponto = [numeroDe(latitude), numeroDe(longitude)];
  if (!ponto.every(Number.isFinite)) return '';
  return `${ENDERECO_DO_MAPA}?q=${ponto.map(emDecimal).join(',')}`;
}

function conteudoDoLocal(local: Registro): MessageContent {
  const latitude = coordenada(local.degreesLatitude);
  const longitude = coordenada(local.degreesLongitude);
  const lugar = textoDe(local.name).trim();
  return {
    texto: lugar ? `📍 Localização: ${lugar}` : '📍 Localização',
    tipo: 'localizacao',
    latitude,
    longitude,
    lugar,
    endereco: textoDe(local.address).trim(),
    mapa: linkDoMapa(latitude, longitude),
  };
}

function comArquivo(
  tipo: TipoDeMensagem,
  texto: string,
  arquivo: Registro,
  mimePadrao: string,
): MessageContent {
  return { texto, tipo, midia: true, mime: textoDe(arquivo.mimetype) || mimePadrao };
}

function textoPuro(corpo: Registro | null): string {
  return textoDe(corpo?.conversation) || textoDe(parte(corpo, 'extendedTextMessage')?.text);
}

/**
 * Accepting null lets calls be nested without a check between them, as for contextInfo in
 * citacaoDaMensagem.
 */
function parte(corpo: unknown, nome: string): Registro | null {
  const valor = ehRegistro(corpo) ? corpo[nome] : null;
  return ehRegistro(valor) ? valor : null;
}

/**
 * Converts nothing: text becomes null, while 0 is a real coordinate and stays.
 */
function coordenada(valor: unknown): number | null {
  return typeof valor === 'number' ? valor : null;
}

/** Beside the equator a plain conversion writes 5e-7, which the map does not read as a number. */
function emDecimal(numero: number): string {
  const texto = String(numero);
  if (!texto.includes('e')) return texto;
  // The locale fixes the point as decimal mark, and grouping is off because a comma separates the
  // two coordinates. With the default of three decimals 5e-7 would round to 0; here it becomes
  // 0.0000005.
  return numero.toLocaleString('en-US', { useGrouping: false, maximumFractionDigits: 20 });
}
