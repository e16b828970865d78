/*
 * Builds the scripts that put a discount or a surcharge on the sale in the till's page. Each works
 * out the amount from the lines of the cart, writes it into the page's own field and lets
 * calcularTotal bring the total up to date. The checks all come before the writing, so a refusal
 * leaves the sale as it was. Where both valor and percentual are given, percentual decides.
 */
import { paraAPaginaCom } from '../../base/naPagina.ts';
import type { ValorOuParte } from '../maos/tipos.ts';
import { noCaixaDaLoja } from './noCaixaDaLoja.ts';
import type { EstadoDaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const comandaAtual: unknown;
declare const calcularTotal: () => void;

/** The sale has one discount: that of a line is added to it, and that of the whole sale takes its place. */
export const jsDoDesconto = ({
  valor,
  percentual,
  codigo = '',
}: ValorOuParte & { codigo?: string }): string =>
  paraAPaginaCom(
    noCaixaDaLoja,
    ({ impedimento, numero, emCentavos, valorDaLinha, somar, escrever }, valor, percentual, codigo) => {
      const naoDa = (motivo: string) => ({ ok: false, motivo });
      if (impedimento()) return naoDa(impedimento());
      const itens = state.itens ?? [];
      if (itens.length === 0) return naoDa('O carrinho está vazio.');
      const campo = document.getElementById('descontoInput');
      if (!(campo instanceof HTMLInputElement)) return naoDa('Não achei o campo do desconto.');
      const linha = codigo ? itens.find((item) => String(item.codigo) === codigo) : undefined;
      if (codigo && !linha) return naoDa('Esse produto não está no carrinho.');

      const subtotal = somar(itens);
      const base = linha ? valorDaLinha(linha) : subtotal;
      // The share is of the line if a code came, else of the whole cart: 10% of a 13.00 line is
      // 1.30.
      const desconto = emCentavos(percentual === null ? numero(valor) : (base * percentual) / 100);
      if (desconto <= 0) return naoDa('Esse desconto não dá.');
      // The 0.001 absorbs floating-point error, so a discount of exactly the full amount passes.
      if (desconto > base + 0.001)
        return naoDa(`O desconto passa do valor ${linha ? 'do item' : 'da venda'}.`);
      // The field may hold 3,30 or 3.30, and both are read. Without a line the old discount counts
      // as 0 and is thus replaced.
      const jaDado = linha ? numero(campo.value.replace(',', '.')) : 0;
      const descontoTotal = emCentavos(jaDado + desconto);
      if (descontoTotal > subtotal + 0.001) return naoDa('O desconto passa do valor da venda.');

      escrever(campo, descontoTotal.toFixed(2));
      if (typeof calcularTotal === 'function') calcularTotal();
      // The page's own total comes first; the sum made here serves only when that is missing or 0.
      const total = numero(state.total) || emCentavos(Math.max(0, subtotal - descontoTotal));
      return { ok: true, desconto, descontoTotal, total, item: linha?.nome ?? '' };
    },
    valor ?? null,
    percentual ?? null,
    codigo,
  );

/** Takes the place of the surcharge that the sale had. */
export const jsDoAcrescimo = ({ valor, percentual }: ValorOuParte): string =>
  paraAPaginaCom(
    noCaixaDaLoja,
    ({ impedimento, numero, emCentavos, somar, escrever }, valor, percentual) => {
      const naoDa = (motivo: string) => ({ ok: false, motivo });
      if (impedimento()) return naoDa(impedimento());
      const itens = state.itens ?? [];
      if (itens.length === 0) return naoDa('O carrinho está vazio.');
      // typeof comes first because reading a global that the page does not have would throw.
      if ((typeof comandaAtual !== 'undefined' && comandaAtual) || state.comandaPagando)
        return naoDa('Na comanda não tem acréscimo: ali é a taxa de serviço da mesa.');
      const campo = document.getElementById('acrescimoInput');
      if (!(campo instanceof HTMLInputElement)) return naoDa('Este caixa não tem o campo de acréscimo.');

      const subtotal = somar(itens);
      // The share is of the cart before its discount: 10% of 30.47 is 3.05, even with 15.24 taken
      // off.
      const acrescimo = emCentavos(percentual === null ? numero(valor) : (subtotal * percentual) / 100);
      if (acrescimo <= 0) return naoDa('Esse acréscimo não dá.');
      if (acrescimo > 100_000) return naoDa('Esse acréscimo é grande demais.');

      escrever(campo, acrescimo.toFixed(2).replace('.', ','));
      if (typeof calcularTotal === 'function') calcularTotal();
      const desconto = document.getElementById('descontoInput');
      const descontado = desconto instanceof HTMLInputElement ? numero(desconto.value.replace(',', '.')) : 0;
      // The discounted sale stops at 0 before the surcharge is added, so a discount never eats
      // into the surcharge.
      const total = numero(state.total) || emCentavos(Math.max(0, subtotal - descontado) + acrescimo);
      return { ok: true, acrescimo, total };
    },
    valor ?? null,
    percentual ?? null,
  );
