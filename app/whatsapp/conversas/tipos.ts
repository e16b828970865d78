/** A phone written in any form, or a conversation key; a missing one finds nothing. */
export type Telefone = string | null | undefined;

export type TipoDeMensagem = 'texto' | 'imagem' | 'video' | 'audio' | 'documento' | 'localizacao' | 'contato';

interface Conteudo {
  /** The text, the caption, or a label such as "📷 Foto". */
  texto: string;
  tipo: TipoDeMensagem;
  /** A file stands behind the label and can be fetched by the message's id. */
  midia?: boolean;
  mime?: string;
  latitude?: number | null;
  longitude?: number | null;
  lugar?: string;
  endereco?: string;
  mapa?: string;
}

export interface MessageContent extends Conteudo {
  nome?: string;
  protocolo?: never;
}

export interface OrdemDoConteudo {
  protocolo: true;
  acao: 'apagar' | 'editar' | 'reagir';
  alvoId: string;
  texto: string;
}

export interface Citacao {
  id: string;
  texto: string;
}

export interface Reacoes {
  loja?: string;
  cliente?: string;
}

/** How long each stage of an automatic reply took, in milliseconds; null where it was not measured. */
export interface RobotTiming {
  total: number | null;
  chegada: number | null;
  fila: number | null;
  dados: number | null;
  pensar: number | null;
  pausa: number | null;
  envio: number | null;
  a: { quando: number | null; texto: string };
}

interface Cabecalho {
  id: string | null;
  telefone: string;
  /** The hidden address's key, also when the phone behind it is known. */
  lid?: string | null;
  /** The address to answer on, as WhatsApp gave it. */
  jid?: string | null;
  /** The name the sender chose in WhatsApp; on the shop's own messages, the shop's. */
  nome: string | null;
  minha: boolean;
  quando: number;
  citacao?: Citacao | null;
}

export interface InboxMessage extends Cabecalho, Conteudo {
  nomeDoArquivo?: string;
  apagada?: true;
  editada?: true;
  recibo?: number;
  /** WhatsApp took it and refused it afterwards: it never reached the customer, and nothing sends it again. */
  recusada?: true;
  reacoes?: Reacoes;
  /** The customer's message that the robot answered with this one; others of hers may still wait. */
  responde?: string;
  /** Whether the robot is done with this one of the customer's, also when it had nothing to say. */
  atendida?: boolean;
  robo?: RobotTiming;
  chegouEm?: number;
  /** Came back from the saved conversations without its file. */
  midiaNoCelular?: true;
  protocolo?: never;
}

/** A deletion, an edit or a reaction: it changes the message `alvoId` and is never a line of its own. */
export interface ProtocolOrder extends Cabecalho, OrdemDoConteudo {}

export interface Conversation {
  telefone: string;
  jid: string | null;
  nome: string | null;
  /** Oldest first. */
  mensagens: InboxMessage[];
  naoLidas: number;
  /** 0, or the pin order: the larger, the later it was pinned. */
  fixada: number;
  arquivada: boolean;
  arquivadaEm: number;
  favorita: boolean;
  /** Since when she waits for a person of the shop, as the robot has promised her; 0 when she does not. */
  esperaGenteDesde: number;
}

export interface SavedConversation extends Omit<Conversation, 'mensagens'> {
  mensagens: Omit<InboxMessage, 'midia'>[];
}
