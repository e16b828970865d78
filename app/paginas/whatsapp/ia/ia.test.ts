/*
 * Checks the list helpers directly and the notebook from criarCaderno from the outside, through
 * its public methods and what paginas.ler() shows. Each notebook test passes in a bridge object
 * holding just the calls that test needs, and records what reaches it. Answers arrive through
 * promises, so those tests let the event loop turn before they look.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ProdutoLido } from '../contrato.ts';
import { criarCaderno } from './caderno.ts';
import { comPreco, emItens, fatosDo, lerPreco, marcar } from './lista.ts';

/**
 * Tests spread this into copies instead of changing it. Its 13 digits count as a real code for
 * fatosDo, and its empty category drops out of the joined facts.
 */
const COCA: ProdutoLido = { nome: 'Coca', preco: 7, codigo: '7894900010015', categoria: '' };

test('a price is read as a shopkeeper writes it', () => {
  // "R$ 1.299,90" loses the sign and the space, then its dot because a comma is present, and the
  // comma becomes the decimal point: 1299.90. "0" and "-3" do parse as numbers, but a price must
  // be above zero.
  for (const [escrito, preco] of [
    ['12,90', 12.9],
    ['R$ 1.299,90', 1299.9],
    ['1.299', 1299],
    ['12.90', 12.9],
    ['7', 7],
    ['0', null],
    ['abc', null],
    ['', null],
    ['-3', null],
  ] as const) {
    assert.equal(lerPreco(escrito), preco, escrito);
  }
});

test('a product without a price stays out until it has one', () => {
  const [coca] = emItens([COCA]);
  assert.ok(coca);
  // An unreadable price keeps preco at 7; only the typed text changes and the tick goes.
  const semPreco = comPreco(coca, 'x');
  assert.equal(semPreco.marcado, false);
  assert.equal(marcar(semPreco, true).marcado, false);
  // The tick returns by itself because the text before had no price. A product unticked while its
  // price was readable would stay unticked.
  assert.deepEqual(comPreco(semPreco, '8'), { ...coca, preco: 8, precoEscrito: '8' });
});

test('what registering a product will do stands beside it', () => {
  const existe = { nome: 'Coca', preco: 6.5, codigo: COCA.codigo };
  const fatos = (produto: ProdutoLido) =>
    emItens([produto]).map((item) => [item.marcado, fatosDo(item).texto])[0];
  assert.deepEqual(fatos({ ...COCA, existe }), [
    true,
    'código 7894900010015 · já existe: hoje R$ 6,50 → passa a R$ 7,00',
  ]);
  // A code with letters in it is left out of the facts, so the line begins with "novo".
  assert.deepEqual(fatos({ ...COCA, codigo: 'IA261231ABC123', estoque: 3 }), [true, 'novo · estoque 3']);
  // semCodigo wins over existe, so no price change is announced, and the item starts unticked.
  const semCodigo = { ...COCA, codigo: 'IA1', existe: { ...existe, codigo: '' }, semCodigo: true };
  assert.deepEqual(fatos(semCodigo), [
    false,
    'já existe na Vitrine SEM código — este vai entrar como outro produto',
  ]);
});

test('a list is written by the shopkeeper’s press alone, and once; what was half done can be pressed again', async () => {
  const gravadas: unknown[][] = [];
  // While this is true the answer is ok but marked incomplete, which must leave the list open for
  // another press.
  let incompleto = true;
  const caderno = criarCaderno({
    lerOPedidoDeCadastro: async () => ({ ok: true, texto: '', produtos: [COCA], recusados: [], ms: 1 }),
    async cadastrarProdutos(produtos) {
      gravadas.push(produtos);
      return { ok: true, recado: 'feito', ...(incompleto && { incompleto }) };
    },
  });
  const lista = () => {
    const achada = caderno.paginas.ler().entradas.fazer.find(({ papel }) => papel === 'lista');
    assert.ok(achada?.papel === 'lista');
    return achada;
  };
  assert.ok(caderno.enviar('cadastra a coca a 7'));
  assert.ok(!caderno.enviar('e a fanta'), 'one thing at a time');
  // Lets the bridge's answer settle, so that the list is there and it is proven that its arrival
  // alone writes nothing.
  await new Promise(setImmediate);
  assert.deepEqual(gravadas, []);

  // The second press comes while the first is still being written, and must not write again.
  await Promise.all([caderno.cadastrar(lista()), caderno.cadastrar(lista())]);
  assert.equal(gravadas.length, 1);
  assert.equal(lista().estado, 'aberta');
  incompleto = false;
  await caderno.cadastrar(lista());
  // A list that is done ignores the press, so the total stays at two writes: the incomplete one
  // and its repeat.
  await caderno.cadastrar(lista());
  assert.deepEqual(gravadas, [[COCA], [COCA]]);
  assert.equal(lista().estado, 'feita');
});

test('what the page says of itself is no part of the conversation', async () => {
  const pedidos: unknown[] = [];
  const caderno = criarCaderno({
    async conversarComAIA(historico) {
      pedidos.push(historico);
      return { ok: false, motivo: 'cota' };
    },
  });
  caderno.trocarModo('testar');
  for (const texto of ['oi', 'tem coca?']) {
    caderno.enviar(texto);
    // Without this wait the second message would be refused, as the first is still being answered.
    await new Promise(setImmediate);
  }
  // The first refusal put a notice between the two messages on the page, yet the second request
  // carries only what the shopkeeper wrote.
  assert.deepEqual(pedidos[1], [
    { papel: 'eu', texto: 'oi' },
    { papel: 'eu', texto: 'tem coca?' },
  ]);
  assert.match(JSON.stringify(caderno.paginas.ler().entradas.testar), /cota grátis/);
});
