/*
 * Checks what callers receive for each way a question to the local point of sale can end: a yes, a
 * refusal, an unreadable body, a refused connection, or no link at all. The helper `caixa` builds
 * a fetch that records each request and gives one prepared outcome, and its options go straight
 * into the function under test. The tests compare the returned value and, where it matters, the
 * recorded address and body.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import {
  identificarAComanda,
  mandarOTokenDoMercadoPago,
  pedirAConta,
  pedirODiagnostico,
  pedirOsClientes,
  perguntarSeOCaixaTemToken,
} from './atendimento.ts';
import { estadoDaNotaNoPdv, pedirNotaAoPdv } from './notaFiscal.ts';

const LIGACAO = { chave: 'segredo', porta: 5001 };

/** Undefined: nobody listens there. */
type Resposta = Response | undefined;

/**
 * An undefined `resposta` refuses the connection, while a null `ligacao` means there is no till to
 * ask. Null has to be passed on as it is, because `perguntar` falls back to the link file when the
 * link is undefined. A Response body can be read once, so each call to `caixa` serves a single
 * answered question.
 */
function caixa(resposta: Resposta, ligacao: typeof LIGACAO | null = LIGACAO) {
  const pedidos: [url: string, corpo: unknown][] = [];
  const buscar: typeof fetch = async (url, opcoes) => {
    // Recorded before the failure below, so a refused connection still leaves its request in
    // `pedidos`.
    pedidos.push([String(url), JSON.parse(String(opcoes?.body))]);
    if (!resposta) throw new TypeError('fetch failed', { cause: { code: 'ECONNREFUSED' } });
    return resposta;
  };
  return { opcoes: { ligacao, buscar }, pedidos };
}

const sim = (corpo: object) => Response.json({ success: true, ...corpo });
/**
 * `nao(200)` refuses by its body alone, `nao(500)` by its status as well.
 */
const nao = (status: number) => Response.json({ success: false, error: 'não pode' }, { status });
const pagina = () => new Response('<h1>Oi</h1>');

test('a customer reads the words of the point of sale, or the caller learns that it could not ask', async () => {
  // A text counts only with a success status, `success` exactly true and something left after
  // trimming: two spaces become an empty string and so null. "No open bill" still returns words,
  // since null is kept for a question that got no usable answer.
  for (const [caso, resposta, texto] of [
    ['an open bill', sim({ tem_conta: true, texto: ' Mesa 4: R$ 38,00\n' }), 'Mesa 4: R$ 38,00'],
    ['no open bill', sim({ tem_conta: false, texto: 'Não achei sua conta.' }), 'Não achei sua conta.'],
    ['no words', sim({ texto: '  ' }), null],
    ['success that is not true', Response.json({ success: 1, texto: 'x' }), null],
    ['a refusal', nao(200), null],
    ['a failure with a text', Response.json({ success: true, texto: 'x' }, { status: 500 }), null],
    ['another program on the port', pagina(), null],
    ['closed', undefined, null],
  ] as const) {
    assert.equal(await pedirAConta('5511988887777', caixa(resposta).opcoes), texto, caso);
  }

  const aberto = caixa(sim({ achou: false, texto: 'Confira o código.' }));
  assert.equal(await identificarAComanda('5511988887777', '004-7312', aberto.opcoes), 'Confira o código.');
  assert.deepEqual(aberto.pedidos, [
    [
      'http://127.0.0.1:5001/api/atendimento/identificar',
      { telefone: '5511988887777', codigo: '004-7312', chave: 'segredo' },
    ],
  ]);
});

test('nothing is sent without a point of sale, nor without what the question needs', async () => {
  // This till would say yes if asked, so the results below and the empty `pedidos` come from the
  // null link alone.
  const sem = caixa(sim({}), null);
  assert.equal(await pedirAConta('55', sem.opcoes), null);
  assert.deepEqual(await pedirOsClientes(sem.opcoes), { ok: false, motivo: 'sem_caixa', clientes: [] });
  assert.equal(await pedirODiagnostico(sem.opcoes), null);
  assert.deepEqual(await perguntarSeOCaixaTemToken(sem.opcoes), { sem_pdv: true });
  assert.deepEqual(await mandarOTokenDoMercadoPago('x', sem.opcoes), { sem_pdv: true });
  assert.deepEqual(await estadoDaNotaNoPdv(sem.opcoes), { ok: false, sem_pdv: true });
  assert.deepEqual(await pedirNotaAoPdv({}, sem.opcoes), {
    ok: false,
    configurado: false,
    erro: 'o NuvraPDV não está aberto neste computador',
  });
  assert.deepEqual(sem.pedidos, []);

  // The link exists now, so it is the empty phone, code or token that stops the request.
  const aberto = caixa(sim({ texto: 'x' }));
  assert.equal(await pedirAConta('', aberto.opcoes), null);
  assert.equal(await identificarAComanda('55', '', aberto.opcoes), null);
  assert.deepEqual(await mandarOTokenDoMercadoPago('  ', aberto.opcoes), { ok: false, erro: 'token vazio' });
  assert.deepEqual(aberto.pedidos, []);
});

