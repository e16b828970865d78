import { setImmediate as darVez } from 'node:timers/promises';
import { registroDe, textoDe } from '../../base/valores.ts';
import {
  type Conversation,
  ehChaveDeLid,
  type InboxMessage,
  type ProtocolOrder,
  paraMilissegundos,
  telefoneDoJid,
  traduzirMensagem,
} from '../conversas.ts';
import { batizar, batizarPelaAgenda, receberContatos } from './agenda.ts';
import { emSegundoPlano } from './atendimento.ts';
import { avisar, avisarMudanca } from './avisos.ts';
import type { EventosDoCliente, LoteDoHistorico, MensagemCrua, Recibo } from './cliente.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { anotarDigitando } from './digitando.ts';
import { guardarMidia } from './midias.ts';
import { aindaEhNovidade, anunciar, naoLidasDe, retomarQuemEspera, semResposta } from './novidades.ts';
import { aplicarOrdem } from './operacoes.ts';
import { protegido } from './silencio.ts';
import { guardarStatus } from './statusDosContatos.ts';

/** How long the filing of old messages may hold everything else up. */
const FATIA_MS = 10;
/** The receipt of a message that WhatsApp took and then did not deliver. */
const RECUSADA = 0;

/** What to do with all that WhatsApp delivers. */
export function entrada(conexao: ConexaoWhatsapp): Omit<EventosDoCliente, 'qr' | 'abriu' | 'fechou'> {
  return {
    async mensagens(lote) {
      // Whoever was waiting before wrote first.
      retomarQuemEspera(conexao);
      for (const crua of lote) protegido('uma mensagem', () => receber(conexao, crua));
      await conexao.ultimaNota;
    },
    recibos(lista) {
      for (const recibo of lista) protegido('um recibo', () => aplicarRecibo(conexao, recibo));
    },
    digitando: (jid) => anotarDigitando(conexao, jid),
    historico: (lote) => emSegundoPlano(() => receberHistorico(conexao, lote)),
    contatos: (lista) => void receberContatos(conexao, lista),
    mesmaPessoa(jid, outro) {
      const { caixaDeEntrada, agendaDoAparelho } = conexao;
      const [a, b] = [telefoneDoJid(jid), telefoneDoJid(outro)];
      const chaveAtual = () => caixaDeEntrada.conversa(ehChaveDeLid(a) ? a : b)?.telefone;
      const antes = chaveAtual();
      const conversa = caixaDeEntrada.fundir(a, b) ?? caixaDeEntrada.fundir(b, a);
      if (conversa) batizar(conexao, conversa);
      // A screen that went on showing the hidden conversation would miss what is said from now on.
      if (antes && chaveAtual() !== antes) {
        avisar(conexao, { tipo: 'contatos', quantos: agendaDoAparelho.size });
      }
    },
  };
}

/** Only what is new to the inbox reaches the screens, rings, or is acted upon. */
function receber(conexao: ConexaoWhatsapp, crua: MensagemCrua): Conversation | null {
  emSegundoPlano(() => conexao.atendimento.lerPrecoDeGrupo(crua));
  const lida = separar(conexao, crua, true);
  const mensagem = lida && { ...lida, ...(!lida.minha && { atendida: false }) };
  const conversa = mensagem && arquivar(conexao, mensagem);
  if (!conversa) return null;
  anunciar(conexao, mensagem, conversa);
  return conversa;
}

/** What belongs into a conversation. A post and a change of an earlier message are dealt with here, and give null. */
export function separar(conexao: ConexaoWhatsapp, crua: MensagemCrua, aoVivo: boolean): InboxMessage | null {
  if (guardarStatus(conexao, crua, aoVivo)) return null;
  const mensagem = traduzir(crua);
  if (!mensagem) return null;
  if (mensagem.protocolo) {
    aplicarOrdem(conexao, mensagem);
    return null;
  }
  if (mensagem.midia) guardarMidia(conexao, mensagem.id, { crua });
  return mensagem;
}

