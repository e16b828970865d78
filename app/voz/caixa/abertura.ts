/*
 * Builds the scripts that open and close the till from inside its page, by way of the page's own
 * toggleCaixa. Both first check that the page has its state and that function, then whether the
 * till already stands as wished, and only then switch to the caixa tab and go on. The answer says
 * which of these happened.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import type { EstadoDaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const trocarTab: (aba: string) => void;
declare const toggleCaixa: () => unknown;

/** Opens the till with its change money. Without any the page waits for it, never opening with nothing. */
export const jsDeAbrirOCaixa = (valor: number | null = null): string =>
  paraAPagina(
    async (valor) => {
      if (typeof state === 'undefined' || typeof toggleCaixa !== 'function')
        return { ok: false, motivo: 'sem-caixa' };
      if (state.caixa_aberto) {
        trocarTab('vendas');
        return { ok: true, ja: true };
      }
      trocarTab('caixa');
      const achado = document.getElementById('valorAbertura');
      const campo = achado instanceof HTMLInputElement ? achado : null;
      // NaN and Infinity come in as null too, so they also leave the field empty and waiting.
      if (valor === null) {
        if (campo) campo.value = '';
        campo?.focus();
        return { ok: true, pergunta: true };
      }
      // 150.5 goes in as "150,50".
      if (campo) campo.value = valor.toFixed(2).replace('.', ',');
      await toggleCaixa();
      // Whether it opened is asked of the server; a failed request or an unreadable answer counts
      // as not open.
      const aberto = await fetch('/api/caixa/status', { credentials: 'same-origin' })
        .then((resposta) => resposta.json())
        .then((dados) => dados.aberto === true)
        .catch(() => false);
      return { ok: true, aberto, valor };
    },
    valor !== null && Number.isFinite(valor) ? valor : null,
  );

/** The page asks whether to close, and a person answers. */
export const JS_DE_FECHAR_O_CAIXA = paraAPagina(() => {
  if (typeof state === 'undefined' || typeof toggleCaixa !== 'function')
    return { ok: false, motivo: 'sem-caixa' };
  if (!state.caixa_aberto) return { ok: true, jaFechado: true };
  trocarTab('caixa');
  // Not awaited, so the script answers while the person still decides; a later rejection ends
  // here.
  Promise.resolve(toggleCaixa()).catch(() => {});
  return { ok: true, perguntou: true };
});
