/** The phone on which the shop's WhatsApp lives: people of the shop write on it, and it links other devices. */
import { randomBytes } from 'node:crypto';
import { deflateSync } from 'node:zlib';
import { aesEncryptGCM, assertMediaContent, hkdf, proto } from 'baileys';
import { PNG } from 'pngjs';
import { Agenda } from './agenda.ts';
import type { Aparelho } from './aparelho.ts';
import { verCodigo } from './camera.ts';
import type { Cliente } from './cliente.ts';
import { Conversa, type Envio, type Mensagem, novoId } from './conversa.ts';
import type { Correio } from './correio.ts';
import { emLotes } from './historico.ts';
import { exigirFilho, type No, no, SERVIDOR, segundos } from './nos.ts';
import type { Pareamento } from './pareamento.ts';
import type { Sinal } from './sinais.ts';
import type { Telefone } from './telefone.ts';

const { Type: Protocolo } = proto.Message.ProtocolMessage;
const { NOT_FOUND: NAO_TENHO } = proto.MediaRetryNotification.ResultType;

/**
 * Holds the shop's side of every chat, its address book and the way to its linked devices. Correio
 * creates it and hands itself over, so the two call each other: Correio records here what arrives,
 * and the chats here send through Correio.
 */
export class Loja {
  readonly telefone: Telefone;
  readonly agenda = new Agenda();
  readonly #correio: Correio;
  readonly #pareamento: Pareamento;
  /**
   * Keyed by the Cliente object itself, and filled by com() the first time a customer is asked
   * for.
   */
  readonly #conversas = new Map<Cliente, Conversa>();

  constructor(telefone: Telefone, correio: Correio, pareamento: Pareamento) {
    this.telefone = telefone;
    this.#correio = correio;
    this.#pareamento = pareamento;
  }

  /** The chat with this customer, as the shop's phone has it: `loja.com(maria).escrever('Já saiu!')`. */
  com(cliente: Cliente): Conversa {
    // The same customer must get the same Conversa each time, since its messages live in that
    // object. Merely asking creates an empty chat, which contarOPassado later skips.
    const conversa = this.#conversas.get(cliente) ?? new ConversaDaLoja(this, cliente, this.#correio);
    this.#conversas.set(cliente, conversa);
    return conversa;
  }

  /** Points the phone's camera at the code that a new device shows; `codigo` is what stands in it. */
  lerCodigo(codigo: string): void {
    if (!this.telefone.ligado) throw new Error("the shop's phone is off");
    this.#pareamento.lerCodigo(codigo, this.telefone);
  }

  /** The same with a PNG picture of the screen; false when no code is on it. */
  lerTela(png: Buffer): boolean {
    // Finding no code is an answer, but a code that is found can still make lerCodigo throw, when
    // the phone is off or the code is no longer valid.
    const codigo = verCodigo(PNG.sync.read(png));
    if (codigo) this.lerCodigo(codigo);
    return Boolean(codigo);
  }

