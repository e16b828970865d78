/** What the shop's phone tells a new device of the past: its conversations, in batches. */
import { proto } from 'baileys';
import type { Cliente } from './cliente.ts';
import type { Conversa, Mensagem, Situacao } from './conversa.ts';
import { segundos } from './nos.ts';

const { HistorySyncType: Tipo } = proto.HistorySync;
const { Status } = proto.WebMessageInfo;
/**
 * A past of 100 conversations is cut at 0, 40 and 80, so its batches announce a progress of 0, 40
 * and 80.
 */
const CONVERSAS_POR_LOTE = 40;
/**
 * Keyed by every Situacao, so a new one does not compile until it has a status here; used for the
 * shop's own messages alone.
 */
const ESTADOS: Record<Situacao, proto.WebMessageInfo.Status> = {
  enviada: Status.SERVER_ACK,
  entregue: Status.DELIVERY_ACK,
  lida: Status.READ,
  ouvida: Status.PLAYED,
};

interface Passado {
  cliente: Cliente;
  conversa: Conversa;
  /** As the shop's address book calls her. */
  nome: string | undefined;
}

/** The first batch opens the account, the others follow, and the last one says that this was all. */
export function emLotes(passado: Passado[]): proto.IHistorySync[] {
  const lotes: proto.IHistorySync[] = [
    {
      syncType: Tipo.PUSH_NAME,
      pushnames: passado.map(({ cliente }) => ({ id: cliente.endereco, pushname: cliente.nome })),
    },
  ];
  // With an empty past the loop never runs, and a new device gets just the push names and the
  // closing batch.
  for (let i = 0; i < passado.length; i += CONVERSAS_POR_LOTE) {
    const conversas = passado.slice(i, i + CONVERSAS_POR_LOTE);
    // Progress is counted from where the slice begins, so it stays below 100 here. The number of a
    // 'secreto' customer must not leak, so she gets no mapping, just as her pnJid is null in
    // contarConversa.
    lotes.push({
      syncType: i === 0 ? Tipo.INITIAL_BOOTSTRAP : Tipo.RECENT,
      progress: Math.floor((i / passado.length) * 100),
      conversations: conversas.map(contarConversa),
      phoneNumberToLidMappings: conversas
        .filter(({ cliente }) => cliente.privacidade !== 'secreto')
        .map(({ cliente: { telefone } }) => ({ pnJid: telefone.pn, lidJid: telefone.lid })),
    });
  }
  // Carries no conversations: it is the one batch with progress 100, which tells a listener to
  // stop waiting.
  return [...lotes, { syncType: Tipo.RECENT, progress: 100 }];
}

function contarConversa({ cliente, conversa, nome }: Passado): proto.IConversation {
  const { telefone, privacidade, endereco } = cliente;
  // Deleted messages are not retold; if none remain, the conversation's timestamp falls back to 0.
  const mensagens = conversa.mensagens.filter(({ apagada }) => !apagada);
  // The newest message comes first and has the highest order number: three messages are sent as 3,
  // 2, 1.
  return {
    id: endereco,
    name: nome ?? null,
    lidJid: telefone.lid,
    pnJid: privacidade === 'secreto' ? null : telefone.pn,
    conversationTimestamp: segundos(mensagens.at(-1)?.quando ?? 0),
    unreadCount: conversa.recebidas.filter(({ situacao }) => situacao === 'enviada').length,
    messages: mensagens.toReversed().map((mensagem, i) => ({
      msgOrderId: mensagens.length - i,
      message: contarMensagem(cliente, mensagem),
    })),
  };
}

function contarMensagem(cliente: Cliente, mensagem: Mensagem): proto.IWebMessageInfo {
  const { id, minha, quando, editada, texto, crua, situacao } = mensagem;
  // An edited message is retold as plain text with its present wording, an unedited one as it was
  // sent. A status goes with the shop's messages, a push name with the customer's.
  return {
    key: { remoteJid: cliente.endereco, fromMe: minha, id },
    message: editada ? { conversation: texto } : crua,
    messageTimestamp: segundos(quando),
    ...(minha ? { status: ESTADOS[situacao] } : { pushName: cliente.nome }),
  };
}
