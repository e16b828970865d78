/*
 * Presses product orders as a page would and checks two things: the requests that leave, and the
 * messages that the shopkeeper reads. montar builds the products module on a false account and a
 * false fetch, which write every request into one list, `pedidos`, so the order between till and
 * web store can be compared too. The work goes on after the press returns, so the tests wait with
 * chegaram for the final message before they compare. The last test instead runs the notice text
 * for the pages in a context of its own.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { createContext, runInContext } from 'node:vm';
import { esperar } from '../../../simulacao/computador/esperar.ts';
import type { TipoDeRecado } from '../../base/paginaAlheia.ts';
import type { BackendReply } from '../../conta/servidor.ts';
import { AVISO_LEVA_PRODUTO, AVISO_LEVA_PRODUTO_PARA_A_VITRINE } from './avisos.ts';
import { criarProdutos } from './produtos.ts';

const PAO = { codigo: '101', nome: 'Pão', ncm: '1905' };
/**
 * Said first, as 'info', before the outcome is known; the final message follows it.
 */
const MANDANDO = { vitrine: 'Mandando para a Vitrine…', caixa: 'Mandando para o caixa…' };

interface Mundo {
  /** What the program on this computer answers; nothing at all when it throws. */
  local?: () => Response | Promise<Response>;
  /**
   * Laid over a good reply (status 200, empty data, from the server), so a case names only what
   * differs.
   */
  vitrine?: () => Partial<BackendReply>;
  /** Null: it was never opened here. */
  porta?: number | null;
  store_id?: string;
  /**
   * An empty string here means an account without a till of its own, and `db_id` must then be left
   * out of the request.
   */
  pdv_db_id?: string;
}

function montar({ local = () => Response.json({ success: true, produto: PAO }), ...mundo }: Mundo = {}) {
  // These defaults step in for undefined only: `porta: null` stays null and means no link, and
  // `store_id: ''` stays empty and means no store.
  const { vitrine = () => ({}), porta = 5000, store_id = 'loja-1', pdv_db_id = 'caixa-1' } = mundo;
  const pedidos: [onde: string, corpo: unknown][] = [];
  const recados: [texto: string, tipo: TipoDeRecado][] = [];
  const sessao = { store_id, pdv_db_id };
  const produtos = criarProdutos({
    conta: {
      sessao: () => sessao as never,
      tokenValido: async () => 'token',
      dadosDaLoja: async () => ({ nome_loja: '', cnpj: '' }),
      async chamar(caminho, opcoes) {
        // Noted before the reply is made. A call without a body is noted as undefined, which is
        // how the reading of a product for the till shows up.
        pedidos.push([caminho, opcoes?.corpo]);
        return { status: 200, dados: {}, doServidor: true, ...vitrine() };
      },
    },
    lerLigacao: () => (porta ? { chave: 'chave', porta } : null),
    async buscar(endereco, opcoes) {
      // Noted before `local` runs, so a request is on the list even where the till throws.
      pedidos.push([String(endereco), JSON.parse(String(opcoes?.body))]);
      return local();
    },
  });
  const recado = (texto: string, tipo: TipoDeRecado) => void recados.push([texto, tipo]);
  return {
    pedidos,
    recados,
    produtos,
    recado,
    // obedecer returns the work to be done, or null for an order that is not about products;
    // nothing is sent until the returned function is called.
    doCaixa: (ordem: string) => produtos.doCaixa.obedecer(ordem, recado),
    doPainel: (ordem: string) => produtos.doPainel.obedecer(ordem, recado),
    /** As many have arrived, or the shopkeeper has been told why not. */
    chegaram: (quantos = 1) =>
      esperar(() => recados.filter(([, tipo]) => tipo !== 'info').length === quantos),
  };
}

test('a product goes to the web store whole, in the name of the account', async () => {
  const { doCaixa, pedidos, chegaram } = montar({ vitrine: () => ({ dados: { criados: 1 } }) });
  doCaixa('acao-produto-na-vitrine-101')?.();
  await chegaram();
  // The first pair is the question to the till, the second the import. The product arrives with
  // its `ncm`, a field that nothing on the way reads, which shows that it is passed on whole.
  assert.deepEqual(pedidos, [
    ['http://127.0.0.1:5000/api/atendimento/produto', { chave: 'chave', codigo: '101', db_id: 'caixa-1' }],
    [
      '/api/importar-do-pdv',
      {
        store_id: 'loja-1',
        modo: 'substituir',
        estoque: 'do_arquivo',
        arquivo: { formato: 1, produtos: [PAO] },
      },
    ],
  ]);
});

