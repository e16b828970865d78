import type {
  BaileysEventMap,
  BinaryNode,
  Contact,
  proto,
  SignalKeyStoreWithTransaction,
  SocketConfig,
  WAMessage,
  WASocket,
} from 'baileys';
import { registroDe } from '../../../base/valores.ts';
import { jidSemAparelho, telefoneDoJid } from '../../conversas.ts';
import type { Contato, EventosDoCliente, MensagemCrua } from '../cliente.ts';
import { protegido } from '../silencio.ts';
import { type Baileys, saindo } from './baileys.ts';
import { foraDaTransacao, guardandoAsOutras, umaPorVez } from './sessoes.ts';

type Tratadores = { [E in keyof BaileysEventMap]?: (dados: BaileysEventMap[E]) => void };

interface Escuta {
  makeSignalRepository: SocketConfig['makeSignalRepository'];
  escutar(socket: WASocket, eventos: EventosDoCliente, salvarCredenciais: () => void): void;
}

/**
 * Listens where the library speaks, not where it lets itself be heard: it tells the sender "delivered" first, then
 * holds a message back for up to half a minute, and drops what it holds when the connection breaks. Here a message is
 * on this computer's disk before the key that opened it is spent, and long before anybody is told anything: whatever
 * happens in between, it is delivered again and opens again.
 */
export function prepararEscuta(baileys: Baileys): Escuta {
  let aoAbrir = async (_fechada: Uint8Array, _aberta: Uint8Array) => {};
  let linhaAberta = () => true;
  return {
    makeSignalRepository({ creds, keys }, ...partes) {
      const chaves = keys as SignalKeyStoreWithTransaction;
      const auth = { creds, keys: guardandoAsOutras(chaves) };
      const cifra = baileys.DEFAULT_CONNECTION_CONFIG.makeSignalRepository(auth, ...partes);
      const comEscuta: typeof cifra = {
        ...cifra,
        async decryptMessage(fechada) {
          const aberta = await cifra.decryptMessage(fechada);
          // What cannot be taken here comes once more, the library's way.
          await aoAbrir(fechada.ciphertext, aberta).catch(() => {});
          return aberta;
        },
      };
      return umaPorVez(comEscuta, chaves, () => linhaAberta());
    },

    escutar(socket, eventos, salvarCredenciais) {
      const jaEntregues = new Set<unknown>();
      const entregar = async (mensagens: WAMessage[]) => {
        for (const { key } of mensagens) {
          ligarPessoas(socket, eventos, key.participant || key.remoteJid, key.remoteJidAlt);
        }
        if (mensagens.length > 0) await eventos.mensagens(mensagens.map((uma) => semEnvelope(baileys, uma)));
      };
      const tratar: Tratadores = {
        ...tratadores(baileys, socket, eventos),
        'creds.update': salvarCredenciais,
        'messages.upsert': ({ messages }) =>
          void entregar(messages.filter(({ key }) => !jaEntregues.delete(key.id))),
      };
      const emitir = socket.ev.emit.bind(socket.ev);
      socket.ev.emit = (evento, dados) => {
        const ouvido = emitir(evento, dados);
        protegido(evento, () => foraDaTransacao(() => tratar[evento]?.(dados)));
        return ouvido;
      };

      // The way to WhatsApp answers instead of it: a proxy, or a network that wants a password. The library would wait.
      socket.ws.on('unexpected-response', () =>
        socket.end(new Error('não chegou ao WhatsApp')).catch(() => {}),
      );

      // The library tells when WhatsApp refuses a message, and keeps to itself that it has taken one.
      socket.ws.on('CB:ack,class:message', ({ attrs: { id, from, error } }: BinaryNode) => {
        if (!id || !from || error) return;
        const estado = baileys.proto.WebMessageInfo.Status.SERVER_ACK;
        eventos.recibos([{ remoteJid: from, fromMe: true, id, estado }]);
      });

      linhaAberta = () => socket.ws.isOpen;
      emFila(socket);
      const pacotes = new WeakMap<object, BinaryNode>();
      socket.ws.prependListener('CB:message', (pacote: BinaryNode) => {
        for (const { content } of baileys.getBinaryNodeChildren(pacote, 'enc')) {
          if (typeof content === 'object') pacotes.set(content, pacote);
        }
      });
      aoAbrir = async (fechada, aberta) => {
        const pacote = pacotes.get(fechada);
        const mensagem = pacote && juntar(baileys, socket, pacote, aberta);
        // What is said in public comes in several pieces, and only the library puts them together.
        if (!mensagem || !telefoneDoJid(mensagem.key.remoteJid)) return;
        await foraDaTransacao(entregar, [mensagem]);
        jaEntregues.add(mensagem.key.id);
      };
    },
  };
}

/**
 * The library opens one message after the other, but looks up each sender first, which takes longer for a new one, and
 * lets what comes live go before what has waited. Somebody's "não, só 1" would be heard before her "quero 2 pães".
 */
