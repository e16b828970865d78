import type { Resposta } from '../../base/resposta.ts';
import { textoDe } from '../../base/valores.ts';
import { type ContaComLoja, pedirPelaLoja } from './pelaLoja.ts';

interface Opcoes {
  conta: ContaComLoja;
  abrirNoNavegador(endereco: string): void;
}

/** The shop's consent, given on Mercado Pago's own page, to the fee being split off at each payment. */
export function criarConexaoDoMercadoPago({ conta, abrirNoNavegador }: Opcoes) {
  return {
    /** Mercado Pago lets nobody sign in inside another program's window. */
    async conectarMercadoPago(): Promise<Resposta> {
      const resposta = await pedirPelaLoja(conta, (loja) => ({
        caminho: `/api/pagamentos/mercadopago/conectar?store_id=${encodeURIComponent(loja)}`,
      }));
      if (!resposta.ok) return resposta;
      const endereco = textoDe(resposta.dados.url);
      if (URL.parse(endereco)?.protocol !== 'https:') {
        return { ok: false, erro: textoDe(resposta.dados.error) || 'não veio o endereço do Mercado Pago' };
      }
      abrirNoNavegador(endereco);
      return { ok: true };
    },

    /** The store goes on receiving by its token, if it has one. */
    async desconectarMercadoPago(): Promise<Resposta<{ ainda_recebe: boolean }>> {
      const resposta = await pedirPelaLoja(conta, (store_id) => ({
        caminho: '/api/pagamentos/mercadopago/desconectar',
        method: 'POST',
        corpo: { store_id },
      }));
      return resposta.ok ? { ok: true, ainda_recebe: resposta.dados.ainda_recebe === true } : resposta;
    },
  };
}
