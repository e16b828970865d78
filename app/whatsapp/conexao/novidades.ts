import { AsyncLocalStorage } from 'node:async_hooks';
import type { Conversation, InboxMessage } from '../conversas.ts';
import { emSegundoPlano } from './atendimento.ts';
import { avisar } from './avisos.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { resumo } from './resumo.ts';
import { protegido } from './silencio.ts';

/** An unread message of the last minutes is news, whether it comes with a pairing or stood there at the start. */
const AINDA_E_NOVIDADE_MS = 10 * 60_000;

const emAtendimento = new AsyncLocalStorage<string>();
/** The customer's message that is being attended to where this is asked: what leaves from there answers it. */
export const oQueSeAtende = (): string | undefined => emAtendimento.getStore();

/** Tells the screens, rings, and hands the message to whoever answers. */
export function anunciar(conexao: ConexaoWhatsapp, mensagem: InboxMessage, conversa: Conversation): void {
  const { atendimento } = conexao;
  // The inbox may know the phone behind a hidden address: whoever answers must look under the conversation's key.
  const { telefone } = conversa;
  const contar = () => {
    avisar(conexao, { tipo: 'mensagem', mensagem, conversa: resumo(conversa) });
    const chegou = { ...mensagem, telefone, chegouEm: conexao.agora() };
    if (!chegou.minha) {
      if (chegou.tipo === 'audio') {
        avisar(conexao, { tipo: 'tem-audio', telefone, nome: chegou.nome ?? '' });
      }
      emSegundoPlano(() => atendimento.salvarContato(conversa));
      if (atendimento.confirmarLogin(chegou)) return;
    }
    emSegundoPlano(() => atendimento.atenderEmOrdem(chegou));
  };
  if (mensagem.minha || !mensagem.id) contar();
  else emAtendimento.run(mensagem.id, contar);
}

type Fala = Pick<InboxMessage, 'id' | 'minha' | 'quando' | 'responde' | 'recusada'>;

/** Of what one person and the shop have said, the oldest first: her unread messages that nobody has answered. */
export function semResposta<F extends Fala>(falas: readonly F[], naoLidas: number): F[] {
  const respondidas = falas.map(({ minha, responde, recusada }, i) => {
    if (!minha || recusada) return -1;
    return responde ? falas.findIndex(({ id }) => id === responde) : i;
  });
  const delas = falas.slice(Math.max(-1, ...respondidas) + 1).filter(({ minha }) => !minha);
  return naoLidas > 0 ? delas.slice(-naoLidas) : [];
}

export const aindaEhNovidade = ({ quando }: Pick<Fala, 'quando'>, agora: number): boolean =>
  quando > agora - AINDA_E_NOVIDADE_MS;

/**
 * Who was waiting when the last run of the program ended. What it noted in its last seconds may never have rung, however
 * long the computer was off.
 */
export function quemEsperava({ caixa, anotadasNoFim, agora }: ConexaoWhatsapp): InboxMessage[] {
  return caixa
    .lista()
    .flatMap(({ mensagens, naoLidas }) => semResposta(mensagens, naoLidas))
    .filter((uma) => !uma.apagada && (aindaEhNovidade(uma, agora()) || anotadasNoFim.has(uma.id)));
}

/** Once the line is there, and before anything that it brings: they wrote first. */
export function anunciarQuemEsperava(conexao: ConexaoWhatsapp): void {
  const esperavam = conexao.esperavam ?? [];
  conexao.esperavam = [];
  for (const mensagem of esperavam) {
    const conversa = conexao.caixa.conversa(mensagem.telefone);
    // The shop may have read it meanwhile.
    if (conversa?.naoLidas) protegido('uma mensagem', () => anunciar(conexao, mensagem, conversa));
  }
}
