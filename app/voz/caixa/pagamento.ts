/*
 * Builds scripts, as strings, that take payment on the till's page, where they use the page's own
 * globals. The values they need are handed over as arguments after the function, because the
 * script runs where this module's variables do not exist; that is also why small helpers sit
 * inside the functions. Two of the scripts drive the page's payment window and leave the sale to
 * the page's functions, while the one for a customer's account posts a sale of its own and touches
 * neither cart nor window. A refusal comes back as ok false with a motivo to be told.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import type { EstadoDaPagina } from './pagina.ts';

/**
 * These names belong to the page and may be absent, so the scripts ask with typeof first: on an
 * undeclared name typeof gives 'undefined', where a plain read would throw.
 */
declare const state: EstadoDaPagina;
declare const trocarTab: (aba: string) => void;
declare const abrirPagamento: () => void;
declare const selecionarMetodo: (forma: string) => void;
declare const calcularTroco: () => void;
declare const gerarPixDaVenda: () => Promise<void>;
declare const pixVenda: { qrTexto?: string } | null;
declare const confirmarPagamento: () => Promise<void>;
declare const tefCobraNesteCaixa: (forma: string) => boolean;
declare const showToast: (texto: string, tipo: string) => void;
declare const carregarProdutosCompletos: () => unknown;
declare const carregarClientes: () => unknown;

export type Forma = 'PIX' | 'Cartão' | 'Débito' | 'Dinheiro' | 'Fiado';

/** Opens the payment, in a form when one was said. Whoever stands at the till confirms it. */
export const jsDoPagamento = (forma: Forma | null = null, recebido: number | null = null): string =>
  paraAPagina(
    (forma, recebido) => {
      if (typeof state === 'undefined' || typeof abrirPagamento !== 'function')
        return { ok: false, motivo: 'O caixa não está aberto neste computador.' };
      // A missing list counts as an empty cart. The checks stand before the first call that
      // changes the screen, so a refusal leaves it as it was.
      if (!state.itens?.length) return { ok: false, motivo: 'O carrinho está vazio.' };
      if (!state.caixa_aberto) return { ok: false, motivo: 'O caixa está fechado. Abra o caixa primeiro.' };
      if (typeof trocarTab === 'function') trocarTab('vendas');
      abrirPagamento();
      if (forma && typeof selecionarMetodo === 'function') selecionarMetodo(forma);
      const campo = document.getElementById('valorRecebido');
      // Compared with null, not by truth, so that 0 is still written, as "0,00".
      if (recebido !== null && campo instanceof HTMLInputElement) {
        // Setting value fires no input event, so the change has to be worked out by the call that
        // follows. 50 becomes "50,00".
        campo.value = recebido.toFixed(2).replace('.', ',');
        if (typeof calcularTroco === 'function') calcularTroco();
      }
      return { ok: true, total: Number(state.total) || 0 };
    },
    forma,
    recebido,
  );

interface PagamentoPelaVoz {
  forma: Forma;
  /** As the till has it registered: nobody is registered on the way. */
  cliente?: string;
  /**
   * In reais, and read for Dinheiro alone; null leaves the field as the page has it.
   */
  recebido?: number | null;
  /** Closes the sale too. A PIX closes by itself when the money comes. */
  finalizar?: boolean;
}

