import type { Gravacao } from './permissoes.ts';

/** What a subject says of the tab that it brings. */
export interface Aba {
  /** The address that the tab was made for; without one it shows one of the program's own pages. */
  endereco?: () => string;
  /** Loads the tab, where that takes more than going to its address. */
  carregar?(): unknown;
  /** The page folder of a tab without an address, when it is not named as the tab is. */
  arquivo?: string;
  /** The page folder whose `ponte.ts` the tab's page receives. */
  ponte?: string;
  /** Its button stands on the bar while this holds. */
  disponivel?(): boolean;
  /** A store of cookies and page data of its own, by Electron's name for it. */
  particao?: string;
  /** Origins beside the one of its address at which its page is at home. */
  origens?: readonly string[];
  /** Its page links wherever its owner publishes. */
  solta?: boolean;
  /** What its own pages may record. */
  grava?: readonly Gravacao[];
  /** Its page has nothing to do while another tab is in front, and may be slowed down. */
  descansa?: boolean;
  /** It works while another tab is in front: a page that died or is missing comes back without being looked at. */
  trabalhaSempre?: boolean;
  /** The local page that takes the place of one that did not load. */
  paginaDeErro?: string;
  /**
   * What to do when a page at home orders something by navigating to a file name that begins "acao-"; null for a
   * name that is no order of this tab.
   */
  obedecer?(ordem: string): (() => void) | null;
  /** At each time it comes to the front, the first included. */
  aoMostrar?(): unknown;
  /** Another account is signed in, or none. Without an answer of its own the tab loads again. */
  aoMudarConta?(): unknown;
}
