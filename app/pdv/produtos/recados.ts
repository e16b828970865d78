/*
 * Turns what came of sending a product to the web store or to the till into the notice that the
 * page shows. A failure carries its reason as an error, and a success names the product.
 */
import type { TipoDeRecado } from '../../base/paginaAlheia.ts';
import type { NaVitrine, NoCaixa } from './levar.ts';

/** A notice for the page in which the shopkeeper pressed the button. */
export interface TabNotice {
  texto: string;
  tipo: TipoDeRecado;
}

export function recadoDaVitrine(resultado: NaVitrine): TabNotice {
  if (!resultado.ok) return { texto: `Não foi para a Vitrine: ${resultado.erro}`, tipo: 'error' };
  const { nome, criado, semFoto } = resultado;
  const texto = `🛍️ "${nome}" ${criado ? 'entrou' : 'atualizado'} na Vitrine.`;
  return { texto: semFoto ? `${texto} Sem foto — dá para pôr lá na Vitrine.` : texto, tipo: 'success' };
}

export function recadoDoCaixa(resultado: NoCaixa): TabNotice {
  if (!resultado.ok) return { texto: `Não foi para o caixa: ${resultado.erro}`, tipo: 'error' };
  const { nome, criado, codigoGerado, codigo } = resultado;
  // A sentence that does not apply leaves a falsy value here, which the filter below drops before
  // the join.
  const frases = [
    `🧾 "${nome}" ${criado ? 'entrou' : 'atualizado'} no caixa.`,
    codigoGerado && `Ele ganhou o código ${codigo}.`,
    criado && 'Complete o NCM no Estoque do caixa antes de emitir nota.',
  ];
  return { texto: frases.filter((frase) => frase).join(' '), tipo: criado ? 'warning' : 'success' };
}
