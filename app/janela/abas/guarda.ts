import { origemDe } from '../../base/enderecos.ts';

/** Where the pages of a tab are at home. */
export interface Lar {
  /** Null for a tab that shows one of the program's own pages. */
  endereco: string | null;
  origens?: readonly string[] | undefined;
  solta?: boolean | undefined;
}

/** What a navigation means that a page starts, or to which a server sends it. Only "seguir" lets it happen. */
export type Veredito =
  | { tipo: 'seguir' }
  /** The page stays; the address goes to the system browser when it belongs there. */
  | { tipo: 'fora' }
  /** The page stays, and the tab is told what it ordered. */
  | { tipo: 'ordem'; ordem: string };

export function julgar(lar: Lar, agora: string, alvo: string): Veredito {
  const [, ordem] = ORDEM.exec(URL.parse(alvo)?.pathname ?? '') ?? [];
  const daqui = ehLocal(agora) ? ehLocal(alvo) : emCasa(lar, agora) && emCasa(lar, alvo);
  if (ordem && daqui) return { tipo: 'ordem', ordem };
  return julgarDesvio(lar, alvo);
}

/** A server's redirect is never an order, and leaves the tab's site no more than a link does. */
export function julgarDesvio(lar: Lar, alvo: string): Veredito {
  if (lar.endereco === null) return { tipo: 'fora' };
  // Without an address bar, a tab that left its site would be a trap. An address that was typed wrong in the
  // configuration locks nothing.
  const livre = lar.solta || origemDe(lar.endereco) === '';
  return livre || emCasa(lar, alvo) ? { tipo: 'seguir' } : { tipo: 'fora' };
}

/** Whether the address is one of the tab's own pages. */
export function emCasa({ endereco, origens = [] }: Lar, onde: string): boolean {
  if (endereco === null) return ehLocal(onde);
  const origem = origemDe(onde);
  return origem !== '' && [origemDe(endereco), ...origens].includes(origem);
}

/**
 * Pages without a bridge order things by navigating to a file name that begins "acao-": the name is never loaded.
 */
const ORDEM = /\/(acao-[^/]+)$/;

export const ehLocal = (endereco: string): boolean => endereco.startsWith('file:');
