/*
 * Joins the shop's page logic to a tab: showing the tab runs `acertar`, a change of account runs
 * `esquecer`.
 */
import type { Casa } from '../base/casa.electron.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import { type ContaDaLoja, criarAbaDaLoja } from './loja.ts';

/** The tab "Ver loja": the shop's public page, as its customers see it. */
export function criarVerLoja(casa: Casa, { abas, conta }: { abas: Abas; conta: ContaDaLoja }) {
  // `loja` and `aba` need each other, so `onde` and `ir` may run only once `aba` is assigned.
  const loja = criarAbaDaLoja({
    site: casa.registro.enderecos.loja,
    conta,
    onde: () => aba.pagina()?.getURL() ?? null,
    ir: () => aba.carregar(),
  });
  const aba = abas.acrescentar('loja', {
    endereco: loja.enderecoDaLojaAgora,
    descansa: true,
    aoMostrar: () => void loja.acertar(),
    aoMudarConta: loja.esquecer,
  });
  return { lojaEscolhida: loja.lojaEscolhida };
}
