/*
 * Carries out what the shop does to messages and conversations that already exist, and applies the
 * same kinds of change when they arrive from WhatsApp. An order that must travel first finds its
 * message and a live connection, then is sent, and only after WhatsApp accepts it does the inbox
 * change and the screens hear of it. A refusal therefore leaves the inbox as it was. Changes that
 * concern this computer alone skip the sending and work without a connection. Expected failures
 * come back as `ok: false` with a sentence for the screen instead of being thrown.
 */
import { mensagemDe, type Resposta } from '../../base/resposta.ts';
import {
  type Ajustes,
  type Conversation,
  type InboxMessage,
  type ProtocolOrder,
  TAMANHO_DA_REACAO,
} from '../conversas.ts';
import { avisar, avisarMudanca } from './avisos.ts';
import type { ChaveDaMensagem, ClienteWhatsapp, Conteudo } from './cliente.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { resumo } from './resumo.ts';
import type { ConversationSummary, SendResult } from './tipos.ts';

/** WhatsApp's own deadlines. It would refuse later, without a sentence that a shopkeeper understands. */
export const LIMITE_PARA_EDITAR_MS = 15 * 60 * 1000;
export const LIMITE_PARA_APAGAR_MS = 2 * 24 * 60 * 60 * 1000;

const SEM_CONEXAO = 'o WhatsApp não está conectado';
const NAO_ACHEI = 'não achei essa mensagem na conversa';

/**
 * Works on messages of either side, so it uses `achar` and checks for a deleted message itself
 * instead of going through `mensagemDaLoja`.
 */
export async function reagir(
  conexao: ConexaoWhatsapp,
  telefone: string,
  id: string,
  emoji: string,
): Promise<Resposta> {
  const achada = achar(conexao, telefone, id);
  if (!achada.ok) return achada;
  const { mensagem, chave, vivo } = achada;
  if (mensagem.apagada) return { ok: false, erro: 'essa mensagem foi apagada' };
  // One rule for what travels and for what the screens show.
  const reacao = emoji?.trim().slice(0, TAMANHO_DA_REACAO) ?? '';
  // A missing emoji has become an empty text by now and is sent like any other, not refused.
  const recusa = await mandar(vivo, chave, { reagir: chave, emoji: reacao }, 'não consegui reagir');
  if (recusa) return recusa;
  const conversa = conexao.caixaDeEntrada.reagir(telefone, id, 'loja', reacao);
  if (conversa) avisarMudanca(conexao, conversa);
  return { ok: true };
}

/** For everybody. */
export async function apagarMensagem(
  conexao: ConexaoWhatsapp,
  telefone: string,
  id: string,
): Promise<SendResult> {
  const achada = mensagemDaLoja(conexao, telefone, id);
  if (!achada.ok) return achada;
  const { mensagem, chave, vivo } = achada;
  // Only an age above the limit is refused: at exactly 172,800,000 ms the order still goes out.
  // The age is counted from the message's own time.
  if (conexao.agora() - mensagem.quando > LIMITE_PARA_APAGAR_MS) {
    return { ok: false, erro: 'o WhatsApp só deixa apagar para todos até dois dias depois de enviar' };
  }
  const recusa = await mandar(vivo, chave, { apagar: chave }, 'o WhatsApp não apagou');
  // The right side of `??` runs only when there was no refusal, so the inbox marks nothing that
  // WhatsApp did not take.
  return recusa ?? mudada(conexao, conexao.caixaDeEntrada.marcarApagada(telefone, id));
}

/**
 * Follows the path of `apagarMensagem`, with two more conditions: the new text may not be blank,
 * and the message must be of type `texto`.
 */
export async function editarMensagem(
  conexao: ConexaoWhatsapp,
  telefone: string,
  id: string,
  texto: string,
): Promise<SendResult> {
  // Trimmed once here, so that what is sent and what the inbox stores are the same text.
  const novo = texto?.trim();
  if (!novo) return { ok: false, erro: 'faltou o texto novo' };
  const achada = mensagemDaLoja(conexao, telefone, id);
  if (!achada.ok) return achada;
  const { mensagem, chave, vivo } = achada;
  if (mensagem.tipo !== 'texto') return { ok: false, erro: 'só dá para editar mensagem de texto' };
  if (conexao.agora() - mensagem.quando > LIMITE_PARA_EDITAR_MS) {
    return { ok: false, erro: 'o WhatsApp só deixa editar até quinze minutos depois de enviar' };
  }
  const recusa = await mandar(vivo, chave, { editar: chave, texto: novo }, 'o WhatsApp não editou');
  return recusa ?? mudada(conexao, conexao.caixaDeEntrada.editar(telefone, id, novo));
}

/** On this computer only. */
export function apagarParaMim(conexao: ConexaoWhatsapp, telefone: string, id: string): Resposta {
  // Nothing is sent, so neither a connection nor a deadline matters, and messages of both sides
  // qualify.
  const conversa = conexao.caixaDeEntrada.apagarParaMim(telefone, id);
  if (!conversa) return { ok: false, erro: NAO_ACHEI };
  avisarMudanca(conexao, conversa);
  return { ok: true };
}

