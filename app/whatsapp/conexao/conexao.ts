import { setTimeout as esperar } from 'node:timers/promises';
import type { Resposta } from '../../base/resposta.ts';
import { registroDe } from '../../base/valores.ts';
import { type Ajustes, CaixaDeEntrada, type InboxMessage, type SavedConversation } from '../conversas.ts';
import {
  type AgendaSalva,
  batizarPelaAgenda,
  contatosDoAparelho,
  lerAgenda,
  type NomeNaAgenda,
} from './agenda.ts';
import { type Atendimento, NINGUEM_ATENDE } from './atendimento.ts';
import { conectar, desconectar, esquecerSessao, guardarSessao, reconectar } from './ciclo.ts';
import type { BibliotecaDoWhatsapp, ClienteWhatsapp, ContadorDeReenvio, Pareamento } from './cliente.ts';
import { carregarBiblioteca } from './clienteDoWhatsapp.ts';
import type { SentMessageStore } from './enviadas.ts';
import { enviar, enviarArquivo, enviarAudio, enviarImagem } from './envio.ts';
import { type Fotos, fotoDoContato, fotoGrandeDoContato } from './fotosDosContatos.ts';
import { type Midia, midia } from './midias.ts';
import {
  apagarConversa,
  apagarMensagem,
  apagarParaMim,
  editarMensagem,
  marcarConversa,
  marcarLida,
  reagir,
} from './operacoes.ts';
import type { PastaDeChaves } from './pastaDeChaves.ts';
import { resumo } from './resumo.ts';
import { situacao } from './situacao.ts';
import { statusDosContatosAgora, verStatus } from './statusDosContatos.ts';
import {
  type ArquivoParaEnviar,
  type ConnectionEvent,
  type ConnectionSnapshot,
  type ConnectionState,
  type ContatoDoAparelho,
  type ConversationSummary,
  ESTADOS,
  type GuardaDeMidias,
  type MediaResult,
  type OpcoesDeEnvio,
  type OpcoesDoTexto,
  type PhotoResult,
  type SendResult,
  type StatusPerson,
  type StatusPost,
  type TextSendResult,
  type VoiceNote,
} from './tipos.ts';

export interface OpcoesDaConexao {
  pastaDaSessao: string;
  aoMudar?: (evento: ConnectionEvent) => void;
  atendimento?: Partial<Atendimento>;
  /** Deletion marks and conversations of earlier runs. */
  conversasApagadas?: unknown;
  conversasGuardadas?: unknown;
  /** Messages that came after the conversations were last saved, and where the next ones are noted at once. */
  mensagensAnotadas?: unknown;
  anotar?: (mensagem: InboxMessage) => Promise<void>;
  /** The names that the shop saved on its phone, and who keeps them for the next run. */
  agendaSalva?: unknown;
  guardarAgenda?: (agenda: AgendaSalva) => void;
  /** Without one, media live in memory only. */
  guardaDeMidias?: GuardaDeMidias | null;
  esperar?: (ms: number) => Promise<unknown>;
  agora?: () => number;
  carregarBiblioteca?: () => Promise<BibliotecaDoWhatsapp>;
  desenharQr?: (texto: string) => Promise<string>;
}

/**
 * The program's one connection to the shop's WhatsApp number, as a linked device. It holds the state; what happens to
 * it stands in the files beside, one topic each.
 */
export class ConexaoWhatsapp {
  readonly pastaDaSessao: string;
  readonly aoMudar: (evento: ConnectionEvent) => void;
  readonly atendimento: Atendimento;
  readonly guardaDeMidias: GuardaDeMidias | null;
  readonly caixaDeEntrada: CaixaDeEntrada;
  readonly anotar: (mensagem: InboxMessage) => Promise<void>;
  readonly guardarAgenda: (agenda: AgendaSalva) => void;
  readonly esperar: (ms: number) => Promise<unknown>;
  readonly agora: () => number;
  readonly carregarBiblioteca: () => Promise<BibliotecaDoWhatsapp>;
  readonly desenharQr: (texto: string) => Promise<string>;

