/*
 * Holds the notifications and message boxes now on the screen in two readable maps, and in two
 * private ones, under the same numbers, the callbacks that wait for their outcome. Showing or
 * asking fills a pair; an answer takes the entry out and tells whoever waits. Changes are reported
 * through `#mudou`.
 */
import type { CaixaDeMensagem, Notificacao } from './tipos.ts';

const SEGUNDOS_NA_TELA = 7;

type AoAcontecer = (acontecimento: 'show' | 'click' | 'close') => void;

/** Notifications in the corner of the screen and message boxes in the middle of it. */
export class Avisos {
  readonly notificacoes = new Map<number, Notificacao>();
  readonly caixas = new Map<number, CaixaDeMensagem>();
  readonly #aoAcontecer = new Map<number, AoAcontecer>();
  readonly #aoResponder = new Map<number, (botao: number) => void>();
  readonly #mudou: () => void;

  constructor(mudou: () => void) {
    this.#mudou = mudou;
  }

  mostrar(notificacao: Notificacao, aoAcontecer: AoAcontecer): void {
    const { id } = notificacao;
    this.notificacoes.set(id, notificacao);
    this.#aoAcontecer.set(id, aoAcontecer);
    this.#mudou();
    aoAcontecer('show');
    if (!notificacao.exigeInteracao) {
      // Closes after 7 * 1000 = 7000 ms, unless it was answered before. `unref` keeps the timer
      // from holding the process open.
      setTimeout(() => this.responder(id, 'close'), SEGUNDOS_NA_TELA * 1000).unref();
    }
  }

  /** Either way it goes; Windows tells a click as a click only. */
  responder(id: number, acontecimento: 'click' | 'close'): void {
    // The first answer wins: after a click, the timer finds nothing to delete and no second event
    // is told.
    if (!this.notificacoes.delete(id)) return;
    const aoAcontecer = this.#aoAcontecer.get(id);
    this.#aoAcontecer.delete(id);
    aoAcontecer?.(acontecimento);
    this.#mudou();
  }

  perguntar(caixa: CaixaDeMensagem): Promise<number> {
    this.caixas.set(caixa.id, caixa);
    this.#mudou();
    // The promise's body runs at once, so the callback is stored before `perguntar` returns.
    return new Promise((respondeu) => this.#aoResponder.set(caixa.id, respondeu));
  }

  apertar(caixa: number, botao: number): void {
    this.caixas.delete(caixa);
    this.#aoResponder.get(caixa)?.(botao);
    this.#aoResponder.delete(caixa);
    this.#mudou();
  }

  tirarTudoDe(programa: number): void {
    // Unlike `responder`, this sends no 'close'. A timer still running for such a notification
    // later finds no entry and does nothing.
    for (const { id, programa: dono } of [...this.notificacoes.values()]) {
      if (dono === programa) this.notificacoes.delete(id);
    }
    for (const { id, programa: dono } of [...this.caixas.values()])
      if (dono === programa) this.caixas.delete(id);
    this.#mudou();
  }
}
