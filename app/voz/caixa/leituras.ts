/*
 * Builds the scripts through which the voice reads the till without changing it. Products and cart
 * come from the page's state, the map of screens from its elements, and customers and sales
 * figures from its server. What comes from the state is turned into plain strings, numbers and
 * booleans, with 0 for a number that cannot be read. Where the till's page is not there or a
 * request fails, the answer is null or ok: false and not an exception.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import type { EstadoDaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const comandaAtual: unknown;
declare const trocarTab: unknown;

/** The products, without the cards of the tables; null while the page has none to show. */
export const JS_DO_CATALOGO = paraAPagina(() =>
  typeof state === 'undefined'
    ? null
    : (state.produtos ?? [])
        .filter(({ nome, tipo }) => nome && tipo !== 'comanda')
        .map(({ codigo, nome, preco, estoque, vendido_por_peso }) => ({
          id: String(codigo),
          nome: String(nome),
          preco: Number(preco) || 0,
          estoque: Number(estoque) || 0,
          vendido_por_peso: Boolean(vendido_por_peso),
        })),
);

/**
 * One reading for two scripts: with comOCaixa the cart comes wrapped together with whether the
 * till is open, without it the cart comes bare.
 */
const daVenda = (comOCaixa: boolean): string =>
  paraAPagina((comOCaixa) => {
    if (typeof state === 'undefined') return null;
    // A line's price is its preco_unitario; preco counts only where that is missing.
    const carrinho = {
      comanda: typeof comandaAtual !== 'undefined' && Boolean(comandaAtual),
      total: Number(state.total) || 0,
      itens: (state.itens ?? []).map(({ codigo, nome, quantidade, preco_unitario, preco }) => ({
        codigo: String(codigo ?? ''),
        nome: String(nome ?? ''),
        quantidade: Number(quantidade) || 0,
        preco: Number(preco_unitario ?? preco) || 0,
      })),
    };
    return comOCaixa ? { caixaAberto: Boolean(state.caixa_aberto), carrinho } : carrinho;
  }, comOCaixa);

export const JS_DO_CARRINHO_ATUAL = daVenda(false);
export const JS_DA_SITUACAO = daVenda(true);

/** Every tab, and every section and card of the settings, by the names on the screen. */
export const JS_DO_MAPA_DO_CAIXA = paraAPagina(() => {
  if (typeof trocarTab !== 'function') return null;
  // Line breaks and runs of spaces in the markup become one space.
  const textoDe = (elemento: Element | null | undefined) =>
    (elemento?.textContent ?? '').replace(/\s+/g, ' ').trim();
  const abas = [...document.querySelectorAll<HTMLElement>('[data-tab]')].map((botao) => ({
    onde: 'caixa',
    aba: botao.dataset.tab ?? '',
    // Without its key and its counter: "Comandas F4 2".
    nome: textoDe(botao).replace(/(?:\s+(?:F\d{1,2}|\d+))+$/, ''),
  }));
  // secao is the position among all sections, counted from 0, so a change in the selector changes
  // what the number points to.
  const secoes = [...document.querySelectorAll('#panelConfig .config-secao')].flatMap((elemento, secao) => {
    const titulo = elemento.querySelector('.config-secao-titulo');
    const lugar = { onde: 'caixa', aba: 'config', secao };
    const nome = textoDe(titulo?.querySelector('span'));
    // The cards are numbered before the nameless ones are dropped, so a number still finds its
    // heading: if the first of three is empty, the others keep 1 and 2.
    const cartoes = [...elemento.querySelectorAll('h3')]
      .map((cabeca, cartao) => ({ ...lugar, cartao, nome: textoDe(cabeca) }))
      .filter((cartao) => cartao.nome !== '');
    // A section without a title gives no entry of its own, but its cards still appear.
    return [
      ...(nome ? [{ ...lugar, nome, resumo: textoDe(titulo?.querySelector('small')) }] : []),
      ...cartoes,
    ];
  });
  return [...abas, ...secoes];
});

/** The customers as the till answers them; whoever is signed in there may not be allowed to see them. */
export const JS_DOS_CLIENTES = paraAPagina(async () => {
  try {
    const resposta = await fetch('/api/clientes', { credentials: 'same-origin' });
    // Only a 403 is told apart; a failed request or an answer that is not JSON gives null.
    return resposta.status === 403 ? { semPermissao: true } : await resposta.json();
  } catch {
    return null;
  }
});

/**
 * Only these words reach the address of the request; anything else is asked as hoje.
 */
const PERIODOS = ['hoje', 'ontem', 'semana', 'mes'];

/** The till's own figures of a period: nothing is added up here. */
export const jsDoRelatorio = (periodo: string): string =>
  paraAPagina(
    async (periodo) => {
      try {
        const resposta = await fetch(`/api/estatisticas?periodo=${periodo}`, { credentials: 'same-origin' });
        const { success, stats } = await resposta.json();
        // An answer without success or without figures counts the same as a failed request.
        if (!success || !stats) return { ok: false };
        const numero = (valor: unknown) => Number(valor) || 0;
        // variacao stays null when the till sends no number, so that nothing to compare with is
        // not taken for a change of 0.
        const { variacao_pct, mais_vendidos } = stats;
        return {
          ok: true,
          total: numero(stats.total_geral),
          vendas: numero(stats.total_vendas),
          media: numero(stats.media),
          variacao: typeof variacao_pct === 'number' ? variacao_pct : null,
          metodos: stats.metodos ?? {},
          maisVendidos: (Array.isArray(mais_vendidos) ? mais_vendidos : []).map(({ nome, qtd, total }) => ({
            nome: String(nome ?? ''),
            qtd: numero(qtd),
            total: numero(total),
          })),
        };
      } catch {
        return { ok: false };
      }
    },
    PERIODOS.includes(periodo) ? periodo : 'hoje',
  );
