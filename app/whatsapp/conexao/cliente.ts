import type { Registro } from '../../base/valores.ts';
import type { SemResposta, SentMessageStore } from './enviadas.ts';
import type { PastaDeChaves } from './pastaDeChaves.ts';

/** The terms on which the connection talks with a WhatsApp client. `clienteDoWhatsapp.ts` fulfils them. */

/** Addresses one message of one chat. `fromMe` tells whose the addressed message is. */
export interface ChaveDaMensagem {
  remoteJid: string;
  fromMe: boolean;
  id: string;
  participant?: string;
}

/** A message as WhatsApp delivers it, for the inbox's translation and for downloading its file. */
export interface MensagemCrua extends Registro {
  key: Registro;
}

export interface Citada {
  key: ChaveDaMensagem;
  texto: string;
}

export type Conteudo =
  | { texto: string }
  | { imagem: Uint8Array; legenda: string }
  | { documento: Uint8Array; mime: string; nome: string; legenda: string }
  /** A voice message. */
  | { audio: Uint8Array; mime: string; segundos?: number }
  | { reagir: ChaveDaMensagem; emoji: string }
  | { apagar: ChaveDaMensagem }
  | { editar: ChaveDaMensagem; texto: string };

export interface Recibo {
  remoteJid: string;
  fromMe: boolean;
  id: string;
  /** WhatsApp's own scale: 0 refused, 1 pending, 2 server, 3 delivered, 4 read, 5 played. */
  estado: number;
}

export interface Contato {
  /** All the addresses that are known to be this person's. */
  jids: string[];
  /** As saved on the shop's phone; empty when the person is not in its contact book. */
  salvo: string;
  /** As WhatsApp verified the business, or as the person chose it. */
  proprio: string;
}

export interface LoteDoHistorico {
  conversas: { jid: string; naoLidas: number }[];
  contatos: Contato[];
  mensagens: MensagemCrua[];
}

/** A client that has closed may still have something to say: what it had told WhatsApp "delivered". */
export interface EventosDoCliente {
  qr(texto: string): void;
  abriu(): void;
  fechou(motivo: 'removido-no-celular' | 'caiu'): void;
  /** Done when they would outlive a power cut. */
  mensagens(lote: MensagemCrua[]): Promise<void>;
  recibos(lista: Recibo[]): void;
  digitando(jid: string): void;
  historico(lote: LoteDoHistorico): void;
  contatos(lista: Contato[]): void;
  /** Two addresses, one of them hidden, turned out to be one person's. */
  mesmaPessoa(jid: string, outro: string): void;
}

interface OpcoesDaIda extends Pick<SemResposta, 'responde'> {
  id?: string;
  citar?: Citada;
}

/** An open client. Whatever waits for WhatsApp gives up after a while and then throws. */
export interface ClienteWhatsapp {
  /** The shop's number with the device, once it is known. */
  meuId(): string | null;
  /**
   * Throws when it will never leave. With an `id` it is done as well when the connection breaks meanwhile: whether it
   * arrived nobody knows then, and it goes out again over the next one.
   */
  enviar(jid: string, conteudo: Conteudo, opcoes?: OpcoesDaIda): Promise<void>;
  /** The same message once more, under its id: a phone that has it already shows it once. */
  reenviar(jid: string, id: string): Promise<void>;
  /** The address that WhatsApp has for a number, or null when the number has no WhatsApp. */
  procurarNumero(telefone: string): Promise<string | null>;
  foto(jid: string, tamanho: 'preview' | 'image'): Promise<string | null>;
  marcarVista(chave: ChaveDaMensagem): Promise<void>;
  presenca(
    estado: 'available' | 'unavailable' | 'composing' | 'recording' | 'paused',
    jid?: string,
  ): Promise<void>;
  grupos(): Promise<{ id: string; nome: string }[]>;
  /** Throws when the file is larger than `limite` bytes. */
  baixar(crua: MensagemCrua, limite: number): Promise<Uint8Array>;
  /** Closes and stays paired. */
  encerrar(): void;
  /** Unpairs. */
  sair(): Promise<void>;
}

/** What the client counts in, so that it does not deliver one message again without end. */
export interface ContadorDeReenvio {
  get<T>(chave: string): T | undefined;
  set<T>(chave: string, valor: T): void;
  del(chave: string): void;
  flushAll(): void;
}

export interface OpcoesDoCliente {
  /** WhatsApp's current version of the protocol; without it the library speaks its own. */
  versao: VersaoDoProtocolo | null;
  reenvios: ContadorDeReenvio;
  enviadas: Pick<SentMessageStore, 'guardar' | 'pegar' | 'respondida'>;
}

type VersaoDoProtocolo = [number, number, number];

/** The keys of one pairing, kept over all the connections that use them. */
export interface Pareamento {
  abrir(opcoes: OpcoesDoCliente, eventos: EventosDoCliente): ClienteWhatsapp;
}

export interface BibliotecaDoWhatsapp {
  lerPareamento(chaves: PastaDeChaves): Promise<Pareamento>;
  versaoDeAgora(): Promise<VersaoDoProtocolo | null>;
  /** The content of a sent message, as it travels. */
  codificar(conteudo: unknown): Uint8Array;
  decodificar(bytes: Uint8Array): unknown;
}
