/*
 * Runs the sign-on between an account and the till on this computer against a scripted world,
 * without a browser or a network. `montar` turns a `Mundo` into a fresh entry whose account,
 * cookies, probes and till routes give prepared answers, and returns its functions beside the
 * lists that they fill. A test calls one function, then looks at its result, the requests made,
 * the addresses the tab was sent to, the log lines or the remembered state.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { type CaixaDaqui, paraGuardar } from '../conta/sessao.ts';
import { criarEntradaNoCaixa } from './entrada.ts';

const CAIXA = 'http://127.0.0.1:5000';
/**
 * The trailing slashes matter: a Request normalises its address, and `buscar` compares the outcome
 * with these strings exactly.
 */
const SONDAS = ['https://painel.teste.example/', 'https://reserva.teste.example/'];

interface Mundo {
  ligacao?: { chave: string; porta: number } | null;
  prova?: string | null;
  sessaoVale?: boolean;
  caixa_daqui?: CaixaDaqui;
  /** What the till answers on each of its routes; one that is missing finds it closed. */
  caixa?: Record<string, object | (() => object)>;
  /** How each probe ends: with any answer, with a failure, or not at all. */
  internet?: 'tem' | 'falta' | 'demora';
  /** Null: the tab's cookies cannot be read. */
  sessoes?: string[] | null;
}

function montar({
  ligacao = { chave: 'segredo', porta: 5000 },
  prova = 'acesso',
  sessaoVale = false,
  caixa_daqui = '',
  caixa = {},
  internet = 'tem',
  sessoes = [],
}: Mundo) {
  // `sessao` hands out this very object and `anotarCaixaDaqui` writes to it, so a note made during
  // a call is seen by its later steps and by the test.
  const daqui = paraGuardar({ caixa_daqui });
  const pedidos: string[] = [];
  const linhas: string[] = [];
  const idas: string[] = [];
  const buscar: typeof fetch = async (entrada, opcoes) => {
    const { method, url, headers } = new Request(entrada, opcoes);
    // Probes return before the recording below, so `pedidos` holds only what was asked of the
    // till.
    if (SONDAS.includes(url)) {
      // Fails after 30 ms, which leaves time for the till's immediate answer to win the race
      // against the probes.
      if (internet === 'demora') await new Promise((_, falhar) => setTimeout(falhar, 30));
      if (internet === 'falta') throw new TypeError('fetch failed');
      return new Response(null, { status: 404 });
    }
    // A request without a body has its cookie header recorded in that place.
    const corpo = opcoes?.body ? JSON.parse(String(opcoes.body)) : headers.get('Cookie');
    const rota = url.slice(CAIXA.length);
    pedidos.push(`${method} ${rota} ${JSON.stringify(corpo)}`);
    const resposta = caixa[rota];
    if (!resposta) throw new TypeError('fetch failed', { cause: { code: 'ECONNREFUSED' } });
    // A function lets a route answer differently from one call to the next, and a ready Response
    // passes through for bodies that are not JSON.
    const dados = typeof resposta === 'function' ? resposta() : resposta;
    return dados instanceof Response ? dados : Response.json(dados);
  };
  const entrada = criarEntradaNoCaixa({
    conta: {
      tokenValido: async () => prova,
      sessaoVale: async () => sessaoVale,
      sessao: () => daqui,
      anotarCaixaDaqui(estado) {
        daqui.caixa_daqui = estado;
      },
    },
    sondas: SONDAS,
    async sessoesDaAba() {
      if (!sessoes) throw new Error('sem cookies');
      return sessoes;
    },
    // `push` returns the new length, so this notes the address and always reports that the
    // navigation worked.
    navegarOPdvPara: async (endereco) => idas.push(endereco) > 0,
    log: (linha) => linhas.push(linha),
    lerLigacao: () => ligacao,
    buscar,
  });
  return { ...entrada, daqui, pedidos, linhas, idas };
}

const entrar = (resposta: object | (() => object)) => ({ '/api/razidi/entrar': resposta });

