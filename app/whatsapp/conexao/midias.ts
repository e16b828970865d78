import { mensagemDe } from '../../base/resposta.ts';
import { conteudoDaMensagem, paraMilissegundos } from '../conversas.ts';
import type { MensagemCrua } from './cliente.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import type { MediaResult } from './tipos.ts';

const MIDIAS_GUARDADAS = 300;
const MEGABYTE = 1024 * 1024;
/** Beyond this, what the disk also has leaves the memory. */
const BYTES_NA_MEMORIA = 200 * MEGABYTE;
const MAIOR_DOWNLOAD = 100 * MEGABYTE;

/** A file behind a message: how to fetch it, or the file itself. */
export interface Midia {
  crua?: MensagemCrua;
  bytes?: Uint8Array;
  mime?: string;
  nome?: string;
  /** Of its message; noted here. */
  quando?: number;
}

export function guardarMidia(conexao: ConexaoWhatsapp, id: string | null, midia: Midia): void {
  const { midias, guardaDeMidias } = conexao;
  if (!id) return;
  const quando = midia.crua ? paraMilissegundos(midia.crua.messageTimestamp) : conexao.agora();
  midias.set(id, { ...midia, quando });
  if (midias.size > MIDIAS_GUARDADAS) midias.delete(aMaisAntiga(midias));
  if (!midia.bytes || !guardaDeMidias) return;

  guardaDeMidias.guardar(id, midia.bytes);
  let total = 0;
  for (const [outra, { bytes, ...resto }] of [...midias].reverse()) {
    total += bytes?.length ?? 0;
    if (bytes && total > BYTES_NA_MEMORIA && guardaDeMidias.tem(outra)) midias.set(outra, resto);
  }
}

/** By its message: the history of a pairing begins with the latest chats. */
function aMaisAntiga(midias: ReadonlyMap<string, Midia>): string {
  let [maisAntiga, desde] = ['', Number.POSITIVE_INFINITY];
  for (const [id, { quando = 0 }] of midias) if (quando < desde) [maisAntiga, desde] = [id, quando];
  return maisAntiga;
}

/** The bytes, from wherever they cost least: memory, disk, WhatsApp. Nothing larger than `limite` is fetched. */
export async function midia(
  conexao: ConexaoWhatsapp,
  id: string,
  limite = MAIOR_DOWNLOAD,
): Promise<MediaResult> {
  const { midias, guardaDeMidias, vivo } = conexao;
  const guardada = midias.get(id);
  const { mime, nome } = { ...conteudoDe(guardada?.crua), ...guardada };
  const pronta = (bytes: Uint8Array): MediaResult => ({
    ok: true,
    mime: mime ?? 'application/octet-stream',
    nome: nome ?? '',
    bytes,
  });

  const bytes = guardada?.bytes ?? guardaDeMidias?.ler(id);
  if (bytes?.length) return pronta(bytes);
  if (!guardada?.crua) return { ok: false, erro: 'essa mídia já não está mais aqui' };
  if (!vivo) {
    return { ok: false, erro: 'o WhatsApp não está conectado para baixar' };
  }
  try {
    const baixados = await vivo.baixar(guardada.crua, limite);
    guardarMidia(conexao, id, { ...guardada, ...(mime && { mime }), ...(nome && { nome }), bytes: baixados });
    return pronta(baixados);
  } catch (erro) {
    return { ok: false, erro: `não consegui baixar: ${mensagemDe(erro)}` };
  }
}

/** What the message itself says about its file. */
function conteudoDe(crua: MensagemCrua | undefined): Midia {
  const conteudo = conteudoDaMensagem(crua?.message);
  if (!conteudo || conteudo.protocolo) return {};
  const { mime, nome } = conteudo;
  return { ...(mime && { mime }), ...(nome && { nome }) };
}
