import assert from 'node:assert/strict';
import { test } from 'node:test';
import { acompanharSessao, entregarSessao, esquecerSessao } from './sessao.ts';

const painel = 'https://painel.exemplo.example';
const sessao = {
  access_token: 'acesso',
  refresh_token: 'renovacao',
  user_type: 'store_owner',
  user_id: 42,
  origens: [painel],
};

function chegar(concessao: typeof sessao | null, origem: string) {
  const guardado = new Map([['access_token', 'o que o painel tinha']]);
  entregarSessao(concessao, origem, { setItem: (chave, valor) => void guardado.set(chave, valor) });
  return Object.fromEntries(guardado);
}

test('the panel is signed in as the program is', () => {
  assert.deepEqual(chegar(sessao, painel), {
    lembrar_login: 'sim',
    access_token: 'acesso',
    refresh_token: 'renovacao',
    user_type: 'store_owner',
    user_id: '42',
  });
});

test('after a sign-out the panel keeps its settings and nothing of the session', () => {
  const guardado = new Set([...Object.keys(chegar(sessao, painel)), 'avisar_pedido_novo_neste_pc']);
  esquecerSessao([{ removeItem: (chave) => guardado.delete(chave) }]);
  assert.deepEqual([...guardado], ['avisar_pedido_novo_neste_pc']);
});

test('the program hears of each session that comes to the panel or goes, and of no other change', (t) => {
  t.mock.timers.enable({ apis: ['setInterval'] });
  const guardado = new Map([['refresh_token', 'a']]);
  const contadas: (string | undefined)[] = [];
  acompanharSessao({ getItem: (chave) => guardado.get(chave) ?? null }, (nova) =>
    contadas.push(nova?.refresh_token),
  );
  for (const mudar of [
    () => guardado.set('access_token', 'renovado'),
    () => guardado.clear(),
    () => guardado.set('refresh_token', 'b'),
    () => {},
  ]) {
    mudar();
    t.mock.timers.tick(1000);
  }
  assert.deepEqual(contadas, [undefined, 'b']);
});

for (const [caso, concessao, origem] of [
  ['nobody signed in', null, painel],
  ['an empty token', { ...sessao, access_token: '' }, painel],
  ['another site', sessao, 'https://exemplo.example'],
  ['a host that begins like the panel', sessao, `${painel}.mau.example`],
  ['the offline page', sessao, 'null'],
] as const)
  test(`${caso}: the page keeps what it had`, () => {
    assert.deepEqual(chegar(concessao as typeof sessao | null, origem), {
      access_token: 'o que o painel tinha',
    });
  });