test('the account signs the tab in with a code, or the till says what stands in the way', async () => {
  // Several flags may come together, and the cases fix which one wins: a vanished till before a
  // retry, a retry before an expired session, two tills before a missing link. The code is escaped
  // for the address, "a/b" giving "a%2Fb", and the id 12 becomes the text "12".
  for (const [caso, resposta, esperado] of [
    ['a code', { codigo: 'a/b' }, `${CAIXA}/api/razidi/sessao?codigo=a%2Fb`],
    [
      'a till that is gone is not worth another try',
      { caixa_sumiu: true, precisa_retentar: true, error: 'sumiu' },
      { falhou: true, motivo: 'caixa-sumiu', detalhe: 'sumiu' },
    ],
    [
      'not now',
      { precisa_retentar: true, sessao_vencida: true },
      { falhou: true, motivo: 'retentar', detalhe: '' },
    ],
    ['expired', { sessao_vencida: true }, { falhou: true, motivo: 'sessao-vencida', detalhe: '' }],
    [
      'two tills are not to be linked',
      { dois_caixas: true, db_id_local: 12, precisa_vinculo: true },
      { semConta: true, motivo: 'dois-caixas', loja: '', aqui: '12', conta: '' },
    ],
    [
      "somebody else's",
      { precisa_vinculo: true, error: 'não é desta conta' },
      { semConta: true, motivo: 'vinculo', dono: 'outro', loja: '', detalhe: 'não é desta conta' },
    ],
    ['no till yet', { precisa_primeiro_login: true }, { semConta: true, motivo: 'primeiro-login' }],
    [
      'an older till without the route',
      new Response('<h1>404</h1>'),
      { falhou: true, motivo: 'recusado', detalhe: '' },
    ],
  ] as const)
    assert.deepEqual(await montar({ caixa: entrar(resposta) }).entrarNoPdvComCodigo(), esperado, caso);
});

test('a till whose link was never recorded is linked on the way, once, and one that was let go stays so', async () => {
  const vincular = { '/api/razidi/vincular': { success: true } };
  // The first sign-on finds `vez` at 0 and is refused; the one after linking finds 1 and gets the
  // code.
  let vez = 0;
  const linkar = montar({
    caixa_daqui: 'sem-vinculo',
    caixa: {
      ...entrar(() => (vez++ === 0 ? { pode_retentar_vinculo: true } : { codigo: 'ok' })),
      ...vincular,
    },
  });
  assert.equal(await linkar.entrarNoPdvComCodigo(), `${CAIXA}/api/razidi/sessao?codigo=ok`);

  // The till keeps refusing here, so a single link request shows that there is no loop. With
  // 'solto', or with no note at all, linking is not tried even though the till offers it.
  for (const [caixa_daqui, dono, vezes] of [
    ['sem-vinculo', 'meu', 1],
    ['solto', 'solto', 0],
    ['', 'meu', 0],
  ] as const) {
    const recusa = entrar({ pode_retentar_vinculo: true, precisa_vinculo: true });
    const { entrarNoPdvComCodigo, pedidos } = montar({ caixa_daqui, caixa: { ...recusa, ...vincular } });
    const resultado = await entrarNoPdvComCodigo();
    assert.deepEqual(resultado, { semConta: true, motivo: 'vinculo', dono, loja: '', detalhe: '' });
    assert.equal(pedidos.filter((um) => um.includes('vincular')).length, vezes, caixa_daqui);
  }
});

