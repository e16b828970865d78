/*
 * Runs `criarCartoes` against a made-up site that gives one fixed answer, and checks the addresses
 * asked, the memory file on the disk and the cleaned tips. `montar` gives each test a folder of
 * its own, so no memory passes between tests. Calls within one test share it, which is how a
 * second call stands for a restart.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { criarCartoes } from './cartoes.ts';

/**
 * The path and the query are dropped on the way: the addresses asked keep the origin alone.
 */
const SITE = 'https://site.exemplo.example/dentro?x=1';

function montar(resposta: unknown) {
  const dirDados = mkdtempSync(join(tmpdir(), 'cartoes-'));
  const pedidos: string[] = [];
  const buscar: typeof fetch = async (endereco) => {
    pedidos.push(String(endereco));
    return Response.json(resposta);
  };
  const arquivo = join(dirDados, 'cartoes-da-tela-inicial.json');
  return { ...criarCartoes({ dirDados, site: SITE, buscar }), pedidos, arquivo };
}

test('each opening asks for the tips after the last ones, also after a restart', async () => {
  // No file exists at the first call, so it sends `de=0` and no `semente`; the answer's 7 and 3 go
  // into the second address.
  const { proximos, pedidos, arquivo } = montar({ semente: 7, de: 3, cartoes: [] });
  await proximos(['pdv', 'vitrine']);
  await proximos(['pdv', 'vitrine', 'os']);
  const raiz = 'https://site.exemplo.example/telainicio/cartoes';
  assert.deepEqual(pedidos, [
    `${raiz}?de=0&qtd=3&programas=pdv%2Cvitrine%2Crazidi&cartazes=1`,
    `${raiz}?semente=7&de=3&qtd=3&programas=pdv%2Cvitrine%2Cos%2Crazidi&cartazes=1`,
  ]);
  assert.equal(readFileSync(arquivo, 'utf8'), '{"semente":7,"de":3}');
});

test('a memory or an answer without positions changes nothing', async () => {
  const { proximos, pedidos, arquivo } = montar({ cartoes: [{ titulo: 'Dica' }] });
  // Neither -1 nor the string "4" counts as a position, so reading falls back to 0; the answer has
  // no positions either, and the file stays untouched.
  writeFileSync(arquivo, '{"semente":-1,"de":"4"}');
  assert.equal((await proximos(['pdv'])).cartoes[0]?.titulo, 'Dica');
  assert.match(pedidos[0] ?? '', /cartoes\?de=0&/);
  assert.equal(readFileSync(arquivo, 'utf8'), '{"semente":-1,"de":"4"}');
});

test('what the site wrote for a browser arrives as plain text, and never too much of it', async () => {
  const { proximos } = montar({
    cartoes: Array.from({ length: 20 }, () => ({
      titulo: `<b>Venda</b>&nbsp;mais${'!'.repeat(200)}`,
      texto: 5,
    })),
    cartazes: [
      { titulo: 'A', cor: 'red;x', link: 'http://exemplo.example', botao: 'Ver' },
      { titulo: 'B', cor: '#1E3a8a', link: 'https://exemplo.example/b' },
      null,
    ],
  });
  const { cartoes, cartazes } = await proximos(['pdv']);
  // Of 20 tips 12 are kept. Tags go before the cut, so the title is 10 characters and 110 marks,
  // 120 in all.
  assert.equal(cartoes.length, 12);
  assert.deepEqual(cartoes[0], {
    ico: '',
    titulo: 'Venda mais'.padEnd(120, '!'),
    texto: '5',
    como: '',
    programa: '',
  });
  assert.deepEqual(
    cartazes.map(({ cor, link }) => [cor, link]),
    [
      ['#3B82F6', ''],
      ['#1E3a8a', 'https://exemplo.example/b'],
    ],
  );
});

test('without the site there are no tips, and no failure', async () => {
  const { proximos } = montar('<html>');
  assert.deepEqual(await proximos(['pdv']), { cartoes: [], cartazes: [] });
});
