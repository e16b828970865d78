import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';

export const PONTE = 'barraDeAbas';

export interface BarState {
  ativa: string | null;
  /** News that nobody has looked at yet, by tab. */
  avisos: Readonly<Record<string, number>>;
  conta: { logado: boolean; email: string };
  /** The service-order program is on this computer, and has its button. */
  nuvraOs: boolean;
  /** A version that is downloaded and enters at the next start; empty when there is none. */
  versaoNova: string;
  /** Why the last update did not enter. */
  falhaDaAtualizacao: string;
  /** The update that the shopkeeper asked for and that is under way. */
  andamentoDaAtualizacao: string;
}

export interface ContratoDaBarra {
  perguntas: object;
  ordens: {
    trocar(id: string): void;
    abrirConta(): void;
    /** The page listens from now on and wants the state. */
    pronto(): void;
    atualizarAgora(): void;
  };
  eventos: { mudou: BarState };
}

export interface BarraDeAbas extends NaPagina<ContratoDaBarra> {
  /** At once, so that the version stands there from the first painting. */
  versao(): string;
  aoMudar: Ouvir<BarState>;
}

declare global {
  var barraDeAbas: BarraDeAbas;
}