  estado: ConnectionState = ESTADOS.DESLIGADO;
  /** The pairing code as a picture, and the text it was drawn from. */
  qr: string | null = null;
  textoDoQr = '';
  meuNumero: string | null = null;
  /** The one live client. */
  socket: ClienteWhatsapp | null = null;
  /** Closes since the connection was last open. */
  tentativas = 0;
  /** No close may lead to a reconnection. */
  desligadoDeProposito = false;
  relogioDeReconexao: NodeJS.Timeout | undefined;
  /** Names the latest opening: what an earlier one still has to say about the connection is old. */
  abertura: symbol | null = null;
  abrindo: Promise<void> | null = null;
  /** The keys of the last session are being deleted. */
  despedida: Promise<void> | null = null;
  chaves: PastaDeChaves | null = null;
  pareamento: Pareamento | null = null;
  enviadas: SentMessageStore | null = null;
  reenvios: ContadorDeReenvio | null = null;

  /** The ids of what the last run noted after it had last saved the conversations. */
  readonly anotadasNoFim: ReadonlySet<unknown>;
  /** Whether those who were waiting when the last run ended have been announced. */
  retomou = false;
  /** Done when the line is open again. */
  proximaLinha = Promise.withResolvers<void>();
  /** Done when the latest message is noted on the disk. */
  ultimaNota: Promise<void> = Promise.resolve();
  /** What is leaving at this moment, by message id: it stands in no conversation yet. */
  readonly saindo = new Map<string, Promise<unknown>>();
  /** Files behind messages, by message id; those of the oldest messages go first. */
  readonly midias = new Map<string, Midia>();
  /** Posts of the last day, by id, and the ids of those that the shop has looked at. */
  readonly statusDosContatos = new Map<string, StatusPost>();
  readonly statusVistos = new Set<string>();
  /** Pictures of people, small and large, by conversation key. */
  readonly fotos: Fotos = new Map();
  readonly fotosGrandes: Fotos = new Map();
  filaDasFotos: Promise<unknown> = Promise.resolve();
  /** People who never wrote to the shop, with the moment at which each was or will be written to. */
  primeirosContatos: { telefone: string; quando: number }[] = [];
  proximaVezDeNumeroNovo = 0;
  /** Conversation key → when that person last gave a sign of typing. */
  readonly digitando = new Map<string, number>();
  /** Phone key → name, from the shop phone's contact book. */
  readonly agendaDoAparelho: Map<string, NomeNaAgenda>;

  constructor(opcoes: OpcoesDaConexao) {
    const { guardaDeMidias = null } = opcoes;
    this.pastaDaSessao = opcoes.pastaDaSessao;
    this.aoMudar = opcoes.aoMudar ?? (() => {});
    this.atendimento = { ...NINGUEM_ATENDE, ...opcoes.atendimento };
    this.guardaDeMidias = guardaDeMidias;
    this.esperar = opcoes.esperar ?? ((ms) => esperar(ms));
    this.agora = opcoes.agora ?? Date.now;
    this.carregarBiblioteca = opcoes.carregarBiblioteca ?? carregarBiblioteca;
    this.desenharQr =
      opcoes.desenharQr ??
      (async (texto) => (await import('qrcode')).toDataURL(texto, { margin: 1, width: 320 }));
    this.caixaDeEntrada = new CaixaDeEntrada({
      apagadas: opcoes.conversasApagadas,
      conversas: opcoes.conversasGuardadas,
      anotadas: opcoes.mensagensAnotadas,
      temMidia: guardaDeMidias ? (id) => guardaDeMidias.tem(id) : undefined,
      agora: this.agora,
    });
    const anotadas = Array.isArray(opcoes.mensagensAnotadas) ? opcoes.mensagensAnotadas : [];
    this.anotadasNoFim = new Set(anotadas.map((uma) => registroDe(uma).id));
    this.anotar = opcoes.anotar ?? (async () => {});
    this.guardarAgenda = opcoes.guardarAgenda ?? (() => {});
    this.agendaDoAparelho = lerAgenda(opcoes.agendaSalva);
    batizarPelaAgenda(this);
  }

  /** The client, while the connection is open. */
  get vivo(): ClienteWhatsapp | null {
    return this.estado === ESTADOS.LIGADO ? this.socket : null;
  }

  /** The shopkeeper's button: done when the client is there, and throws when there can be none. */
  conectar(): Promise<void> {
    return conectar(this);
  }

