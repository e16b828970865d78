import { emLinha } from '../../../base/bytes.ts';
import { ehRotuloNosso } from '../../atendente/midia.ts';
import type { InboxMessage } from '../../conversas.ts';
import type { ConexaoDoRobo } from '../conexaoDoRobo.ts';
import type { MensagemDaVez } from '../meios.ts';
import type { ConversationTurn, InlineMedia } from './tipos.ts';

/** What of a message goes to an AI: its words, or what stands in their place. */

const BYTES_DA_FOTO_PARA_A_IA = 4 * 1024 * 1024;
/** The largest file that WhatsApp takes. The rest is somebody's attempt to fill this computer. */
export const MAIOR_MIDIA = 16 * 1024 * 1024;

/** Labels of photos and voice messages are the program's own words, and no part of what was said. */
export function turnosAnteriores(
  { caixaDeEntrada }: Pick<ConexaoDoRobo, 'caixaDeEntrada'>,
  { telefone, id }: MensagemDaVez,
  quantos: number,
): ConversationTurn[] {
  const mensagens = caixaDeEntrada.conversa(telefone)?.mensagens ?? [];
  return mensagens
    .filter((uma) => uma.id !== id && uma.tipo === 'texto' && !uma.apagada)
    .slice(-quantos)
    .map(({ minha, texto }) => ({ minha, texto }));
}

/** Null for what is no photo, is too large, or did not come. */
async function fotoParaAIA(
  conexao: Pick<ConexaoDoRobo, 'midia'>,
  { id }: Pick<InboxMessage, 'id'>,
): Promise<InlineMedia | null> {
  const midia = id ? await conexao.midia(id, MAIOR_MIDIA) : null;
  if (!midia?.ok || !midia.mime.startsWith('image/')) return null;
  const { mime, bytes } = midia;
  if (bytes.length === 0 || bytes.length > BYTES_DA_FOTO_PARA_A_IA) return null;
  return emLinha(bytes, mime);
}

async function localizacaoParaAIA(
  { lugar = '', endereco = '', latitude, longitude }: Partial<InboxMessage>,
  enderecoDoPonto: (lat: number, lng: number) => Promise<string>,
): Promise<string> {
  const ponto =
    typeof latitude === 'number' && typeof longitude === 'number' ? { latitude, longitude } : null;
  const escritas = [lugar.trim(), endereco.trim()].filter(Boolean);
  const achado = ponto && escritas.length === 0 ? await enderecoDoPonto(ponto.latitude, ponto.longitude) : '';
  const onde = [...escritas, achado].filter(Boolean).join(' — ') || '(sem endereço; só o ponto no mapa)';
  const noMapa = ponto ? `; ponto ${ponto.latitude.toFixed(5)}, ${ponto.longitude.toFixed(5)}` : '';
  return `(a pessoa mandou a LOCALIZAÇÃO dela: ${onde}${noMapa})`;
}

export interface OQueChegou {
  texto: string;
  foto: InlineMedia | null;
}

/** Null for a message that holds nothing an AI could read. */
export async function lerParaAIA(
  conexao: Pick<ConexaoDoRobo, 'midia'>,
  mensagem: MensagemDaVez,
  ouvido: string | null,
  enderecoDoPonto: (lat: number, lng: number) => Promise<string>,
): Promise<OQueChegou | null> {
  const { tipo } = mensagem;
  if (ouvido) return { texto: ouvido.trim(), foto: null };
  if (tipo === 'localizacao') {
    return { texto: await localizacaoParaAIA(mensagem, enderecoDoPonto), foto: null };
  }
  const foto = tipo === 'imagem' ? await fotoParaAIA(conexao, mensagem) : null;
  const texto = tipo === 'imagem' && ehRotuloNosso(mensagem) ? '' : mensagem.texto.trim();
  return texto || foto ? { texto, foto } : null;
}
