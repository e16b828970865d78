import type { EstadoDaPagina, ItemNaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const carregarProdutos: unknown;
declare const carregarProdutosCompletos: unknown;

/** What scripts share that count money or send something to the till's own server. */
export function noCaixaDaLoja() {
  const numero = (valor: unknown) => Number(valor) || 0;
  /** Half a cent goes up, also where the computer holds 1.005 as a little less. */
  const emCentavos = (valor: number) => Math.round(Number((valor * 100).toFixed(4))) / 100 || 0;
  const valorDaLinha = ({ total, quantidade, preco_unitario, preco }: ItemNaPagina) =>
    numero(total) || numero(quantidade) * numero(preco_unitario ?? preco);

  const semFalhar = async (funcao: unknown, ...argumentos: unknown[]): Promise<void> => {
    try {
      if (typeof funcao === 'function') await funcao(...argumentos);
    } catch {}
  };

  /**
   * Products are stored whole, stock included: a list from before the last sale would bring its stock back. One after
   * the other, for the second list is the full one and has to stay.
   */
  const lerProdutosDeNovo = async (): Promise<void> => {
    await semFalhar(typeof carregarProdutos === 'undefined' ? null : carregarProdutos);
    await semFalhar(typeof carregarProdutosCompletos === 'undefined' ? null : carregarProdutosCompletos);
  };

  return {
    /** Why the sale on the screen cannot be touched; empty when it can. Nobody changes what a customer is paying. */
    impedimento(): string {
      if (typeof state === 'undefined') return 'O caixa não está aberto neste aparelho.';
      return Reflect.get(window, 'finalizandoAgora') ? 'Tem uma venda fechando agora. Tente de novo.' : '';
    },

    numero,
    emCentavos,
    valorDaLinha,
    somar: (itens: readonly ItemNaPagina[]) => itens.reduce((soma, item) => soma + valorDaLinha(item), 0),

    escrever(campo: HTMLInputElement, texto: string): void {
      campo.value = texto;
      campo.dispatchEvent(new Event('input', { bubbles: true }));
    },

    /** Null when the till took it, else its reason. */
    async mandar(rota: string, corpo: object, semMotivo: string): Promise<string | null> {
      const resposta = await fetch(rota, {
        method: 'POST',
        credentials: 'same-origin',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify(corpo),
      });
      const { success, error, erro } = Object(await resposta.json().catch(() => null));
      return resposta.ok && success !== false ? null : error || erro || semMotivo;
    },

    /** For what follows something that is done already, whatever becomes of this. */
    semFalhar,

    lerProdutosDeNovo,
    /** The page shows what was stored. The answer does not wait for it for long. */
    mostrarProdutos: (): Promise<unknown> =>
      Promise.race([lerProdutosDeNovo(), new Promise((pronto) => setTimeout(pronto, 3000))]),

    /** Goods are counted, or weighed in kilos to the gram. */
    estoqueDe: (quanto: number, porPeso: boolean) =>
      porPeso ? Math.round(quanto * 1000) / 1000 : Math.trunc(quanto),
  };
}