  /** At the start of the program, for a shop that is paired. Never throws, and never gives up. */
  reconectar(): Promise<void> {
    return reconectar(this);
  }

  /** Unpairs this computer. */
  desconectar(): Promise<void> {
    return desconectar(this);
  }

  /** At the end of the program: closes and stays paired. */
  guardarSessao(): void {
    guardarSessao(this);
  }

  esquecerSessao(): void {
    esquecerSessao(this);
  }

  /**
   * `ok` means that the text is the connection's business from now on: it stands in the conversation, and goes out over
   * every new line, after a restart too, until WhatsApp has answered. Its `recibo` tells that, or `recusada`, which also
   * comes after an hour without an answer. Without `ok` nothing goes out by itself any more, and whoever tries again
   * gives the same `id`: should the first have reached the customer after all, her phone shows one.
   *
   * Without a line there is no `ok`, at once. Only what answers a customer's message, without an `id` of its own,
   * waits some minutes for the next.
   */
  enviar(telefone: string, texto: string, opcoes?: OpcoesDoTexto): Promise<TextSendResult> {
    return enviar(this, telefone, texto, opcoes);
  }

  enviarImagem(
    telefone: string,
    imagem: Uint8Array,
    legenda?: string,
    opcoes?: OpcoesDeEnvio,
  ): Promise<SendResult> {
    return enviarImagem(this, telefone, imagem, legenda, opcoes);
  }

  /** A photo goes as a picture, anything else as a document. */
  enviarArquivo(
    telefone: string,
    arquivo: ArquivoParaEnviar,
    legenda?: string,
    opcoes?: OpcoesDeEnvio,
  ): Promise<SendResult> {
    return enviarArquivo(this, telefone, arquivo, legenda, opcoes);
  }

  enviarAudio(telefone: string, audio: VoiceNote, opcoes?: OpcoesDeEnvio): Promise<SendResult> {
    return enviarAudio(this, telefone, audio, opcoes);
  }

  /** The file behind a message. */
  midia(id: string, limite?: number): Promise<MediaResult> {
    return midia(this, id, limite);
  }

  /** An empty emoji takes the shop's reaction back. */
  reagir(telefone: string, id: string, emoji: string): Promise<Resposta> {
    return reagir(this, telefone, id, emoji);
  }

  /** For everybody, unlike `apagarParaMim`. */
  apagarMensagem(telefone: string, id: string): Promise<SendResult> {
    return apagarMensagem(this, telefone, id);
  }

  editarMensagem(telefone: string, id: string, texto: string): Promise<SendResult> {
    return editarMensagem(this, telefone, id, texto);
  }

  apagarParaMim(telefone: string, id: string): Resposta {
    return apagarParaMim(this, telefone, id);
  }

  marcarConversa(telefone: string, ajustes?: Ajustes): Resposta {
    return marcarConversa(this, telefone, ajustes);
  }

  apagarConversa(telefone: string): Resposta<{ telefone: string; apagadas: Record<string, number> }> {
    return apagarConversa(this, telefone);
  }

  marcarLida(telefone: string): ConversationSummary | null {
    return marcarLida(this, telefone);
  }

  statusDosContatosAgora(): StatusPerson[] {
    return statusDosContatosAgora(this);
  }

  verStatus(id: string): Promise<Resposta> {
    return verStatus(this, id);
  }

  fotoDoContato(telefone: string): Promise<PhotoResult> {
    return fotoDoContato(this, telefone);
  }

  fotoGrandeDoContato(telefone: string): Promise<PhotoResult> {
    return fotoGrandeDoContato(this, telefone);
  }

  situacao(): ConnectionSnapshot {
    return situacao(this);
  }

  conversa(telefone: string): ConversationSummary | null {
    return resumo(this.caixaDeEntrada.conversa(telefone));
  }

  conversasParaGuardar(): SavedConversation[] {
    return this.caixaDeEntrada.paraGuardar();
  }

  /** The deletion marks. Save them whenever the conversations are saved: a customer who writes again lifts hers. */
  conversasApagadas(): Record<string, number> {
    return this.caixaDeEntrada.listaDeApagadas();
  }

  contatosDoAparelho(busca?: string): ContatoDoAparelho[] {
    return contatosDoAparelho(this, busca);
  }
}
