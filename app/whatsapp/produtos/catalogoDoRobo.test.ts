/*
 * Drives `catalogoParaORobo` through a fake account whose server is a table of routes, and checks
 * what it makes of good, empty and broken answers. Null, for no usable answer, is held apart from
 * a catalogue with an empty list.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { contaFalsa } from '../../base/contaDeProva.ts';
import { pagina, type Rotas } from '../../conta/servidorDeProva.ts';
import { catalogoParaORobo } from './catalogoDoRobo.ts';

const ROTA = 'GET /api/stores/loja%201/catalogo-para-o-robo';

const perguntar = (rotas: Rotas, token = 'segredo') => catalogoParaORobo(contaFalsa(rotas, { token }).conta);

test('every product gets all its fields, whatever the server sent', async () => {
  const catalogo = await perguntar({
    [ROTA]: () =>
      Response.json({
        link: ' https://loja.example ',
        produtos: [
          { id: 7, nome: ' Amstel Lata 350ml ', preco: '4.5', apelidos: 'latinha', esgotado: 0, custo: 2 },
          { nome: 'Copão', preco: null, em_promocao: 1 },
          { id: 'x', nome: ' ' },
          null,
        ],
        com_escolha: [null, 7],
      }),
  });
  // The `id` 7 and the 7 in `com_escolha` both become '7', which is how they meet. The null price
  // reads as 0, `custo` is left out, and the blank name and the null row disappear.
  const vazio = { em_promocao: false, apelidos: '', categoria: '', esgotado: false, com_escolha: false };
  assert.deepEqual(catalogo, {
    link: 'https://loja.example',
    produtos: [
      { ...vazio, id: '7', nome: 'Amstel Lata 350ml', preco: 4.5, apelidos: 'latinha', com_escolha: true },
      { ...vazio, id: '', nome: 'Copão', preco: 0, em_promocao: true },
    ],
  });
});

test('a shop without products is told from a server that could not be asked', async () => {
  const vazio = { [ROTA]: () => Response.json({ produtos: [] }) };
  assert.deepEqual(await perguntar(vazio), { link: '', produtos: [] });
  // The same route that answered above gives null once the token is empty.
  assert.equal(await perguntar(vazio, ''), null);
  // A good list under status 500 counts for nothing, and neither does a 200 without a `produtos`
  // array.
  for (const resposta of [
    Response.json({ produtos: [] }, { status: 500 }),
    Response.json({ link: 'https://loja.example' }),
    Response.json([]),
    pagina(200),
  ]) {
    assert.equal(await perguntar({ [ROTA]: () => resposta }), null);
  }
  assert.equal(await perguntar({}), null);
});
