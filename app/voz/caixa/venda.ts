/*
 * Builds the scripts that change the till's sale and move between its tabs. They look lines and
 * products up in the page's `state`, but leave every change to the page's own functions, which are
 * tested with `typeof` first. Codes are compared as text, since the page may hold them as numbers.
 * Lines are addressed by their index, which holds only until one is removed, so whatever is needed
 * of a line is read before that.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import type { EstadoDaPagina, LugarNoCaixa, ProdutoNaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const comandaAtual: unknown;
declare const trocarTab: (aba: string) => void;
declare const adicionarAoCarrinho: (produto: ProdutoNaPagina, quantidade: number) => void;
declare const removerItem: (indice: number) => void;
/**
 * `diferenca` is added to what is there, so taking away needs a negative number.
 */
declare const mudarQuantidade: (indice: number, diferenca: number) => void;

/** The page's own functions sell, as if its buttons were pressed. */
export const jsDoCarrinho = (itens: readonly { id: string; nome: string; quantidade: number }[]): string =>
  paraAPagina(
    (itens) => {
      // The reasons here are short codes and not sentences to be spoken, unlike those of the free
      // payment.
      if (typeof state === 'undefined' || typeof adicionarAoCarrinho !== 'function')
        return { ok: false, motivo: 'sem-caixa' };
      // What goes onto a table's bill needs no open till.
      const naComanda = typeof comandaAtual !== 'undefined' && Boolean(comandaAtual);
      if (!state.caixa_aberto && !naComanda) return { ok: false, motivo: 'fechado' };
      if (typeof trocarTab === 'function') trocarTab('vendas');
      // One product that is not found does not stop the others. `ok` is true even when nothing
      // went in, so the caller has to look at both lists.
      const postos: { nome: string; quantidade: number }[] = [];
      const naoAchei: string[] = [];
      for (const { id, nome, quantidade } of itens) {
        const produto = state.produtos?.find(({ codigo }) => String(codigo) === id);
        if (produto) {
          adicionarAoCarrinho(produto, quantidade);
          postos.push({ nome: produto.nome, quantidade });
        } else naoAchei.push(nome);
      }
      return { ok: true, postos, naoAchei };
    },
    itens.map(({ id, nome, quantidade }) => ({ id, nome, quantidade })),
  );

/** Without a quantity the whole line goes. */
export const jsDeTirar = (codigo: string, quantidade: number | null = null): string =>
  paraAPagina(
    (codigo, quantidade) => {
      if (typeof state === 'undefined' || typeof removerItem !== 'function') return { ok: false };
      const itens = state.itens ?? [];
      // With no such code the index is -1, the line is undefined and `sumiu` is answered. Where a
      // code stands on several lines, the first one is taken.
      const indice = itens.findIndex((item) => String(item.codigo) === codigo);
      const linha = itens[indice];
      if (!linha) return { ok: false, sumiu: true };
      const { nome } = linha;
      const antes = Number(linha.quantidade) || 0;
      // Asking for 5 where 3 are left takes the line and reports 3, never more than there was. A
      // quantity that cannot be read counts as 0, so the line goes as well.
      if (quantidade === null || quantidade >= antes) {
        removerItem(indice);
        return { ok: true, nome, tirou: antes, sobrou: 0 };
      }
      mudarQuantidade(indice, -quantidade);
      // Weights leave crumbs: 1.2 less 0.9 is 0.2999….
      return { ok: true, nome, tirou: quantidade, sobrou: Math.round((antes - quantidade) * 1000) / 1000 };
    },
    codigo,
    quantidade,
  );

/**
 * Puts another product in the place of a line, in the same quantity. Both are looked up before
 * anything changes, so a failed search leaves the sale as it was.
 */
export const jsDeTrocar = (codigoSai: string, codigoEntra: string): string =>
  paraAPagina(
    (codigoSai, codigoEntra) => {
      if (typeof state === 'undefined' || typeof adicionarAoCarrinho !== 'function') return { ok: false };
      const itens = state.itens ?? [];
      const indice = itens.findIndex((item) => String(item.codigo) === codigoSai);
      const linha = itens[indice];
      const produto = state.produtos?.find(({ codigo }) => String(codigo) === codigoEntra);
      // `sumiu` tells the two failures apart: true when the line is no longer in the sale, false
      // when only the new product is unknown.
      if (!linha || !produto) return { ok: false, sumiu: !linha };
      const saiu = linha.nome;
      const quantidade = Number(linha.quantidade) || 1;
      // Removed first, while the index still points at the line that was found.
      removerItem(indice);
      // A weight passes as it is, 0.35 stays 0.35. What is sold by the piece is rounded and never
      // falls below one: 0.35 becomes 1, and 1.6 becomes 2.
      adicionarAoCarrinho(
        produto,
        produto.vendido_por_peso ? quantidade : Math.max(1, Math.round(quantidade)),
      );
      return { ok: true, saiu, entrou: produto.nome, quantidade };
    },
    codigoSai,
    codigoEntra,
  );

/** The page may refuse a tab, and says why on its own screen. */
export const jsDaAbaDoCaixa = (aba: string): string =>
  paraAPagina((aba) => {
    // Null means that there is no till here, which is not the same as a tab that was refused.
    if (typeof trocarTab !== 'function') return null;
    trocarTab(aba);
    // trocarTab's result is not used; the tab's button shows whether it opened. Comparing
    // `dataset` spares putting the name into a selector.
    const botao = [...document.querySelectorAll<HTMLElement>('[data-tab]')].find(
      ({ dataset }) => dataset.tab === aba,
    );
    return { abriu: Boolean(botao?.classList.contains('active')) };
  }, aba);

/** Goes to a place and, in the settings, shows for a moment which one it is. */
export const jsDeIrNoCaixa = ({ aba, secao, cartao }: LugarNoCaixa): string =>
  paraAPagina(
    (aba, secao, cartao) => {
      if (typeof trocarTab !== 'function') return { ok: false };
      trocarTab(aba);
      if (secao === null) return { ok: true };
      // `secao` counts the sections from 0 in the order of the page, so moving sections there
      // changes what a number points to.
      const aberta = document.querySelectorAll('#panelConfig .config-secao')[secao];
      if (!aberta) return { ok: false };
      aberta.classList.add('aberta');
      aberta.querySelector('.config-secao-titulo')?.setAttribute('aria-expanded', 'true');
      // `cartao` counts the h3 headings inside the section, also from 0. If there is none at that
      // place, the section itself is shown.
      const cabeca = cartao === null ? null : aberta.querySelectorAll('h3')[cartao];
      const alvo = cabeca ?? aberta;
      // The short delay lets the tab and the opened section take their room first; scrolling at
      // once could aim at the old layout.
      setTimeout(() => {
        if (!(alvo instanceof HTMLElement)) return;
        // Kept so that the page's own outline, if it had one, comes back after two and a half
        // seconds.
        const antes = alvo.style.outline;
        alvo.scrollIntoView({ behavior: 'smooth', block: 'center' });
        alvo.style.outline = '3px solid var(--marca, orange)';
        setTimeout(() => {
          alvo.style.outline = antes;
        }, 2500);
      }, 80);
      return { ok: true };
    },
    aba,
    secao ?? null,
    cartao ?? null,
  );
