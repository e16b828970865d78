/*
 * Charges a free amount through the till's own custom payment, for a sale without products. Every
 * check that can refuse comes before the page is touched. After that the order matters: open the
 * payment, write the fields, let the page read them, choose the form and, for a PIX, wait for its
 * code. The page's `state.personalizado` shows whether the payment opened and which amount it
 * took.
 */
import { paraAPaginaCom } from '../../base/naPagina.ts';
import { noCaixaDaLoja } from './noCaixaDaLoja.ts';
import type { Forma } from './pagamento.ts';
import type { EstadoDaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const comandaAtual: unknown;
declare const trocarTab: (aba: string) => void;
declare const abrirPagamento: () => void;
declare const fecharPagamento: () => void;
/**
 * Never called: its presence alone tells that this till knows the custom payment.
 */
declare const abrirPagamentoPersonalizado: unknown;
declare const mudarValorPersonalizado: () => void;
declare const selecionarMetodo: (forma: string) => void;
declare const gerarPixDaVenda: () => Promise<void>;
declare const pixVenda: { qrTexto?: string } | null;

/**
 * `valor` is a plain number, which the script writes the Brazilian way: 12.5 becomes "12,50".
 */
interface PagamentoAvulso {
  valor: number;
  descricao?: string;
  forma?: Forma;
}

/** Takes an amount without any product. A PIX is made at once; any other form is confirmed by whoever stands there. */
export const jsDoPagamentoAvulso = ({ valor, descricao = '', forma = 'PIX' }: PagamentoAvulso): string =>
  paraAPaginaCom(
    noCaixaDaLoja,
    async ({ impedimento }, valor, descricao, forma) => {
      const naoDa = (motivo: string) => ({ ok: false, motivo });
      if (impedimento()) return naoDa(impedimento());
      if (typeof abrirPagamento !== 'function') return naoDa('O caixa não está aberto neste aparelho.');
      if (!state.caixa_aberto) return naoDa('O caixa está fechado. Abra o caixa primeiro.');
      if (state.itens?.length)
        return naoDa(
          'Tem itens no carrinho — o pagamento de valor livre é com o carrinho vazio. Cobro o carrinho, ou limpo ele antes?',
        );
      if (typeof comandaAtual !== 'undefined' && comandaAtual)
        return naoDa('Tem uma comanda aberta. Saia da comanda primeiro.');
      if (typeof abrirPagamentoPersonalizado !== 'function')
        return naoDa('Este caixa ainda não tem o pagamento personalizado. Atualize o caixa.');
      // Asked before anything opens, so that no payment is left on the screen for a code that
      // cannot be made.
      if (forma === 'PIX' && typeof gerarPixDaVenda !== 'function')
        return naoDa('Este caixa não gera o PIX.');

      /** Nobody finds a payment open that did not come to be. */
      const desistir = (motivo: string) => {
        if (typeof fecharPagamento === 'function') fecharPagamento();
        return naoDa(motivo);
      };
      if (typeof trocarTab === 'function') trocarTab('vendas');
      abrirPagamento();
      // Opening reports nothing back, so the state is asked whether a custom payment came of it.
      if (!state.personalizado) return desistir('Não consegui abrir o pagamento personalizado.');
      for (const [id, texto] of [
        ['personalizadoValor', valor.toFixed(2).replace('.', ',')],
        ['personalizadoDescricao', descricao],
      ] as const) {
        // A missing field is passed over here; without the amount's field, the check on the
        // accepted value below has the last word.
        const campo = document.getElementById(id);
        if (campo instanceof HTMLInputElement) campo.value = texto;
      }
      // Fields written by a script fire no events, so the page must be told to read them.
      mudarValorPersonalizado();
      // The amount as the page understood it, which is also the one reported. Missing or
      // unreadable counts as 0 and is refused.
      const aceito = Number(state.personalizado?.valor) || 0;
      if (!aceito) return desistir('O caixa não aceitou esse valor.');
      if (typeof selecionarMetodo === 'function') selecionarMetodo(forma);
      // Cash or card ends here with the window open, and `aberto` says that nothing has been
      // received yet.
      if (forma !== 'PIX') return { ok: true, aberto: true, valor: aceito };

      await gerarPixDaVenda();
      // Only read after the wait, when the page has had its chance to fill it. `typeof` covers a
      // page that has no such name.
      const pix = typeof pixVenda === 'undefined' ? null : pixVenda;
      if (pix?.qrTexto) return { ok: true, pix: true, valor: aceito };
      // The payment stays open: the customer may pay in another form.
      const situacao = document.getElementById('pixVendaStatus')?.textContent ?? '';
      // Cuts signs and digits before the first letter: "⚠ Sem conexão" is told as "Sem conexão".
      // If nothing is left, the general sentence stands in.
      return naoDa(situacao.replace(/^[^a-zA-ZÀ-ú]+/, '').trim() || 'Não consegui gerar o PIX.');
    },
    Number.isFinite(valor) ? valor : 0,
    descricao.slice(0, 60),
    forma,
  );
