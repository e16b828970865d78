const ATE_TENTAR_MS = 15_000;

/**
 * The line may break between the panel's page and its scripts. What is left counts as loaded and receives no orders, all
 * day when nobody looks at it. Called before any script of the page.
 */
export function voltarSePerderRoteiro(janela: Window): void {
  janela.addEventListener(
    'error',
    ({ target }) => {
      // What the panel fetches later on it can fetch again by itself.
      if (!(target instanceof HTMLScriptElement) || janela.document.readyState === 'complete') return;
      if (perdidoNoCaminho(target.src)) setTimeout(() => janela.location.reload(), ATE_TENTAR_MS);
    },
    true,
  );
}

/** A script that the server does not have would be missing again, and that of another host tells nothing of itself. */
function perdidoNoCaminho(src: string): boolean {
  const [vinda] = performance.getEntriesByName(src);
  if (!(vinda instanceof PerformanceResourceTiming) || !src.startsWith(`${location.origin}/`)) return false;
  return vinda.responseStatus < 400 || vinda.responseStatus >= 500;
}
