import type { PedidoDePermissao } from '../casca/pagina/recados.ts';
import type { Bandeja, CaixaDeMensagem, Janela, Notificacao, Tela, Vista } from './tipos.ts';

/**
 * What a program's process and the computer say to each other. The program owns the state of its windows and
 * tells it whole after every change; the computer owns the screen, the focus and the pages.
 */

export interface VistaDoPrograma extends Omit<Vista, 'toca'> {
  /** Whether its page may draw and count time at full rate; a page that may not is told that it is hidden. */
  acordada: boolean;
}

export interface JanelaDoPrograma extends Omit<Janela, 'programa' | 'focada' | 'vistas'> {
  focavel: boolean;
  vistas: VistaDoPrograma[];
}

export interface PreferenciasDaVista {
  /** Empty for the default session; one that begins "persist:" is kept on disk. */
  particao: string;
  preload: string | null;
  argumentos: string[];
  /** How the page presents itself to sites. */
  agente: string;
  /** The program decides on each request of the page. */
  vigiada: boolean;
}

export interface Carga {
  url: string;
  cabecalhos?: Record<string, string>;
}

export type ComoImprimir = Pick<
  Electron.WebContentsPrintOptions,
  'deviceName' | 'copies' | 'printBackground' | 'margins' | 'pageSize' | 'usePrinterDefaultPageSize'
>;

export type Cookie = Pick<
  Electron.Cookie,
  'name' | 'value' | 'domain' | 'path' | 'secure' | 'httpOnly' | 'session' | 'expirationDate' | 'sameSite'
>;

/** What the program tells and asks. Identifiers are given by the program, each from its own range. */
export interface NoComputador {
  ola(): { telas: Tela[] };

  janela(janela: JanelaDoPrograma): void;
  fecharJanela(janela: number): void;
  /** `pedido` counts the program's own changes of focus, so that an older answer is not taken for news. */
  focar(janela: number | null, pedido: number): void;

  criarVista(vista: number, preferencias: PreferenciasDaVista): void;
  fecharVista(vista: number): void;
  /** Asks the page first; when it does not want to stay, the program hears that it closed. */
  despedirVista(vista: number): void;
  focarVista(vista: number): void;
  carregar(vista: number, carga: Carga): void;
  recarregar(vista: number, semCache: boolean): void;
  identificar(vista: number, agente: string): void;
  /** The result travels as a structured clone. */
  executar(vista: number, codigo: string, comGesto: boolean): string;
  dizer(vista: number, canal: string, args: string): void;
  derrubar(vista: number): void;
  imprimir(vista: number, como: ComoImprimir): { ok: boolean; motivo: string };
  listarImpressoras(): string[];

  /** A picture of the page, as a PNG in Base64. */
  fotografar(vista: number, recorte: Electron.Rectangle | null): string;

  cookies(particao: string, filtro: Electron.CookiesGetFilter): Cookie[];
  porCookie(particao: string, cookie: Electron.CookiesSetDetails): void;
  tirarCookie(particao: string, url: string, nome: string): void;
  limparDados(particao: string, quais: Electron.ClearStorageDataOptions): void;
  gravarDados(particao: string): void;

  bandeja(bandeja: Omit<Bandeja, 'programa'>): void;
  tirarBandeja(bandeja: number): void;
  notificar(notificacao: Omit<Notificacao, 'programa'>): void;
  tirarNotificacao(notificacao: number): void;
  /** The number of the button that the person pressed. */
  perguntar(caixa: Omit<CaixaDeMensagem, 'programa'>): number;
  abrirNoNavegador(url: string): void;
  /** All accelerators that the program holds now. */
  atalhos(teclas: string[]): void;
  /** The program does, or no longer does, keep the computer from falling asleep. */
  manterAcordado(sim: boolean): void;
}

interface Falha {
  codigo: number;
  descricao: string;
  url: string;
  principal: boolean;
}

export type AcontecimentoDaVista =
  | { tipo: 'comecou' }
  | { tipo: 'navegacao'; url: string; principal: boolean; dentro: boolean }
  | { tipo: 'navegou'; url: string; codigo: number; situacao: string }
  | { tipo: 'navegouDentro'; url: string }
  | { tipo: 'domPronto' }
  | { tipo: 'pintou' }
  | { tipo: 'carregou' }
  | ({ tipo: 'falhou'; cancelada: boolean } & Falha)
  | { tipo: 'parou' }
  | { tipo: 'titulo'; titulo: string }
  | { tipo: 'caiu' }
  | { tipo: 'fechou' }
  | {
      tipo: 'console';
      nivel: 'info' | 'warning' | 'error' | 'debug';
      texto: string;
      linha: number;
      fonte: string;
    };

export type GestoNaJanela =
  | { acao: 'fechar' | 'minimizar' | 'maximizar' | 'restaurar' }
  | { acao: 'retangulo'; x: number; y: number; largura: number; altura: number };

/** The program's process finds its line to the computer here. */
export const CANO_DO_FIO = 3;

/** What a process says that may end or stand still at once leaves by a pipe that is written without waiting. */
export const CANO_URGENTE = 4;

export type PalavraUrgente =
  /** Answered by a file, since the program cannot hear. */
  | { tipo: 'erro'; id: number; titulo: string; mensagem: string }
  | { tipo: 'reabrir'; argumentos: string[] }
  | { tipo: 'segundaInstancia'; trava: string; argv: string[]; pasta: string; dados: string };

/** What the computer tells and asks. */
export interface NoPrograma {
  telas(telas: Tela[]): void;
  cursor(x: number, y: number): void;
  foco(janela: number | null, pedido: number): void;
  gestoNaJanela(janela: number, gesto: GestoNaJanela): void;
  /** A key that no page had a use for; `vista` is the one that heard it. */
  acelerador(janela: number, vista: number | null, tecla: string): void;

  aconteceu(vista: number, acontecimento: AcontecimentoDaVista): void;
  /** True when the program prevents a navigation that the page started, or a server's redirection. */
  vaiNavegar(vista: number, url: string, principal: boolean, redirecionada: boolean): boolean;
  podePedir(vista: number, url: string): boolean;
  /** The page asks to stay; true when the program leaves it all the same. */
  deixaSair(vista: number): boolean;
  janelaNova(vista: number, url: string, nome: string): void;
  permitir(vista: number, permissao: string, pedido: PedidoDePermissao): boolean;
  /** The same for what a page does without asking. */
  conferir(vista: number, permissao: string, pedido: PedidoDePermissao): boolean;
  capturar(vista: number, pedido: PedidoDePermissao): { video: boolean; audio: boolean } | null;

  aviso(vista: number, url: string, canal: string, args: string): void;
  pedido(vista: number, url: string, canal: string, args: string): string;
  /** A request for which the page stands still. */
  pergunta(vista: number, url: string, canal: string, args: string): string | null;

  bandeja(bandeja: number, acao: 'apontar' | 'clique' | 'cliqueDuplo'): void;
  menu(bandeja: number, item: number): void;
  notificacao(notificacao: number, acontecimento: 'show' | 'click' | 'close'): void;
  atalho(tecla: string): void;
  segundaInstancia(argv: string[], pasta: string, dados: string): void;
  /** Windows ends the session; the answer says that the program has been told. */
  fimDaSessao(): void;
}
