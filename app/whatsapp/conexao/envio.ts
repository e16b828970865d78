/*
 * Sends texts, pictures, documents and voice notes, and files each in its conversation once
 * WhatsApp has taken it. The public functions check their input, wait at `portao`, and describe
 * the message twice: `conteudo` for WhatsApp and `linha` for the inbox. All then pass through
 * `mandar`, which fixes the id and keeps the running send in `conexao.saindo`, where a receipt
 * that comes early finds it. A refusal by the gate or by WhatsApp comes back as `ok: false` with a
 * text to show.
 */
import { randomBytes } from 'node:crypto';
import { mensagemDe } from '../../base/resposta.ts';
import type { InboxMessage } from '../conversas.ts';
import type { Citada, Conteudo } from './cliente.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { arquivar } from './entrada.ts';
import { guardarMidia, type Midia } from './midias.ts';
import { oQueSeAtende } from './novidades.ts';
import { type GateResult, portao } from './portao.ts';
import { resumo } from './resumo.ts';
import type {
  ArquivoParaEnviar,
  OpcoesDeEnvio,
  OpcoesDoTexto,
  SendResult,
  TextSendResult,
  VoiceNote,
} from './tipos.ts';

/** The largest file that WhatsApp takes. */
const TAMANHO_MAXIMO_DA_MIDIA = 16 * 1024 * 1024;
/** Any other type goes as a document. */
const FOTOS = ['image/jpeg', 'image/png', 'image/webp'];

/** As WhatsApp's own computers make them. */
export const novoIdDeMensagem = (): string => `3EB0${randomBytes(9).toString('hex').toUpperCase()}`;

export async function enviar(
  conexao: ConexaoWhatsapp,
  telefone: string,
  texto: string,
  opcoes: OpcoesDoTexto = {},
): Promise<TextSendResult> {
  const limpo = texto?.trim();
  if (!limpo) return { ok: false, erro: 'faltou número ou texto' };
  const passe = await portao(conexao, telefone, opcoes);
  // The caller gets the same words whether the number or the text is lacking. Any other refusal
  // goes on into `mandar`, which hands it back unsent.
  if (!passe.ok && passe.erro === 'faltou número') return { ok: false, erro: 'faltou número ou texto' };
  const { citar, id } = opcoes;
  // After the wait for a turn, since the conversation may have changed meanwhile.
  const citada = citar ? citacaoPara(conexao, telefone, citar) : undefined;
  return mandar(conexao, passe, {
    conteudo: { texto: limpo },
    linha: {
      tipo: 'texto',
      texto: limpo,
      citacao: citada ? { id: citada.key.id, texto: citada.texto } : null,
    },
    citada,
    id,
  });
}

export async function enviarImagem(
  conexao: ConexaoWhatsapp,
  telefone: string,
  imagem: Uint8Array,
  legenda = '',
  opcoes?: OpcoesDeEnvio,
): Promise<SendResult> {
  // Checked before the gate, so that an empty picture does not wait for a turn.
  if (!imagem?.length) return { ok: false, erro: 'faltou a imagem' };
  // The program draws its pictures as PNG.
  return mandarFoto(conexao, await portao(conexao, telefone, opcoes), imagem, 'image/png', legenda.trim());
}

export async function enviarArquivo(
  conexao: ConexaoWhatsapp,
  telefone: string,
  arquivo: ArquivoParaEnviar,
  legenda = '',
  opcoes?: OpcoesDeEnvio,
): Promise<SendResult> {
  const { bytes, mime = 'application/octet-stream' } = arquivo;
  if (!bytes?.length) return { ok: false, erro: 'faltou o arquivo' };
  // Exactly 16 MB (16,777,216 bytes) still passes.
  if (bytes.length > TAMANHO_MAXIMO_DA_MIDIA) {
    return { ok: false, erro: 'arquivo grande demais para o WhatsApp (o teto aqui é 16 MB)' };
  }
  const passe = await portao(conexao, telefone, opcoes);
  const dita = legenda.trim();
  // Only the comparison ignores case. A type with parameters after it matches none of the three
  // and goes as a document.
  if (FOTOS.includes(mime.toLowerCase())) return mandarFoto(conexao, passe, bytes, mime, dita);

  const nome = arquivo.nome?.trim() || 'arquivo';
  // With a caption the line reads "📎 lista.pdf — para hoje", without one just "📎 lista.pdf".
  return mandar(conexao, passe, {
    conteudo: { documento: bytes, mime, nome, legenda: dita },
    linha: {
      tipo: 'documento',
      texto: `📎 ${nome}${dita && ` — ${dita}`}`,
      midia: true,
      mime,
      nomeDoArquivo: nome,
    },
    midia: { bytes, mime, nome },
  });
}

