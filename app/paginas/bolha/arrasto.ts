/** The distance at which Windows itself stops reading a click. */
const LIMITE_DO_CLIQUE = 5;

interface Ponto {
  screenX: number;
  screenY: number;
}

interface Opcoes {
  mover(dx: number, dy: number): void;
  clicar(): void;
}

/**
 * Tells a click from a drag of the one button. The window's native drag regions cannot serve here: inside them
 * the release never reaches the page, and the bubble could be moved but not clicked.
 */
export function criarArrasto({ mover, clicar }: Opcoes) {
  let ultimo: Ponto | undefined;
  let andou = 0;

  return {
    apertar({ screenX, screenY }: Ponto): void {
      ultimo = { screenX, screenY };
      andou = 0;
    },
    arrastar({ screenX, screenY }: Ponto): void {
      if (!ultimo) return;
      const dx = screenX - ultimo.screenX;
      const dy = screenY - ultimo.screenY;
      if (dx === 0 && dy === 0) return;
      ultimo = { screenX, screenY };
      andou += Math.abs(dx) + Math.abs(dy);
      mover(dx, dy);
    },
    soltar(): void {
      if (!ultimo) return;
      ultimo = undefined;
      if (andou < LIMITE_DO_CLIQUE) clicar();
    },
  };
}
