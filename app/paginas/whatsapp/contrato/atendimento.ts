/** The automatic attendant and the shop's AI, as the page sets them up and tries them out. */

/** What the robot does with the next message of one customer. */
export interface RoboNaConversa {
  faz:
    | 'responde'
    /** It answers only what it surely knows: a person of the shop has just written here. */
    | 'ajuda'
    /** Nothing, since the shop switched it off, took it out of this conversation, … */
    | 'desligado'
    | 'pausado'
    /** … she asked for a person, or it has said too much within the hour. */
    | 'chamou-gente'
    | 'no-limite'
    /** The robot of another computer of the shop has this conversation. */
    | 'noutro-computador';
  /** When that ends by itself, in ms; 0 when it does not. */
  ate: number;
}

export type TipoDeOpcao = 'texto' | 'conta' | 'humano' | 'pedido';

export interface AttendantOption {
  tipo: TipoDeOpcao;
  titulo: string;
  texto: string;
  palavras: string[];
}

export interface SituacaoDaGemini {
  configurada: boolean;
  /** The first and the last four characters of the key, never more of it. */
  final: string;
  situacao: { estado: string; tipo?: string; motivo?: string } | null;
}

/** How the attendant is set up, and what a customer sees of it. */
export interface AttendantRecord extends Partial<DaIAEDaVoz> {
  ligado: boolean;
  boasVindas: string;
  linhaDoRobo: string;
  opcoes: AttendantOption[];
  respostas: Record<string, string>;
  /** The menu exactly as a customer receives it on a day with a menu of dishes. */
  previa: string;
  temPdv: boolean;
  tipos: readonly TipoDeOpcao[];
  /** Reply texts of the last change that were refused and stayed as they were. */
  recusadas: readonly { chave: string; titulo: string; motivo: string }[];
}

/** Absent from a program that has neither of them. */
interface DaIAEDaVoz {
  voz: string;
  vozes: readonly { id: string; nome: string; genero: 'feminina' | 'masculina' }[];
  /** The folder on the maker's storage with a sample of each. */
  amostras: string;
  vozSituacao: {
    estado: string;
    ultimaFalha?: { motivo: string; quando: number } | null;
    ultimaFala?: { quando: number } | null;
  } | null;
  memoriaGB: number;
  gemini: SituacaoDaGemini;
  nomeDaIA: string;
  nomeDaIAPadrao: string;
  vozDaIAEscolha: 'auto' | 'rafael' | 'eve';
  generoDaIA: 'feminina' | 'masculina';
  vendedor: { podeSer: boolean; ligado: boolean };
  falaDaConversa: 'sistema' | 'robo';
}

export interface AttendantChanges {
  ligado?: boolean;
  boasVindas?: string;
  linhaDoRobo?: string;
  opcoes?: AttendantOption[];
  respostas?: Record<string, string>;
  voz?: string;
  nomeDaIA?: string;
  vozDaIA?: string;
  modoVendedor?: boolean;
  falaDaConversa?: string;
}

/** An empty `chave` removes the stored key, or tests it. */
export type PerguntaDaGemini = { chave: string } | { testar: true; chave?: string };
export type RespostaDaGemini =
  ({ ok: true; resposta?: string } & Partial<AttendantRecord>) | { ok: false; motivo: string };

export interface FalaComAIA {
  papel: 'eu' | 'ia';
  texto: string;
}

export type RecusaDaIA = { ok: false; motivo: string; erro?: string };
export type RespostaDaIA = { ok: true; texto: string; ms: number } | RecusaDaIA;

export interface ProdutoParaCadastrar {
  nome: string;
  preco: number;
  codigo: string;
  categoria: string;
  estoque?: number;
}

export interface ProdutoLido extends ProdutoParaCadastrar {
  /** The product that the web store already has under this barcode or name. */
  existe?: { nome: string; preco: number; codigo: string };
  semCodigo?: boolean;
}

export type CadastroLido =
  | {
      ok: true;
      texto: string;
      produtos: ProdutoLido[];
      recusados: { nome: string; motivo: string }[];
      ms: number;
    }
  | RecusaDaIA;