export async function enviarAudio(
  conexao: ConexaoWhatsapp,
  telefone: string,
  { bytes, mime = 'audio/ogg; codecs=opus', segundos = 0 }: VoiceNote,
  opcoes?: OpcoesDeEnvio,
): Promise<SendResult> {
  if (!bytes?.length) return { ok: false, erro: 'faltou o áudio' };
  if (bytes.length > TAMANHO_MAXIMO_DA_MIDIA) return { ok: false, erro: 'áudio grande demais' };
  const passe = await portao(conexao, telefone, opcoes);
  // 0.4 seconds rounds to 0, and then no length is sent, as with NaN, a negative number or
  // Infinity.
  const inteiros = Math.round(segundos);
  return mandar(conexao, passe, {
    conteudo: {
      audio: bytes,
      mime,
      ...(inteiros > 0 && Number.isFinite(inteiros) && { segundos: inteiros }),
    },
    linha: { tipo: 'audio', texto: '🎤 Áudio', midia: true, mime },
    midia: { bytes, mime },
  });
}

function mandarFoto(
  conexao: ConexaoWhatsapp,
  passe: GateResult,
  bytes: Uint8Array,
  mime: string,
  legenda: string,
): Promise<SendResult> {
  // The type does not go to WhatsApp with a picture; it serves the line and the kept bytes.
  return mandar(conexao, passe, {
    conteudo: { imagem: bytes, legenda },
    linha: { tipo: 'imagem', texto: legenda || '📷 Foto', midia: true, mime },
    midia: { bytes, mime },
  });
}

interface Envio {
  conteudo: Conteudo;
  /** What the conversation shows of it. */
  linha: Pick<InboxMessage, 'tipo' | 'texto' | 'midia' | 'mime' | 'nomeDoArquivo' | 'citacao'>;
  /**
   * Kept under the message's id, and only after the send succeeded.
   */
  midia?: Midia;
  citada?: Citada | undefined;
  /**
   * Without one, `mandar` makes it up.
   */
  id?: string | undefined;
}

function mandar(conexao: ConexaoWhatsapp, passe: GateResult, envio: Envio): Promise<TextSendResult> {
  // Chosen before sending: a receipt may arrive before the send is answered.
  const { id = novoIdDeMensagem() } = envio;
  // The entry goes before `ida` is done, so a receipt that waited for `ida` no longer finds it and
  // is applied instead of waiting again. The removal cannot run before the `set` below, since it
  // comes in a later microtask at the earliest.
  const ida = mandarAgora(conexao, passe, { ...envio, id }).finally(() => conexao.saindo.delete(id));
  conexao.saindo.set(id, ida);
  return ida;
}

/** Filed as soon as WhatsApp has it: a shopkeeper who does not see a message sends it again. */
async function mandarAgora(
  conexao: ConexaoWhatsapp,
  passe: GateResult,
  { conteudo, linha, midia, citada, id }: Envio & { id: string },
): Promise<TextSendResult> {
  if (!passe.ok) return passe;
  const { limpo: telefone, destino, jidDescoberto } = passe;
  const { socket } = conexao;
  const responde = oQueSeAtende() ?? undefined;
  try {
    // Thrown inside the `try` so that a line lost during the wait gives an ordinary refusal.
    if (!socket) throw new Error('a conexão caiu');
    await socket.enviar(destino, conteudo, { id, responde, ...(citada && { citar: citada }) });
  } catch (erro) {
    // Nothing is filed here: the conversation shows only what WhatsApp took.
    return { ok: false, erro: `o WhatsApp recusou o envio: ${mensagemDe(erro)}` };
  }
  if (midia) guardarMidia(conexao, id, midia);
  const conversa = arquivar(conexao, {
    id,
    telefone,
    nome: null,
    minha: true,
    quando: conexao.agora(),
    ...linha,
    ...(responde && { responde }),
  });
  // The inbox takes no address from the shop's own messages, which may have gone to a wrong guess. This one is sure.
  if (conversa && jidDescoberto) conversa.jid ??= jidDescoberto;
  // The message is out, so this is a success even if the inbox filed nothing and `conversa` is
  // null.
  return { ok: true, id, conversa: resumo(conversa) };
}

/** The quoted message is named from its own side: with another `fromMe` the answer arrives without its quote. */
function citacaoPara({ caixaDeEntrada }: ConexaoWhatsapp, telefone: string, id: string): Citada | undefined {
  const citada = caixaDeEntrada.conversa(telefone)?.mensagens.find((mensagem) => mensagem.id === id);
  const remoteJid = caixaDeEntrada.jidPara(telefone);
  // Without the quoted message or an address the text still goes out, only without its quote.
  if (!citada || citada.apagada || !remoteJid) return undefined;
  return { key: { remoteJid, fromMe: citada.minha, id }, texto: citada.texto };
}