export const jsDePagarPelaVoz = ({
  forma,
  cliente = '',
  recebido = null,
  finalizar = false,
}: PagamentoPelaVoz): string =>
  paraAPagina(
    async (forma, cliente, recebido, finalizar) => {
      if (typeof state === 'undefined' || typeof abrirPagamento !== 'function')
        return { ok: false, motivo: 'O caixa não está aberto neste aparelho.' };
      if (!state.itens?.length) return { ok: false, motivo: 'O carrinho está vazio.' };
      if (!state.caixa_aberto) return { ok: false, motivo: 'O caixa está fechado. Abra o caixa primeiro.' };
      if (typeof trocarTab === 'function') trocarTab('vendas');
      abrirPagamento();
      if (typeof selecionarMetodo === 'function') selecionarMetodo(forma);
      // Taken before anything is confirmed, since closing the sale empties the cart and the answer
      // still has to tell what was paid.
      const total = Number(state.total) || 0;

      // The event makes the page's listeners notice a value that no one typed. A field that is not
      // there is passed over in silence.
      const escrever = (id: string, valor: string) => {
        const campo = document.getElementById(id);
        if (!(campo instanceof HTMLInputElement)) return;
        campo.value = valor;
        campo.dispatchEvent(new Event('input', { bubbles: true }));
      };
      if (forma === 'Fiado') {
        // The payment asks for the customers as it opens, and takes none whom it has not read yet.
        if (typeof carregarClientes === 'function') await Promise.resolve(carregarClientes()).catch(() => {});
        escrever('clientePagamento', cliente);
      }
      if (forma === 'Dinheiro' && recebido !== null) {
        escrever('valorRecebido', recebido.toFixed(2).replace('.', ','));
        if (typeof calcularTroco === 'function') calcularTroco();
      }

      // This branch returns in every case before finalizar is looked at, so a PIX is left waiting
      // for its money even when closing was asked for.
      if (forma === 'PIX') {
        if (typeof gerarPixDaVenda !== 'function') return { ok: false, motivo: 'Este caixa não gera o PIX.' };
        await gerarPixDaVenda();
        const pix = typeof pixVenda === 'undefined' ? null : pixVenda;
        // The text of the QR code is the proof that the PIX exists; without it the reason is taken
        // from the page's status line.
        if (pix?.qrTexto) return { ok: true, pix: true, total };
        const situacao = document.getElementById('pixVendaStatus')?.textContent ?? '';
        // Drops whatever stands before the first letter, such as a warning sign, so that the
        // reason can be spoken. The u flag is what makes \p{L} work, accented letters included.
        const motivo = situacao.replace(/^[^\p{L}]+/u, '').trim();
        return { ok: false, motivo: motivo || 'Não consegui gerar o PIX.' };
      }
      if (!finalizar) return { ok: true, aberto: true, total };
      if (typeof tefCobraNesteCaixa === 'function' && tefCobraNesteCaixa(forma)) {
        // The customer's card is waited for at the terminal; the page shows how that ends.
        Promise.resolve(confirmarPagamento()).catch(() => {});
        return { ok: true, tef: true, total };
      }
      await confirmarPagamento();
      // The confirmation returns nothing to judge by, so an empty cart is the sign that the sale
      // went through.
      return state.itens.length === 0
        ? { ok: true, finalizada: true, total }
        : { ok: false, motivo: 'A venda não fechou. O motivo está na tela.' };
    },
    forma,
    cliente,
    recebido,
    finalizar,
  );

/** A sale on a customer's account that leaves alone the cart of whoever is at the counter. */
export const jsDeAnotarNoFiado = (
  cliente: string,
  itens: readonly { codigo: string; nome: string; quantidade: number }[],
): string =>
  paraAPagina(
    async (cliente, itens) => {
      if (typeof state === 'undefined')
        return { ok: false, motivo: 'O caixa não está aberto neste aparelho.' };
      if (Reflect.get(window, 'finalizandoAgora'))
        return { ok: false, motivo: 'Tem uma venda fechando agora. Tente de novo.' };

      const emCentavos = (valor: number) => Math.round((valor + Number.EPSILON) * 100) / 100;
      const linhas = [];
      // The lines are complete before anything is sent: one unknown code ends it here, with no
      // half sale and the mark not yet set. Name, price and cost come from the page's products,
      // not from the caller.
      for (const { codigo, nome, quantidade } of itens) {
        // The page may hold the code as a number, while the caller gives text.
        const produto = state.produtos?.find((um) => String(um.codigo) === codigo);
        if (!produto) return { ok: false, motivo: `Não achei ${nome} no cadastro.` };
        const preco = Number(produto.preco) || 0;
        linhas.push({
          codigo: produto.codigo,
          nome: produto.nome,
          quantidade,
          preco_unitario: preco,
          custo_unitario: Number(produto.custo) || 0,
          total: emCentavos(preco * quantidade),
        });
      }
      // Adds lines that are already rounded, so the total agrees with them: 3 at 3.50 make 10.50.
      // Whether the till is open is not asked here; the server refuses, and its reason is passed
      // on.
      const total = emCentavos(linhas.reduce((soma, linha) => soma + linha.total, 0));
      const venda = {
        itens: linhas,
        subtotal: total,
        desconto: 0,
        total,
        metodo: 'Fiado',
        cliente,
        recebido: 0,
        troco: 0,
      };

      // The page's own sales wait for the same mark.
      Reflect.set(window, 'finalizandoAgora', true);
      // The mark is lifted in finally, also after a refusal or a failed request; left set, it
      // would block the next sale on this page.
      try {
        const resposta = await fetch('/api/vendas', {
          method: 'POST',
          credentials: 'same-origin',
          headers: { 'Content-Type': 'application/json' },
          body: JSON.stringify(venda),
        });
        // An answer that is not JSON becomes an empty object and so counts as a refusal with the
        // general reason.
        const { success, error } = await resposta.json().catch(() => ({}));
        if (!success) return { ok: false, motivo: error || 'Não consegui lançar na conta.' };
      } finally {
        Reflect.set(window, 'finalizandoAgora', false);
      }
      if (typeof showToast === 'function') {
        const valor = total.toFixed(2).replace('.', ',');
        showToast(`🧾 Lançado R$ ${valor} na conta de ${cliente}`, 'success');
      }
      // Reads the stock again after the sale without holding up the answer; a rejection here must
      // not make a stored sale look failed.
      if (typeof carregarProdutosCompletos === 'function')
        Promise.resolve(carregarProdutosCompletos()).catch(() => {});
      return { ok: true, total };
    },
    cliente,
    itens.map(({ codigo, nome, quantidade }) => ({ codigo, nome, quantidade })),
  );
