/*
 * Builds the scripts that record money going out of the drawer or into it, and that open the
 * drawer by itself. A movement is sent to the server first; only when that accepts it is the
 * page's status loaded again and the drawer opened.
 */
import { paraAPagina, paraAPaginaCom } from '../../base/naPagina.ts';
import { noCaixaDaLoja } from './noCaixaDaLoja.ts';
import type { EstadoDaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const abrirGaveta: (sempre: boolean) => unknown;
declare const carregarStatusCaixa: unknown;

/** Money taken out of the drawer or put into it. */
export const jsDoMovimento = (tipo: 'sangria' | 'suprimento', valor: number, motivo = ''): string =>
  paraAPaginaCom(
    noCaixaDaLoja,
    async ({ mandar, semFalhar }, tipo, valor, motivo) => {
      if (typeof state === 'undefined')
        return { ok: false, motivo: 'O caixa não está aberto neste aparelho.' };
      if (!state.caixa_aberto) return { ok: false, motivo: 'O caixa está fechado.' };
      const recusa = await mandar('/api/caixa/movimento', { tipo, valor, motivo }, 'O caixa não aceitou.');
      if (recusa) return { ok: false, motivo: recusa };
      // These two are not awaited, since the movement already stands. typeof lets a page without
      // them go on.
      semFalhar(typeof carregarStatusCaixa === 'undefined' ? null : carregarStatusCaixa);
      semFalhar(typeof abrirGaveta === 'undefined' ? null : abrirGaveta, true);
      return { ok: true, valor };
    },
    tipo,
    Number.isFinite(valor) ? valor : 0,
    motivo.slice(0, 200),
  );

/**
 * Here a page that has no drawer function is a refusal, while a movement goes through without it.
 */
export const JS_DE_ABRIR_A_GAVETA = paraAPagina(async () => {
  if (typeof abrirGaveta !== 'function') return { ok: false, motivo: 'Este caixa não abre a gaveta.' };
  await abrirGaveta(true);
  return { ok: true };
});
