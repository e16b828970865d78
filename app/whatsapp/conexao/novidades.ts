import { AsyncLocalStorage } from 'node:async_hooks';
import type { Conversation, InboxMessage } from '../conversas.ts';
import { emSegundoPlano } from './atendimento.ts';
import { avisar } from './avisos.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { resumo } from './resumo.ts';
import { protegido } from './silencio.ts';

/** An unread message of the last minutes is news, whether it comes with a pairing or stood there at the start. */
const AINDA_E_NOVIDADE_MS = 10 * 60_000;

/** The customer's message that is being attended to, wherever that leads: what is sent meanwhile answers it. */
const emAtendimento = new AsyncLocalStorage<string | null>();
export const oQueSeAtende = (): string | null => emAtendimento.getStore() ?? null;

/** Tells the screens, rings, and hands the message to whoever answers. */
export function anunciar(conexao: ConexaoWhatsapp, mensagem: InboxMessage, conversa: Conversation): void {
  const { atendimento } = conexao;
  emAtendimento.run(mensagem.minha ? null : mensagem.id, () => {
    avisar(conexao, { tipo: 'mensagem', mensagem, conversa: resumo(conversa) });
    // The inbox may know the phone behind a hidden address: whoever answers must look under the conversation's key.
    const { telefone } = conversa;
    const { atendida, ...chegou } = { ...mensagem, telefone, chegouEm: conexao.agora() };
    if (!chegou.minha) {
      if (chegou.tipo === 'audio') {
        avisar(conexao, { tipo: 'tem-audio', telefone, nome: chegou.nome ?? '' });
      }
      emSegundoPlano(() => atendimento.salvarContato(conversa));
      if (atendida || atendimento.confirmarLogin(chegou)) return;
    }
    emSegundoPlano(async () => {
      await atendimento.atenderEmOrdem(chegou);
      anotarAtendida(conexao, chegou);
    });
  });
}

/** What the robot leaves to the shop it leaves there after a restart too. */
function anotarAtendida(conexao: ConexaoWhatsapp, { telefone, id }: InboxMessage): void {
  const { mensagens = [] } = conexao.caixaDeEntrada.marcarAtendida(telefone, id) ?? {};
  const linha = mensagens.find((uma) => uma.id === id);
  const respondida = mensagens.some(({ responde }) => responde === id);
  if (linha && !respondida) conexao.ultimaNota = conexao.anotar(linha);
}

type Fala = Pick<InboxMessage, 'id' | 'minha' | 'quando' | 'responde' | 'recusada'>;

/** Of what one person and the shop have said, the oldest first: her messages that nobody has answered. */
export function semResposta<F extends Fala>(falas: readonly F[]): F[] {
  const respondidas = falas.map(({ minha, responde, recusada }, i) => {
    if (!minha || recusada) return -1;
    return responde ? falas.findIndex(({ id }) => id === responde) : i;
  });
  return falas.slice(Math.max(-1, ...respondidas) + 1).filter(({ minha }) => !minha);
}

/** Of those, what the shop has not read. */
export const naoLidasDe = <F>(falas: readonly F[], quantas: number): F[] =>
  quantas > 0 ? falas.slice(-quantas) : [];

export const aindaEhNovidade = ({ quando }: Pick<Fala, 'quando'>, agora: number): boolean =>
  quando > agora - AINDA_E_NOVIDADE_MS;

/**
 * Once in each run, when its first line is there: what the last run left unread or in the hands of the robot is news. The
 * program may have ended before anybody heard of it.
 */
export function retomarQuemEspera(conexao: ConexaoWhatsapp): void {
  const { anotadasNoFim, caixaDeEntrada, retomou } = conexao;
  if (retomou) return;
  conexao.retomou = true;
  const agora = conexao.agora();
  for (const conversa of caixaDeEntrada.lista()) {
    const esperam = semResposta(conversa.mensagens);
    const naoLidas = naoLidasDe(esperam, conversa.naoLidas);
    for (const mensagem of esperam) {
      if (mensagem.apagada || (mensagem.atendida !== false && !naoLidas.includes(mensagem))) continue;
      // Whatever came last counts, though the computer was off for long.
      if (!aindaEhNovidade(mensagem, agora) && !anotadasNoFim.has(mensagem.id)) continue;
      protegido('uma mensagem', () => anunciar(conexao, mensagem, conversa));
    }
  }
}
