import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';
import type { Resposta } from '../../base/resposta.ts';

export const PONTE = 'meusProgramas';

/** One of the maker's programs, as it stands on this computer. */
export interface ProgramCard {
  id: string;
  nome: string;
  icone: string;
  cor: string;
  texto: string;
  /** From this page; another one is installed in its own tab. */
  instalavel: boolean;
  instalado: boolean;
  instalando: boolean;
  /** What an installation downloads; 0 when nobody knows. */
  tamanhoMb: number;
}

export interface TipCard {
  ico: string;
  titulo: string;
  texto: string;
  como: string;
  programa: string;
}

export interface NewsPoster {
  titulo: string;
  texto: string;
  cor: string;
  /** Empty when there is nothing to open. */
  link: string;
  botao: string;
}

export interface StartPageCards {
  cartoes: TipCard[];
  cartazes: NewsPoster[];
}

export interface InstallProgress {
  id: string;
  passo: string;
  /** Bytes; 0 when not known. */
  recebido: number;
  total: number;
}

export interface ContratoDoInicio {
  perguntas: {
    estado(): { programas: ProgramCard[] };
    instalar(id: string): Resposta;
    remover(id: string): Resposta;
    /** The next tips that were not shown yet, and what is new. */
    cartoes(): StartPageCards;
  };
  ordens: {
    /** Shows a program that is installed, or the tab that installs it. */
    abrir(id: string): void;
    abrirLink(url: string): void;
    abrirAba(id: string): void;
  };
  eventos: { andou: InstallProgress; mudou: null };
}

export interface MeusProgramas extends NaPagina<ContratoDoInicio> {
  aoAndar: Ouvir<InstallProgress>;
  /** A program came, went, or is known better. */
  aoMudar: Ouvir<null>;
}

declare global {
  var meusProgramas: MeusProgramas;
}
