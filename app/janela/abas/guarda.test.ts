import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { IdDaAba } from './abas.ts';
import { julgar, type Veredito } from './guarda.ts';

const PAINEL = 'https://painel.exemplo.example/dashboard';
const CAIXA = 'http://127.0.0.1:5000';
const ENCARTE = 'https://painel.exemplo.example/encarte';
const local = (pagina: string, nome: string) => `file:///C:/Programa/paginas/${pagina}/${nome}`;
const semConexao = local('sem-conexao', 'index.html?url=x');
const semPdv = local('sem-pdv', 'index.html');

type Caso = [aba: IdDaAba, endereco: string | null, agora: string, alvo: string, tipo: Veredito['tipo']];

const CASOS: Record<string, Caso[]> = {
  'a tab stays on its own site': [
    ['vitrine', PAINEL, PAINEL, 'https://painel.exemplo.example/pedidos?x=1', 'seguir'],
    ['vitrine', PAINEL, PAINEL, 'https://painel.exemplo.example.mau.example/', 'fora'],
    ['vitrine', PAINEL, PAINEL, 'http://painel.exemplo.example/', 'fora'],
    ['loja', 'https://loja.exemplo.example/', 'https://loja.exemplo.example/', 'https://wa.me/55', 'fora'],
    ['pdv', CAIXA, `${CAIXA}/vendas`, `${CAIXA}/estoque`, 'seguir'],
    ['pdv', CAIXA, `${CAIXA}/vendas`, 'http://127.0.0.1:50001/', 'fora'],
  ],
  'a mistyped configured address locks nothing': [
    ['encarte', 'encarte', 'about:blank', 'https://outro.example/', 'seguir'],
  ],
  "the program's own pages never navigate": [
    ['inicio', null, local('inicio', 'index.html'), 'https://exemplo.example/', 'fora'],
    ['config', null, local('em-preparo', 'index.html'), local('entrar', 'index.html'), 'fora'],
  ],
  'only a local page orders another try': [
    ['encarte', ENCARTE, semConexao, local('sem-conexao', 'acao-tentar-de-novo'), 'recarregar'],
    ['encarte', ENCARTE, ENCARTE, 'https://painel.exemplo.example/acao-tentar-de-novo', 'seguir'],
    ['encarte', ENCARTE, ENCARTE, local('sem-conexao', 'acao-tentar-de-novo'), 'fora'],
  ],
  'a product order of the panel never becomes a page': [
    ['vitrine', PAINEL, PAINEL, 'https://painel.exemplo.example/acao-produto-no-caixa-123', 'ficar'],
  ],
  'the till and its status page give orders, nobody else in that tab does': [
    ['pdv', CAIXA, semPdv, local('sem-pdv', 'acao-tentar-de-novo'), 'recarregar'],
    ['pdv', CAIXA, `${CAIXA}/`, `${CAIXA}/acao-tentar-de-novo`, 'recarregar'],
    ['pdv', CAIXA, `${CAIXA}/cardapio`, `${CAIXA}/acao-publicar-cardapio`, 'ficar'],
    ['pdv', CAIXA, 'https://mau.example/', `${CAIXA}/acao-abrir-conta`, 'seguir'],
    ['pdv', CAIXA, 'https://mau.example/', 'https://mau.example/acao-abrir-conta', 'fora'],
    ['pdv', CAIXA, 'http://127.0.0.1:50001/', 'http://127.0.0.1:50001/acao-abrir-conta', 'fora'],
  ],
  "the site's start page goes anywhere, and its link to the panel opens the tab": [
    ['inicio', 'https://exemplo.example/', 'https://exemplo.example/', 'https://outro.example/', 'seguir'],
    [
      'inicio',
      'https://exemplo.example/',
      'https://exemplo.example/',
      'https://exemplo.example/acao-abrir-aba-vitrine',
      'irParaVitrine',
    ],
  ],
};

for (const [regra, casos] of Object.entries(CASOS)) {
  test(regra, () => {
    for (const [aba, endereco, agora, alvo, tipo] of casos)
      assert.equal(julgar({ aba, endereco, agora, alvo }).tipo, tipo, `${aba}: ${agora} -> ${alvo}`);
  });
}

test("the till's account orders name the screen", () => {
  for (const [nome, tela] of [
    ['acao-criar-conta-pdv', 'pdv'],
    ['acao-ligar-conta-pdv', 'pdv-ligar'],
    ['acao-abrir-conta', ''],
  ] as const)
    assert.deepEqual(julgar({ aba: 'pdv', endereco: CAIXA, agora: semPdv, alvo: local('sem-pdv', nome) }), {
      tipo: 'abrirConta',
      tela,
    });
});
