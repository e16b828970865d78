interface Pagina {
  reload(): void;
  on(evento: 'will-prevent-unload', ouvinte: (evento: { preventDefault(): void }) => void): unknown;
  off(evento: 'will-prevent-unload', ouvinte: (evento: { preventDefault(): void }) => void): unknown;
  once(evento: 'did-navigate', ouvinte: () => void): unknown;
}

/** A page that asks about unsaved changes would stay as it is, and go on showing the account that has left. */
export function recarregarSemPerguntar(pagina: Pagina): void {
  const deixarSair = (evento: { preventDefault(): void }) => evento.preventDefault();
  pagina.on('will-prevent-unload', deixarSair);
  pagina.once('did-navigate', () => pagina.off('will-prevent-unload', deixarSair));
  pagina.reload();
}