function emFila({ ws }: WASocket): void {
  const daBiblioteca = ws.listeners('CB:message');
  ws.removeAllListeners('CB:message');
  let vez = Promise.resolve();
  ws.on('CB:message', ({ attrs: { offline: _, ...attrs }, ...pacote }: BinaryNode) => {
    const tratarTodos = async () => {
      // What nobody has confirmed comes again over the next line.
      if (ws.isOpen) for (const tratar of daBiblioteca) await tratar({ ...pacote, attrs });
    };
    vez = vez.then(tratarTodos).catch(() => {});
  });
}

/** The message as the library is about to make it, from its address label and its opened content. */
function juntar(baileys: Baileys, { user }: WASocket, pacote: BinaryNode, aberta: Uint8Array): WAMessage {
  const [id, lid] = [user?.id ?? '', user?.lid ?? ''];
  const { fullMessage } = baileys.decodeMessageNode(pacote, id, lid);
  const conteudo = baileys.proto.Message.decode(baileys.unpadRandomMax16(aberta));
  fullMessage.message = conteudo.deviceSentMessage?.message ?? conteudo;
  baileys.cleanMessage(fullMessage, id, lid);
  return fullMessage;
}

function ligarPessoas(
  socket: WASocket,
  eventos: EventosDoCliente,
  a: string | null | undefined,
  b: string | null | undefined,
): void {
  if (a && b && !ehMeu(socket, a) && !ehMeu(socket, b)) eventos.mesmaPessoa(a, b);
}

function tratadores(baileys: Baileys, socket: WASocket, eventos: EventosDoCliente): Tratadores {
  const contatos = (lista: Partial<Contact>[]) => eventos.contatos(lista.map(contatoDe));
  let fechado = false;
  return {
    'connection.update'({ qr, connection, lastDisconnect }) {
      // A login that the break interrupted still ends with "open".
      if (fechado) return;
      fechado = connection === 'close';
      if (qr) eventos.qr(qr);
      if (connection === 'open') eventos.abriu();
      if (connection !== 'close') return;
      const codigo = registroDe(registroDe(lastDisconnect?.error).output).statusCode;
      const removido = codigo === baileys.DisconnectReason.loggedOut && !saindo.has(socket);
      eventos.fechou(removido ? 'removido-no-celular' : 'caiu');
    },
    'messages.update'(mudancas) {
      eventos.recibos(
        mudancas.flatMap(({ key, update: { status } }) =>
          typeof status === 'number' && key.remoteJid && key.id
            ? { remoteJid: key.remoteJid, fromMe: key.fromMe === true, id: key.id, estado: status }
            : [],
        ),
      );
    },
    'presence.update'({ id, presences }) {
      const digita = Object.values(presences).some(({ lastKnownPresence: sinal }) =>
        ['composing', 'recording'].includes(sinal),
      );
      if (digita) eventos.digitando(id);
    },
    'messaging-history.set'({ chats, contacts, messages, lidPnMappings = [] }) {
      for (const { lid, pn } of lidPnMappings) ligarPessoas(socket, eventos, lid, pn);
      eventos.historico({
        conversas: chats.map(({ id, unreadCount }) => ({ jid: id ?? '', naoLidas: unreadCount ?? 0 })),
        contatos: contacts.map(contatoDe),
        mensagens: messages.map((mensagem) => semEnvelope(baileys, mensagem)),
      });
    },
    'contacts.upsert': contatos,
    'contacts.update': contatos,
    'lid-mapping.update': ({ lid, pn }) => ligarPessoas(socket, eventos, lid, pn),
  };
}

const ehMeu = ({ user }: WASocket, jid: string): boolean =>
  [user?.id, user?.lid].some((meu) => jidSemAparelho(meu) === jidSemAparelho(jid));

const contatoDe = ({ id, lid, phoneNumber, name, verifiedName, notify }: Partial<Contact>): Contato => ({
  jids: [phoneNumber, id, lid].filter((jid) => jid !== undefined),
  salvo: name?.trim() ?? '',
  proprio: (verifiedName || notify)?.trim() ?? '',
});

/**
 * Chats with disappearing messages, and documents with a caption, arrive one or more levels down, and so does what
 * they quote. The phone behind a hidden address is handed over only when it is the customer's.
 */
function semEnvelope({ normalizeMessageContent: abrir }: Baileys, crua: WAMessage): MensagemCrua {
  const { remoteJidAlt, fromMe } = crua.key;
  const message = abrir(crua.message);
  // A round film is a film.
  if (message?.ptvMessage) message.videoMessage ??= message.ptvMessage;
  for (const parte of Object.values(message ?? {}) as ({ contextInfo?: proto.IContextInfo } | null)[]) {
    const citacao = parte?.contextInfo;
    if (citacao?.quotedMessage) citacao.quotedMessage = abrir(citacao.quotedMessage) ?? null;
  }
  const protocolo = message?.protocolMessage;
  return {
    ...crua,
    key: { ...crua.key, ...(!fromMe && remoteJidAlt && { senderPn: remoteJidAlt }) },
    message: protocolo?.editedMessage
      ? { protocolMessage: { ...protocolo, editedMessage: abrir(protocolo.editedMessage) } }
      : message,
  };
}
