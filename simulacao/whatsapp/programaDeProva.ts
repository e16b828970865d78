/** The least program that lives with WhatsApp: it links itself, comes back after every break, and notes what it hears. */
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import makeWASocket, {
  type BaileysEventMap,
  DisconnectReason,
  downloadMediaMessage,
  useMultiFileAuthState as lerCredenciais,
  type proto,
  type WAMessage,
  type WASocket,
} from 'baileys';
import { esperar } from '../computador/esperar.ts';
import type { Whatsapp } from './whatsapp.ts';

const CALADO = {
  level: 'silent',
  child: () => CALADO,
  trace() {},
  debug() {},
  info() {},
  warn() {},
  error() {},
};

class ProgramaDeProva {
  /** All messages, live and late, without those that only the devices tell each other. */
  readonly mensagens: WAMessage[] = [];
  readonly historico: WAMessage[] = [];
  /** Why each line ended, as numbers. */
  readonly quedas: (number | undefined)[] = [];
  readonly #eventos: Partial<BaileysEventMap>[] = [];
  readonly #pasta = mkdtempSync(join(tmpdir(), 'whatsapp-'));
  #socket: WASocket | undefined;
  #parado = false;
  aberto = false;
  qr = '';

  get socket(): WASocket {
    if (!this.#socket) throw new Error('not connected yet');
    return this.#socket;
  }

  /** All that was heard under this name, oldest first. */
  eventos<Nome extends keyof BaileysEventMap>(nome: Nome): BaileysEventMap[Nome][] {
    return this.#eventos.filter((lote) => nome in lote).map((lote) => lote[nome] as BaileysEventMap[Nome]);
  }

  async conectar(): Promise<void> {
    this.#parado = false;
    const { state: auth, saveCreds } = await lerCredenciais(this.#pasta);
    const socket = makeWASocket({ auth, logger: CALADO, emitOwnEvents: false, markOnlineOnConnect: false });
    this.#socket = socket;
    socket.ev.on('creds.update', saveCreds);
    socket.ev.process((lote) => {
      this.#eventos.push(lote);
      for (const mensagem of lote['messages.upsert']?.messages ?? []) {
        if (!conversaDeAparelhos(mensagem.message)) this.mensagens.push(mensagem);
      }
      this.historico.push(...(lote['messaging-history.set']?.messages ?? []));
    });
    socket.ev.on('connection.update', async ({ qr, connection, lastDisconnect }) => {
      this.qr = qr ?? this.qr;
      this.aberto = connection === 'open' || (this.aberto && connection !== 'close');
      if (connection !== 'close') return;
      // What it had gathered while catching up would be lost with the line.
      socket.ev.flush();
      const codigo = (lastDisconnect?.error as { output?: { statusCode: number } })?.output?.statusCode;
      this.quedas.push(codigo);
      if (!this.#parado && codigo !== DisconnectReason.loggedOut) await this.conectar();
    });
  }

  async baixar(mensagem: WAMessage): Promise<Buffer> {
    try {
      return await downloadMediaMessage(mensagem, 'buffer', {});
    } catch {
      // The library offers to do this by itself, but looks for the error's number in the wrong place.
      return downloadMediaMessage(await this.socket.updateMediaMessage(mensagem), 'buffer', {});
    }
  }

  async parar(): Promise<void> {
    this.#parado = true;
    await this.#socket?.end(undefined);
  }
}

const conversaDeAparelhos = (conteudo?: proto.IMessage | null) =>
  Boolean(
    conteudo?.protocolMessage?.historySyncNotification ?? conteudo?.protocolMessage?.appStateSyncKeyShare,
  );

/** Linked, and all that the phone tells in the beginning has been heard. */
export async function abrirPrograma(whatsapp: Whatsapp): Promise<ProgramaDeProva> {
  const programa = new ProgramaDeProva();
  await programa.conectar();
  whatsapp.loja.lerCodigo(await esperar(() => programa.qr));
  await esperar(() => programa.eventos('messaging-history.set').some(({ progress }) => progress === 100));
  return programa;
}
