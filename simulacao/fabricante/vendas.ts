/*
 * Answers a would-be buyer from constants alone: one route hands out the price table as a plain
 * object, and a record maps each manual path to a function that builds its page. Prices and
 * chapters are data here, so a new price or chapter needs no change to the code that delivers it.
 */
import { type Html, html } from './html.ts';
import type { Rotas } from './rotas.ts';

/** What the maker tells whoever thinks of buying: today's prices, and the chapters of its manual. */
const PRECOS = [
  { nome: 'NuvraVitrine', preco: 49.9, descricao: 'por mês, a loja na internet com pedidos e entrega' },
  { nome: 'NuvraPDV', preco: 79.9, descricao: 'por mês, o caixa do balcão com nota fiscal' },
  { nome: 'Os dois juntos', preco: 109.9, descricao: 'por mês, com o atendimento no WhatsApp' },
];

export const rotasDasVendas = (): Rotas => ({ 'GET /tabela-de-precos': () => ({ precos: PRECOS }) });

/**
 * The key becomes the page's path, and the order of the pairs is their order on the page.
 */
const CAPITULOS: Record<'ajuda' | 'recursos', readonly (readonly [titulo: string, texto: string])[]> = {
  ajuda: [
    ['Como o cupom sai', 'O cupom sai sozinho na impressora quando o pedido é aceito.'],
    ['Como ligar o WhatsApp', 'Na aba WhatsApp, leia o código com o celular da loja.'],
    ['Como cadastrar produtos', 'No painel, em Produtos, ou pelo caixa, em Estoque.'],
    ['Como receber pelo PIX', 'Cole o token do Mercado Pago em Configurações.'],
    ['Como trocar de computador', 'Instale o programa no novo e entre com a mesma conta.'],
  ],
  recursos: [
    ['Pedidos pela internet', 'O cliente pede na página da loja e o pedido toca no balcão.'],
    ['Entrega e retirada', 'A loja escolhe a taxa por bairro. O entregador é da própria loja.'],
    ['Caixa sem internet', 'O caixa vende também sem internet e manda tudo depois.'],
    ['Comandas e mesas', 'Cada mesa tem a sua comanda, e a conta vai pelo WhatsApp.'],
    ['Nota fiscal', 'A nota sai do caixa com o certificado digital da loja.'],
  ],
};

/**
 * Turns `ajuda` into `/ajuda` with a function as its value, so a page is put together anew at each
 * call, one heading and one paragraph for each pair.
 */
export const paginasDoManual: Record<string, () => Html> = Object.fromEntries(
  Object.entries(CAPITULOS).map(([caminho, capitulos]) => [
    `/${caminho}`,
    () => html`${capitulos.map(([titulo, texto]) => html`<h2>${titulo}</h2><p>${texto}</p>`)}`,
  ]),
);