const SEM_LOJA = 'a sua conta ainda não tem loja na Vitrine — crie a loja na aba Vitrine primeiro';
/**
 * The shape in which Node's fetch fails when nobody listens on the port. The message has to come
 * from the code in `cause`, as 'fetch failed' would tell the shopkeeper nothing.
 */
const fora = () => {
  throw new TypeError('fetch failed', { cause: { code: 'ECONNREFUSED' } });
};

// Each row gives the changed part of the world, then the exact final message and its kind. In the
// refused row `criados` is 1 and there is still an error, because one entry in `ignorados`
// outweighs the count.
for (const [caso, mundo, texto, tipo] of [
  ['created', { vitrine: () => ({ dados: { criados: 1 } }) }, '🛍️ "Pão" entrou na Vitrine.', 'success'],
  [
    'changed, and nobody has a photo',
    { vitrine: () => ({ dados: { criados: 0, sem_foto: 1 } }) },
    '🛍️ "Pão" atualizado na Vitrine. Sem foto — dá para pôr lá na Vitrine.',
    'success',
  ],
  [
    'refused, although something was created',
    { vitrine: () => ({ dados: { criados: 1, ignorados: [{ motivo: 'sem preço' }] } }) },
    'Não foi para a Vitrine: a Vitrine não aceitou: sem preço',
    'error',
  ],
  [
    "a proxy's page in place of the answer",
    { vitrine: () => ({ doServidor: false }) },
    'Não foi para a Vitrine: não deu para falar com a Vitrine (resposta ilegível do servidor)',
    'error',
  ],
  [
    'the web store is down',
    { vitrine: () => ({ status: 503 }) },
    'Não foi para a Vitrine: a Vitrine respondeu 503',
    'error',
  ],
  ['no store yet', { store_id: '' }, `Não foi para a Vitrine: ${SEM_LOJA}`, 'error'],
  [
    'no till',
    { porta: null },
    'Não foi para a Vitrine: não achei o NuvraPDV neste computador — abra a aba NuvraPDV',
    'error',
  ],
  [
    'a till that is closed',
    { local: fora },
    'Não foi para a Vitrine: não consegui falar com o NuvraPDV (a conexão foi recusada)',
    'error',
  ],
  [
    'a till that says neither yes nor why',
    { local: () => Response.json({ success: 1 }, { status: 202 }) },
    'Não foi para a Vitrine: o caixa respondeu 202',
    'error',
  ],
] satisfies [string, Mundo, string, TipoDeRecado][]) {
  test(`to the web store: ${caso}`, async () => {
    const { doCaixa, recados, chegaram } = montar(mundo);
    doCaixa('acao-produto-na-vitrine-101')?.();
    await chegaram();
    // The whole list is compared, so a message too many fails the test as well.
    assert.deepEqual(recados, [
      [MANDANDO.vitrine, 'info'],
      [texto, tipo],
    ]);
  });
}

// `criado` is the till's answer and `dados` is added to the web store's product. A code made up on
// the way turns the message into a warning, as the shopkeeper has something left to do.
for (const [caso, criado, dados, texto, tipo] of [
  [
    'created, with a code that it never had',
    true,
    { codigo_gerado: true },
    '🧾 "Pão" entrou no caixa. Ele ganhou o código 101. Complete o NCM no Estoque do caixa antes de emitir nota.',
    'warning',
  ],
  ['changed', false, {}, '🧾 "Pão" atualizado no caixa.', 'success'],
] as const) {
  test(`to the till: ${caso}`, async () => {
    const produto = { ...PAO, ...dados };
    const { doPainel, recados, pedidos, chegaram } = montar({
      vitrine: () => ({ dados: produto }),
      local: () => Response.json({ success: true, criado }),
      pdv_db_id: '',
    });
    // The id travels encoded in the order: 'a%2Fb' is decoded once to 'a/b' and encoded again for
    // the path. Without the decoding the path would hold 'a%252Fb'.
    doPainel('acao-produto-no-caixa-a%2Fb')?.();
    await chegaram();
    assert.deepEqual(recados, [
      [MANDANDO.caixa, 'info'],
      [texto, tipo],
    ]);
    // The product is sent on with any added fields, and without `db_id`, since the account has
    // none.
    assert.deepEqual(pedidos, [
      ['/api/products/a%2Fb/para-o-caixa', undefined],
      ['http://127.0.0.1:5000/api/atendimento/produto/gravar', { chave: 'chave', produto }],
    ]);
  });
}