/** Under a document customers write what they want done with it. */
function traduzir(crua: MensagemCrua): InboxMessage | ProtocolOrder | null {
  const mensagem = traduzirMensagem(crua);
  const legenda = textoDe(registroDe(registroDe(crua.message).documentMessage).caption).trim();
  if (!legenda || !mensagem || mensagem.protocolo) return mensagem;
  return { ...mensagem, texto: `${mensagem.texto} — ${legenda}` };
}

/** Files a message that is new right now, of whichever side. */
export function arquivar(conexao: ConexaoWhatsapp, mensagem: InboxMessage): Conversation | null {
  const conversa = conexao.caixaDeEntrada.registrar(mensagem, { aoVivo: true });
  if (!conversa) return null;
  batizar(conexao, conversa);
  conexao.ultimaNota = conexao.anotar(mensagem);
  return conversa;
}

/** Old messages are no news: they fill the inbox, and nothing rings or answers. Who is still waiting is news. */
export async function receberHistorico(
  conexao: ConexaoWhatsapp,
  { conversas, contatos, mensagens }: LoteDoHistorico,
): Promise<{ mensagens: number; conversas: number }> {
  receberContatos(conexao, contatos, false);
  const naoLidas = new Map(conversas.map((conversa) => [telefoneDoJid(conversa.jid), conversa.naoLidas]));
  const tocadas = new Set<string>();
  let entraram = 0;
  let inicio = performance.now();
  for (const [chave, dela] of Map.groupBy(mensagens, ({ key }) => telefoneDoJid(key.remoteJid))) {
    // The newest comes first, and what changes a message must follow it.
    dela.reverse();
    const esperando = chave ? quemEspera(dela, naoLidas.get(chave) ?? 0, conexao.agora()) : null;
    for (const crua of dela) {
      const conversa = esperando?.has(textoDe(crua.key.id))
        ? receber(conexao, crua)
        : conexao.caixaDeEntrada.registrar(separar(conexao, crua, false));
      if (!conversa) continue;
      entraram += 1;
      tocadas.add(conversa.telefone);
      // The phone knows what the shop has read; the filed messages count as unread.
      conversa.naoLidas = Math.min(Math.max(naoLidas.get(chave) ?? 0, 0), conversa.mensagens.length);
    }
    if (performance.now() - inicio < FATIA_MS) continue;
    await darVez();
    inicio = performance.now();
  }
  batizarPelaAgenda(conexao);
  const contagem = { mensagens: entraram, conversas: tocadas.size };
  if (entraram > 0) avisar(conexao, { tipo: 'historico', ...contagem });
  return contagem;
}

/** The customer wrote while the shop paired. */
function quemEspera(dela: readonly MensagemCrua[], naoLidas: number, agora: number): Set<string | null> {
  const falas = dela.map(({ key, messageTimestamp }) => ({
    id: textoDe(key.id),
    minha: key.fromMe === true,
    quando: paraMilissegundos(messageTimestamp),
  }));
  const esperando = naoLidasDe(semResposta(falas), naoLidas).filter((fala) => aindaEhNovidade(fala, agora));
  return new Set(esperando.map(({ id }) => id));
}

/** A customer's message has no receipt mark: a receipt for one says that the shop read it elsewhere. */
function aplicarRecibo(conexao: ConexaoWhatsapp, recibo: Recibo): void {
  const { remoteJid, fromMe, id, estado } = recibo;
  if (!fromMe) return;
  const { caixaDeEntrada, enviadas, saindo } = conexao;
  const ida = saindo.get(id);
  if (ida) {
    // The answer has overtaken the end of the send. Until its line is filed, the note of the unanswered send is all that
    // would tell the next run of the program what the customer has read.
    void ida.then(() => aplicarRecibo(conexao, recibo));
    return;
  }
  const telefone = telefoneDoJid(remoteJid);
  const conversa =
    estado === RECUSADA
      ? caixaDeEntrada.marcarRecusada(telefone, id)
      : caixaDeEntrada.marcarRecibo(telefone, id, estado);
  if (conversa) avisarMudanca(conexao, conversa);
  if (!enviadas?.respondida(id)) return;
  const linha = conversa?.mensagens.find((mensagem) => mensagem.id === id);
  if (linha) conexao.ultimaNota = conexao.anotar(linha);
}