test('a new till never takes the place of one that stands here, but for one that was let go', async () => {
  const dele = { '/api/atendimento/cardapio': { success: true, loja: 'Bar do Zé' } };
  const rota = '/api/razidi/registrar';
  // `pode_retentar_vinculo` separates the two 'sumiu' cases: with it the new till is made, without
  // it the one standing here counts as somebody else's. A till that does not answer blocks
  // creation too.
  for (const [caso, mundo, criou] of [
    ['no till here yet', { caixa: entrar({ precisa_primeiro_login: true }) }, true],
    ["somebody else's", { caixa: { ...entrar({ precisa_vinculo: true }), ...dele } }, false],
    ['let go', { caixa: entrar({ precisa_vinculo: true }), caixa_daqui: 'solto' }, true],
    [
      'the own one, which exists nowhere else',
      { caixa: entrar({ precisa_vinculo: true, pode_retentar_vinculo: true }), caixa_daqui: 'sumiu' },
      true,
    ],
    [
      "somebody else's, while the own one exists nowhere",
      { caixa: entrar({ precisa_vinculo: true }), caixa_daqui: 'sumiu' },
      false,
    ],
    ['with sales', { caixa: entrar({ dois_caixas: true }) }, false],
    ['that does not answer', {}, false],
  ] as const satisfies [string, Mundo, boolean][]) {
    // The registering route would succeed in each case, so a refusal comes from the check made
    // before it. When `mundo` has no `caixa`, spreading false adds nothing.
    const novo = montar({
      ...mundo,
      caixa: { ...('caixa' in mundo && mundo.caixa), [rota]: { success: true } },
    });
    const resposta = await novo.criarOCaixa({ nome_loja: 'Lanches' });
    assert.equal(resposta.ok, criou, caso);
    // The request is checked as well as the answer: an error returned after registering would come
    // too late to protect the till that stands here.
    assert.equal(
      novo.pedidos.some((um) => um.includes(rota)),
      criou,
      caso,
    );
  }
  const deZe = await montar({ caixa: { ...entrar({ precisa_vinculo: true }), ...dele } }).criarOCaixa({});
  assert.match(deZe.ok ? '' : deZe.erro, /já tem o caixa da loja “Bar do Zé”/);

  // The till is registered but reports no link, and the note this leaves is the one that makes a
  // later sign-on try the link.
  const semInternet = montar({
    caixa: { ...entrar({ precisa_primeiro_login: true }), [rota]: { success: true, vinculado: false } },
  });
  await semInternet.criarOCaixa({});
  assert.equal(semInternet.daqui.caixa_daqui, 'sem-vinculo');
});

test('a till that finds the account expired sends the program to renew it, and is asked once more', async () => {
  for (const [sessaoVale, pedidos] of [
    [true, 2],
    [false, 1],
  ] as const) {
    // The till says "expired" each time, so the result is the same and the count alone shows the
    // second try: two requests when `sessaoVale` is true, one when it is false.
    const vencido = montar({ caixa: entrar({ sessao_vencida: true }), sessaoVale });
    assert.deepEqual(await vencido.entrarNoPdvComCodigo(), falha('sessao-vencida', ''));
    assert.equal(vencido.pedidos.length, pedidos);
  }
});

/**
 * `detalhe` is left out unless given, because the strict comparison tells a missing key from an
 * empty text. The test above can use this constant before its declaration, since that call comes
 * after an await, when the module has finished evaluating.
 */
const falha = (motivo: string, detalhe?: string) => ({
  falhou: true,
  motivo,
  ...(detalhe !== undefined && { detalhe }),
});
const fechado = falha('sem-resposta', 'a conexão foi recusada');
// Opening the till directly takes a missing internet, or a failed server together with a session.
// A vanished till is neither, so its failure stands whatever the slow probe finds. In the first
// case with the server down, the status route is closed, and that silence does not end the
// session, whereas `logged_in: false` does.
for (const [caso, mundo, esperado] of [
  ['no internet, and a till that waits for its server', { internet: 'falta' }, CAIXA],
  ['the till fails before the internet is found missing', { internet: 'demora' }, CAIXA],
  ['the till fails, with internet', {}, fechado],
  ['the same with a session, for the server was not what failed', { sessoes: ['s'] }, fechado],
  [
    'the server is down, with a session',
    { caixa: entrar({ precisa_retentar: true }), sessoes: ['s'] },
    CAIXA,
  ],
  [
    'the server is down, with a session that has ended',
    {
      caixa: { ...entrar({ precisa_retentar: true }), '/api/auth/status': { logged_in: false } },
      sessoes: ['s'],
    },
    falha('retentar', ''),
  ],
  [
    'the server is down, without a session',
    { caixa: entrar({ precisa_retentar: true }) },
    falha('retentar', ''),
  ],
  [
    'the server is down, and the cookies cannot be read',
    { caixa: entrar({ precisa_retentar: true }), sessoes: null },
    falha('retentar', ''),
  ],
  [
    'a till that is gone, before the internet is found missing',
    { caixa: entrar({ caixa_sumiu: true }), internet: 'demora' },
    falha('caixa-sumiu', ''),
  ],
  ['no till here and no internet', { ligacao: null, internet: 'falta' }, falha('sem-ligacao')],
  ['nobody signed in', { prova: null }, falha('sessao-vencida')],
  ['nobody signed in, with a session', { prova: null, sessoes: ['s'] }, CAIXA],
] as const satisfies [string, Mundo, unknown][]) {
  test(`selling needs no internet: ${caso}`, async () => {
    assert.deepEqual(await montar(mundo).entrarNoPdvComCodigo(), esperado);
  });
}

