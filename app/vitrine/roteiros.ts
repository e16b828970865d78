import { paraAPagina } from '../base/naPagina.ts';
import type { TipoDeRecado } from '../base/paginaAlheia.ts';

// What the panel's page offers; an older version of it may lack either.
declare const __mapaDoRazidi: unknown;
declare const __recadoDoRazidi: (texto: string, tipo: TipoDeRecado) => void;

export const VITRINE_PRONTA = paraAPagina(() => typeof __mapaDoRazidi !== 'undefined' && !!__mapaDoRazidi);

export const recadoNoPainel = (texto: string, tipo: TipoDeRecado) =>
  paraAPagina(
    (texto, tipo) => {
      if (typeof __recadoDoRazidi === 'function') __recadoDoRazidi(texto, tipo);
    },
    texto,
    tipo,
  );

/** Changes the panel's screen without loading it again: the panel reads the fragment and clears it. */
export const fragmento = (nome: string) =>
  paraAPagina((nome) => {
    location.hash = nome;
  }, nome);
