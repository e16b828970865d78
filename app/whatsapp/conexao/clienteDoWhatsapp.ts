import type {
  AnyMessageContent,
  AuthenticationState,
  BaileysEventMap,
  Contact,
  proto,
  SocketConfig,
  WAMessage,
  WASocket,
} from 'baileys';
import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import { mensagemDe } from '../../base/resposta.ts';
import { registroDe } from '../../base/valores.ts';
import { jidSemAparelho } from '../conversas.ts';
import type {
  BibliotecaDoWhatsapp,
  ClienteWhatsapp,
  Contato,
  Conteudo,
  EventosDoCliente,
  MensagemCrua,
} from './cliente.ts';
import type { PastaDeChaves } from './pastaDeChaves.ts';
import { calarSessoes, silencioso } from './silencio.ts';

type Baileys = typeof import('baileys');

const PRAZO_MS = { sinal: 10_000, consulta: 15_000, texto: 60_000, arquivo: 5 * 60_000 };
const APARELHO: [string, string, string] = ['NuvraVitrine', 'Desktop', '1.0'];

/** The WhatsApp library is heavy, and this is the only file that knows it. */
export async function carregarBiblioteca(): Promise<BibliotecaDoWhatsapp> {
  const baileys = await import('baileys');
  calarSessoes();
  const { Message } = baileys.proto;

  return {
    codificar: (conteudo) => Message.encode(conteudo as proto.IMessage).finish(),
    decodificar: (bytes) => Message.decode(bytes),

    async versaoDeAgora() {
      const { version, error } = await baileys.fetchLatestWaWebVersion({
        signal: AbortSignal.timeout(PRAZO_MS.sinal),
      });
      return error ? null : version;
    },

    async lerPareamento(chaves) {
      const auth = await lerCredenciais(baileys, chaves);
      return {
        abrir({ versao, reenvios, enviadas }, eventos) {
          const socket = baileys.makeWASocket({
            auth,
            ...(versao && { version: versao }),
            browser: APARELHO,
            // Seen as online, this computer would take the notifications away from the shop's phone.
            markOnlineOnConnect: false,
            syncFullHistory: false,
            // The program files what it sends by itself.
            emitOwnEvents: false,
            logger: silencioso(),
            getMessage: async (chave) => enviadas.pegar(chave) as proto.IMessage | undefined,
            msgRetryCounterCache: reenvios,
            makeSignalRepository: (...partes) => semDarPorVista(baileys, ...partes),
          });
          ouvir(socket, {
            ...tratadores(baileys, socket, eventos),
            'creds.update': () => {
              chaves.gravar('creds', JSON.stringify(auth.creds, baileys.BufferJSON.replacer)).catch(() => {});
            },
          });
          return clienteSobre(baileys, socket, enviadas.guardar);
        },
      };
    },
  };
}

/** The library's own store writes in place, and a power cut in the middle would unpair the shop. */
async function lerCredenciais(
  { BufferJSON, initAuthCreds, proto: { Message } }: Baileys,
  chaves: PastaDeChaves,
): Promise<AuthenticationState> {
  const ler = async (nome: string) => {
    const texto = await chaves.ler(nome);
    try {
      return texto && JSON.parse(texto, BufferJSON.reviver);
    } catch {
      return null;
    }
  };
  return {
    creds: (await ler('creds')) || initAuthCreds(),
    keys: {
      async get(tipo, ids) {
        const lidas = await Promise.all(
          ids.map(async (id) => {
            const valor = await ler(`${tipo}-${id}`);
            const chave =
              tipo === 'app-state-sync-key' && valor ? Message.AppStateSyncKeyData.fromObject(valor) : valor;
            return [id, chave];
          }),
        );
        return Object.fromEntries(lidas);
      },
      async set(mudancas) {
        await Promise.all(
          Object.entries(mudancas).flatMap(([tipo, valores]) =>
            Object.entries(valores).map(([id, valor]) =>
              // Hundreds of pre-keys are made at once, and a customer's phone does without a lost one.
              chaves.gravar(
                `${tipo}-${id}`,
                valor && JSON.stringify(valor, BufferJSON.replacer),
                tipo !== 'pre-key',
              ),
            ),
          ),
        );
      },
    },
  };
}

/**
 * A message whose key is spent counts as seen with the library, which confirms it and drops it. But when the line
 * broke between opening and confirming it, nobody has seen it: any other failure makes the sender's phone send it
 * again, and the inbox knows a repeat by itself.
 */