test('two presses make one product, and a third one after it goes again', async () => {
  const { doCaixa, recados, pedidos, chegaram } = montar({ vitrine: () => ({ dados: { criados: 1 } }) });
  // Both presses fall before any waiting, so the second meets the first still on its way.
  for (let i = 0; i < 2; i++) doCaixa('acao-produto-na-vitrine-101')?.();
  await chegaram();
  assert.deepEqual(recados[1], ['Esse produto já está indo — um instante.', 'info']);
  // One journey makes two requests, one to each side; the second press added none.
  assert.equal(pedidos.length, 2);
  doCaixa('acao-produto-na-vitrine-101')?.();
  // Two final messages in all, one per finished journey; the 'info' ones are not counted.
  await chegaram(2);
  assert.equal(pedidos.length, 4);
});

test('what a page cannot order is still no page; any other order is not about products', () => {
  const { doCaixa, doPainel, recados } = montar();
  // In turn: the direction that belongs to the other page, no code, a blank code, a broken percent
  // sequence that cannot be decoded, and a code of 65 characters.
  for (const ordem of [
    'acao-produto-no-caixa-1',
    'acao-produto-na-vitrine-',
    'acao-produto-na-vitrine-%20',
    'acao-produto-na-vitrine-%E0%A4%A',
    `acao-produto-na-vitrine-${'1'.repeat(65)}`,
  ]) {
    const fazer = doCaixa(ordem);
    // Not null, so the order is still taken as one about products, but the work it returns does
    // nothing.
    assert.ok(fazer, ordem);
    fazer();
  }
  doPainel('acao-produto-na-vitrine-1')?.();
  // The first word to the shopkeeper is said at once.
  assert.deepEqual(recados, []);
  // Null leaves the order free for whoever else handles it.
  assert.equal(doCaixa('acao-abrir-conta'), null);
});

test('the service-order program is asked by its own name, and for no account', async () => {
  const { produtos, recados, recado, pedidos, chegaram } = montar();
  const programa = { nome: 'Nuvra OS Assistência', dbId: '', ligacao: { chave: 'x', porta: 5002 } };
  // The program is given as a function with each order, unlike the till, whose link comes from
  // lerLigacao.
  produtos.doNuvraOs.obedecer('acao-produto-na-vitrine-1', recado, () => programa)?.();
  produtos.doNuvraOs.obedecer('acao-produto-na-vitrine-2', recado, () => ({
    ...programa,
    ligacao: null,
  }))?.();
  await chegaram(2);
  // No `db_id`, although the session has 'caixa-1': that account belongs to the till, and this
  // program's dbId is empty.
  assert.deepEqual(pedidos[0], [
    'http://127.0.0.1:5002/api/atendimento/produto',
    { chave: 'x', codigo: '1' },
  ]);
  // Searched for anywhere in the list, as the two products travel at the same time and their
  // messages may mix.
  assert.ok(recados.some(([texto]) => texto.includes('não achei o Nuvra OS Assistência neste computador')));
});

test('pages are told what this program does, in the same words as by the phone app', () => {
  const chamadas: string[] = [];
  const pagina = createContext({
    // Reads the flag at the moment of the call. Were it set only afterwards, the bare name would
    // not exist yet and the reading would throw.
    prepararCaixinhaDaVitrine: () => chamadas.push(runInContext('String(__cascaLevaProduto)', pagina)),
    conferirSeSaiuVersaoNova: () => chamadas.push(runInContext('String(__cascaAtualizaOCaixa)', pagina)),
  });
  // A bare context has no `window`; bound to the global object, what the text sets on it can be
  // read as a plain name.
  runInContext('window = globalThis', pagina);
  runInContext(AVISO_LEVA_PRODUTO, pagina);
  assert.deepEqual(chamadas, ['true', 'true']);
  // The shorter text must be the exact beginning of the longer one, so a change to the shared
  // lines has to be made in both.
  assert.ok(AVISO_LEVA_PRODUTO.startsWith(AVISO_LEVA_PRODUTO_PARA_A_VITRINE));
});
