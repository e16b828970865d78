import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import type { AttendantOption, TipoDeOpcao } from '../../paginas/whatsapp/contrato/atendimento.ts';
import type { Falta, Mostrado } from '../../produtos/pedidoLido.ts';
import type { BotCatalogItem, CartLine, OrderDoubt } from '../../produtos/tipos.ts';
import type { InboxMessage } from '../conversas/tipos.ts';
import type { RespostasDaLoja } from '../pedido/respostas.ts';
import type {
  ChatOrderBody,
  ClosingRecord,
  JoinOrderBody,
  MenuDish,
  ShopCapabilities,
} from '../pedido/tipos.ts';

/** A message as the robot hands it over, from the customer or from the shop's own phone. */
export interface MensagemRecebida
  extends Pick<InboxMessage, 'telefone' | 'texto' | 'tipo' | 'minha' | 'quando' | 'nome'>,
    Partial<Pick<InboxMessage, 'latitude' | 'longitude'>> {}

/** What became of a voice message that the program tried to hear. */
export type HeardAudio = { texto: string | null } | { longo: true; texto: null };

/** One line of the menu. */
export interface MenuOption {
  /** What the customer types. */
  id: number;
  titulo: string;
  tipo: TipoDeOpcao;
  /** Any of these chooses it without the menu. */
  palavras: readonly string[];
  /** The answer; empty where it comes from elsewhere, such as the bill. */
  texto: string;
}

/** Read by other parts of the program: the wording is fixed. */
export type MotivoDoSilencio =
  | 'atendimento desligado'
  | 'sem telefone'
  | 'quem falou foi a loja'
  | 'mensagem velha'
  | 'robô pausado pelo lojista nesta conversa'
  | 'conversa com atendente humano'
  | 'teto de respostas da hora'
  | 'menu já foi há pouco'
  | 'menu vazio'
  | 'já avisei há pouco que não ouço áudio'
  | 'já pedi para repetir o áudio vezes demais';

/** A word that found nothing, and the product that the customer then found by another word. */
interface SlangVote {
  termo: string;
  produto: string;
}

/** The order that this customer placed last. */
export interface LastOrderMemo {
  id: string;
  /** The number that people use; may be empty. */
  numero: string;
  em: number;
  /** Who sees that its PIX is paid; null where it has none. */
  pix: 'servidor' | 'loja' | null;
  /** She has said that she paid, and was thanked. */
  pagou: boolean;
}

/** The bell rings at once, when she says no more, or only if she says nothing at all to what has probably answered her. */
export type FicaComALoja = 'chamando' | 'para ver' | 'para conferir';

/** What the robot does with a message. The robot carries it out. */
export type ReplyPlan = (
  | { acao: 'nada'; motivo: MotivoDoSilencio }
  | { acao: 'menu'; texto: string; motivo?: 'número fora da lista' }
  | { acao: 'opcao'; opcao: MenuOption }
  /** `codigo` goes to the point of sale as the code of a tab. */
  | { acao: 'identificar'; codigo: string }
  /** Today's menu, as a poster where that is possible. */
  | { acao: 'cardapio'; texto: string }
  /** The order as it stands now, with all else that the message asked. */
  | { acao: 'pedido'; texto: string; naoAchei?: readonly string[]; aprendido?: SlangVote }
  | { acao: 'produto'; texto: string; termo?: string; achou: boolean; aprendido?: SlangVote }
  | { acao: 'audio'; texto: string }
  /** Small talk. */
  | { acao: 'conversa'; texto: string }
  /** To be posted once. The server decides what is paid. */
  | {
      acao: 'pedido-fechado';
      carrinho: readonly CartLine[];
      fechamento: ClosingRecord;
      corpo: ChatOrderBody;
      /** To what she asked beside her yes. */
      respostas: readonly string[];
    }
  /** To be added to `pedido`, once. The server takes no wishes with it: `notas` are for a person to pass on. */
  | {
      acao: 'somar-ao-pedido';
      pedido: LastOrderMemo;
      carrinho: readonly CartLine[];
      corpo: JoinOrderBody;
      notas: readonly string[];
    }
) & {
  /** Not a word of it was understood: somebody, or something, that understands more may answer instead. */
  naoEntendeu?: true;
  /** The words of a voice message, when this answers one. */
  ouvido?: string;
  /** It says nothing but how the order stands, which the answer to her next words says too. */
  cabeNaProxima?: true;
  /** An AI had its part in it, and took its time. */
  daIA?: true;
  /** People have to see it: they are called at once, or when she says no more. */
  ficaComALoja?: FicaComALoja;
};

/** The menu as it was sent: its numbers mean what the customer reads, whatever the menu has become. */
interface MenuSent {
  em: number;
  opcoes: readonly MenuOption[];
}

