/** What the isolated world of a page says to the computer. `url` is the document's own, read where no page can lie. */
export type RecadoDaPagina = { url: string; topo: boolean } & (
  | { tipo: 'aviso'; canal: string; args: string }
  | { tipo: 'pedido'; id: number; canal: string; args: string }
  | { tipo: 'permissao'; id: number; permissao: string; detalhes: DetalhesDaPermissao }
  | { tipo: 'captura'; id: number; mediaTypes: ('audio' | 'video')[] }
  | { tipo: 'janelaNova'; destino: string; nome: string }
  | { tipo: 'notificacao'; id: number; titulo: string; opcoes: OpcoesDaNotificacao }
  | { tipo: 'fecharNotificacao'; id: number }
  | { tipo: 'titulo'; titulo: string }
  | { tipo: 'imprimir'; id: number }
  | { tipo: 'fechar' }
  /** The page begins to be heard, or has fallen silent. */
  | { tipo: 'som'; toca: boolean }
  | { tipo: 'copiou'; texto: string }
  /** Keys that the page had no use for, as Electron writes them. */
  | { tipo: 'tecla'; tecla: string }
  /** A press of a mouse button, which on Windows brings the window forward. */
  | { tipo: 'toque' }
);

export interface DetalhesDaPermissao {
  mediaTypes?: ('audio' | 'video')[];
}

/** What a program hears of a request, as Electron names it. */
export interface PedidoDePermissao extends DetalhesDaPermissao {
  isMainFrame: boolean;
  /** Of the frame that asks, which may be another site's. */
  requestingUrl: string;
  /** The address that another program of the computer would open. */
  externalURL?: string;
}

export interface OpcoesDaNotificacao {
  corpo: string;
  silenciosa: boolean;
  exigeInteracao: boolean;
}

/** What the computer says back. */
export type RecadoParaPagina =
  | { tipo: 'recado'; canal: string; args: string }
  | { tipo: 'resposta'; id: number; ok: true; valor: string }
  | { tipo: 'resposta'; id: number; ok: false; erro: string }
  | { tipo: 'notificacao'; id: number; acontecimento: 'show' | 'click' | 'close' | 'error' };

/** Written at the head of the isolated script. */
export interface Cabecalho {
  /** Marks the `prompt` that carries a synchronous request; a page cannot know it. */
  segredo: string;
  argv: string[];
}

export const MUNDO = 'Electron Isolated Context';
/** Function of the isolated world through which it talks to the computer. */
export const FIO = '__fioDaCasca';
/** Function of the isolated world that the computer calls. */
export const OUVIDO = '__ouvidoDaCasca';
