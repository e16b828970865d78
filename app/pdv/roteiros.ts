import { paraAPagina } from '../base/naPagina.ts';

// What the till's page offers; an older version of it may lack any.
declare const trocarTab: unknown;
declare const state: { itens?: unknown[] };
declare const marcarCardapioNaVitrine: (valor: boolean | null) => void;

export const CAIXA_PRONTO = paraAPagina(
  () => typeof trocarTab === 'function' && typeof state !== 'undefined',
);

/** The cart lives in the page alone. */
export const TEM_VENDA = paraAPagina(() => typeof state !== 'undefined' && Boolean(state.itens?.length));

/** The till's switch "today's menu is on the web store"; null puts it back where it was. */
export const marcaDoCardapio = (ligado: boolean | null) =>
  paraAPagina((ligado) => {
    if (typeof marcarCardapioNaVitrine === 'function') marcarCardapioNaVitrine(ligado);
  }, ligado);
