import { paraAPagina } from '../base/naPagina.ts';
import type { TipoDeRecado } from '../base/paginaAlheia.ts';

// What the till's page offers; an older version of it may lack any.
declare const trocarTab: unknown;
declare const state: { itens?: unknown[] };
declare const conferirSeSaiuVersaoNova: () => void;
declare const showToast: (texto: string, tipo: TipoDeRecado) => void;
declare const marcarCardapioNaVitrine: (valor: boolean | null) => void;

export const CAIXA_PRONTO = paraAPagina(
  () => typeof trocarTab === 'function' && typeof state !== 'undefined',
);

/** The cart lives in the page alone. */
export const TEM_VENDA = paraAPagina(() => typeof state !== 'undefined' && Boolean(state.itens?.length));

/** From now on the page's notice of a newer version offers the button that restarts the till. */
export const AVISO_ATUALIZA_O_CAIXA = paraAPagina(() => {
  Object.assign(window, { __cascaAtualizaOCaixa: true });
  if (typeof conferirSeSaiuVersaoNova === 'function') conferirSeSaiuVersaoNova();
});

export const recadoNoCaixa = (texto: string, tipo: TipoDeRecado) =>
  paraAPagina(
    (texto, tipo) => {
      if (typeof showToast === 'function') showToast(texto, tipo);
    },
    texto,
    tipo,
  );

/** The till's switch "today's menu is on the web store"; null puts it back where it was. */
export const marcaDoCardapio = (ligado: boolean | null) =>
  paraAPagina((ligado) => {
    if (typeof marcarCardapioNaVitrine === 'function') marcarCardapioNaVitrine(ligado);
  }, ligado);
