/**
 * A page that the program prints raises both print events by itself, and the panel's queue would move on twice
 * for one receipt. Called before any script of the page, so that these listeners come first; the answer keeps the
 * page silent for as long as the given work lasts. Events that a script dispatches always pass.
 */
export function calarImpressaoDaPagina(janela: Window) {
  let imprimindo = 0;
  for (const nome of ['beforeprint', 'afterprint'])
    janela.addEventListener(nome, (evento) => {
      if (imprimindo > 0 && evento.isTrusted) evento.stopImmediatePropagation();
    });
  return async <T>(trabalho: Promise<T>): Promise<T> => {
    imprimindo++;
    try {
      return await trabalho;
    } finally {
      imprimindo--;
    }
  };
}