export function marcarConversa(conexao: ConexaoWhatsapp, telefone: string, ajustes?: Ajustes): Resposta {
  // The inbox decides whether the settings are acceptable; its own sentence is passed on, and the
  // screens hear only of a change that was made.
  const marcada = conexao.caixaDeEntrada.marcar(telefone, ajustes);
  if ('erro' in marcada) return { ok: false, erro: marcada.erro };
  avisarMudanca(conexao, marcada.conversa);
  return { ok: true };
}

/**
 * The screens and the caller get the phone under which the inbox held the conversation, which need
 * not be written like the argument. The deletion marks go back with it, read after this deletion.
 */
export function apagarConversa(
  conexao: ConexaoWhatsapp,
  telefone: string,
): Resposta<{ telefone: string; apagadas: Record<string, number> }> {
  const apagada = conexao.caixaDeEntrada.apagarConversa(telefone);
  if (!apagada) return { ok: false, erro: 'não achei essa conversa' };
  avisar(conexao, { tipo: 'conversa-apagada', telefone: apagada.telefone });
  return { ok: true, telefone: apagada.telefone, apagadas: conexao.caixaDeEntrada.listaDeApagadas() };
}

/** Told even when nothing was unread: the number on the other screen goes out only by this. */
export function marcarLida(conexao: ConexaoWhatsapp, telefone: string): ConversationSummary | null {
  // An unknown conversation gives null, and then no notice goes out.
  const conversa = resumo(conexao.caixaDeEntrada.marcarLida(telefone));
  if (conversa) avisar(conexao, { tipo: 'lida', conversa });
  return conversa;
}

/** A deletion, an edit or a reaction that arrived, or WhatsApp's copy of the shop's own. */
export function aplicarOrdem(conexao: ConexaoWhatsapp, ordem: ProtocolOrder): void {
  const conversa = aplicar(conexao, ordem);
  if (conversa) avisarMudanca(conexao, conversa);
}

function aplicar({ caixaDeEntrada }: ConexaoWhatsapp, ordem: ProtocolOrder): Conversation | null {
  const { telefone, alvoId, minha, texto } = ordem;
  // Reactions leave before the author check below, since either side may react to what the other
  // wrote.
  if (ordem.acao === 'reagir')
    return caixaDeEntrada.reagir(telefone, alvoId, minha ? 'loja' : 'cliente', texto);
  // Only who wrote a message may take it back: otherwise a customer could rewrite the price that the shop gave.
  const alvo = caixaDeEntrada.conversa(telefone)?.mensagens.find(({ id }) => id === alvoId);
  // If a customer's order names a message of the shop, `true !== false` drops it. A target that is
  // not in the conversation gives `undefined` and is dropped too.
  if (alvo?.minha !== minha) return null;
  return ordem.acao === 'apagar'
    ? caixaDeEntrada.marcarApagada(telefone, alvoId)
    : caixaDeEntrada.editar(telefone, alvoId, texto);
}

/**
 * Carries the client that was connected at the time of the search, so the caller sends through
 * that one without looking at `conexao.vivo` again.
 */
type Achada = Resposta<{ mensagem: InboxMessage; chave: ChaveDaMensagem; vivo: ClienteWhatsapp }>;

/**
 * The connection is checked first: while it is down, even an unknown id gets the "not connected"
 * answer. An empty id counts as not found.
 */
function achar({ vivo, caixaDeEntrada }: ConexaoWhatsapp, telefone: string, id: string): Achada {
  if (!vivo) return { ok: false, erro: SEM_CONEXAO };
  const mensagem = id ? caixaDeEntrada.conversa(telefone)?.mensagens.find((uma) => uma.id === id) : undefined;
  if (!mensagem) return { ok: false, erro: NAO_ACHEI };
  // Named from the side of who wrote it; with another `fromMe` WhatsApp drops the order without a word.
  const chave = { remoteJid: caixaDeEntrada.jidPara(telefone), fromMe: mensagem.minha, id };
  return { ok: true, mensagem, chave, vivo };
}

/**
 * `achar` narrowed to what may be deleted for all or edited: the shop's own messages that are not
 * deleted yet. Deadlines differ, so the callers check those.
 */
function mensagemDaLoja(conexao: ConexaoWhatsapp, telefone: string, id: string): Achada {
  const achada = achar(conexao, telefone, id);
  if (!achada.ok) return achada;
  if (!achada.mensagem.minha) return { ok: false, erro: 'só dá para apagar ou editar o que a loja mandou' };
  if (achada.mensagem.apagada) return { ok: false, erro: 'essa mensagem já foi apagada' };
  return achada;
}

/** Answers why it could not, if so. */
async function mandar(
  vivo: ClienteWhatsapp,
  { remoteJid }: ChaveDaMensagem,
  ordem: Conteudo,
  seFalhar: string,
): Promise<{ ok: false; erro: string } | null> {
  // The `await` must stay inside the `try`; without it a rejected sending would escape to the
  // caller instead of becoming a sentence.
  try {
    await vivo.enviar(remoteJid, ordem);
    return null;
  } catch (erro) {
    return { ok: false, erro: `${seFalhar}: ${mensagemDe(erro)}` };
  }
}

/**
 * By now WhatsApp has taken the order, so the answer is `ok: true` even if the inbox returned no
 * conversation; the screens are then told nothing.
 */
function mudada(conexao: ConexaoWhatsapp, conversa: Conversation | null): SendResult {
  if (conversa) avisarMudanca(conexao, conversa);
  return { ok: true, conversa: resumo(conversa) };
}
