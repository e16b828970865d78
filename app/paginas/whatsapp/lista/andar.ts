/** The arrow keys go from the search field into the list and from row to row; Enter then opens as everywhere. */
export function andarNaLista(evento: KeyboardEvent, lista: HTMLElement | null): void {
  const passo = { ArrowDown: 1, ArrowUp: -1 }[evento.key];
  if (!passo || !lista) return;
  const linhas = [...lista.querySelectorAll('button')];
  const atual = linhas.indexOf(document.activeElement as HTMLButtonElement);
  if (atual === -1 && passo < 0) return;
  evento.preventDefault();
  linhas[Math.min(atual + passo, linhas.length - 1)]?.focus();
}
