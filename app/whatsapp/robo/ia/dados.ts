import type { Atendente } from '../../atendente/atendente.ts';
import type { ShopDataForAI } from './tipos.ts';

/** The shop as its attendant knows it now. */
export const dadosParaAIA = ({
  nomeDaLoja,
  linkDaVitrine,
  loja,
  aVenda,
  pedidos,
  opcoes,
}: Atendente): ShopDataForAI => ({
  nomeDaLoja,
  linkDaVitrine,
  loja,
  catalogo: aVenda,
  pedidosPelaConversa: pedidos,
  textosDaLoja: opcoes
    .filter(({ tipo }) => tipo === 'texto')
    .map(({ titulo, texto }) => `${titulo}\n${texto}`),
});