test('the tab is asked after with its own cookie, and silence is not a no', async () => {
  const status = { logged_in: true, sessao_substituida: true };
  const caixa = { '/api/auth/status': status };
  const dentro = montar({ caixa, sessoes: ['abc'] });
  assert.deepEqual(await dentro.conferirASessaoDoCaixa(), status);
  assert.deepEqual(dentro.pedidos, ['GET /api/auth/status "session=abc"']);
  const fora = montar({ caixa });
  // Without a session cookie the answer is known at once, hence the empty `pedidos`.
  assert.deepEqual(await fora.conferirASessaoDoCaixa(), { logged_in: false });
  assert.deepEqual(fora.pedidos, []);
  // A closed till, unreadable cookies and a missing link all give null, which
  // `precisaRefazerAEntrada` does not take as a reason to sign on again.
  for (const mundo of [{ sessoes: ['abc'] }, { caixa, sessoes: null }, { caixa, ligacao: null }])
    assert.equal(await montar(mundo).conferirASessaoDoCaixa(), null);
});

test('signing out sends the tab to the address that ends its session', async () => {
  // There is no account token here: signing out needs just the key of the link.
  const sair = (resposta: object) => montar({ caixa: { '/api/razidi/sair': resposta }, prova: null });
  const aberto = sair({ success: true, codigo: 'x+y' });
  assert.equal(await aberto.sairDoPdvJunto(), true);
  assert.deepEqual(aberto.idas, [`${CAIXA}/api/razidi/saida?codigo=x%2By`]);
  assert.deepEqual(aberto.pedidos, ['POST /api/razidi/sair {"chave":"segredo"}']);
  // A yes without a code gives no address to send the tab to, so it counts as not signed out.
  assert.equal(await sair({ success: true }).sairDoPdvJunto(), false);

  const fechado = montar({});
  assert.equal(await fechado.sairDoPdvJunto(), false);
  assert.deepEqual(fechado.linhas, [
    'saída conjunta: não consegui deslogar o caixa (a conexão foi recusada)',
  ]);
});

test("the account's screens hear the till's own reason", async () => {
  const rota = '/api/razidi/vincular';
  const recusa = { success: false, error: 'já é de outra conta', motivo: 'de_outra' };
  const { vincularOCaixa, pedidos } = montar({ caixa: { [rota]: recusa } });
  assert.deepEqual(await vincularOCaixa(), {
    ok: false,
    erro: 'já é de outra conta',
    motivo: 'de_outra',
    dados: recusa,
  });
  assert.deepEqual(pedidos, [`POST ${rota} {"prova":"acesso","chave":"segredo"}`]);
  // An absent route refuses the connection, while an empty object is an answer without a reason
  // and gets the general words.
  for (const [mundo, erro] of [
    [{ ligacao: null }, 'o NuvraPDV não está aberto neste computador'],
    [{ prova: null }, 'entre na sua conta primeiro'],
    [{}, 'não consegui falar com o NuvraPDV: a conexão foi recusada'],
    [{ caixa: { [rota]: {} } }, 'não deu certo — tente de novo'],
  ] as const) {
    const resposta = await montar(mundo).vincularOCaixa();
    // A success would yield true here, which equals none of the texts, so the test would fail.
    assert.equal(resposta.ok || resposta.erro, erro);
  }
});