test('an empty customer book is told apart from one that could not be read', async () => {
  const ana = { nome: 'Ana', telefone: '11988887777', divida: 12 };
  // `tem_conta` counts as true unless it is false, the string '3' becomes 3, and a `clientes` that
  // is no array becomes an empty list. JSON null could be read, so it is a refusal; a page could
  // not, so it shares its reason with a closed till.
  for (const [caso, resposta, esperado] of [
    [
      'customers',
      sim({ clientes: [ana], sem_telefone: '3' }),
      { ok: true, temConta: true, clientes: [ana], semTelefone: 3 },
    ],
    [
      'no account yet',
      sim({ tem_conta: false, clientes: 'nenhum' }),
      { ok: true, temConta: false, clientes: [], semTelefone: 0 },
    ],
    ['refused', nao(500), { ok: false, motivo: 'caixa_recusou', clientes: [] }],
    ['JSON null', Response.json(null), { ok: false, motivo: 'caixa_recusou', clientes: [] }],
    ['unreadable', pagina(), { ok: false, motivo: 'caixa_nao_respondeu', clientes: [] }],
    ['closed', undefined, { ok: false, motivo: 'caixa_nao_respondeu', clientes: [] }],
  ] as const)
    assert.deepEqual(await pedirOsClientes(caixa(resposta).opcoes), esperado, caso);
});

test('a diagnosis comes whole or not at all', async () => {
  const achado = { success: true, tudo_bem: false, achado: { colisoes: [1] }, recado: 'Duas vendas iguais.' };
  assert.deepEqual(await pedirODiagnostico(caixa(Response.json(achado)).opcoes), achado);
  for (const resposta of [nao(200), nao(500), Response.json(null), pagina(), undefined])
    assert.equal(await pedirODiagnostico(caixa(resposta).opcoes), null);
});

test('a payment token is saved trimmed, and a question carries none', async () => {
  const salvar = caixa(sim({}));
  const conta = { dbId: '7', prova: 'acesso' };
  assert.deepEqual(await mandarOTokenDoMercadoPago(' APP-1 ', { ...salvar.opcoes, ...conta }), {
    ok: true,
    success: true,
  });
  // `sabe: false` still comes with `ok: true`: that flag says the till replied, not that it holds
  // a token.
  const perguntar = caixa(sim({ sabe: false, motivo: 'cofre fechado' }));
  assert.deepEqual(await perguntarSeOCaixaTemToken({ ...perguntar.opcoes, ...conta }), {
    ok: true,
    success: true,
    sabe: false,
    motivo: 'cofre fechado',
  });
  // Common to both requests, so the token is the one difference between saving and asking.
  const comuns = { db_id: '7', prova: 'acesso', chave: 'segredo' };
  assert.deepEqual(salvar.pedidos[0]?.[1], { ...comuns, token: 'APP-1' });
  assert.deepEqual(perguntar.pedidos[0]?.[1], comuns);

  for (const [resposta, erro] of [
    [nao(403), 'não pode'],
    [pagina(), 'o caixa recusou o pedido'],
    [undefined, 'o caixa não está aberto agora'],
  ] as const)
    assert.deepEqual(await perguntarSeOCaixaTemToken(caixa(resposta).opcoes), { ok: false, erro });
});

test('a fiscal note: issued, not set up, refused, or nobody there', async () => {
  // What comes back when the till gives neither a yes nor a reason; the cases below override what
  // differs. The closed till is written out in full, because its answer has fewer fields.
  const vazia = { ok: false, configurado: true, erro: '', chave: '', contingencia: false, impressao: null };
  for (const [resposta, esperado] of [
    [
      sim({ chave: '35', contingencia: true, impressao: { ok: true } }),
      { ...vazia, ok: true, chave: '35', contingencia: true, impressao: { ok: true } },
    ],
    [Response.json({ configurado: false }), { ...vazia, configurado: false }],
    [nao(500), { ...vazia, erro: 'não pode' }],
    [pagina(), vazia],
    [
      undefined,
      {
        ok: false,
        configurado: false,
        erro: 'não consegui falar com o NuvraPDV: a conexão foi recusada',
      },
    ],
  ] as const) {
    const { opcoes, pedidos } = caixa(resposta);
    assert.deepEqual(await pedirNotaAoPdv({ id: 9 }, { ...opcoes, dbId: '7' }), esperado);
    assert.deepEqual(pedidos[0]?.[1], { db_id: '7', pedido: { id: 9 }, chave: 'segredo' });
  }
});

test('the state of the fiscal notes leaves out what an older point of sale does not tell', async () => {
  // `sem_pdv: false` with an error means that a till is linked but refused or did not answer;
  // without a link it is true.
  for (const [resposta, esperado] of [
    [
      sim({ configurado: true }),
      { ok: true, configurado: true, motivo: '', ambiente: '', uf: '', validade: '' },
    ],
    [nao(200), { ok: false, sem_pdv: false, erro: 'não pode' }],
    [undefined, { ok: false, sem_pdv: false, erro: 'a conexão foi recusada' }],
  ] as const)
    assert.deepEqual(await estadoDaNotaNoPdv(caixa(resposta).opcoes), esperado);
});