  /** The phone's list of linked devices. */
  get aparelhos(): { id: number; conectado: boolean }[] {
    return [...this.#correio.aparelhos.values()].map(({ id, linha }) => ({ id, conectado: Boolean(linha) }));
  }

  /** "Sair" in the phone's list of linked devices, for each of them. */
  desconectarAparelhos(): void {
    // Deleting from a Map while walking through it is allowed in JavaScript and skips no other
    // entry. Each device leaves the list before it is told, and the notice still reaches it
    // through the object at hand.
    for (const aparelho of this.#correio.aparelhos.values()) {
      this.#correio.aparelhos.delete(aparelho.id);
      aparelho.avisar(no('stream:error', { code: 401 }, [no('conflict', { type: 'device_removed' })]));
    }
  }

  desligar = () => this.telefone.desligar();
  ligar = () => this.telefone.ligar();

  async salvarContato({ telefone }: Cliente, nome: string): Promise<void> {
    // The address book is changed once, and the node that comes of it goes to all devices under
    // one shared notification id.
    const colecao = await this.agenda.salvar(telefone, nome);
    const atributos = { from: this.telefone.pn, type: 'server_sync', id: novoId(), t: segundos(Date.now()) };
    for (const aparelho of this.#correio.aparelhos.values()) {
      aparelho.entregar(no('notification', atributos, [colecao]));
    }
  }

  /** A new device learns the key of the shared settings and what was said before it came. */
  async contarOPassado(aparelho: Aparelho): Promise<void> {
    // Every step is awaited, so the settings key is sent before the batches, and the batches go
    // out in the order of their numbers.
    await this.#entreNos(aparelho, {
      type: Protocolo.APP_STATE_SYNC_KEY_SHARE,
      appStateSyncKeyShare: { keys: [this.agenda.chave] },
    });
    const passado = [...this.#conversas]
      .filter(([, { mensagens }]) => mensagens.length)
      .map(([cliente, conversa]) => ({ cliente, conversa, nome: this.agenda.nomeDe(cliente.telefone) }));
    // chunkOrder is the batch's index, starting at 0 with the push names; the first conversations
    // therefore travel as 1.
    for (const [chunkOrder, lote] of emLotes(passado).entries()) {
      // The batch itself is compressed and stored as a file. The message to the device carries
      // just what is needed to fetch and open it, without the url and the key's timestamp.
      const dados = deflateSync(proto.HistorySync.encode(lote).finish());
      const {
        url: _,
        mediaKeyTimestamp: __,
        ...arquivo
      } = await this.#correio.arquivos.guardar(dados, 'historico');
      // The cast is for the compiler alone: HistorySync and the notification declare separate
      // enums for the sync type, and the number passes through unchanged.
      await this.#entreNos(aparelho, {
        type: Protocolo.HISTORY_SYNC_NOTIFICATION,
        historySyncNotification: {
          ...arquivo,
          syncType: lote.syncType as unknown as proto.Message.HistorySyncType,
          progress: lote.progress ?? null,
          chunkOrder,
        },
      });
    }
  }

  /** A file has left WhatsApp's store, and a device asks the phone to bring it again. */
  trazerArquivo(aparelho: Aparelho, pedido: No): void {
    const { id = '' } = pedido.attrs;
    const { jid, from_me, participant } = exigirFilho(pedido, 'rmr').attrs;
    const cliente = this.#correio.achar(jid);
    // An unknown address stops before com(), so no chat is made for it; mensagem is then
    // undefined, as it is for an unknown id.
    const mensagem = cliente && this.com(cliente).mensagens.find((uma) => uma.id === id);
    // The device gets an answer either way: the new path in encrypted form, or an error with
    // NOT_FOUND. The rmr is repeated so that it can tell which message is meant.
    aparelho.entregar(
      no('notification', { from: SERVIDOR, type: 'mediaretry', id, t: segundos(Date.now()) }, [
        mensagem ? this.#trazer(mensagem) : no('error', { code: NAO_TENHO }),
        no('rmr', { jid, from_me, participant }),
      ]),
    );
  }

  #trazer({ id, crua }: Mensagem): No {
    // Throws if the message has no media in it, so a request for a plain text ends here.
    const { directPath, mediaKey } = assertMediaContent(crua);
    const resposta = proto.MediaRetryNotification.encode({
      stanzaId: id,
      directPath: this.#correio.arquivos.trazerDeNovo(directPath ?? ''),
      result: proto.MediaRetryNotification.ResultType.SUCCESS,
    }).finish();
    // The key is derived from the file's own media key, which the device already has from the
    // message, so no Signal session is needed. The message id goes in as additional data: the
    // answer opens only together with that id.
    const segredo = Buffer.from(mediaKey as Uint8Array);
    const chave = Buffer.from(hkdf(segredo, 32, { info: 'WhatsApp Media Retry Notification' }));
    // GCM must not use an iv twice with one key, so each answer draws a new one and sends it along
    // in enc_iv.
    const iv = randomBytes(12);
    return no('encrypt', {}, [
      no('enc_p', {}, aesEncryptGCM(resposta, chave, iv, Buffer.from(id))),
      no('enc_iv', {}, iv),
    ]);
  }

  /**
   * Without the list at the end, paraOsAparelhos would send to all linked devices; what is told
   * here concerns the new one alone.
   */
  #entreNos(aparelho: Aparelho, protocolMessage: proto.Message.IProtocolMessage): Promise<void> {
    return this.#correio.paraOsAparelhos(
      this.telefone,
      { protocolMessage },
      { from: this.telefone.pn, id: novoId(), type: 'text', category: 'peer', t: segundos(Date.now()) },
      [aparelho],
    );
  }
}

/**
 * The shop's end of a chat. The base class calls on these methods to carry messages, receipts and
 * signals, which go straight to the customer's object and, except for signals, to the linked
 * devices too.
 */
class ConversaDaLoja extends Conversa {
  readonly #loja: Loja;
  readonly #cliente: Cliente;
  readonly #correio: Correio;

  constructor(loja: Loja, cliente: Cliente, correio: Correio) {
    super(correio.arquivos);
    this.#loja = loja;
    this.#cliente = cliente;
    this.#correio = correio;
  }

  protected get outro(): string {
    return this.#cliente.endereco;
  }

  /**
   * Nothing is sent at all when the shop's phone is off. Otherwise the linked devices are served
   * first, each with an encrypted copy, and then the customer receives the bare content under the
   * same id and time.
   */
  protected async levar(crua: proto.IMessage, { id, quando, tipo, edicao }: Envio): Promise<void> {
    const { telefone } = this.#loja;
    if (!telefone.ligado) throw new Error("the shop's phone is off");
    const { pn, lid } = this.#cliente.telefone;
    // The customer's privacy decides which addresses a device gets to see: with 'aberto' the
    // shop's number leads and her lid is added, with 'oculto' it is the other way round, and with
    // 'secreto' her number is not mentioned.
    const enderecos = {
      aberto: { from: telefone.pn, recipient_lid: lid, peer_recipient_lid: lid },
      oculto: { from: telefone.lid, recipient_pn: pn, peer_recipient_pn: pn },
      secreto: { from: telefone.lid },
    }[this.#cliente.privacidade];
    // The wrapper names the chat, because the sender is the shop itself and would not tell a
    // device where the message belongs. An edit that is undefined is dropped by no().
    await this.#correio.paraOsAparelhos(
      telefone,
      { deviceSentMessage: { destinationJid: this.outro, message: crua } },
      { ...enderecos, recipient: this.outro, id, type: tipo, edit: edicao, t: segundos(quando) },
    );
    await this.#cliente.telefone.quandoLigado(() => this.#cliente.chegou(crua, { id, quando }));
  }

  /**
   * Each device gets one receipt per message: three ids and two devices make six. They let the
   * devices know that the shop has seen these messages on its phone.
   */
  protected confirmar(ids: string[], situacao: 'lida' | 'ouvida'): void {
    this.#cliente.confirmada(ids, situacao);
    for (const id of ids) {
      const atributos = { from: this.#loja.telefone.pn, recipient: this.outro, id, type: 'read-self' };
      for (const aparelho of this.#correio.aparelhos.values()) {
        aparelho.entregar(no('receipt', { ...atributos, t: segundos(Date.now()) }));
      }
    }
  }

  /**
   * The signal is just set as the present state on the customer's side; linked devices hear
   * nothing of it.
   */
  protected sinalizar(sinal: Sinal): void {
    this.#cliente.outroEsta = sinal;
  }
}