/** An order that is being put together. It is forgotten whole: nothing of it reaches the next one. */
export interface PedidoAberto {
  /** When the customer and the robot last worked on it. */
  readonly desde: number;
  readonly carrinho: readonly CartLine[];
  /** Which one of several products; the first one is asked next. */
  readonly duvidas: readonly OrderDoubt[];
  /** What she has said of delivery and payment, asked or not. */
  readonly respostas: ClosingRecord;
  /** How she wants it, in her own words: for the shop to read. */
  readonly notas: readonly string[];
  /** She has said that this is all: what is missing is asked, one thing at a time. */
  readonly fechando: boolean;
  /** She closes in the chat instead of in the web store. */
  readonly aqui: boolean;
  /** She was asked for a street and a number where she had named only a place. */
  readonly pediuARua: boolean;
  /** Whether it belongs to her earlier order; null before she has said so. */
  readonly junta: boolean | null;
}

/** What she has said of an order beside its goods. */
export type Dito = Partial<Pick<PedidoAberto, 'respostas' | 'notas' | 'fechando'>>;

/** What is being spoken of. Each answer of the robot replaces it whole, so nothing outlives its question. */
export interface Assunto {
  readonly em: number;
  /** False where she wrote on, and the answer was kept back for the next one. */
  readonly leu: boolean;
  /** She was told what probably answers her: "não era isso" wants a person. */
  readonly talvez: boolean;
  /** The question that the answer ended with. */
  readonly pergunta: PerguntaNoAr;
  /** How often it was asked in a row. */
  readonly vezes: number;
  /** Products that were shown, in the order of their numbers: "esse", "o 2", "um de cada". */
  readonly mostrados: readonly Mostrado[];
  /** Those of the answers before, while she has taken none: "quero os dois". */
  readonly antes: readonly Mostrado[];
  /** What her last message put into the cart: "mais uma", "na verdade são 3". */
  readonly entraram: readonly CartLine[];
  /** What left with it, or was not to be had: "põe guaraná no lugar". */
  readonly faltaram: readonly Falta[];
}

/** A chat as it stands after an answer. Never changed, only replaced: a reading can be tried and thrown away. */
export interface Conversa {
  readonly pedido: PedidoAberto | null;
  readonly assunto: Assunto;
  readonly menu: MenuSent | null;
  readonly pediuOCodigoEm: number;
  readonly avisouDoAudioEm: number;
  /** When she last sent what only people can see: a photo, a video, a document. */
  readonly mandouFotoEm: number;
  /** When something that she asked was left to people, who may be answering by now. */
  readonly deixouComALojaEm: number;
  /** When the customer was asked to repeat a voice message. */
  readonly naoOuviu: readonly number[];
  /** Waits for the customer to say it in another way. */
  readonly naoAchado: TermoPerdido | null;
  /** What she said of somebody's health before she ordered: whoever prepares it reads it too. */
  readonly deSaude: string;
  readonly ultimoPedido: LastOrderMemo | null;
}

export interface TermoPerdido {
  termo: string;
  em: number;
  /** What was asked back about the same message: no other way of saying the word. */
  duvidas: readonly string[];
}

/** What the robot says, and the chat as it stands once that has left. */
export interface Decisao {
  plano: ReplyPlan;
  depois: Conversa;
}

/** What the robot keeps of one chat, in memory only. Times are milliseconds; 0 is never. */
export interface ConversationState {
  telefone: string;
  /** As the customer calls herself in WhatsApp. */
  nome: string;
  /** When the maker's seller, for want of an answer, last sent its standing one. */
  reservaDoVendedorEm?: number;

  /** The last use of this record. */
  em: number;
  /** Automatic replies of the last hour. */
  envios: number[];
  silencioAte: number;
  /** The robot is silent because she complained. */
  reclamou: boolean;
  pausadoAte: number;
  lojaFalouEm: number;
  /** The same, where it was surely a person: a shop's phone also sends greetings by itself. */
  genteRespondeuEm: number;
  conversa: Conversa;
}

/** The shop as the attendant knows it. The robot keeps it fresh. */
export interface DadosDaLoja {
  ligado: boolean;
  nomeDaLoja: string;
  /** There is a point of sale, which knows the bills. */
  temPdv: boolean;
  cardapio: readonly MenuDish[];
  /** Null when nobody could ask: then no order is closed. */
  loja: ShopCapabilities | null;
  /** Empty when there is none, or nobody could ask: product questions are left to a person. */
  catalogo: readonly BotCatalogItem[];
  linkDaVitrine: string;
  boasVindas: string;
  /** The line that says who answers; null for the built-in one. */
  linhaDoRobo: string | null;
  /** The shop's own menu; null for the built-in one. */
  opcoesProprias: readonly AttendantOption[] | null;
  respostas: RespostasDaLoja;
}

/** One message's turn: the shop, this chat, and now. Nothing in it changes. */
export interface Vez extends Readonly<DadosDaLoja> {
  /** The catalogue with today's dishes: what an order can name. */
  readonly aVenda: readonly BotCatalogItem[];
  readonly opcoes: readonly MenuOption[];
  /** Orders are taken in the chat. */
  readonly pedidos: boolean;
  readonly estado: Readonly<ConversationState>;
  readonly agora: number;
}
