import type { ASSUNTOS, FORMAS } from '../conversa/acoes.ts';
import type { ShopQuestion } from '../loja/perguntas.ts';
import type {
  Escolha,
  ItemQueMudaria,
  Orcamento,
  Periodo,
  Relatorio,
  ScreenEntry,
  TillProduct,
} from '../tipos.ts';

export type FormaDePagar = (typeof FORMAS)[number];
type Assunto = (typeof ASSUNTOS)[number];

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
  /** Without a quantity the whole line leaves the cart; the product's own is what stands there, where that is known. */
  | { tipo: 'tirar'; produto: Escolha & { quantidade?: number }; quantidade: number | null }
  | { tipo: 'trocar'; sai: Escolha; entra: Escolha }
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
  | { tipo: 'fechar_caixa' }
  | { tipo: 'fechar_janela' }
  | { tipo: 'abrir_gaveta' }
  | { tipo: 'ir_para'; tela: string; escolhida?: ScreenEntry }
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
  | { tipo: 'sangria'; valor: number; texto: string }
  | { tipo: 'suprimento'; valor: number; texto: string }
  | { tipo: 'cadastrar_cliente'; nome: string; telefone?: string }
  // The AI has others for these, or answers by itself.
  /** Opens the payment, which whoever stands at the till confirms. */
  | { tipo: 'cobrar'; forma: FormaDePagar | null; recebido: number | null }
  /** The sale is to come to that. */
  | { tipo: 'fazer_por'; valor: number }
  /** What the sale comes to, by so many who share it. */
  | { tipo: 'total'; por: number }
  /** What it would come to with these otherwise, in each of the ways in which that may be meant. */
  | { tipo: 'ficaria'; jeitos: readonly (readonly ItemQueMudaria[])[] }
  | { tipo: 'troco'; recebido: number }
  | { tipo: 'perguntar'; pergunta: ShopQuestion }
  | Relatorio
  | Orcamento;

export type Acao<T extends VoiceAction['tipo']> = Extract<VoiceAction, { tipo: T }>;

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
  /** What was sold stands on the screen: nobody reads it aloud to the customers. */
  soMostra?: true;
}
