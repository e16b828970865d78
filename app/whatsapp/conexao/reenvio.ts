import { telefoneDoJid } from '../conversas.ts';
import { avisarMudanca } from './avisos.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { separar } from './entrada.ts';
import type { SemResposta } from './enviadas.ts';
import { temSessaoGravada } from './sessao.ts';

/** "Your order is on its way" hours later would only confuse. */
const AINDA_INTERESSA_MS = 60 * 60 * 1000;

/**
 * Before the new line says anything: what the last one left unanswered. The program may have ended before an answer stood
 * in its conversation, and whoever misses it there sends it again. Without a pairing the next shop may be another one.
 */
export function retomar(conexao: ConexaoWhatsapp): void {
  const pareada = temSessaoGravada(conexao.pastaDaSessao);
  if (!pareada) conexao.retomou = true;
  for (const uma of conexao.enviadas?.semResposta() ?? []) {
    if (pareada) mostrar(conexao, uma);
    else desistir(conexao, uma);
  }
}

/** On a new line, what the old one swallowed goes out again; what is too old for that is shown as not delivered. */
export async function reenviar(conexao: ConexaoWhatsapp): Promise<void> {
  const { enviadas, caixaDeEntrada, vivo } = conexao;
  const idas = (enviadas?.semResposta() ?? []).map(async (uma) => {
    const { id, jid, quando } = uma;
    const linha = caixaDeEntrada
      .conversa(telefoneDoJid(jid))
      ?.mensagens.find((mensagem) => mensagem.id === id);
    // The program may have ended right after WhatsApp's answer.
    if (linha?.recibo || linha?.recusada) enviadas?.respondida(id);
    else if (conexao.agora() - quando > AINDA_INTERESSA_MS) desistir(conexao, uma);
    else await vivo?.reenviar(jid, id).catch(() => {});
  });
  await Promise.all(idas);
}

function desistir(conexao: ConexaoWhatsapp, { id, jid }: SemResposta): void {
  conexao.enviadas?.respondida(id);
  const conversa = conexao.caixaDeEntrada.marcarRecusada(telefoneDoJid(jid), id);
  if (conversa) avisarMudanca(conexao, conversa);
}

function mostrar(conexao: ConexaoWhatsapp, { id, jid, quando, responde }: SemResposta): void {
  const message = conexao.enviadas?.pegar({ id });
  const key = { remoteJid: jid, fromMe: true, id };
  const lida = separar(conexao, { key, message, messageTimestamp: quando / 1000 }, false);
  const mensagem = lida && { ...lida, ...(responde && { responde }) };
  const conversa = conexao.caixaDeEntrada.registrar(mensagem);
  if (!mensagem || !conversa) return;
  conexao.ultimaNota = conexao.anotar(mensagem);
  avisarMudanca(conexao, conversa);
}
