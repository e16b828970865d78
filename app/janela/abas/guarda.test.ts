/*
 * Judges navigations from the tab's home, the page that it shows now and the address that is
 * wanted, and compares the kind of verdict: follow, leave outside, or take as an order. The tables
 * go through julgar, which weighs all three. The last test goes through julgarDesvio, which is not
 * told the current page and so can never find an order.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { julgar, julgarDesvio, type Lar, type Veredito } from './guarda.ts';

const PAINEL = 'https://painel.exemplo.example/dashboard';
const RESERVA = 'https://reserva.exemplo.example';
const LOJA = 'https://loja.exemplo.example/';
/**
 * The port is part of the home: 50001 begins with the same digits as 5000, so a comparison by
 * prefix would wrongly let it in.
 */
const CAIXA = 'http://127.0.0.1:5000';
const local = (pagina: string, nome: string) => `file:///C:/Programa/paginas/${pagina}/${nome}`;
/**
 * The query changes nothing here, since a page counts as local by its "file:" scheme alone.
 */
const semConexao = local('sem-conexao', 'index.html?url=x');
const semPdv = local('sem-pdv', 'index.html');

const vitrine: Lar = { endereco: PAINEL, origens: [RESERVA] };
const loja: Lar = { endereco: LOJA };
const caixa: Lar = { endereco: CAIXA };
/**
 * With a null home no navigation is followed, not even from one local page to another; a local
 * order is still heard.
 */
const nossa: Lar = { endereco: null };
const solta: Lar = { endereco: 'https://exemplo.example/', solta: true };

type Caso = [lar: Lar, agora: string, alvo: string, tipo: Veredito['tipo']];

/**
 * An order is the last part of the path: "/acao-produto-no-caixa-123?aba=1" gives
 * "acao-produto-no-caixa-123", because the query is cut off first. The same prefix inside a query,
 * or followed by "/fotos", is an ordinary page. The current page and the target must also both be
 * local, or both at home; from a foreign page, the till's order address is a plain navigation back
 * home.
 */
const CASOS: Record<string, Caso[]> = {
  'a tab stays on its own site': [
    [vitrine, PAINEL, 'https://painel.exemplo.example/pedidos?x=1', 'seguir'],
    [vitrine, PAINEL, 'https://painel.exemplo.example.mau.example/', 'fora'],
    [vitrine, PAINEL, 'http://painel.exemplo.example/', 'fora'],
    [loja, LOJA, 'https://wa.me/55', 'fora'],
    [caixa, `${CAIXA}/vendas`, `${CAIXA}/estoque`, 'seguir'],
    [caixa, `${CAIXA}/vendas`, 'http://127.0.0.1:50001/', 'fora'],
  ],
  'the panel is at home on its spare host too': [
    [vitrine, `${RESERVA}/dashboard`, `${RESERVA}/pedidos`, 'seguir'],
  ],
  'a mistyped configured address locks nothing': [
    [{ endereco: 'encarte' }, 'about:blank', 'https://outro.example/', 'seguir'],
  ],
  "the program's own pages never navigate": [
    [nossa, local('inicio', 'index.html'), 'https://exemplo.example/', 'fora'],
    [nossa, local('configuracoes', 'index.html'), local('entrar', 'index.html'), 'fora'],
  ],
  "orders come from the tab's own pages and from the notice that took their place, and from nobody else": [
    [loja, semConexao, local('sem-conexao', 'acao-tentar-de-novo'), 'ordem'],
    [loja, LOJA, local('sem-conexao', 'acao-tentar-de-novo'), 'fora'],
    [vitrine, PAINEL, 'https://painel.exemplo.example/acao-produto-no-caixa-123?aba=1', 'ordem'],
    [vitrine, PAINEL, 'https://painel.exemplo.example/produtos?volta=/acao-abrir-conta', 'seguir'],
    [vitrine, PAINEL, 'https://painel.exemplo.example/acao-produto-no-caixa-1/fotos', 'seguir'],
    [caixa, semPdv, local('sem-pdv', 'acao-tentar-de-novo'), 'ordem'],
    [caixa, `${CAIXA}/cardapio`, `${CAIXA}/acao-publicar-cardapio`, 'ordem'],
    [caixa, 'https://mau.example/', `${CAIXA}/acao-abrir-conta`, 'seguir'],
    [caixa, 'https://mau.example/', 'https://mau.example/acao-abrir-conta', 'fora'],
    [caixa, 'http://127.0.0.1:50001/', 'http://127.0.0.1:50001/acao-abrir-conta', 'fora'],
  ],
  "the site's start page goes anywhere": [
    [solta, 'https://exemplo.example/', 'https://outro.example/', 'seguir'],
    [solta, 'https://exemplo.example/', 'https://exemplo.example/acao-abrir-aba-vitrine', 'ordem'],
  ],
};

for (const [regra, casos] of Object.entries(CASOS)) {
  // Each rule is a test of its own, so a failure names the rule, and the message names the two
  // addresses. The text of an order is not compared.
  test(regra, () => {
    for (const [lar, agora, alvo, tipo] of casos)
      assert.equal(julgar(lar, agora, alvo).tipo, tipo, `${agora} -> ${alvo}`);
  });
}

test('a server leads the tab nowhere that a link could not, and orders nothing', () => {
  assert.equal(julgarDesvio(vitrine, 'https://mau.example/').tipo, 'fora');
  assert.equal(julgarDesvio(vitrine, `${RESERVA}/dashboard`).tipo, 'seguir');
  // A link to this address on the till's own page would be an order; as a redirect it is merely an
  // address at home.
  assert.equal(julgarDesvio(caixa, `${CAIXA}/acao-abrir-conta`).tipo, 'seguir');
});
