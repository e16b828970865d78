/*
 * Follows a payment token through three vaults: the store on the server, the till and the
 * service-order program. `montar` keeps the vaults in memory, each starting with the token
 * `velho`, and fakes both the account and the HTTP calls to the two programs. A test picks which
 * programs are open, calls one method and compares the vaults with what the shop is told. That
 * comparison is the point: a message must never claim a change that a vault did not get.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { PdvLink } from '../../base/programaLocal.ts';
import type { AccountState } from '../conta.ts';
import { paraGuardar } from '../sessao.ts';
import { criarTokenDePagamento } from './tokenDePagamento.ts';

const DENTRO: AccountState = {
  logado: true,
  ultimo_email: '',
  email: 'ana@loja.example',
  pdv_vinculado: true,
  store_id: 's1',
  loja_chave: '',
  nome_loja: '',
  cnpj: '',
};
/**
 * The fake `buscar` tells the two programs apart by these ports alone.
 */
const PORTAS = { caixa: 5000, os: 5002 };

/** `fechado`: its link file is still there. `antigo`: it does not know how to remove a token. */
type Programa = 'aberto' | 'fechado' | 'antigo' | 'ausente';

/** The store and the programs of the counter, each with a token in its vault. */
function montar(
  { caixa = 'aberto', os = 'ausente', separado = false, comOs = true } = {} as Partial<{
    caixa: Programa;
    os: Programa;
    separado: boolean;
    comOs: boolean;
  }>,
) {
  const cofres: Record<string, string> = { vitrine: 'velho', caixa: 'velho', os: 'velho' };
  const corpos: Record<string, unknown>[] = [];
  const programas = { caixa, os };
  // Concerns the store only; the programs go on answering when this is false.
  let servidor = true;

  const buscar: typeof fetch = async (url, opcoes) => {
    const nome = new URL(String(url)).port === '5000' ? 'caixa' : 'os';
    // The same shape that Node's `fetch` gives for a closed port; the word `recusada` in an
    // expected message comes from this code. An absent program needs no case, as it has no link to
    // call.
    if (programas[nome] === 'fechado')
      throw new TypeError('fetch failed', { cause: { code: 'ECONNREFUSED' } });
    const corpo = JSON.parse(String(opcoes?.body));
    corpos.push(corpo);
    // An older program falls through to the next branch: it sees no token to keep, answers as if
    // it had been asked a question, and its vault stays as it was.
    if (corpo.remover && programas[nome] !== 'antigo') {
      cofres[nome] = '';
      return Response.json({ success: true, removido: true });
    }
    if (!corpo.token) {
      return Response.json({ success: true, sabe: true, configurado: cofres[nome] !== '', consulta: true });
    }
    cofres[nome] = corpo.token;
    return Response.json({ success: true });
  };

  const receber = () =>
    servidor
      ? {
          ok: true as const,
          configurado: cofres.vitrine !== '',
          final: String(cofres.vitrine).slice(-4),
          separado,
          conectado: false,
        }
      : { ok: false as const, erro: 'fora' };
  // A closed program still has its link, and only an absent one gives null.
  const ligacao = (nome: 'caixa' | 'os'): PdvLink | null =>
    programas[nome] === 'ausente' ? null : { chave: 'k', porta: PORTAS[nome] };
  const token = criarTokenDePagamento({
    conta: {
      estado: () => DENTRO,
      sessao: () => paraGuardar({ access_token: 'prova', pdv_db_id: 'db1' }),
      atualizarLoja: async () => 's1',
      recebimentoDaLoja: async () => receber(),
      // Undefined leaves a value alone, while an empty token clears the vault; disconnecting
      // relies on that difference.
      async salvarRecebimento({ token: novo, separado: modo }) {
        if (!servidor) return receber();
        if (novo !== undefined) cofres.vitrine = novo;
        if (modo !== undefined) separado = modo;
        return receber();
      },
    },
    pdv: { lerLigacao: () => ligacao('caixa') },
    // Null here means that the program is not offered to this account, which is not the same as
    // offered and without a link.
    nuvraOs: () => (comOs ? { lerLigacao: () => ligacao('os') } : null),
    buscar,
  });
  return {
    ...token,
    corpos,
    ficarSemServidor() {
      servidor = false;
    },
    // The expected lists below follow this order: store, till, service-order program.
    tokens: () => [cofres.vitrine, cofres.caixa, cofres.os],
  };
}

/**
 * A refusal and a warning share the second place, so one pattern can check either.
 */
const falas = (resposta: object) => {
  const { erro = '', recado = '', aviso = '' } = resposta as Record<string, string>;
  return [recado, aviso || erro];
};
const USOU = (nome: string) => `O seu ${nome} também passou a usar este token.`;

