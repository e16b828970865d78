import { useEffect, useState } from 'preact/hooks';
import type { Lista, Pedido, Situacao } from '../pedidos.ts';
import { chamar } from './sessao.ts';

/** Longer than the server holds a request open while there is nothing new. */
const LIMITE_DA_ESPERA_MS = 40_000;
const ATE_TENTAR_DE_NOVO_MS = 3000;

interface Acompanhamento {
  /** Null until the first answer. */
  pedidos: Pedido[] | null;
  semConexao: boolean;
  /** Tells the server that an order was seen, and its new state when it has one. */
  mudar(pedido: Pedido, situacao?: Situacao): Promise<void>;
}

/** The orders of a store, kept as the server has them for as long as the page is open. */
export function usePedidos(loja: string): Acompanhamento {
  const [pedidos, setPedidos] = useState<Pedido[] | null>(null);
  const [semConexao, setSemConexao] = useState(false);

  useEffect(() => {
    const fim = new AbortController();
    async function acompanhar(): Promise<void> {
      let versao = 0;
      while (!fim.signal.aborted) {
        try {
          const lista = await chamar<Lista>('GET', `/api/stores/${loja}/pedidos?depois=${versao}`, {
            signal: fim.signal,
            limite: LIMITE_DA_ESPERA_MS,
          });
          if (fim.signal.aborted) return;
          versao = lista.versao;
          setPedidos(lista.pedidos);
          setSemConexao(false);
        } catch {
          if (fim.signal.aborted) return;
          setSemConexao(true);
          await new Promise((tentar) => setTimeout(tentar, ATE_TENTAR_DE_NOVO_MS));
        }
      }
    }
    setPedidos(null);
    acompanhar();
    return () => fim.abort();
  }, [loja]);

  const trocar = (id: string, novo: Partial<Pedido>) =>
    setPedidos((atuais) => atuais?.map((um) => (um.id === id ? { ...um, ...novo } : um)) ?? null);

  return {
    pedidos,
    semConexao,
    mudar: async ({ id }, situacao) => {
      // Looking at an order silences it at once, also while the server cannot be told.
      trocar(id, { visto: true });
      const corpo = situacao ? { situacao } : { visto: true };
      trocar(id, await chamar<Pedido>('PUT', `/api/stores/${loja}/pedidos/${id}`, { corpo }));
    },
  };
}
