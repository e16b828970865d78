import { setTimeout as esperar } from 'node:timers/promises';
import { CaixaDeEntrada, type InboxMessage, type SavedConversation } from '../conversas.ts';
import { contatosDoAparelho, type NomeNaAgenda } from './agenda.ts';
import { type Atendimento, NINGUEM_ATENDE } from './atendimento.ts';
import { conectar, desconectar, esquecerSessao, guardarSessao, reconectar } from './ciclo.ts';
import type { BibliotecaDoWhatsapp, ClienteWhatsapp, ContadorDeReenvio, Pareamento } from './cliente.ts';
import { carregarBiblioteca } from './clienteDoWhatsapp.ts';
import type { SentMessageStore } from './enviadas.ts';
import type { PastaDeChaves } from './pastaDeChaves.ts';
import { resumo, situacao } from './resumo.ts';
import {
  type ConnectionEvent,
  type ConnectionSnapshot,
  type ConnectionState,
  type ContatoDoAparelho,
  type ConversationSummary,
  ESTADOS,
  type GuardaDeMidias,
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
  anotar?: (mensagem: InboxMessage) => void;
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
  readonly caixa: CaixaDeEntrada;
  readonly anotar: (mensagem: InboxMessage) => void;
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

  /** Conversation key → when that person last gave a sign of typing. */
  readonly digitando = new Map<string, number>();
  /** Phone key → name, from the shop phone's contact book. */
  readonly agendaDoAparelho = new Map<string, NomeNaAgenda>();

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
    this.caixa = new CaixaDeEntrada({
      apagadas: opcoes.conversasApagadas,
      conversas: opcoes.conversasGuardadas,
      anotadas: opcoes.mensagensAnotadas,
      temMidia: guardaDeMidias ? (id) => guardaDeMidias.tem(id) : undefined,
      agora: this.agora,
    });
    this.anotar = opcoes.anotar ?? (() => {});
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

  situacao(): ConnectionSnapshot {
    return situacao(this);
  }

  conversa(telefone: string): ConversationSummary | null {
    return resumo(this.caixa.conversa(telefone));
  }

  conversasParaGuardar(): SavedConversation[] {
    return this.caixa.paraGuardar();
  }

  /** The deletion marks. Save them whenever the conversations are saved: a customer who writes again lifts hers. */
  conversasApagadas(): Record<string, number> {
    return this.caixa.listaDeApagadas();
  }

  contatosDoAparelho(busca?: string): ContatoDoAparelho[] {
    return contatosDoAparelho(this, busca);
  }
}
