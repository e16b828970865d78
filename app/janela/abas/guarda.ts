import { mesmaOrigem, origemDe } from '../../base/enderecos.ts';
import type { IdDaAba } from './abas.ts';

/** The screens on which the account can be opened; the empty one is the account's own first screen. */
export type TelaDaConta = '' | 'pdv' | 'pdv-ligar';

/** What a navigation that a page starts means. Only "seguir" lets it happen. */
export type Veredito =
  | { tipo: 'seguir' }
  /** The page stays; the address goes to the system browser when it belongs there. */
  | { tipo: 'fora' }
  | { tipo: 'ficar' }
  /** The tab loads what it was made for. */
  | { tipo: 'recarregar' }
  | { tipo: 'irParaVitrine' }
  | { tipo: 'abrirConta'; tela: TelaDaConta };

interface Navegacao {
  aba: IdDaAba;
  /** The address now shown, and the one that the page wants. */
  agora: string;
  alvo: string;
  /** What the tab was made for: an address, or null for one of the program's own pages. */
  endereco: string | null;
}

/**
 * The pages without a bridge order things by navigating to a file name that begins "acao-": the name is never
 * loaded. Orders are read before anything else, since most of them lie on the tab's own site.
 */
export function julgar({ aba, agora, alvo, endereco }: Navegacao): Veredito {
  if (aba === 'pdv') {
    const ordem = alvo.slice(alvo.lastIndexOf('/') + 1);
    const doCaixa = (onde: string) => ehLocal(onde) || mesmaOrigem(onde, endereco ?? '');
    if (ordem.startsWith('acao-') && doCaixa(agora) && doCaixa(alvo))
      return ORDENS_DO_PDV[ordem] ?? { tipo: 'ficar' };
  } else if (ehLocal(agora) && ehLocal(alvo) && alvo.endsWith('/acao-tentar-de-novo')) {
    return { tipo: 'recarregar' };
  }
  if (endereco === null) return { tipo: 'fora' };
  if (aba === 'inicio') {
    // The maker's start page links wherever its owner publishes.
    return alvo.endsWith('/acao-abrir-aba-vitrine') ? { tipo: 'irParaVitrine' } : { tipo: 'seguir' };
  }
  if (aba === 'vitrine' && PRODUTO.test(alvo)) return { tipo: 'ficar' };
  // Without an address bar, a tab that left its site would be a trap. An address that was typed wrong in the
  // configuration locks nothing.
  const daCasa = origemDe(endereco) === '' || mesmaOrigem(alvo, endereco);
  return daCasa ? { tipo: 'seguir' } : { tipo: 'fora' };
}

const ORDENS_DO_PDV: Record<string, Veredito> = {
  'acao-tentar-de-novo': { tipo: 'recarregar' },
  'acao-entrar-direto-no-caixa': { tipo: 'recarregar' },
  'acao-criar-conta-pdv': { tipo: 'abrirConta', tela: 'pdv' },
  'acao-ligar-conta-pdv': { tipo: 'abrirConta', tela: 'pdv-ligar' },
  'acao-abrir-conta': { tipo: 'abrirConta', tela: '' },
};

const PRODUTO = /\/acao-produto-(no-caixa|na-vitrine)-[^/?#]+$/;

const ehLocal = (endereco: string): boolean => endereco.startsWith('file:');
