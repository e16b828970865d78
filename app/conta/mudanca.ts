import { paraAPagina } from '../base/naPagina.ts';
import { CHAVES_DA_SESSAO } from './concessao.ts';

/** What a change of account needs of the panel's page. */
export interface PaginaDoPainel {
  executeJavaScript(codigo: string): Promise<unknown>;
  isDestroyed(): boolean;
  reload(): void;
  on(evento: 'will-prevent-unload', ouvinte: (evento: { preventDefault(): void }) => void): unknown;
  off(evento: 'will-prevent-unload', ouvinte: (evento: { preventDefault(): void }) => void): unknown;
  once(evento: 'did-navigate' | 'did-finish-load', ouvinte: () => void): unknown;
}

export interface AbasNaMudanca {
  atualizarBarra(): void;
  recarregarAsNossasPaginas(): unknown;
  /** The page of the Vitrine tab. */
  daPonte(): PaginaDoPainel | null;
  /** Takes the point-of-sale tab through its sign-on again. */
  renovarSessaoDoPdv(): unknown;
}

interface Opcoes {
  logado: () => boolean;
  abas: AbasNaMudanca;
  sairDoPdvJunto: () => Promise<unknown>;
}

/** Carries a change of account to the rest of the program. Called after the account itself has changed. */
export function criarMudanca({ logado, abas, sairDoPdvJunto }: Opcoes): () => void {
  /**
   * On a day without internet the tab shows a page of ours, and the panel's storage is out of reach until the
   * panel loads again. It must not open then with the account that has left.
   */
  function esquecerQuandoVoltar(painel: PaginaDoPainel): void {
    painel.once('did-finish-load', async () => {
      if (logado()) return;
      if (await esquecerNoPainel(painel)) recarregar(painel);
      else esquecerQuandoVoltar(painel);
    });
  }

  return () => {
    abas.atualizarBarra();
    abas.recarregarAsNossasPaginas();
    const painel = abas.daPonte();
    if (!painel) return;
    if (logado()) {
      recarregar(painel);
      abas.renovarSessaoDoPdv();
      return;
    }
    // Neither waited for nor allowed to fail: the panel goes back to its sign-in at once.
    sairDoPdvJunto().catch(() => {});
    esquecerNoPainel(painel).then((esqueceu) => {
      if (!esqueceu) esquecerQuandoVoltar(painel);
      recarregar(painel);
    });
  };
}

/** True when the panel itself was there to forget. */
const esquecerNoPainel = async (painel: PaginaDoPainel): Promise<boolean> => {
  if (painel.isDestroyed()) return true;
  const codigo = paraAPagina(esquecerASessao, CHAVES_DA_SESSAO);
  return (await painel.executeJavaScript(codigo).catch(() => false)) === true;
};

/** A page that asks about unsaved changes would stay as it is, and go on showing the account that has left. */
function recarregar(painel: PaginaDoPainel): void {
  if (painel.isDestroyed()) return;
  const deixarSair = (evento: { preventDefault(): void }) => evento.preventDefault();
  painel.on('will-prevent-unload', deixarSair);
  painel.once('did-navigate', () => painel.off('will-prevent-unload', deixarSair));
  painel.reload();
}

function esquecerASessao(chaves: readonly string[]): boolean {
  for (const guardado of ['localStorage', 'sessionStorage'] as const) {
    try {
      for (const chave of chaves) window[guardado].removeItem(chave);
    } catch {
      // A page without storage has nothing to forget.
    }
  }
  return location.protocol !== 'file:';
}
