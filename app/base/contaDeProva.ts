import { ligarServidor } from '../conta/servidor.ts';
import { API, type Rotas, servidorFalso } from '../conta/servidorDeProva.ts';
import type { ContaDaLoja } from './contaDaLoja.ts';

/** For tests: the shop's account, before a server that answers only these routes. The shop's id is "loja 1". */
export function contaFalsa(rotas: Rotas, { token = 'segredo', loja = 'loja 1' } = {}) {
  const { buscar, pedidos } = servidorFalso(rotas);
  const conta: ContaDaLoja = {
    tokenValido: async () => token || null,
    atualizarLoja: async () => loja,
    chamar: ligarServidor(API, buscar),
  };
  return { conta, pedidos };
}
