/** Less than this is the way of an answer through the net. */
const DIFERENCA_MINIMA_MS = 60_000;

/**
 * The robot answers only what is new, and the clock of an old counter computer may be hours off. Each answer of a server
 * says what time it is.
 */
export function criarRelogioCerto(agora: () => number) {
  let adiantado = 0;
  return {
    acertar({ headers }: Response): void {
      const certa = Date.parse(headers.get('Date') ?? '');
      if (Number.isNaN(certa)) return;
      const diferenca = agora() - certa;
      adiantado = Math.abs(diferenca) > DIFERENCA_MINIMA_MS ? diferenca : 0;
    },
    /** An instant of WhatsApp, as this computer's clock would have told it. */
    noDaqui: (instante: number): number => instante + adiantado,
  };
}