function semDarPorVista(
  { DEFAULT_CONNECTION_CONFIG: padrao }: Baileys,
  ...partes: Parameters<SocketConfig['makeSignalRepository']>
): ReturnType<SocketConfig['makeSignalRepository']> {
  const cifra = padrao.makeSignalRepository(...partes);
  return {
    ...cifra,
    decryptMessage: (fechada) =>
      cifra.decryptMessage(fechada).catch((erro) => {
        throw new Error(`não abriu: ${mensagemDe(erro)}`);
      }),
  };
}

type Tratadores = { [E in keyof BaileysEventMap]?: (dados: BaileysEventMap[E]) => void };

/**
 * Listens where the library speaks, not where it lets itself be heard: it tells the customer "delivered" first, holds
 * the message back for up to half a minute, and drops what it holds when the connection breaks.
 */
function ouvir({ ev }: WASocket, tratar: Tratadores): void {
  const emitir = ev.emit.bind(ev);
  ev.emit = (evento, dados) => {
    const ouvido = emitir(evento, dados);
    try {
      tratar[evento]?.(dados);
    } catch (erro) {
      console.error(`whatsapp: ${evento}:`, erro);
    }
    return ouvido;
  };
}

function tratadores(baileys: Baileys, socket: WASocket, eventos: EventosDoCliente): Tratadores {
  const ligarPessoas = (a: string | null | undefined, b: string | null | undefined) => {
    if (a && b && !ehMeu(socket, a) && !ehMeu(socket, b)) eventos.mesmaPessoa(a, b);
  };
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
    'messages.upsert'({ messages }) {
      for (const { key } of messages) ligarPessoas(key.remoteJid, key.remoteJidAlt);
      eventos.mensagens(messages.map((mensagem) => semEnvelope(baileys, mensagem)));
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
      for (const { lid, pn } of lidPnMappings) ligarPessoas(lid, pn);
      eventos.historico({
        conversas: chats.map(({ id, unreadCount }) => ({ jid: id ?? '', naoLidas: unreadCount ?? 0 })),
        contatos: contacts.map(contatoDe),
        mensagens: messages.map((mensagem) => semEnvelope(baileys, mensagem)),
      });
    },
    'contacts.upsert': contatos,
    'contacts.update': contatos,
    'lid-mapping.update': ({ lid, pn }) => ligarPessoas(lid, pn),
  };
}

/** Sockets that this program is logging out; the library reports that like a removal on the phone. */
const saindo = new WeakSet<WASocket>();

const ehMeu = ({ user }: WASocket, jid: string): boolean =>
  [user?.id, user?.lid].some((meu) => jidSemAparelho(meu) === jidSemAparelho(jid));

const contatoDe = ({ id, lid, phoneNumber, name, verifiedName, notify }: Partial<Contact>): Contato => ({
  jids: [phoneNumber, id, lid].filter((jid) => jid !== undefined),
  salvo: name?.trim() ?? '',
  proprio: (verifiedName || notify)?.trim() ?? '',
});

/**
 * Chats with disappearing messages, and documents with a caption, arrive one or more levels down. The phone behind a
 * hidden address is handed over only when it is the customer's.
 */
function semEnvelope({ normalizeMessageContent: abrir }: Baileys, crua: WAMessage): MensagemCrua {
  const { remoteJidAlt, fromMe } = crua.key;
  const message = abrir(crua.message);
  const protocolo = message?.protocolMessage;
  return {
    ...crua,
    key: { ...crua.key, ...(!fromMe && remoteJidAlt && { senderPn: remoteJidAlt }) },
    message: protocolo?.editedMessage
      ? { protocolMessage: { ...protocolo, editedMessage: abrir(protocolo.editedMessage) } }
      : message,
  };
}

