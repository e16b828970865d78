import type { Atendentes } from '../../../base/ponte/contrato.ts';
import type { AttendantRecord } from '../../../paginas/whatsapp/contrato/atendimento.ts';
import type { ContratoDoWhatsapp } from '../../../paginas/whatsapp/contrato.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { AiCartContext, AiReading, AiSuggestion } from '../../atendente/ia/tipos.ts';
import type { ShopCapabilities } from '../../pedido/tipos.ts';
import type { AjustesDeFora } from '../ajustes.ts';
import type { Vendedor } from './vendedor.ts';

/** The terms on which the robot talks with an AI. */

/** One earlier message of a chat. */
export interface ConversationTurn {
  /** The shop wrote it. */
  minha: boolean;
  texto: string;
}

/** A photo, a voice message or a document, as it travels inside a question. */
export interface InlineMedia {
  /** Without parameters. */
  mime: string;
  base64: string;
}

/** The shop as the AI may speak of it. */
export interface ShopDataForAI {
  nomeDaLoja: string;
  linkDaVitrine: string;
  /** Null when nobody could ask. */
  loja: ShopCapabilities | null;
  catalogo: readonly BotCatalogItem[];
  /** Orders are taken in the chat. */
  pedidosPelaConversa: boolean;
  /** What the shop itself answers by its menu, each text below its title: its hours, its address, its fees, its keys. */
  textosDaLoja: readonly string[];
}

export interface AiConversationInput extends ShopDataForAI {
  /** The customer's words; empty for a photo without any. */
  mensagem: string;
  /** Oldest first. */
  anteriores: readonly ConversationTurn[];
  /** What the rules would answer; empty when they would keep silent. */
  respostaDoRobo: string;
  midia: InlineMedia | null;
  carrinho: AiCartContext['carrinho'];
}

/** `texto` is empty when it did not pass; what the customer ordered still counts. */
export interface AiOrderReply {
  texto: string;
  pedido: AiReading | null;
  /** The text says that it is noted: without the order it would be a lie. */
  prometeOPedido: boolean;
  sugeridos: readonly AiSuggestion[];
}

export type Transcription = { texto: string } | { longo: true };

interface AteQuando {
  /** Nobody waits for the answer any longer. */
  sinal?: AbortSignal;
}

/** Null for whatever could not be asked, or may not be said. None of it ever rejects. */
export interface IaDoRobo {
  /** A key that may work is stored. */
  tem(): boolean;
  conversar(dados: AiConversationInput, opcoes?: AteQuando): Promise<string | null>;
  conversarComPedido(dados: AiConversationInput, opcoes?: AteQuando): Promise<AiOrderReply | null>;
  entender(
    texto: string,
    anteriores: readonly ConversationTurn[],
    contexto: AiCartContext,
    opcoes?: AteQuando,
  ): Promise<AiReading | null>;
  transcrever(bytes: Uint8Array, opcoes?: AteQuando & { mime?: string }): Promise<Transcription | null>;
}

/** What the AI tab and the settings ask. */
type PerguntasDaIA = Atendentes<
  Pick<
    ContratoDoWhatsapp['perguntas'],
    'gemini' | 'conversarComAIA' | 'lerOPedidoDeCadastro' | 'cadastrarProdutos'
  >
>;

/** Of the shop, what those questions need. */
export interface LojaParaAIA {
  dadosFrescos(): Promise<ShopDataForAI>;
  atendimento(): AttendantRecord;
}

/** All that the shop's WhatsApp takes of an AI. */
export interface IaDoWhatsapp {
  doRobo: IaDoRobo;
  vendedor: Vendedor;
  ajustes: AjustesDeFora;
  perguntas(loja: LojaParaAIA): PerguntasDaIA;
}

/** For a shop without an AI. */
export const SEM_IA: IaDoRobo = {
  tem: () => false,
  conversar: async () => null,
  conversarComPedido: async () => null,
  entender: async () => null,
  transcrever: async () => null,
};
