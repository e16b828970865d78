import type { AttendantOption, TipoDeOpcao } from '../../paginas/whatsapp/contrato/atendimento.ts';
import type { InboxMessage } from '../conversas/tipos.ts';
import type { CampoDoFechamento } from '../pedido/fechamentoDoPedido.ts';
import type { RespostasDaLoja } from '../pedido/respostas.ts';
import type {
  CartLine,
  ChatOrderBody,
  ClosingRecord,
  JoinOrderBody,
  MenuDish,
  ShopCapabilities,
} from '../pedido/tipos.ts';
import type { AddOffer, BotCatalogItem, OrderDoubt, ShownProduct } from '../produtos/tipos.ts';
import type { AiSuggestion } from './ia/tipos.ts';

/** A message as the connection hands it over, from the customer or from the shop's own phone. */
export interface MensagemRecebida
  extends Pick<InboxMessage, 'telefone' | 'texto' | 'tipo' | 'minha' | 'quando' | 'nome'>,
    Partial<Pick<InboxMessage, 'latitude' | 'longitude'>> {
  /** The AI had this message already and made nothing of it. */
  semIA?: boolean;
}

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
  | 'só a conversa explica: a IA decide'
  | 'menu já foi há pouco'
  | 'menu vazio'
  | 'já avisei há pouco que não ouço áudio'
  | 'já pedi para repetir o áudio vezes demais';

/** A word that found nothing, and the product that the customer then found by another word. */
export interface SlangVote {
  termo: string;
  produto: string;
}

/** The order that this customer placed last. */
export interface LastOrderMemo {
  id: string;
  /** The number that people use; may be empty. */
  numero: string;
  em: number;
}

/** What the robot does with a message. The connection carries it out. */
export type ReplyPlan = (
  | { acao: 'nada'; motivo: MotivoDoSilencio; paraAIA?: true }
  /** `menuAntes` is the menu that the customer had before her until then. */
  | { acao: 'menu'; texto: string; motivo?: 'número fora da lista'; menuAntes: MenuSent | null }
  | { acao: 'opcao'; opcao: MenuOption }
  /** `codigo` goes to the point of sale as the code of a tab. */
  | { acao: 'identificar'; codigo: string }
  /** Today's menu, as a poster where that is possible. */
  | { acao: 'cardapio'; texto: string }
  /** `duvida` where it asks which of several she means. */
  | { acao: 'pedido'; texto: string; duvida?: boolean; naoAchei?: readonly string[]; aprendido?: SlangVote }
  /** `ficaComALoja` where it tells her that a person answers. */
  | {
      acao: 'produto';
      texto: string;
      termo?: string;
      achou: boolean;
      aprendido?: SlangVote;
      ficaComALoja?: boolean;
    }
  | { acao: 'audio'; texto: string }
  /** Small talk of the AI. */
  | { acao: 'conversa'; texto: string }
  /** To be posted once. `total` is what the customer saw; the server decides what is paid. */
  | {
      acao: 'pedido-fechado';
      carrinho: readonly CartLine[];
      fechamento: ClosingRecord;
      corpo: ChatOrderBody;
      total: number;
    }
  /** To be added to `pedido`, once. */
  | {
      acao: 'somar-ao-pedido';
      pedido: LastOrderMemo;
      carrinho: readonly CartLine[];
      corpo: JoinOrderBody;
    }
) & {
  /** Somebody, or something, that understands more may answer instead. */
  naoEntendeu?: true;
  /** The words of a voice message, when this answers one. */
  ouvido?: string;
  /** An AI had its part in it, and took its time. */
  daIA?: true;
};

/** The menu as it was sent: its numbers mean what the customer reads, whatever the menu has become. */
export interface MenuSent {
  em: number;
  opcoes: readonly MenuOption[];
}

/** An order that is being put together. It is forgotten whole: nothing of it reaches the next one. */
export interface PedidoAberto {
  /** When the customer and the robot last worked on it. */
  desde: number;
  carrinho: readonly CartLine[];
  /** What the last message put in, which "deixa" takes back. */
  entrou: readonly CartLine[];
  /** Names of what she asked more of than one item may have; told with the next look at the cart. */
  cortados: readonly string[];
  /** Which one of several products; the first one has been asked. */
  duvidas: readonly DuvidaAberta[];
  /** Set aside while the customer spoke of something else; they are asked again. */
  duvidasGuardadas: readonly DuvidaAberta[];
  /** The question that waits for an answer while the order is being closed. */
  perguntando: CampoDoFechamento | 'juntar' | 'confirmar' | null;
  /** The answers so far. They outlive a change of the cart. */
  respostas: ClosingRecord;
  /** How she wants it, in her own words: for the shop to read. */
  notas: readonly string[];
  /** The link to the web store went out, with the choice to close here. */
  ofereceuAVitrine: boolean;
}

export interface DuvidaAberta extends OrderDoubt {
  /** The message that it came from, by `leitura`. */
  leitura: number;
}

/** Products that were shown, for her to take. */
export interface Oferta {
  opcoes: readonly AddOffer[];
  em: number;
  /** The words of all that she asked about, as an order. */
  tudo?: string;
  /** A yes takes the whole. */
  juntas?: boolean;
  /** She has heard of them in an AI's words, which number nothing. */
  semNumeros?: boolean;
}

/** What the robot remembers of one chat, in memory only. Times are milliseconds; 0 is never. */
export interface ConversationState {
  telefone: string;
  /** As the customer calls herself in WhatsApp. */
  nome: string;
  /** Kept by the connection for its own use. */
  reservaDoVendedorEm?: number;

  /** The last use of this record. */
  em: number;
  /** Automatic replies of the last hour. */
  envios: number[];
  menu: MenuSent | null;
  silencioAte: number;
  pausadoAte: number;
  lojaFalouEm: number;
  /** The same, where it was surely a person: a shop's phone also sends greetings by itself. */
  genteRespondeuEm: number;
  pediOCodigoEm: number;
  /** When it last told her that it found nothing in her words. */
  desencontroEm: number;
  avisouDoAudioEm: number;
  /** When the customer was asked to repeat a voice message. */
  naoEntendi: number[];

  pedido: PedidoAberto | null;
  oferta: Oferta | null;
  /** What "esse" means. `em` is when the robot listed them. */
  mostrados: { produtos: readonly ShownProduct[]; em: number };
  /** When the robot answered with dishes of today and asked for their numbers. */
  pratosEm: number;
  /** What the AI has just offered. */
  sugeridos: { itens: readonly AiSuggestion[]; em: number } | null;
  /** Waits for the customer to say it in another way. */
  naoAchado: { termo: string; em: number; leitura: number } | null;
  /** Counts the messages read as an order by names. */
  leitura: number;
  ultimoPedido: LastOrderMemo | null;
  /** The customer chose a new order instead of joining the last one. */
  naoJuntar: boolean;
  /** The customer chose to close here instead of in the web store. */
  fecharAqui: boolean;
}

/** The shop as the attendant knows it. The connection keeps it fresh. */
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

/** One message's turn: the shop, this chat, and now. */
export interface Vez extends Readonly<DadosDaLoja> {
  /** The catalogue with today's dishes: what an order can name. */
  readonly aVenda: readonly BotCatalogItem[];
  readonly opcoes: readonly MenuOption[];
  /** Orders are taken in the chat. */
  readonly pedidos: boolean;
  readonly comIA: boolean;
  readonly estado: ConversationState;
  readonly agora: number;
}
