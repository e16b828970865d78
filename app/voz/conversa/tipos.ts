import type { Periodo, TillProduct } from '../tipos.ts';
import type { ASSUNTOS, FORMAS } from './acoes.ts';

export type FormaDePagar = (typeof FORMAS)[number];
export type Assunto = (typeof ASSUNTOS)[number];

/** How the AI names products in one turn: by their numbers in the till's list. */
export interface NumberedCatalogue {
  /** The whole list, from 1. */
  porNumero: ReadonlyMap<number, TillProduct>;
  porId: ReadonlyMap<string, number>;
  /** Those that the AI is shown. */
  linhas: readonly string[];
  /** Some are not shown: it has to search for them. */
  cortado: boolean;
  total: number;
}

/** What stands on the till's screen. */
export interface ScreenSnapshot {
  aba: string;
  /** The title of the top window; empty without one. */
  janela: string;
  botoes: string[];
  campos: string[];
}

export type TillSituation =
  | { semCaixa: true }
  | {
      semCaixa?: undefined;
      caixaAberto: boolean;
      carrinho: {
        /** It is the bill of a table. */
        comanda: boolean;
        total: number;
        itens: { codigo: string; nome: string; quantidade: number }[];
      };
      tela?: ScreenSnapshot;
    };

export interface RememberedUtterance {
  quem: 'eu' | 'ela';
  texto: string;
  quando: number;
}

/** An amount of money, or a part of what it is taken from. */
export type ValorOuParte =
  { valor: number; percentual?: undefined } | { percentual: number; valor?: undefined };

export interface MudancasDoProduto {
  preco?: number;
  custo?: number;
  estoque?: number;
  ncm?: string;
  nome?: string;
  categoria?: string;
}

export interface ProdutoNovo extends Omit<MudancasDoProduto, 'nome' | 'preco'> {
  nome: string;
  preco: number;
  /** The barcode. */
  codigo?: string;
  porPeso: boolean;
}

export type AcaoNaVitrine =
  | { tipo: 'loja'; campo: 'nome' | 'categoria'; texto: string }
  | { tipo: 'loja'; campo: 'abrir' | 'fechar' }
  | { tipo: 'vitrine'; campo: 'preco' | 'estoque'; termo: string; valor: number }
  | { tipo: 'vitrine'; campo: 'tirar' | 'voltar' | 'editar'; termo: string }
  | { tipo: 'mostrar_razidi'; tela: string };

export type Leitura =
  | { tipo: 'consultar'; assunto: Assunto; nome: string; periodo: Periodo }
  | { tipo: 'procurar'; termo: string };

/** What the AI asked for and every check let through. */
export type VoiceAction =
  | Leitura
  | AcaoNaVitrine
  | { tipo: 'colocar'; produto: TillProduct; quantidade: number }
  /** Without a quantity the whole line leaves the cart. */
  | { tipo: 'tirar'; produto: TillProduct; quantidade: number | null }
  | { tipo: 'trocar'; sai: TillProduct; entra: TillProduct }
  | {
      tipo: 'pagar';
      forma: FormaDePagar;
      cliente: string;
      /** Closes the sale; else the payment is only opened. */
      finalizar: boolean;
      /** The cash handed over. */
      recebido: number | null;
    }
  /** On a customer's account, without the cart. */
  | { tipo: 'anotar'; produto: TillProduct; quantidade: number; cliente: string }
  /** The change money; null when the till has to ask for it. */
  | { tipo: 'abrir_caixa'; valor: number | null }
  | { tipo: 'fechar_caixa' | 'fechar_janela' | 'abrir_gaveta' }
  | { tipo: 'ir_para'; tela: string }
  | { tipo: 'pix_avulso'; valor: number; forma: FormaDePagar; texto: string }
  | ({ tipo: 'desconto'; produto?: TillProduct } & ValorOuParte)
  | ({ tipo: 'acrescimo' } & ValorOuParte)
  | ({ tipo: 'cadastrar_produto' } & ProdutoNovo)
  | { tipo: 'editar_produto'; produto: TillProduct; mudar: MudancasDoProduto }
  | { tipo: 'entrada_estoque'; produto: TillProduct; quantidade: number }
  /** `confirmado`: the shopkeeper said yes to a button that deletes. */
  | { tipo: 'clicar'; texto: string; confirmado: boolean }
  | { tipo: 'preencher'; campo: string; texto: string }
  | { tipo: 'apertar'; tecla: string; confirmado: boolean }
  | { tipo: 'sangria' | 'suprimento'; valor: number; texto: string }
  | { tipo: 'cadastrar_cliente'; nome: string; telefone?: string };

export type Acao<T extends VoiceAction['tipo']> = Extract<VoiceAction, { tipo: T }>;

/** The products behind an amount that the AI says. */
export interface LinhaDaConta {
  produto: TillProduct;
  quantidade: number;
}

/** One answer of the AI, read and checked. */
export interface VoiceTurnReply {
  ouvi: string;
  fala: string;
  acoes: VoiceAction[];
  /** What did not pass, as it came. */
  caidas: unknown[];
  conta: LinhaDaConta[];
  /**
   * Something that it asked for was left out. Its sentence may tell of that as done, so what is said is what the
   * program did.
   */
  falaDoPrograma?: true;
  /** Asks for what is missing: a number that nobody had said, or the rest of a long list. */
  naoDito?: string;
}

/** What became of one action. */
export interface ActionOutcome {
  /** Done, or about to be finished on the screen. */
  ok: boolean;
  /** The program's own sentence, said when the AI's cannot be trusted. */
  texto: string;
  /** Amounts in reais that either sentence may say. */
  valores?: number[];
  /** Must be said in any case. */
  dizer?: string;
}

/** One earlier question to the AI within the same utterance, and what was read for it. */
export interface ReadRound {
  cru: string;
  resultados: string;
}

/** One utterance, recorded or typed, with its turn among the others. */
export interface FalaParaAIA {
  audio?: { base64: string; mime: string };
  frase?: string;
  /** The microphone is always open: only what is said to the AI counts. */
  exigeChamado: boolean;
  /** A newer one has taken its place. */
  cancelada(): boolean;
  /** It is meant for the program; older ones give way. */
  aceita(): void;
  /** Says the sentence while its actions still run. */
  jaPodeFalar?(texto: string): void;
}

export type RespostaDaIA =
  /** Nothing is said. */
  | { fase: 'ignorada' | 'cancelada' | 'naoOuvi'; ouvido: string }
  | {
      fase: 'feito';
      ouvido: string;
      resposta: string;
      /** What `jaPodeFalar` was given. */
      jaFalado?: string;
    };

/** The AI leads. Without it, or when it fails, the program's own ear and rules do. */
export interface ConversaDaVoz {
  /** The shop has a key. */
  pronta(): boolean;
  /** Null when the AI gave no answer that can be used. Never fails. */
  conversar(fala: FalaParaAIA): Promise<RespostaDaIA | null>;
}
