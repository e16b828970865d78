interface PaginaDoPainel {
  reload(): void;
  on(evento: 'will-prevent-unload', ouvinte: (evento: { preventDefault(): void }) => void): unknown;
  off(evento: 'will-prevent-unload', ouvinte: (evento: { preventDefault(): void }) => void): unknown;
  once(evento: 'did-navigate', ouvinte: () => void): unknown;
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

/**
 * Carries a change of account to the rest of the program. Called after the account itself has changed: at its next
 * start the panel is given the new session, or told to drop the old one.
 */
export function criarMudanca({ logado, abas, sairDoPdvJunto }: Opcoes): () => void {
  return () => {
    abas.atualizarBarra();
    abas.recarregarAsNossasPaginas();
    const painel = abas.daPonte();
    if (!painel) return;
    recarregar(painel);
    if (logado()) abas.renovarSessaoDoPdv();
    // Neither waited for nor allowed to fail: the panel is back at its sign-in already.
    else sairDoPdvJunto().catch(() => {});
  };
}

/** A page that asks about unsaved changes would stay as it is, and go on showing the account that has left. */
function recarregar(painel: PaginaDoPainel): void {
  const deixarSair = (evento: { preventDefault(): void }) => evento.preventDefault();
  painel.on('will-prevent-unload', deixarSair);
  painel.once('did-navigate', () => painel.off('will-prevent-unload', deixarSair));
  painel.reload();
}
