/** What the maker's desktop program offers the panel. Each program version offers its own part of it. */
interface Programa {
  avisoNestePcMudou(toca: boolean): void;
  abrirNoNavegador(): Promise<{ ok: boolean; erro?: string }>;
  sair(): Promise<unknown>;
  lojaEscolhida(loja: { id: string; chave: string }): Promise<boolean>;
  listarImpressoras(): Promise<{ nome: string; padrao: boolean }[]>;
  perguntarAAjuda(corpo: { pergunta: string }): Promise<{ resposta?: string } | null | undefined>;
  nfce: {
    emitirDoPedido(
      pedido: object,
    ): Promise<{ ok: boolean; configurado?: boolean; erro?: string; contingencia?: boolean }>;
  };
  whatsapp: Partial<{
    /** Tells the customer what became of her order, when the program finds that it may. */
    avisarStatus(pedido: object, momento: string): Promise<unknown>;
  }>;
}

export type TipoDeRecado = 'info' | 'success' | 'warning' | 'error';

export interface TvDaLoja {
  id: string;
  nome: string;
  modelo?: string;
  /** How the screen stands; unknown for a television of the network, which lies. */
  orientacao?: 'em_pe' | 'deitado';
}

export interface SituacaoDaTv {
  estado: 'parada' | 'ligando' | 'transmitindo' | 'erro' | 'caiu';
  tv?: TvDaLoja;
  motivo?: string;
}

/** What the program offers the flyer's page, and no other. */
interface ProgramaDaTv {
  procurar(): Promise<{ ok: true; tvs: TvDaLoja[] } | { ok: false; motivo: string }>;
  transmitir(
    id: string,
    bytes: Uint8Array,
    titulo: string,
    formato: 'em_pe' | 'deitado',
  ): Promise<
    { ok: true; situacao: SituacaoDaTv } | { ok: false; motivo: string; podeLiberarNoWindows?: true }
  >;
  parar(): Promise<{ ok: true }>;
  situacao(): Promise<SituacaoDaTv>;
  liberarNoWindows(): Promise<{ ok: true; recado: string } | { ok: false; motivo: string }>;
  aoMudar(ouvinte: (situacao: SituacaoDaTv) => void): () => void;
}

type Feito<T = object> = Promise<({ ok: true } & T) | { ok: false; motivo?: string }>;

/** Money in reais, as it is said. */
export interface OrdensDaVoz {
  mudarLoja(mudanca: {
    nome?: string;
    categoria?: string;
    aberta?: boolean;
  }): Feito<{ nome: string; categoria: string; nomeDaCategoria: string; aberta: boolean }>;
  procurarProdutos(
    termo: string,
    limite?: number,
  ): Feito<{ produtos: { id: string; nome: string; preco: number }[] }>;
  abrirProduto(id: string): Feito;
  mudarProduto(id: string, mudanca: { preco?: number; estoque?: number; ativo?: boolean }): Feito;
  mostrar(tela: string): Promise<{ ok: boolean }>;
}

/** The names by which the panel and the program find each other on the page's window. */
interface JanelaDoPainel {
  razidiDesktop?: Partial<Programa>;
  tvDaLoja?: ProgramaDaTv;
  /** The receipt being printed, in 48 columns. */
  __cupomParaImpressora?: string;
  /** The panel's screens and cards; there once the panel can be driven. */
  __mapaDoRazidi?: {
    abas: { aba: string; nome: string }[];
    cartoes: { aba: string; cartao: string; resumo: string }[];
  };
  /** What the shopkeeper may have done here by asking the program aloud. */
  __razidiDaVoz?: OrdensDaVoz;
  /** The program around this page takes products to the till, and tells it after each load. */
  __cascaLevaProduto?: boolean;
  prepararCaixinhaDaVitrine?: () => void;
  __recadoDoRazidi?: (texto: string, tipo?: TipoDeRecado) => void;
}

export const janela = window as JanelaDoPainel;

/** Undefined in a browser and in the phone app. */
export const programa = janela.razidiDesktop;