// The service-order program is absent unless a row names it. With a token for each program, both
// vaults keep `velho` although both programs are open, because the stored mode stops the token at
// the store.
for (const [caso, mundo, tokens, recado, aviso] of [
  [
    'everything open',
    { os: 'aberto' },
    ['novo', 'novo', 'novo'],
    `${USOU('NuvraPDV')} ${USOU('Nuvra OS')}`,
    /^$/,
  ],
  [
    'no till here',
    { caixa: 'ausente' },
    ['novo', 'velho', 'velho'],
    '',
    /^Salvo na Vitrine\. O NuvraPDV não/,
  ],
  [
    'a closed till',
    { caixa: 'fechado' },
    ['novo', 'velho', 'velho'],
    '',
    /mas o CAIXA não recebeu: .*recusada/,
  ],
  [
    'a closed service-order program',
    { os: 'fechado' },
    ['novo', 'novo', 'velho'],
    USOU('NuvraPDV'),
    /^O Nuvra OS não recebeu/,
  ],
  ['a token for each program', { separado: true, os: 'aberto' }, ['novo', 'velho', 'velho'], '', /^$/],
  [
    'a program not offered',
    { os: 'aberto', comOs: false },
    ['novo', 'novo', 'velho'],
    USOU('NuvraPDV'),
    /^$/,
  ],
] as const) {
  test(`a pasted token, ${caso}: it is where it belongs, and the half that is missing is told`, async () => {
    const { salvar, tokens: agora } = montar(mundo);
    // The blanks around the token must be gone by the time it reaches a vault.
    const resposta = await salvar(' novo ', undefined, { public_key: '' });
    assert.equal(resposta.ok, true);
    assert.deepEqual(agora(), tokens);
    assert.equal(falas(resposta)[0], recado);
    assert.match(falas(resposta)[1] ?? '', aviso);
  });
}

// Unlike saving, disconnecting ignores the separate mode: the first row has it on and still
// empties all three vaults. An absent till gets no warning, since nothing was left undone that the
// shop could act on here.
for (const [caso, mundo, tokens, recado, aviso] of [
  [
    'everything open',
    { os: 'aberto', separado: true },
    ['', '', ''],
    'O seu NuvraPDV também parou de usar este token. O Nuvra OS também parou.',
    /^$/,
  ],
  ['no till here', { caixa: 'ausente' }, ['', 'velho', 'velho'], '', /^$/],
  [
    'an older till',
    { caixa: 'antigo' },
    ['', 'velho', 'velho'],
    '',
    /este NuvraPDV ainda é de uma versão antiga/,
  ],
] as const) {
  test(`disconnecting, ${caso}: nobody is told that a till stopped which goes on charging`, async () => {
    const { desconectarToken, tokens: agora } = montar(mundo);
    const resposta = await desconectarToken();
    assert.deepEqual(agora(), tokens);
    assert.equal(falas(resposta)[0], recado);
    assert.match(falas(resposta)[1] ?? '', aviso);
  });
}

test('a store that refuses stops everything; a change of mode and a blank token touch no token', async () => {
  const { salvar, desconectarToken, tokenDoCaixa, ficarSemServidor, tokens } = montar({ os: 'aberto' });
  // No token at all, so the mode alone is saved.
  assert.equal((await salvar(undefined, true)).ok, true);
  // Blanks count as no token; passed on as an empty one, they would clear the store's.
  assert.equal((await salvar('  ')).ok, true);
  assert.equal((await tokenDoCaixa(' ')).ok, false);
  // Both programs are still open, so their unchanged vaults show that the store is asked first and
  // its refusal ends the matter.
  ficarSemServidor();
  assert.equal((await salvar('novo')).ok, false);
  assert.equal((await desconectarToken()).ok, false);
  assert.deepEqual(tokens(), ['velho', 'velho', 'velho']);
});

test('the counter gets its own token, and each program is asked in the name of its own account', async () => {
  const { tokenDoCaixa, salvar, corpos, tokens } = montar({ os: 'aberto', separado: true });
  assert.equal((await tokenDoCaixa(' balcao ')).ok, true);
  assert.deepEqual(tokens(), ['velho', 'balcao', 'balcao']);
  const comum = { prova: 'prova', chave: 'k', token: 'balcao' };
  // The till is written to first and is the one that gets the `db_id` of its account.
  assert.deepEqual(corpos.splice(0), [{ ...comum, db_id: 'db1' }, comum]);

  // Back to one token for all, as otherwise the saves below would send the programs nothing.
  await salvar(undefined, false);
  // A fee of 0 is a real fee and must be sent; an empty one, 100 and a word are left out.
  for (const [taxa, enviada] of [
    ['4.98', { taxa_cartao: 4.98 }],
    ['0', { taxa_cartao: 0 }],
    ['', {}],
    ['100', {}],
    ['muito', {}],
  ] as const) {
    await salvar('novo', undefined, { public_key: ' ', taxa_cartao: taxa });
    // The first body is the till's, and `splice` clears the list for the next round.
    const { public_key, taxa_cartao } = corpos.splice(0)[0] ?? {};
    // Strict equality tells a missing field from an undefined one, so the fee is added only when
    // it was sent.
    assert.deepEqual(
      { public_key, ...(taxa_cartao !== undefined && { taxa_cartao }) },
      { public_key: '', ...enviada },
    );
  }
});

// Both are closed, yet read differently: the till is there with an unknown token (`sabe: false`),
// while the service-order program counts as not there.
test('whoever does not answer is never read as a missing token', async () => {
  const { estado, ficarSemServidor } = montar({ caixa: 'fechado', os: 'fechado' });
  ficarSemServidor();
  assert.deepEqual(await estado(), {
    logado: true,
    email: DENTRO.email,
    vitrine: { ok: false, erro: 'fora' },
    caixa: { sem_pdv: false, sabe: false, configurado: false },
    nuvraos: { sem_os: true },
  });
});
