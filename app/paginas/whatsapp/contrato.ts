import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';
import type { Resposta } from '../../base/resposta.ts';
import type { Ajustes } from '../../whatsapp/conversas.ts';
import type {
  AttendantChanges,
  AttendantRecord,
  CadastroLido,
  FalaComAIA,
  PerguntaDaGemini,
  ProdutoParaCadastrar,
  RespostaDaGemini,
  RespostaDaIA,
  RoboNaConversa,
} from './contrato/atendimento.ts';
import type {
  ConnectionEvent,
  ConnectionSnapshot,
  ConversationSummary,
  FileToSend,
  MediaForPage,
  SomDoWhatsapp,
  StatusPerson,
  VoiceNote,
} from './contrato/conexao.ts';
import type { ContactsAnswer, PedidoDoNumero } from './contrato/loja.ts';

export type * from './contrato/atendimento.ts';
export type * from './contrato/conexao.ts';
export type * from './contrato/loja.ts';

export const PONTE = 'whatsappDesktop';

export type Enviada = Resposta<{ conversa: ConversationSummary | null }>;
export type PausaDoRobo = Resposta<{
  telefone: string;
  /** Until when the shopkeeper has taken the robot out, in ms; 0 when he has not. */
  pausadoAte: number;
  /** Absent from an older phone app. */
  robo?: RoboNaConversa;
}>;

export interface ContratoDoWhatsapp {
  perguntas: {
    conectar(): ConnectionSnapshot;
    /**
     * With `aberta`, a conversation's key or nothing, only that one and the first ones of the list bring their messages;
     * each of the others does when it is marked as read.
     */
    situacao(aberta?: string): ConnectionSnapshot;
    desconectar(): ConnectionSnapshot;

    conversa(telefone: string): ConversationSummary | null;
    marcarLida(telefone: string): ConversationSummary | null;
    /** `citar` is the id of the message that this one answers. */
    enviar(
      telefone: string,
      texto: string,
      primeiroContato?: boolean,
      citar?: string | null,
    ): Resposta<{ id: string | null; conversa: ConversationSummary | null }>;
    enviarArquivo(
      telefone: string,
      arquivo: FileToSend,
      legenda?: string,
      primeiroContato?: boolean,
    ): Enviada;
    enviarAudio(telefone: string, audio: VoiceNote, primeiroContato?: boolean): Enviada;
    midia(id: string): Resposta<MediaForPage>;
    /** The shopkeeper chooses where; without choosing, `erro` is "cancelado". */
    salvarMidia(id: string, nome: string): Resposta<{ caminho?: string }>;
    /** Without a photo, or with one hidden from the shop, `url` is null. */
    fotoDoContato(telefone: string): Resposta<{ url: string | null }>;
    fotoGrandeDoContato(telefone: string): Resposta<{ url: string | null }>;

    /** An empty emoji takes the shop's reaction back. */
    reagir(telefone: string, id: string, emoji: string): Resposta;
    editarMensagem(telefone: string, id: string, texto: string): Enviada;
    apagarMensagem(telefone: string, id: string): Enviada;
    apagarParaMim(telefone: string, id: string): Resposta;
    marcarConversa(telefone: string, ajustes: Ajustes): Resposta;
    apagarConversa(telefone: string): Resposta;

    statusDosContatos(): Resposta<{ pessoas: StatusPerson[] }>;
    verStatus(id: string): Resposta;

    /** Only an exact false gives the conversation back to the robot. */
    pausarORobo(telefone: string, pausar?: boolean): PausaDoRobo;
    pausaDoRobo(telefone: string): PausaDoRobo;

    telefoneDaAgenda(telefone: string): { telefone: string | null };
    /** The open orders that a map pin may still join; with `todos`, everything this number ever ordered. */
    pedidosDoNumero(telefone: string, todos?: boolean): Resposta<{ pedidos: PedidoDoNumero[] }>;
    usarLocalizacaoNoPedido(
      pedidoId: string | number,
      latitude: number,
      longitude: number,
      substituirEndereco?: boolean,
    ): Resposta<{ endereco_do_mapa?: string | null }>;

    somAoChegar(): SomDoWhatsapp;
    definirSomAoChegar(ligado: boolean): SomDoWhatsapp;
    definirToqueDoWhatsapp(toque: string): SomDoWhatsapp;
    testarSom(): { tocou: boolean };

    atendimento(): AttendantRecord;
    definirAtendimento(ajustes: AttendantChanges): AttendantRecord;
    gemini(pergunta: PerguntaDaGemini): RespostaDaGemini;
    conversarComAIA(historico: FalaComAIA[]): RespostaDaIA;
    lerOPedidoDeCadastro(
      historico: FalaComAIA[],
      anexo: { mime: string; base64: string } | null,
    ): CadastroLido;
    /** With `incompleto` something did not enter; the same list may be sent again, and makes nothing twice. */
    cadastrarProdutos(
      produtos: ProdutoParaCadastrar[],
      naVitrine?: boolean,
    ): Resposta<{ recado: string; incompleto?: true }>;

    contatos(busca?: string): ContactsAnswer;
    adicionarContato(nome: string, telefone: string): Resposta<{ jaExistia: boolean }>;
    editarContato(id: string, nome: string, telefone: string): Resposta;
    excluirContato(id: string): Resposta;
  };
  ordens: object;
  eventos: {
    mudou: ConnectionEvent;
    /** The phone whose conversation somebody elsewhere in the program wants open here. */
    conversaPedida: string;
  };
}

export interface WhatsappDesktop extends NaPagina<ContratoDoWhatsapp> {
  aoMudar: Ouvir<ConnectionEvent>;
  aoPedirConversa: Ouvir<string>;
}

declare global {
  /** Absent where the page was opened outside the program. */
  var whatsappDesktop: WhatsappDesktop | undefined;
}
