/*
 * Turns one library socket into the client that the rest of the program uses, with a deadline on
 * nearly every wait for the network. Requests go through `noPrazo`, which ends on the answer, on
 * the deadline or on the close of the connection, whichever comes first. Sending builds the
 * message, stores it in `enviadas` and only then relays it, so that `reenviar` can find it by its
 * id. Downloads check the address and count bytes as they arrive.
 */
import type { AnyMessageContent, WAMessage, WASocket } from 'baileys';
import { comLimite, PRAZO_ESTOURADO } from '../../../base/prazo.ts';
import { registroDe } from '../../../base/valores.ts';
import type { ClienteWhatsapp, Conteudo, OpcoesDoCliente } from '../cliente.ts';
import { type Baileys, saindo } from './baileys.ts';

export const PRAZO_MS = { sinal: 10_000, consulta: 15_000, texto: 60_000, arquivo: 5 * 60_000 };

export function clienteSobre(
  baileys: Baileys,
  socket: WASocket,
  enviadas: OpcoesDoCliente['enviadas'],
): ClienteWhatsapp {
  // The library lets go of what it was asked only a minute after the connection has gone.
  const queda = new AbortController();
  // The signal is aborted once and never reset, so a client serves a single line: after the close,
  // later calls under a deadline fail at once.
  socket.ev.on('connection.update', ({ connection }) => {
    if (connection === 'close') queda.abort();
  });
  const noPrazo = <T>(trabalho: Promise<T>, ms: number) => esperarPor(trabalho, ms, queda.signal);
  const mandar = (jid: string, { key, message }: WAMessage, conteudo: Conteudo) => {
    const edit = 'apagar' in conteudo ? '7' : 'editar' in conteudo ? '1' : undefined;
    return socket.relayMessage(jid, message ?? {}, {
      ...(key.id && { messageId: key.id }),
      ...(edit && { additionalAttributes: { edit } }),
    });
  };

  return {
    meuId: () => socket.user?.id ?? null,

    async enviar(jid, conteudo, { id, citar, responde } = {}) {
      const comArquivo = 'imagem' in conteudo || 'documento' in conteudo || 'audio' in conteudo;
      const feita = baileys.generateWAMessage(jid, paraABiblioteca(conteudo), {
        userJid: socket.user?.id ?? '',
        upload: socket.waUploadToServer,
        messageId: id ?? baileys.generateMessageIDV2(socket.user?.id),
        ...(citar && { quoted: { key: citar.key, message: { conversation: citar.texto } } }),
      });
      // Building a message with a file includes its upload, hence 300 seconds instead of 60.
      // Relaying has its own 60 seconds after that.
      const mensagem = await noPrazo(feita, comArquivo ? PRAZO_MS.arquivo : PRAZO_MS.texto);
      // It may go out although nobody waits for it any longer, and a phone may ask for it again.
      await enviadas.guardar(mensagem, id === undefined ? undefined : { responde });
      try {
        await noPrazo(mandar(jid, mensagem, conteudo), PRAZO_MS.texto);
      } catch (erro) {
        // With an `id`, a failure after the line has closed counts as no failure: the message
        // stays stored and this resolves, so resolving does not prove that it went out. Any other
        // failure marks the `id` as answered before it is thrown.
        if (id && queda.signal.aborted) return;
        if (id) enviadas.respondida(id);
        throw erro;
      }
    },

    async reenviar(jid, id) {
      const conteudo = enviadas.pegar({ id });
      if (!conteudo) throw new Error('a mensagem já não está aqui');
      await noPrazo(socket.relayMessage(jid, conteudo, { messageId: id }), PRAZO_MS.texto);
    },

    async procurarNumero(telefone) {
      // Null means that there was an answer and no existing number in it; silence throws instead,
      // so the two cannot be confused.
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
      // Must come before the logout: the listener for the close looks the socket up here, and
      // would otherwise report a removal on the phone.
      saindo.add(socket);
      await noPrazo(socket.logout(), PRAZO_MS.sinal);
    },
  };
}

const SEM_RESPOSTA = 'sem resposta a tempo';

/**
 * Giving up does not cancel `trabalho`, which may still finish unheard.
 */
async function esperarPor<T>(trabalho: Promise<T>, ms: number, queda: AbortSignal): Promise<T> {
  const { promise: caiu, reject } = Promise.withResolvers<never>();
  const desistir = () => reject(new Error('a conexão caiu'));
  queda.addEventListener('abort', desistir);
  // An abort that has already happened fires no further event, so it is checked by hand.
  if (queda.aborted) desistir();
  try {
    const resultado = await comLimite(Promise.race([trabalho, caiu]), ms);
    if (resultado === PRAZO_ESTOURADO) throw new Error(SEM_RESPOSTA);
    return resultado;
  } finally {
    // The signal lives as long as the client; without this, every finished call would leave a
    // listener on it.
    queda.removeEventListener('abort', desistir);
  }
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

/** WhatsApp keeps files for some weeks; then the phone that has the message must bring this one again. */
const JA_SAIU = new Set<unknown>([404, 410]);

async function baixar(
  baileys: Baileys,
  socket: WASocket,
  crua: WAMessage,
  limite: number,
): Promise<Uint8Array> {
  try {
    return await lerArquivo(baileys, socket, crua, limite);
  } catch (erro) {
    // Only these two codes lead to a second attempt, after the socket has renewed the message. A
    // failure of that attempt goes to the caller, and both share one deadline.
    if (!JA_SAIU.has(registroDe(registroDe(erro).output).statusCode)) throw erro;
    return lerArquivo(baileys, socket, await socket.updateMediaMessage(crua), limite);
  }
}

async function lerArquivo(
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
  const partes: Uint8Array[] = [];
  let tamanho = 0;
  for await (const parte of await baileys.downloadMediaMessage(crua, 'stream', { host })) {
    tamanho += parte.length;
    // Checked before the piece is kept, so memory stays bounded. With a limit of 100, pieces of 60
    // and 40 pass, and one more byte makes 101 and throws.
    if (tamanho > limite) throw new Error('arquivo grande demais');
    partes.push(parte);
  }
  return Buffer.concat(partes);
}
