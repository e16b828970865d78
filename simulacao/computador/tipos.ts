import type { Page } from 'playwright-core';
import type { Terceiro } from '../rede/rede.ts';

/** One monitor. The taskbar takes `barraDeTarefas` px of its height at the bottom. */
export interface Tela {
  id: number;
  x: number;
  y: number;
  largura: number;
  altura: number;
  barraDeTarefas: number;
  escala: number;
}

/** A page where it stands: relative to the content of its window, in drawing order (the last one is on top). */
export interface Vista {
  id: number;
  x: number;
  y: number;
  largura: number;
  altura: number;
  visivel: boolean;
  fundo: string;
  /** Its page can be heard. */
  toca: boolean;
}

export interface Janela {
  id: number;
  /** The process that opened it. */
  programa: number;
  titulo: string;
  icone: string | null;
  /** Outer rectangle on the screen, title bar included. */
  x: number;
  y: number;
  largura: number;
  altura: number;
  visivel: boolean;
  minimizada: boolean;
  maximizada: boolean;
  telaCheia: boolean;
  focada: boolean;
  /** With a title bar and its buttons. */
  moldura: boolean;
  redimensionavel: boolean;
  transparente: boolean;
  sempreNoTopo: boolean;
  naBarraDeTarefas: boolean;
  fundo: string;
  vistas: Vista[];
}

export interface ItemDeMenu {
  id: number;
  tipo: 'normal' | 'separator' | 'checkbox' | 'radio' | 'submenu';
  rotulo: string;
  marcado: boolean;
  habilitado: boolean;
  itens: ItemDeMenu[];
}

export interface Bandeja {
  id: number;
  programa: number;
  /** Data address of the image; null for an empty image. */
  icone: string | null;
  dica: string;
  menu: ItemDeMenu[];
}

export interface Notificacao {
  id: number;
  programa: number;
  titulo: string;
  corpo: string;
  silenciosa: boolean;
  /** Stays until it is answered. */
  exigeInteracao: boolean;
}

export interface CaixaDeMensagem {
  id: number;
  programa: number;
  tipo: string;
  titulo: string;
  mensagem: string;
  detalhe: string;
  botoes: string[];
}

/** All that a person in front of the computer sees. */
export interface AreaDeTrabalho {
  telas: Tela[];
  /** In stacking order: the last one is in front. */
  janelas: Janela[];
  bandejas: Bandeja[];
  notificacoes: Notificacao[];
  caixas: CaixaDeMensagem[];
  /** Addresses that programs handed to the system browser, oldest first. */
  navegador: string[];
  /** What was copied last in a page; the number tells one copy from the next. */
  copiado: { numero: number; texto: string } | null;
}

/** What a person can do with hands on mouse and keyboard. Points are relative to the view. */
export type Gesto =
  | {
      tipo: 'mouse';
      vista: number;
      acao: 'mover' | 'apertar' | 'soltar';
      x: number;
      y: number;
      botao: 'left' | 'middle' | 'right';
    }
  | { tipo: 'roda'; vista: number; x: number; y: number; dx: number; dy: number }
  /**
   * `tecla` is the DOM's `KeyboardEvent.key`, such as "a", "Enter" or "Shift". Without a view it goes to the one
   * that has the keyboard.
   */
  | { tipo: 'tecla'; vista?: number; acao: 'apertar' | 'soltar'; tecla: string }
  /** Text from elsewhere arrives as if it had been copied on this computer. */
  | { tipo: 'colar'; texto: string }
  | { tipo: 'janela'; janela: number; acao: 'focar' | 'fechar' | 'minimizar' | 'maximizar' | 'restaurar' }
  | { tipo: 'retangulo'; janela: number; x: number; y: number; largura: number; altura: number }
  /** "apontar": the pointer comes to the icon. */
  | { tipo: 'bandeja'; bandeja: number; acao: 'apontar' | 'clique' | 'cliqueDuplo' }
  | { tipo: 'menu'; bandeja: number; item: number }
  | { tipo: 'notificacao'; notificacao: number; acao: 'clicar' | 'fechar' }
  | { tipo: 'caixa'; caixa: number; botao: number }
  /** A key that a program may have taken for itself everywhere, as an Electron accelerator. */
  | { tipo: 'atalho'; tecla: string }
  /** Windows shuts down or the user logs off: every program is told, then ended. */
  | { tipo: 'desligar' };

export interface Programa {
  id: number;
  pid: number;
  /** Settles when the process has ended (a relaunched program is a new `Programa`). */
  fim: Promise<{ codigo: number | null }>;
  /** All that it wrote to its output and error output so far. */
  saida(): string;
}

/** The simulated computer of the shop: its screen, its browser engine and the programs that run on it. */
export interface Computador {
  /** The computer's disk: printers, printed paper, user folders. */
  pasta: string;
  area(): AreaDeTrabalho;
  /** Called after every change of the area; answers the function that unsubscribes. */
  aoMudar(ouvinte: () => void): () => void;
  /** Whether Windows puts it to sleep when nobody touches it for half an hour. */
  dormeSozinho(): boolean;
  gesto(gesto: Gesto): Promise<void>;
  /** Plugs monitors in and out. */
  definirTelas(telas: Tela[]): void;
  /** Live pictures of a view for as long as somebody looks: JPEG, and PNG where its window is transparent. */
  olhar(vista: number, aoQuadro: (quadro: Buffer) => void): () => void;
  /** The page of a view, to be driven by tests. */
  pagina(vista: number): Page;
  /** Starts the program that lies in a folder, as a double click on its icon or the start-up entry would. */
  abrirPrograma(pastaDoPrograma: string, argumentos?: string[]): Programa;
  programas(): Programa[];
  /** Pulls the plug: every program and the browser end now. */
  desligarDaTomada(): Promise<void>;
}

export interface OpcoesDoComputador {
  /** A new temporary folder when absent. */
  pasta?: string;
  telas?: Tela[];
  /** Whether its pages are heard on this machine too. */
  comSom?: boolean;
  /** Further environment of the programs started on it. */
  ambiente?: Record<string, string>;
  /** All that programs and pages find of the internet; without a list they find what this machine finds. */
  terceiros?: readonly Terceiro[];
}