function clienteSobre(
  baileys: Baileys,
  socket: WASocket,
  guardarEnviada: (enviada: unknown) => void,
): ClienteWhatsapp {
  return {
    meuId: () => socket.user?.id ?? null,
    novoId: () => baileys.generateMessageIDV2(socket.user?.id),

    async enviar(jid, conteudo, { id, citar } = {}) {
      const comArquivo = 'imagem' in conteudo || 'documento' in conteudo || 'audio' in conteudo;
      const envio = socket.sendMessage(jid, paraABiblioteca(conteudo), {
        ...(id && { messageId: id }),
        ...(citar && { quoted: { key: citar.key, message: { conversation: citar.texto } } }),
      });
      // Also when nobody waits for it any longer: it may have gone out, and a phone may ask for it again.
      envio.then(guardarEnviada, () => {});
      await noPrazo(envio, comArquivo ? PRAZO_MS.arquivo : PRAZO_MS.texto);
    },

    async procurarNumero(telefone) {
      const achados = await noPrazo(socket.onWhatsApp(telefone), PRAZO_MS.consulta);
      if (!achados) throw new Error(SEM_RESPOSTA);
      return achados.find(({ exists }) => exists)?.jid ?? null;
    },

    foto: async (jid, tamanho) =>
      (await noPrazo(socket.profilePictureUrl(jid, tamanho, PRAZO_MS.sinal), PRAZO_MS.sinal)) ?? null,
    marcarVista: (chave) => noPrazo(socket.readMessages([chave]), PRAZO_MS.sinal),
    presenca: (estado, jid) => noPrazo(socket.sendPresenceUpdate(estado, jid), PRAZO_MS.sinal),

    async grupos() {
      const grupos = await noPrazo(socket.groupFetchAllParticipating(), PRAZO_MS.texto);
      return Object.values(grupos).map(({ id, subject }) => ({ id, nome: subject }));
    },

    baixar: (crua, limite) => noPrazo(baixar(baileys, socket, crua as WAMessage, limite), PRAZO_MS.arquivo),

    encerrar() {
      socket.end(undefined).catch(() => {});
    },
    async sair() {
      saindo.add(socket);
      await noPrazo(socket.logout(), PRAZO_MS.sinal);
    },
  };
}

const SEM_RESPOSTA = 'sem resposta a tempo';

async function noPrazo<T>(trabalho: Promise<T>, ms: number): Promise<T> {
  const resultado = await comLimite(trabalho, ms);
  if (resultado === PRAZO_ESTOURADO) throw new Error(SEM_RESPOSTA);
  return resultado;
}

function paraABiblioteca(conteudo: Conteudo): AnyMessageContent {
  // Without an answer about a preview the library looks for a companion that is not installed.
  if ('editar' in conteudo) return { text: conteudo.texto, edit: conteudo.editar, linkPreview: null };
  if ('texto' in conteudo) return { text: conteudo.texto, linkPreview: null };
  if ('imagem' in conteudo) return { image: emBuffer(conteudo.imagem), caption: conteudo.legenda };
  if ('documento' in conteudo) {
    const { documento, mime, nome, legenda } = conteudo;
    return { document: emBuffer(documento), mimetype: mime, fileName: nome, caption: legenda };
  }
  if ('audio' in conteudo) {
    const { audio, mime, segundos } = conteudo;
    return { audio: emBuffer(audio), ptt: true, mimetype: mime, ...(segundos && { seconds: segundos }) };
  }
  if ('reagir' in conteudo) return { react: { text: conteudo.emoji, key: conteudo.reagir } };
  return { delete: conteudo.apagar };
}

/** The same bytes: the library takes nothing but a `Buffer`. */
const emBuffer = ({ buffer, byteOffset, byteLength }: Uint8Array): Buffer =>
  Buffer.from(buffer, byteOffset, byteLength);

async function baixar(
  baileys: Baileys,
  socket: WASocket,
  crua: WAMessage,
  limite: number,
): Promise<Uint8Array> {
  // The sender's phone names the address. Only its path counts: the rest could send this computer anywhere.
  const { directPath } = baileys.assertMediaContent(crua.message);
  if (!directPath?.startsWith('/')) throw new Error('a mensagem não diz onde está o arquivo');
  const { hosts } = await socket.refreshMediaConn();
  const host = hosts[0]?.hostname ?? baileys.DEF_MEDIA_HOST;
  const fluxo = await baileys.downloadMediaMessage(
    crua,
    'stream',
    { host },
    {
      logger: silencioso(),
      reuploadRequest: socket.updateMediaMessage,
    },
  );
  const partes: Uint8Array[] = [];
  let tamanho = 0;
  for await (const parte of fluxo) {
    tamanho += parte.length;
    if (tamanho > limite) throw new Error('arquivo grande demais');
    partes.push(parte);
  }
  return Buffer.concat(partes);
}
