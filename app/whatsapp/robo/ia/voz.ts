import { dicaDoCatalogo } from '../../../produtos/marcasDoCatalogo.ts';
import type { HeardAudio } from '../../atendente/tipos.ts';
import { avisar } from '../../conexao/avisos.ts';
import type { VoiceNote } from '../../conexao.ts';
import type { Meios, MensagemDaVez } from '../meios.ts';
import { MAIOR_MIDIA } from './entradas.ts';
import { precisaDoTexto, textoParaFalar } from './textoFalado.ts';
import type { Transcription } from './tipos.ts';

/** Hears what customers say. */
export interface Ouvido {
  /** Without anybody to listen, nothing is fetched. */
  pronto(): boolean;
  /** `dica` holds the shop's brands, to be spelt right. Null when it could not try. */
  ouvir(bytes: Uint8Array, opcoes: { dica: string; mime: string }): Promise<Transcription | null>;
}

/** Speaks in the shop's place. */
export interface Boca {
  /** Null when it cannot, for now. */
  falar(texto: string): Promise<VoiceNote | null>;
}

/** Null when nobody could try to hear the message. Never rejects. */
export async function ouvirOAudio(meios: Meios, mensagem: MensagemDaVez): Promise<HeardAudio | null> {
  const { ouvido, enquanto } = meios;
  const { telefone, id } = mensagem;
  if (mensagem.tipo !== 'audio' || !id || !ouvido?.pronto()) return null;
  const ouvida = await enquanto(telefone, 'composing', () => ouvirDeFato(meios, id, ouvido)).catch(
    () => null,
  );
  if (!ouvida) return null;
  if ('longo' in ouvida) return { longo: true, texto: null };
  const texto = ouvida.texto.trim() || null;
  avisar(meios.conexao(), { tipo: 'audio-ouvido', telefone, id, texto });
  return { texto };
}

async function ouvirDeFato(
  { conexao, atendente }: Meios,
  id: string,
  ouvido: Ouvido,
): Promise<Transcription | null> {
  const midia = await conexao().midia(id, MAIOR_MIDIA);
  if (!midia.ok || midia.bytes.length === 0) return null;
  return ouvido.ouvir(midia.bytes, { dica: dicaDoCatalogo(atendente.catalogo), mime: midia.mime });
}

/** True when the reply went as a voice message, and in writing too where it needs that. Never rejects. */
export async function responderFalando(
  { boca, conexao, enquanto }: Meios,
  telefone: string,
  texto: string,
): Promise<boolean> {
  const fala = boca && textoParaFalar(texto);
  if (!fala) return false;
  try {
    const audio = await enquanto(telefone, 'recording', () => boca.falar(fala));
    if (!audio?.bytes.length) return false;
    const { ok } = await conexao().enviarAudio(telefone, audio);
    if (ok && precisaDoTexto(texto)) await conexao().enviar(telefone, texto);
    return ok;
  } catch {
    return false;
  }
}
