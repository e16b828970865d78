/*
 * Sends the day's dishes to the web store in a single PUT and turns the outcome into a
 * `MenuPublicado`. The data of a success is untyped and read field by field; a failure becomes one
 * sentence in Portuguese.
 */
import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';
import type { Resposta } from '../../base/resposta.ts';
import { numeroDe, registroDe, textoDe } from '../../base/valores.ts';
import type { MenuDish } from '../pedido/tipos.ts';

export type MenuPublicado = Resposta<{
  /** Dishes that are on the store now. */
  publicados: number;
  /** Dishes that left it. */
  escondidos: number;
  /** `indice` counts from 0. */
  recusados: { indice: number; motivo: string }[];
}>;

const SEGUNDOS_DE_ESPERA = 60;

/** The dishes are all of today's menu: those that are not among them leave the web store. */
export async function porNaVitrine(conta: ContaDaLoja, pratos: readonly MenuDish[]): Promise<MenuPublicado> {
  const resposta = await chamarPelaLoja(conta, 'cardapio', {
    method: 'PUT',
    corpo: { pratos },
    segundos: SEGUNDOS_DE_ESPERA,
  });
  if (resposta.ok) {
    const { publicados, escondidos, recusados } = registroDe(resposta.dados);
    // A `recusados` that is no list counts as no refusals, so the publication still ends as a
    // success.
    const recusas = Array.isArray(recusados) ? recusados.map(registroDe) : [];
    return {
      ok: true,
      publicados: numeroDe(publicados) || 0,
      escondidos: numeroDe(escondidos) || 0,
      recusados: recusas.map(({ indice, motivo }) => ({
        indice: numeroDe(indice) || 0,
        motivo: textoDe(motivo) || 'recusado',
      })),
    };
  }
  // With a status, the store did answer: its own `error` text comes first, and without one a 500
  // reads "a Vitrine respondeu 500".
  if (resposta.status !== null) {
    const erro = textoDe(registroDe(resposta.dados).error) || `a Vitrine respondeu ${resposta.status}`;
    return { ok: false, erro };
  }
  // Without a status, `enviado` separates a request that failed on its way from one that was not
  // sent for want of a store.
  const erro = resposta.enviado
    ? `não deu para falar com a Vitrine (${resposta.erro})`
    : 'a sua conta ainda não tem uma loja na Vitrine — abra a aba Vitrine e crie a sua loja primeiro';
  return { ok: false, erro };
}
